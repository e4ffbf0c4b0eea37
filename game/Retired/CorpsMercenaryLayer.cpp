// The earlier screen of the mercenary camp, with the candidates in a list. It uses the current rules and
// popups. If the player turns off the question that is asked before a refresh, it is on again when the screen
// is next opened.
#include <fmt/format.h>

#include "engine/store.h"
#include "game/Base/services.h"
#include "game/Common/StackScene.h"
#include "game/Common/cells.h"
#include "game/Common/icons.h"
#include "game/Main/Corps/CorpsData.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryData.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryLogic.h"
#include "game/Main/Corps/CorpsMercenary/CorpsMercenaryTipLayer.h"
#include "game/Main/Corps/CorpsMercenary/cards.h"
#include "game/Main/Corps/CorpsScienceUp/CorpsScienceData.h"
#include "game/Main/Corps/doors.h"
#include "game/Main/Corps/price.h"
#include "game/Network/packet/mercenary.h"
#include "game/Retired/screens.h"
#include "game/Rules/gate.h"

using namespace engine;
using namespace legion;

namespace retired {

namespace {

Count refreshesLeft() {
    return std::max<Count>(0, GetFreeRefreshNum() - std::max<Count>(0, server_MercenaryRobotDB->refreshed));
}

class CorpsMercenaryLayer : public Screen {
public:
    CorpsMercenaryLayer() : Screen("Image/CorpsMercenaryLayer.json") {
        onTap("Button_return", [this] { remove(); });
        onTap("Button_refresh", [this] { offerRefresh(); });
        SetRefreshStatus(false);
        showUI();
    }

private:
    void showUI() {
        showYetSolider();
        Packet_MercenaryRobot.ask(life, {}, [this] { showCandidates(); });
    }

    /// What the popups call after a hire, a renewal or a dismissal.
    std::function<void()> reloadCallback() {
        return [this] { Packet_CorpsYetMercenary.ask(life, {}, [this] { showUI(); }); };
    }

    void showYetSolider() {
        int slot = 0, serving = 0;
        for (const char* name : {"Image_Item1", "Image_Item1_0", "Image_Item1_1"}) {
            const MercenaryRecord& one = nthOrEmpty(*server_MercenaryInfoDB, ++slot);
            View card = subview(name);
            card.setShown("Panel_yongbing", one.id != 0);
            card.setShown("Panel_tianjia", one.id == 0);
            one.id ? drawHired(card, one, slot) : drawVacancy(card, slot);
            serving += one.id != 0;
        }
        setText("Label_num", fmt::format("{}/{}", serving, GetHireTotalNum()));
    }

    static void drawVacancy(View card, int slot) {
        bool open = slotIsOpen(slot, *server_mainDB);
        auto gate = CheckVIPFunction(eVipFunction_4 + slot - 1, *server_mainDB);
        card.setShown("Image_lock", !open);
        card.setText("Label_42", open ? "虚席以待" : unlockText(slot));
        card.setShown("Image_vip", slot > 1 && gate);
        if (gate) card.setText("Label_vip", fmt::format("vip{}", gate->vipLevel));
    }

    void drawHired(View card, const MercenaryRecord& one, int slot) {
        showLeader(card, one);
        showRebate(card.subview("Image_134"), GetRewenRebate(slot));
        card.setShown("Image_end", one.times <= 0);
        card.setText("Label_shengyutime", contractText(one.times));
        card.onTap("Panel_yongbing", [this, one, slot] {
            Packet_MercenaryCamp.ask(life, {slot, MercenaryList::Hired}, [this, one, slot] {
                YYbInfo(life, one, slot, reloadCallback());
            });
        });
    }

    void showCandidates() {
        TableRow technology =
            GetScienceInfo(E_SCIENCE_TYPE_CORPS_MERCENARY, GetScienceLevel(E_SCIENCE_TYPE_CORPS_MERCENARY));
        setShown("Panel_middle", true);
        setIcon("Image_corpsIcon", scienceIcon(int(technology.id())));
        setText("Label_wordLevel", technology.text("TechName"));
        setText("Label_content", technology.text("TechDes"));
        setText("Label_108", fmt::format("{}/{}", refreshesLeft(), GetFreeRefreshNum()));
        setShown("Image_refreshMoney", refreshesLeft() == 0);
        showPrice(subview("Image_refreshMoney"), priceFor(GetRefreshConsum()));
        candidates.fill(int(server_MercenaryRobotDB->list.size()),
                        [this](View cell, int place) { drawCandidate(cell, place + 1); });
    }

    void drawCandidate(View cell, int position) {
        const MercenaryRecord& one = nthOrEmpty(server_MercenaryRobotDB->list, position);
        cell.setShown("Image_hero", one.id != 0);
        if (!one.id) return;
        Price cost = priceFor(GetMercenaryHireConsum(one));
        cost.count = afterRebate(cost.count, GetHireRebate(position));
        showLeader(cell, one);
        showRebate(cell.subview("Image_rebate"), GetHireRebate(position));
        showPrice(cell.subview("Button_cost"), cost);
        for (const char* mark : {"Image_Hire", "Image_black"})
            cell.setShown(mark, CheckWhetherOwn(one.onlyID, *server_MercenaryInfoDB));
        for (const char* name : {"Image_heroIcon", "Button_cost"})
            cell.onTap(name, [this, one, position] {
                Packet_MercenaryCamp.ask(life, {position, MercenaryList::Candidates}, [this, one, position] {
                    MercenaryInfoLayer(life, one, position, reloadCallback());
                });
            });
    }

    void offerRefresh() {
        auto refresh = [this] {
            Packet_MercenaryRefresh.ask(life, {}, [this] {
                showCandidates();
                candidates.scrollTo(0);
                legion::GetConteobile();
            });
        };
        bool dontAsk = clientStore().flag("nRefreshState") && IsTimeJudge(Stage::current().clock.date());
        refreshesLeft() > 0 || dontAsk ? refresh()
                                       : askBeforeRefresh(life, server_MercenaryRobotDB->refreshed, refresh);
    }

    CellList candidates{widget<ListView>("ListView_item"), "Image/CorpsMercenaryItem.json"};
};

} // namespace

void showMercenaryLayer() { PushUILayer<CorpsMercenaryLayer>(layerCorpsMercenaryTag); }

} // namespace retired
