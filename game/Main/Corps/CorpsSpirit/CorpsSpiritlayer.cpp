// Whether one of the four beasts can bless depends on the server's `is_open`, not on the tribute that its bar
// shows. The legion's own beast can bless when its tribute is complete.
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritlayer.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Audio/AudioUtil.h"
#include "game/Common/cells.h"
#include "game/Common/figures.h"
#include "game/Common/ticker.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/CorpsSpirit/CorpsSpiritBase.h"
#include "game/Main/Corps/CorpsSpirit/blessings.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/UIGotoManager.h"
#include "game/Network/packet/spirit.h"

using namespace engine;

namespace legion {

namespace {

constexpr std::pair<SpiritBeastIndex, std::string_view> panels[] = {
    {SpiritBeast_QingLong, "Panel_spirit"},
    {SpiritBeast_BaiHu, "Panel_spirit_0"},
    {SpiritBeast_ZhuQue, "Panel_spirit_1"},
    {SpiritBeast_XuanWu, "Panel_spirit_2"}};
constexpr std::size_t rowsInSight = 4;
constexpr int figureTag = 12;
constexpr float markerTop = -8, markerTravel = 130, bobbing = 10;

Tribute tributeOf(SpiritBeastIndex beast) {
    return {rowOf(beast), nthOrEmpty(*server_AniPerstigeDB, beast).prestige};
}

void bob(Node& arrow, float first) {
    arrow.run(forever(sequence(moveBy(1, {0, first}), moveBy(1, {0, -first}))));
}

class CorpsSpiritlayer : public Screen {
public:
    CorpsSpiritlayer() : Screen("CorpsSpiritLayer") {
        ShowTopLayer(*this);
        onTap("Button_return", [this] { remove(); });
        onTap("Button_64", [this] { showLegionBeast(life, [this] { goHire(); }); });
        for (auto [beast, name] : panels) {
            View panel = subview(name);
            panel.setText("Label_name", fmt::format("贡品:{}", soulName(beast)));
            panel.onTap("Image_spirit", [this, beast = beast] { explainBeast(life, beast); });
            panel.onTap("Button_spirit", [this, beast = beast] { blessOrPay(beast); });
        }
        bob(widget("Image_top"), -bobbing);
        bob(widget("Image_btom"), bobbing);

        life.keep(server_AniPerstigeDB.changed.listen([this](Change) { ShowRightUI(); }));
        life.keep(server_ScienceLevelDB.changed.listen([this](Change) { showTechnology(), ShowRightUI(); }));
        life.keep(server_AniQueryInfo.changed.listen([this](Change) { showGarrisons(); }));
        showTechnology();
        ShowRightUI();
        Packet_AniCountryInfo.ask(life, {});
    }

private:
    // The left side.

    void showTechnology() {
        constexpr Science_Type temple = E_SCIENCE_TYPE_CORPS_ANIMAL;
        TableRow technology = GetScienceInfo(temple, GetScienceLevel(temple));
        setText("Label_corpsLevel", technology.text("TechName"));
        ShowScrollowLayer(widget<Label>("Label_TechDes"), technology.text("TechDes"));
    }

    void showGarrisons() {
        std::vector<GarrisonEntry> rows = *server_AniQueryInfo;
        rows.resize(std::max(rows.size(), rowsInSight));
        auto& list = widget<ListView>("ListView_ItemView");
        CellList{list, "CorpsSpiritItem"}.fill(rows, [this](View row, const GarrisonEntry& garrison) {
            ShowListCityItem(row, garrison, [this](CityId city) { GOTO_PanelItem_CallBack(city); });
        });
        if (rows.size() == rowsInSight) return;
        setShown("Image_btom", true);
        list.onScroll = [this, &list](Scroll what) {
            if (what != Scroll::Scrolling) AudioUtil::PlayBtnClick();
            setShown("Image_top", list.percent().y > 1);
            setShown("Image_btom", list.percent().y < 99);
        };
    }

    void GOTO_PanelItem_CallBack(CityId city) { ReplaceUI({UI_CountryWar, city.value}, this); }

    // The beasts.

    void ShowRightUI() {
        for (auto [beast, name] : panels) drawBeast(subview(name), beast);
        drawLegionBeast(tributeOf(SpiritBeast_Corps));
    }

    static void drawBeast(View panel, SpiritBeastIndex beast) {
        Tribute tribute = tributeOf(beast);
        showTribute(panel, tribute);
        panel.setText(
            "Button_spirit", nthOrEmpty(*server_AniPerstigeDB, beast).is_open ? "灵兽赐福" : "获取贡品");
        showBlessingReward(panel, beast);

        panel.setShown("Panel_awake", tribute.complete());
        if (tribute.complete())
            GetAnimationByName(panel.widget("place_beast"), spiritFigure, GetNormalSpiritAnimation(beast), {},
                               {}, figureTag);
    }

    /// While tribute for the legion's beast is collected, the beast sinks to its seat and the seal on its
    /// picture fades.
    void drawLegionBeast(const Tribute& tribute) {
        auto ratio = float(tribute.progress());
        setText("Label_shengshou", fmt::format("{}/{}", tribute.prestige, tribute.ReputCost));
        widget("Image_fengding").opacity = 255 * (1 - ratio);
        Node& marker = widget("Image_bian");
        marker.position.y = markerTop - markerTravel * ratio;
        std::string_view standing = GetNormalSpiritAnimation(SpiritBeast_Corps);
        Figure& beast = GetAnimationByName(marker, spiritFigure, standing, {}, {}, figureTag);
        if (tribute.complete())
            playThenLoop(beast, GetClickSpiritAnimation(SpiritBeast_Corps), std::string(standing));
    }

    void blessOrPay(SpiritBeastIndex beast) {
        if (nthOrEmpty(*server_AniPerstigeDB, beast).is_open)
            return chooseBlessedTeam(life, beast, [this] { goHire(); });
        Packet_AniGetInfo.ask(life, {beast}, [this, beast] {
            // The reply to the last tribute may only just have arrived; then nothing is left to pay.
            if (!nthOrEmpty(*server_AniPerstigeDB, beast).is_open)
                offerTribute(life, beast, tributeOf(beast));
        });
    }

    void goHire() {
        remove();
        ShowMercenaries();
    }
};

} // namespace

std::unique_ptr<Screen> showSpiritLayer() { return std::make_unique<CorpsSpiritlayer>(); }

} // namespace legion
