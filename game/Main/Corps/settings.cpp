// A changed setting is shown only after the server has confirmed it: the reply updates the legion's record in
// the cache, from which this page and the town are drawn. So the arrow buttons always change the value that
// is on the screen.
#include "game/Main/Corps/settings.h"

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsChangeIconLayer.h"
#include "game/Main/Corps/CorpsContentData.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsLogic.h"
#include "game/Main/Corps/CorpsScene.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/corps.h"

using namespace engine;

namespace legion {

namespace {

constexpr TipId settingChanged{1415}, wrongNoticeLength{1419};
constexpr float pressedScale = .9f;

/// Lists the rights of a rank while the player holds down its icon.
class RightsTip : public Popup {
public:
    RightsTip(Life& opener, CorpsOfficial post, float iconX) : Popup(opener, "Image/CorpsSetMemTips.json") {
        constexpr int perRow = 3;
        constexpr Vec first{-120, 60}, apart{120, -30};
        Node& ground = widget("Image_bg");
        ground.position.x += iconX;
        std::unique_ptr<Node> model = widget("Label_right").detach();
        int place = 0;
        for (std::string_view right : GetOfficalControl(post)) {
            auto& label = static_cast<Label&>(ground.add(model->clone()));
            label.setText(right);
            label.position = first + Vec{apart.x * float(place % perRow), apart.y * float(place / perRow)};
            ++place;
        }
    }
};

class DisbandQuestion : public Popup {
public:
    explicit DisbandQuestion(Life& opener)
        : Popup(opener, "Image/CorpsLeaveOr.json", "Image_Bg", "Button_Canel") {
        onTap("Button_certain",
              [this] { Packet_CorpsDelete.ask(life, {}, JieSanCallBack, closeIfConnectionLost()); });
    }
};

} // namespace

void offerToDisband(Life& opener) { showPopup<DisbandQuestion>(opener, layerCorpsJieSan_Tag); }

SettingsPage::SettingsPage(View page, Life& panel) : View(page), life(panel) {
    auto admission = [this](Step step) {
        change(CorpsSettingKind::Admission,
               std::to_string(int(stepped(server_CorpsGetInfoDB->limitType, step))));
    };
    auto level = [this](Step step) {
        change(CorpsSettingKind::NeedLevel,
               std::to_string(steppedLevel(server_CorpsGetInfoDB->needLevel, step)));
    };
    onTap("Button_left", [admission] { admission(Step::Back); });
    onTap("Button_right", [admission] { admission(Step::Forward); });
    onTap("Button_sub", [level] { level(Step::Back); });
    onTap("Button_add", [level] { level(Step::Forward); });
    onTap("Image_ItemIcon", [this] {
        showPopup<CorpsChangeIconLayer>(life, CorpsChangeIconLayer::tag, [this](ImageId icon) {
            change(CorpsSettingKind::Icon, std::to_string(icon.value));
        });
    });
    editOnTap(widget("Button_explain"), widget<TextField>("TextField_explain"), CorpsSettingKind::Brief);
    editOnTap(widget("Button_notice"), widget<TextField>("TextField_notice"), CorpsSettingKind::Notice);
    explainOnHold(widget("Image_offical"), CorpsOfficial::Leader);
    explainOnHold(widget("Image_offical_0"), CorpsOfficial::Deputy);
    explainOnHold(widget("Image_offical_1"), CorpsOfficial::Saintess);
    explainOnHold(widget("Image_offical_2"), CorpsOfficial::Protector);
    onTap("Button_jiesan", [this] {
        if (!may(n_GolbPosition(), Right::Disband)) return LeaveCorps(life);
        offerToDisband(life);
    });

    // The record is updated here, not in the callback of change(): a tap that ends typing may change a second
    // setting before the first reply arrives, and then only one of the two replies runs its callback.
    life.keep(server_CorpsSettingDB.changed.listen([](Change) {
        server_CorpsGetInfoDB.update([](CorpsInfoRecord& corps) { apply(*server_CorpsSettingDB, corps); });
    }));
    life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { showLegion(); }));
    life.keep(server_CorpsMember.changed.listen([this](Change) { showRanks(); }));
    life.keep(server_ScienceLevelDB.changed.listen([this](Change) { showRanks(); }));
    showLegion();
    showRanks();
}

