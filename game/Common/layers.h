// Where screens lie. A screen is added to the running scene under its tag, which is its z-order too, unless
// it has to be lifted over what was opened before it. Whoever looks for an open screen asks the scene for the
// child with its tag.
#pragma once

enum LayerTag : int {
    layerMainBack = 3,               ///< main city scene: the city background scene
    layerMainRoot_Tag = 4,           ///< main city scene: the player panel and root interface
    layerHeroTalk_Tag = 5,           ///< story dialogue box (z-order 2000)
    layerWujiangList_Tag = 6,        ///< general list
    layerItemList_Tag = 8,           ///< bag
    lyaerActivityList_Tag = 10,      ///< campaign screen
    layerMatrix_Tag = 11,            ///< formation editor
    layerItemInfo_Tag = 12,          ///< item details inside the bag
    layerEquipProperty_Tag = 13,     ///< equipment details (over the formation editor z-order 24)
    layerMall_Tag = 14,              ///< shop opened from the main city
    layerEquipStrengthen_Tag = 15,   ///< strengthening panel of the equipment operation screen
    layerMatrixWuJiangList_Tag = 16, ///< general picker of the formation editor
    layerMatrixEquipList_Tag = 17,   ///< equipment picker of the formation editor
    layerFightLevel_Tag = 18,        ///< campaign point panel (z-order 43, above the activity choice)
    layerGrogshop_Tag = 19,          ///< older tavern
    layerChooseCard_Tag = 20,        ///< its choice of cards
    layerGetCard_Tag = 21,           ///< and the card received
    layerFightData_Tag = 23,         ///< damage statistics over the battle result screen
    layerServerChoose_Tag = 24,      ///< server choice screen of the login scene
    layerNLogin_Tag = 25,            ///< account login screen of the login scene
    layerWujiangOperate_Tag = 29,    ///< general details and training, summoning, the general figure view
    layerWujiangUpdate_Tag = 30,     ///< tab pages of the general training screen
    layerTreasureListTag = 34,       ///< treasure picker of equipment strengthening
    layerDobk_Tag = 35,              ///< fragment plunder
    layerEquipMatrix = 36,           ///< equipment picker for a formation slot
    layerEquipOperateTag = 37,       ///< equipment operation screen (strengthen, reforge)
    layerMail_Tag = 38,              ///< mailbox
    layerSmithy_Tag = 40,            ///< tavern draw screen
    layerCompetition_Tag = 41,       ///< ranked contest
    layerActivitySelTag = 42,        ///< weekday activity copy choice
    layerPataTag = 44,               ///< tower
    layerRankListTag = 46,           ///< ranking lists
    layerCorpsTag = 47,              ///< legion finder opened from the main city
    layerCorpsPresentTag = 50,       ///< legion charity
    layerCorpsTeachTag = 51,         ///< legion technology
    layerCorpsMemberTag = 57,        ///< legion panel (settings, members)
    layerCorpsPosition = 58,         ///< member appointment popup
    layerCorpsJieSan_Tag = 59,       ///< leave-or-disband confirmation
    layerAlterPosition_Tag = 65,     ///< position settings popup
    layerMerInfo_Tag = 66,           ///< member and mercenary information popup
    layerCopTree_tag = 67,           ///< divine tree popups
    layerCorpsShop_Tag = 68,         ///< older shop of the legion
    layerCountryWarLevelUp_tag = 69, ///< country level-up opened from the legion town
    layerMissionNormal_tag = 70,     ///< mission screen
    layerCorpsMercenaryTag = 72,     ///< mercenary camp
    layerMercenaryRefresh_tag = 73,  ///< mercenary refresh popup
    layerSignInLayer_Tag = 74,       ///< sign-in
    layerSignInData_tag = 75,        ///< sign-in reward popup
    layerSpeedUp_tag = 76,           ///< technology speed-up popup
    layerVIPCharge_tag = 77,         ///< VIP top-up
    layerPropUse_Tag = 79,           ///< prison item-use popup
    layerPrisonTag = 81,             ///< prison opened from the legion town
    layerPrisonCatchTag = 82,        ///< prison catch list
    layerSpiritTag = 83,             ///< spirit-beast temple
    layerCountryWarTag = 99,         ///< country-war world-map layer
    layerFightUI_Tag = 100,          ///< controls of a battle
    layerSpiritGoldTag = 120,        ///< spirit-beast temple blessing popups
    layerMainCur_Tag = 400,          ///< older screens of the city
    layerMainBtn_Tag = 500,      ///< root button ring, in the main city and inside the screens that carry it
    layerUserSettingTag = 501,   ///< player settings
    layerChatFaceTag = 502,      ///< chat face panel
    layerShopTag = 504,          ///< shop opened from the contest, the legion town or the shop screen
    layerGetGoodsTag = 510,      ///< items-received popup
    layerAtkWar_Tag = 601,       ///< siege watch
    layerAtkWarAvatar_Tag = 602, ///< avatar panel of the siege watch
    layerGetReturnTag = 700,     ///< strengthening return popup
    layerDialog_Tag = 800,       ///< popups that several features share
    layerCoinBar_Tag = 997,      ///< currency bar
    layerAuotoUpdate_Tag = 998,  ///< loading screen at start-up
    layerLoading_Tag = 1000,     ///< waiting overlay; loading layer of battles and the war map
    layerHeroUpgrade_tag = 1200, ///< lord level-up popup
    layerGuide_Tag = 2000,       ///< item-source guide
    layerGuideTotal_Tag = 2001,  ///< item-source overlay
    layerTipsMessage_Tag = 3000, ///< information bubbles (a z-order only)
    layerTip_Tag = 9999,         ///< dialogs, toasts and item tips
    layerQuestion_Tag = 10000,   ///< tips with buttons, which want an answer
};

/// Tags of children inside a widget.
inline constexpr int TAG_LABEL_BUTTON = 1;    ///< the caption of a button, its z-order too
inline constexpr int TAG_GRID_ADD = 100;      ///< added to an index for the tag of a list's cell
inline constexpr int TAG_GUIDE_FINGER = 1990; ///< the finger that points at it

/// Who takes a touch first: the lower value.
enum ENUM_TOUCH_LEVEL : int {
    ENUM_TOUCH_LEVEL_LOADING = -1,  ///< the waiting overlay, and the tips over it
    ENUM_TOUCH_LEVEL_GUIDE = -2,    ///< the tutorial's layer
    ENUM_TOUCH_LEVEL_HEROTALK = -3, ///< the story's dialogue box
};
