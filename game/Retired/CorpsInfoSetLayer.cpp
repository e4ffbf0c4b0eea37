// The legion's earlier settings screen, with popups for its kingdom and its name. As on the current screen,
// accepted settings are written to the cache of the legion, which notifies its listeners.
#include <algorithm>

#include "engine/shape.h"
#include "game/Base/services.h"
#include "game/Common/colors.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsChangeIconLayer.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsLogic.h"
#include "game/Main/Corps/emblems.h"
#include "game/Network/packet/corps.h"
#include "game/Retired/screens.h"
#include "game/Retired/unused/legion.h"

using namespace engine;
using namespace legion;

namespace retired {

namespace {

constexpr TipId tooStrong{1058}, settingChanged{1415}, sameName{1418}, wrongLength{1419}, mondaysOnly{1434},
    kingdomJoined{1435}, sameCountry{1440}, wrongNameLength{1409};
constexpr int popupTag = 102, monday = 1;

void change(Life& life, CorpsSettingKind kind, const std::string& value, std::function<void()> then) {
    Packet_CorpsSettingInfo.ask(life, {kind, value}, [then] {
        server_CorpsGetInfoDB.update([](CorpsInfoRecord& corps) { apply(*server_CorpsSettingDB, corps); });
        then();
    });
}

class CorpsCampAlterLayer : public Popup {
public:
    explicit CorpsCampAlterLayer(Life& opener)
        : Popup(opener, "Image/CorpsChooseLayer.json", "Image_bg", "Button_return") {
        setNumber("Label_weipower", kingdoms.wei);
        setNumber("Label_shupower", kingdoms.shu);
        setNumber("Label_wupower", kingdoms.wu);
        widget("Label_cost2").add(line({-35, 0}, {35, 0}, COLOR_Red), 2, -1);
        for (int country = 1; country <= std::ssize(flags); ++country)
            onTap(flags[country - 1], [this, country] { mark(chosen = country); }, false).tag = country;
        mark(kingdoms.country);
        markTooStrong();
        onTap("Button_ChooseCamp", [this] { joinKingdom(); });
    }

private:
    void mark(int country) {
        for (std::string_view name : flags) {
            Node& flag = widget(name);
            flag.scale = Vec{1, 1} * (flag.tag == country ? 1 : .74f);
            flag.tint = flag.tag == country ? COLOR_White : COLOR_Gray;
        }
    }

    void markTooStrong() {
        const Count powers[] = {kingdoms.wei, kingdoms.shu, kingdoms.wu};
        for (int one = 0; one < 3; ++one)
            if (powers[one] / 2 >= std::min(powers[(one + 1) % 3], powers[(one + 2) % 3])) {
                widget("Image_limit").position = widget(flags[one]).position;
                return setShown("Image_limit", true);
            }
    }

    void joinKingdom() {
        if (CheckCountryPower(chosen, kingdoms.wei, kingdoms.shu, kingdoms.wu))
            return ShowCommonTips(tooStrong);
        change(life, CorpsSettingKind::Camp, std::to_string(chosen),
               [this, before = server_CorpsGetInfoDB->country] {
                   if (chosen == before) ShowCommonTips(sameCountry);
                   remove();
                   ShowCommonTips(kingdomJoined, {checkCampCountry(chosen)});
               });
    }

    static constexpr std::string_view flags[] = {"Image_weiqi", "Image_shuqi", "Image_wuqi"};
    const RecommendedCountry kingdoms = *server_GetRecomCountryDB;
    int chosen = server_CorpsGetInfoDB->country;
};

class CorpsChangedName : public Popup {
public:
    explicit CorpsChangedName(Life& opener)
        : Popup(opener, "Image/CorpsChangeName.json", "Image_bg", "Button_cancel") {
        Packet_CorpsFind.askQuietly(life, {1}, [this] { listed = server_CorpsInfoDB->list; });
        onTap("Button_certain", [this] { rename(widget<TextField>("TextField_name").text()); });
    }

private:
    void rename(const std::string& name) {
        if (TipId fault = name.empty() ? wrongNameLength : checkFoundingName(name, listed))
            return ShowCommonTips(fault);
        if (name == server_CorpsGetInfoDB->name) return ShowCommonTips(sameName);
        change(life, CorpsSettingKind::Name, name, [this] {
            remove();
            ShowCommonTips(settingChanged);
        });
    }