void SettingsPage::open() {
    Packet_CorpsGetInfo.askQuietly(life, {}, [] { Packet_CorpsGetMemList.send({}); });
}

void SettingsPage::showLegion() {
    constexpr float nameRoom = 218;
    const CorpsInfoRecord& corps = *server_CorpsGetInfoDB;
    setText("Label_name", corps.name, nameRoom);
    setNumber("Label_ID", corps.id.value);
    setIcon("Image_Item", bannerOf(corps.flag));
    if (std::string seal = GetCountry(corps.country); !seal.empty()) setPicture("Image_countryIcon", seal);
    setText("Label_typeNum", textOf(corps.limitType));
    setNumber("Label_levelNum", corps.needLevel);
    setText("Label_explainText", corps.brief);
    setText("Label_NoticeText", corps.m_notice);
}

void SettingsPage::showRanks() {
    CorpsOfficial own = n_GolbPosition();
    // All officers can tap these buttons; the server refuses officers who have no right to change the
    // admission.
    bool officer = own != CorpsOfficial::Member;
    for (const char* button : {"Button_left", "Button_right", "Button_sub", "Button_add"})
        setEnabled(button, officer);
    setEnabled("Image_ItemIcon", may(own, Right::Icon));
    setShown("Image_change", may(own, Right::Icon));
    setShown("Button_explain", may(own, Right::Brief));
    setShown("Button_notice", may(own, Right::Notice));
    setText("Button_jiesan", may(own, Right::Disband) ? "解散军团" : "离开军团");

    auto held = [](int holders, CorpsOfficial post) {
        return fmt::format(
            "{}/{}", holders, GetOfficalLimitNum(post, GetScienceLevel(E_SCIENCE_TYPE_CORPS_OFFICER)));
    };
    Officers officers = countOfficers(*server_CorpsMember);
    setText("Label_officalNum", held(officers.numGeneral, CorpsOfficial::Leader));
    setText("Label_officalNum1", held(officers.numUnGeneral, CorpsOfficial::Deputy));
    setText("Label_officalNum2", held(officers.numShengnv, CorpsOfficial::Saintess));
    setText("Label_officalNum3", held(officers.numHua, CorpsOfficial::Protector));
}

void SettingsPage::change(CorpsSettingKind kind, const std::string& value) {
    Packet_CorpsSettingInfo.ask(life, {kind, value}, [] {
        CorpsChangeIconLayer::close();
        ShowCommonTips(settingChanged);
    });
}

/// Makes a tap on `button` open a text field, which covers the old text while the player types. The next tap
/// ends typing.
void SettingsPage::editOnTap(Node& button, TextField& field, CorpsSettingKind kind) {
    struct Moments {
        double pressed = 0, typingEnded = -1;
    };
    auto last = std::make_shared<Moments>();
    button.onTouch = [last](const Touch& touch) {
        if (touch.phase == TouchPhase::Began) last->pressed = Stage::current().scheduler.now();
    };
    View(button).onTap([last, &button, &field] {
        if (last->pressed == last->typingEnded) return; // this tap has ended typing
        field.visible = true;
        field.focus();
        Stage::current().touches.requirePause(button); // a double tap must not end typing at once
    });
    field.onDone = [this, last, &field, kind](std::string text) {
        last->typingEnded = Stage::current().scheduler.now();
        field.visible = false;
        field.setText("");
        fitsAsNotice(text) ? change(kind, text) : ShowCommonTips(wrongNoticeLength);
    };
}

void SettingsPage::explainOnHold(Node& icon, CorpsOfficial post) {
    icon.onTouch = [this, &icon, post](const Touch& touch) {
        if (touch.phase == TouchPhase::Moved) return;
        bool held = touch.phase == TouchPhase::Began;
        icon.scale = Vec{1, 1} * (held ? pressedScale : 1);
        if (auto* tip = openPopup<RightsTip>()) tip->remove();
        if (!held) return;
        AudioUtil::PlayBtnClick();
        showPopup<RightsTip>(life, layerCorpsPosition, post, icon.position.x);
    };
}

} // namespace legion
