// Tags of screens. A screen is added to the running scene with its tag, which is also its z-order unless
// older screens would cover it. openScreen(tag) finds an open screen.
#pragma once

enum LayerTag : int {
    layerMainBack = 3,               ///< city: the scenery
    layerMainRoot_Tag = 4,           ///< city: the player panel and the main interface
    layerHeroTalk_Tag = 5,           ///< story dialogue box (its z-order is 2000)
    layerWujiangList_Tag = 6,        ///< list of the lord's generals
    layerItemList_Tag = 8,           ///< bag
    lyaerActivityList_Tag = 10,      ///< campaign screen
    layerMatrix_Tag = 11,            ///< formation editor
    layerItemInfo_Tag = 12,          ///< retired item details
    layerEquipProperty_Tag = 13,     ///< equipment details
    layerMall_Tag = 14,              ///< shop opened from the main city
    layerEquipStrengthen_Tag = 15,   ///< current page of the equipment operation screen
    layerMatrixWuJiangList_Tag = 16, ///< list from which the formation editor picks a general
    layerMatrixEquipList_Tag = 17,   ///< unused
    layerFightLevel_Tag = 18,        ///< popup that describes a point of the campaign
    layerGrogshop_Tag = 19,          ///< retired tavern
    layerChooseCard_Tag = 20,        ///< choice of cards in the retired tavern
    layerGetCard_Tag = 21,           ///< cards received in the retired tavern
    layerFightData_Tag = 23,         ///< damage statistics over the battle result screen
    layerServerChoose_Tag = 24,      ///< server choice screen of the login scene
    layerNLogin_Tag = 25,            ///< account login screen of the login scene
    layerWujiangOperate_Tag = 29,    ///< details and training of a general
    layerWujiangUpdate_Tag = 30,     ///< unused
    layerTreasureListTag = 34,       ///< list of the treasures that can be used up to strengthen another
    layerDobk_Tag = 35,              ///< plundering of fragments
    layerEquipMatrix = 36,           ///< equipment picker for a formation slot
    layerEquipOperateTag = 37,       ///< equipment operation screen (strengthen, reforge)
    layerMail_Tag = 38,              ///< mailbox
    layerSmithy_Tag = 40,            ///< tavern
    layerCompetition_Tag = 41,       ///< ranked contest
    layerActivitySelTag = 42,        ///< choice of the difficulty of an activity dungeon
    layerPataTag = 44,               ///< tower
    layerRankListTag = 46,           ///< ranking lists
    layerCorpsTag = 47,              ///< legion finder opened from the main city
    layerCorpsPresentTag = 50,       ///< legion charity and mess hall
    layerCorpsTeachTag = 51,         ///< legion technology
    layerCorpsMemberTag = 57,        ///< legion panel (settings, members)
    layerCorpsPosition = 58,         ///< popup about a member or an office of the legion
    layerCorpsJieSan_Tag = 59,       ///< confirmation for disbanding the legion
    layerAlterPosition_Tag = 65,     ///< popup that gives a member another rank
    layerMerInfo_Tag = 66,           ///< popup that sorts the legion's members
    layerCopTree_tag = 67,           ///< the legion's divine tree and its popups
    layerCorpsShop_Tag = 68,         ///< retired shop of the legion
    layerCountryWarLevelUp_tag = 69, ///< level of the kingdom, opened from the legion town
    layerMissionNormal_tag = 70,     ///< mission screen
    layerCorpsMercenaryTag = 72,     ///< mercenary camp
    layerMercenaryRefresh_tag = 73,  ///< question before the mercenaries on offer are replaced
    layerSignInLayer_Tag = 74,       ///< sign-in
    layerSignInData_tag = 75,        ///< sign-in reward popup
    layerSpeedUp_tag = 76,           ///< technology speed-up popup
    layerVIPCharge_tag = 77,         ///< VIP top-up
    layerPropUse_Tag = 79,           ///< unused by the game; tests open popups with it
    layerPrisonTag = 81,             ///< prison opened from the legion town
    layerPrisonCatchTag = 82,        ///< log of the prisoners that the lord has captured
    layerSpiritTag = 83,             ///< spirit-beast temple
    layerCountryWarTag = 99,         ///< map of the country war
    layerFightUI_Tag = 100,          ///< unused
    layerSpiritGoldTag = 120,        ///< blessing popups of the spirit-beast temple
    layerMainCur_Tag = 400,          ///< unused
    layerMainBtn_Tag = 500,          ///< button ring of the city, and of screens that have one too
    layerUserSettingTag = 501,       ///< player settings
    layerChatFaceTag = 502,          ///< emoji keyboard of the chat
    layerShopTag = 504,              ///< shop that another screen opens, such as the contest's
    layerGetGoodsTag = 510,          ///< popup of received goods (its z-order is 999)
    layerAtkWar_Tag = 601,           ///< siege that the player watches: a child of the war map
    layerAtkWarAvatar_Tag = 602,     ///< popup that sends clones into a watched siege
    layerGetReturnTag = 700,         ///< refund for strengthening, when equipment is sold
    layerDialog_Tag = 800,           ///< popups without a tag of their own
    layerCoinBar_Tag = 997,          ///< currency bar
    layerAuotoUpdate_Tag = 998,      ///< loading screen at start-up
    layerLoading_Tag = 1000,         ///< waiting overlay; loading screen of battles and the war map
    layerHeroUpgrade_tag = 1200,     ///< lord level-up popup
    layerGuide_Tag = 2000,           ///< retired tutorial
    layerGuideTotal_Tag = 2001,      ///< guide to the sources of an item
    layerTipsMessage_Tag = 3000,     ///< information bubbles (their z-order is 99999)
    layerTip_Tag = 9999,             ///< dialogs, toasts and item tips
    layerQuestion_Tag = 10000,       ///< tips with buttons
};

/// Tags of child nodes.
inline constexpr int TAG_LABEL_BUTTON = 1;    ///< caption of a button; also its z-order
inline constexpr int TAG_GRID_ADD = 100;      ///< tag of a list's first cell; the others add their index
inline constexpr int TAG_GUIDE_FINGER = 1990; ///< the finger that points at a widget (finger.h)

/// Touch priorities: nodes with a lower value get a touch first.
enum ENUM_TOUCH_LEVEL : int {
    ENUM_TOUCH_LEVEL_LOADING = -1,  ///< waiting overlay, level-up popup
    ENUM_TOUCH_LEVEL_GUIDE = -2,    ///< tutorial, loading screens, popups in front of them
    ENUM_TOUCH_LEVEL_HEROTALK = -3, ///< story dialogue box, opening film, questions to the player
};
