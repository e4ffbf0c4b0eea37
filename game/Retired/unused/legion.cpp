// On the device, ids are saved as text. Each value of a legion has its own key there.
#include "game/Retired/unused/legion.h"

#include <algorithm>

#include <fmt/format.h>

#include "engine/layout.h"
#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"
#include "game/Main/Corps/CorpsWelfare/welfare.h"
#include "game/Main/UserSetting/UserSettingLogic.h"
#include "game/Network/packet/corps.h"
#include "game/Network/packet/science.h"
#include "game/serverDB/lord.h"

namespace legion {

namespace {

class MercenaryCard : public Popup {
public:
    explicit MercenaryCard(Life& opener) : Popup(opener, "CorpsMercenaryCard", "Image_BG", "Button_return") {}
};

} // namespace

std::string_view checkCampCountry(int country) { return profile::GetCountry(country); }

void ApplyCorpsCallBack(Life& caller, const CorpsSummary& corps, bool made,
                        std::function<void(Application)> then) {
    static constexpr TipId levelTooLow{1404}, applicationSent{1407}, closed{1408};
    if (corps.limitType == CorpsAdmission::Closed) return ShowCommonTips(closed);
    if (corps.needLevel > server_mainDB->level) return ShowCommonTips(levelTooLow);
    if (made)
        return Packet_CorpsApplyCanncel.ask(caller, {corps.id}, [then] { then(Application::Withdrawn); });
    Packet_CorpsApply.ask(caller, {corps.id}, [&caller, then, admission = corps.limitType] {
        if (admission == CorpsAdmission::Approval) {
            then(Application::Sent);
            ShowCommonTips(applicationSent);
        } else if (server_mainDB->nCorps) {
            Packet_CorpsGetInfo.askQuietly(caller, {}, [then] { then(Application::Joined); });
        }
    });
}

void ChangeIcon(ImageId icon) { clientStore().set("mCorpsIconID", std::to_string(icon.value)); }
ImageId GetCorpsIconID() { return ImageId(toNumber(clientStore().text("mCorpsIconID"))); }

void SaveCorpsInfo(const CorpsSummary& corps) {
    clientStore().set("name", corps.name);
    clientStore().set("flagID", std::to_string(corps.flag.value));
    clientStore().set("CorpsOnlyID", std::to_string(corps.id.value));
    SaveCountryID(corps.country);
}

void SaveCountryID(int country) { clientStore().set("countryID", std::to_string(country)); }
void SetApplySet(bool set) { clientStore().set("ApplySet", set); }
bool GetApplySet() { return clientStore().flag("ApplySet"); }
bool GetCheckBoxStatus() { return clientStore().flag("nBoxState"); }

void resetCountFree() {
    engine::Date now = engine::Stage::current().clock.date();
    if (now.hour == 4 && now.minute >= 5) clientStore().set("countFree", GetDonateNum());
}

void ShowScienceItemIcons(engine::Node& place, TableRow technology) {
    auto cell = engine::Layout::load("CorpsTechItem");
    if (!cell) return;
    View shown(place.add(std::move(cell)));
    shown.setIcon("Image_item", scienceIcon(int(technology.id())));
    shown.setText("Label_4", fmt::format("Lv.{}", technology.number("TechLv")));
    shown.setText("Label_name", technology.text("TechName"));
}

void UpdateTime(Life& caller, Science_Type type, std::function<void(Count seconds)> started) {
    Packet_CorpsScienceUp.ask(caller, {type}, [started] { started(*server_CorpsScienceUpDB); });
}

void SortScienceItemData(std::vector<TableRow>& rows, bool descending) {
    std::ranges::stable_sort(
        rows, {}, [=](TableRow row) { return row.number("TechnologyID") * (descending ? -1 : 1); });
}

std::vector<std::vector<TableRow>> GetSortScienceTypeList(std::vector<std::vector<TableRow>> lists,
                                                          bool descending) {
    for (auto& rows : lists) SortScienceItemData(rows, descending);
    return lists;
}

SpeedUpPrice GetSpeedUpData() {
    return {globalParameter("Technology", 1), priceFor(ConsumeId(globalParameter("Technology", 2)))};
}

CandidatePrice GetTeffectPara(Count effect, int position) {
    auto consume = table("effect").getDataById(effect).id<ConsumeId>({"EffectPara#", position});
    return {consume, priceFor(consume), GetHireRebate(position)};
}

void MercenaryInfoLayer(Life& opener, std::string_view name, std::string_view picture, Count power,
                        Count price) {
    auto* card = showPopup<MercenaryCard>(opener, layerMerInfo_Tag);
    if (!card) return;
    card->setText("Label_name", name);
    card->setPicture("Image_hero", picture);
    card->setText("Label_power", fmt::format("战力：{}", power));
    card->setText("Label_price", fmt::format("身价：{}", price));
}

} // namespace legion