    std::vector<CorpsSummary> listed;
};

class CorpsInfoSetLayer : public Screen {
public:
    CorpsInfoSetLayer() : Screen("Image/CorpsSettinglayer.json") {
        onTap("Button_Return", [this] { remove(); });
        onTap("Button_icon", [this] {
            showPopup<CorpsChangeIconLayer>(life, CorpsChangeIconLayer::tag, [this](ImageId icon) {
                set(CorpsSettingKind::Icon, std::to_string(icon.value));
            });
        });
        for (int admission = 0; admission < std::ssize(choices); ++admission)
            onTap(choices[admission], [this, admission] {
                set(CorpsSettingKind::Admission, std::to_string(admission));
            }).tag = admission;
        onTap("Button_LevelCut", [this] { stepLevel(Step::Back); });
        onTap("Button_LevelAdd", [this] { stepLevel(Step::Forward); });
        edit(widget<TextField>("TextField_explain"), widget("Label_explainText"), CorpsSettingKind::Brief);
        edit(widget<TextField>("TextField_notice"), widget("Label_noticetext"), CorpsSettingKind::Notice);
        life.keep(server_CorpsGetInfoDB.changed.listen([this](Change) { showLegion(); }));
        showLegion();
        applyRights(n_GolbPosition());
    }

private:
    void showLegion() {
        const CorpsInfoRecord& corps = *server_CorpsGetInfoDB;
        setIcon("Image_CorpsIcon", bannerOf(corps.flag));
        setNumber("Label_CorpsId", corps.id.value);
        setText("Label_CorpsName", corps.name, 340);
        setNumber("Label_NeedLevel", corps.needLevel);
        setText("Label_explainText", corps.brief, 700);
        setText("Label_noticetext", corps.m_notice, 700);
        for (std::string_view choice : choices) {
            bool holds = widget(choice).tag == int(corps.limitType);
            widget(choice).scale = Vec{1, 1} * (holds ? 1 : .9f);
            setGrey(choice, !holds);
        }
    }

    void applyRights(CorpsOfficial own) {
        bool leads = own == CorpsOfficial::Leader || own == CorpsOfficial::Deputy;
        for (std::string_view choice : choices) widget(choice).touchable = leads;
        widget("Button_LevelCut").touchable = widget("Button_LevelAdd").touchable = leads;
        for (const char* name : {"TextField_explain", "TextField_notice", "Button_Declare", "Button_Notice",
                                 "Button_icon", "Button_LevelCut", "Button_LevelAdd"})
            setShown(name, own != CorpsOfficial::Member);
    }

    void set(CorpsSettingKind kind, const std::string& value) {
        change(life, kind, value, [] {
            CorpsChangeIconLayer::close();
            ShowCommonTips(settingChanged);
        });
    }

    void stepLevel(Step step) {
        m_NeedLevel = steppedLevel(m_NeedLevel, step);
        set(CorpsSettingKind::NeedLevel, std::to_string(m_NeedLevel));
    }

    /// The label is at the same place as the text field, so it is hidden while the field contains text.
    void edit(TextField& field, Node& label, CorpsSettingKind kind) {
        field.onChange = [&label](const std::string& text) { label.visible = text.empty(); };
        field.onDone = [this, &field, &label, kind](std::string text) {
            field.setText("");
            label.visible = true;
            fitsAsNotice(text) ? set(kind, text) : ShowCommonTips(wrongLength);
        };
    }

    static constexpr std::string_view choices[] = {"Image_Nothing", "Image_test", "Image_UnTest"};
    int m_NeedLevel = server_CorpsGetInfoDB->needLevel;
};

} // namespace

void ShowInfoSettingLayer() { PushUILayer<CorpsInfoSetLayer>(layerCorpsMemberTag); }

void upSetCorpsIcon() {
    if (auto* open = openPopup<CorpsInfoSetLayer>())
        open->setIcon("Image_CorpsIcon", bannerOf(GetCorpsIconID()));
}

void ShowChangedIconInfoLayer(Life& opener) {
    showPopup<CorpsChangeIconLayer>(opener, CorpsChangeIconLayer::tag, [](ImageId) {
        upSetCorpsIcon();
        CorpsChangeIconLayer::close();
    });
}

void ShowCampLayer(Life& opener) {
    if (GetCurDate().weekday != monday) return ShowCommonTips(mondaysOnly);
    Packet_CorpsRecomCountry.ask(opener, {}, [&opener] { showPopup<CorpsCampAlterLayer>(opener, popupTag); });
}

void ShowCorpsChangeNameLayer(Life& opener) { showPopup<CorpsChangedName>(opener, popupTag); }

} // namespace retired
