// After a hire, a renewal or a dismissal, the server pushes neither the hired mercenaries nor the candidates,
// so the screen requests both. Requests identify a candidate by his position in the list, so an empty entry
// is not left out but shown as an empty cell.
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryLayers.h"

#include <algorithm>

#include <fmt/format.h>

#include "game/Common/icons.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryLogic.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryTipLayer.h"
#include "game/Main/Corps/CorpsMercenary/cards.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/CorpsTopLayer.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/price.h"
#include "game/Network/packet/mercenary.h"

using namespace engine;

namespace legion {

namespace {

constexpr std::string_view slotNames[hiredSlots] = {"Image_item1", "Image_item1_0", "Image_item1_1"};
constexpr std::string_view cellNames[candidatePositions] = {
    "Image_hero", "Image_hero_0", "Image_hero_1", "Image_hero_2"};

Count freeRefreshes() { return GetFreeRefreshNum() - std::max<Count>(0, server_MercenaryRobotDB->refreshed); }

class CorpsMercenaryLayers : public Screen {
public:
    CorpsMercenaryLayers() : Screen("CorpsMercenaryLayers") {
        ShowTopLayer(*this);
        onTap("Button_return", [this] { remove(); });
        onTap("Button_refresh", [this] { offerRefresh(); });
        SetRefreshStatus(false);
        server_MercenaryRobotDB.reset(); // the cache may still hold yesterday's candidates

        life.keep(
            server_MercenaryInfoDB.changed.listen([this](Change) { showYetSolider(), showCandidates(); }));
        life.keep(server_MercenaryRobotDB.changed.listen([this](Change) { showCandidates(); }));
        life.keep(server_mainDB.changed.listen([this](Change) { showYetSolider(); }));
        life.keep(server_ScienceLevelDB.changed.listen([this](Change) { showTechnology(); }));
        showTechnology();
        showYetSolider();
        showCandidates();
        Packet_MercenaryRobot.ask(life, {});
    }

private:
    void showUI() {
        Packet_CorpsYetMercenary.ask(life, {});
        Packet_MercenaryRobot.ask(life, {});
    }

    void showTechnology() {
        constexpr Science_Type camp = E_SCIENCE_TYPE_CORPS_MERCENARY;
        TableRow technology = GetScienceInfo(camp, GetScienceLevel(camp));
        setIcon("Image_corpsIcon", scienceIcon(int(technology.id()), GetScienceLevel(camp)));
        setText("Label_wordLevel", technology.text("TechName"));
        setText("Label_content", technology.text("TechDes"));
    }

    void showYetSolider() {
        int serving = 0;
        for (int slot = 1; slot <= hiredSlots; ++slot) {
            const MercenaryRecord& one = nthOrEmpty(*server_MercenaryInfoDB, slot);
            View card = subview(slotNames[slot - 1]);
            card.setShown("Panel_yongbing", one.id != 0);
            card.setShown("Panel_tianjia", one.id == 0);
            one.id ? drawHired(card, one, slot) : drawVacancy(card, slot);
            serving += one.id != 0;
        }
        setText("Label_my", fmt::format("我的佣兵：{}/{}", serving, GetHireTotalNum()));
    }

    static void drawVacancy(View card, int slot) {
        bool open = slotIsOpen(slot, *server_mainDB);
        card.setShown("Image_lock", !open);
        card.setText("Label_42", open ? "虚席以待" : unlockText(slot));
    }

    void drawHired(View card, const MercenaryRecord& one, int slot) {
        showLeader(card, one);
        showRebate(card.subview("Image_rebate"), GetRewenRebate(slot));
        card.setText("Label_shengyutime", contractText(one.times));
        card.setShown("Image_end", one.times <= 0);
        card.onTap("Panel_yongbing", [this, slot] {
            Packet_CorpsYetMercenary.send({}); // contracts run on while the camp is open
            Packet_MercenaryCamp.ask(life, {slot, MercenaryList::Hired}, [this, slot] {
                YYbInfo(life, nthOrEmpty(*server_MercenaryInfoDB, slot), slot, [this] { showUI(); });
            });
        });
    }

    void showCandidates() {
        Count free = freeRefreshes();
        setShown("Panel_refresh", bool(server_MercenaryRobotDB));
        setText("Label_106", free > 0 ? "免费次数：" : "刷新消耗：");
        setShown("Label_108", free > 0);
        setText("Label_108", fmt::format("{}/{}", free, GetFreeRefreshNum()));
        setShown("Panel_consum", free <= 0);
        showPrice(subview("Panel_consum"), priceFor(GetRefreshConsum()));

        for (int position = 1; position <= candidatePositions; ++position) {
            const MercenaryRecord& one = nthOrEmpty(server_MercenaryRobotDB->list, position);
            View cell = subview(cellNames[position - 1]);
            cell.setShown("Panel_candidate", one.id != 0);
            if (one.id) drawCandidate(cell, one, position);
        }
    }

    void drawCandidate(View cell, const MercenaryRecord& one, int position) {
        Price price = priceFor(GetMercenaryHireConsum(one));
        price.count = afterRebate(price.count, GetHireRebate(position));
        showLeader(cell, one);
        showPrice(cell.subview("Button_cost"), price);
        showRebate(cell.subview("Image_rebate"), GetHireRebate(position));
        cell.setShown("Image_Hire", CheckWhetherOwn(one.onlyID, *server_MercenaryInfoDB));

        auto describe = [this, one, position] {
            Packet_MercenaryCamp.ask(life, {position, MercenaryList::Candidates}, [this, one, position] {
                MercenaryInfoLayer(life, one, position, [this] { showUI(); });
            });
        };
        cell.onTap("Image_heroIcon", describe);
        cell.onTap("Button_cost", describe);
    }

    void offerRefresh() {
        if (freeRefreshes() > 0 || IsTimeJudge(Stage::current().clock.date())) return refresh();
        askBeforeRefresh(life, server_MercenaryRobotDB->refreshed, [this] { refresh(); });
    }

    void refresh() {
        Packet_MercenaryRefresh.ask(life, {}, [this] {
            GetConteobile();
            // A double tap must not replace the new candidates unseen and pay twice.
            Stage::current().touches.requirePause(widget("Button_refresh"));
        });
    }
};

} // namespace

std::unique_ptr<Screen> showMercenaryLayer() { return std::make_unique<CorpsMercenaryLayers>(); }

} // namespace legion
