// The list of rivals, and the animation in which the lord faces one of them. The requests for the list and
// for a raid send DOBK_TYPE_SW for every fragment, since the server does not need its real kind.
#include <fmt/format.h>

#include "game/Common/cells.h"
#include "game/Common/figures.h"
#include "game/Common/icons.h"
#include "game/Common/popup.h"
#include "game/Common/widgets.h"
#include "game/Main/ChargeVIP/counts.h"
#include "game/Main/Dobk/DobkLogic.h"
#include "game/Main/Dobk/raid.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Network/packet/dobk.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace plunder {

namespace {

constexpr GeneralId unknownGeneral{6015}; ///< shown for a general who is missing from the tables
constexpr int lordTag = 10, rivalTag = 11;
constexpr float nameRoom = 190;

/// Pictures for the chance to win against a rival, by his position in the list. "" keeps the picture of the
/// layout.
const std::vector<std::string_view> chances{
    "", "Image/imgres/dobk/normal_chance.png", "Image/imgres/dobk/normal_chance.png",
    "Image/imgres/dobk/low_chance.png"};

/// The lord and a rival, facing each other. The result is shown once the reply has arrived and the rival's
/// attack animation has ended.
class DobkStartLayer : public Popup {
public:
    DobkStartLayer(Life& opener, Target target, const DobkRivalRecord& rival, int raids, Leave leave)
        : Popup(opener, "DobkStart"), target(target), raids(raids), leave(std::move(leave)) {
        fillScreen(widget("Panel_Start"));
        setText("Label_lord", server_mainDB->name, nameRoom);
        setText("Label_rival", rival.name, nameRoom);
        face(rival.modelID, "Ani_stand");
        auto strike = [this, model = rival.modelID] {
            face(model, "Ani_attack").onMovement = [this](MovementEvent what, const std::string&) {
                if (what != MovementEvent::Start && !std::exchange(shown, true)) showResult();
            };
        };
        widget("img_vs").run(sequence(scaleTo(.2, .8f), scaleTo(.1, 1), call(strike)));

        auto answered = [this] {
            replied = true;
            showResult();
        };
        Packet_GetDobkResult.askQuietly(
            life, {DOBK_TYPE_SW, target.fragment, raids, rival.eID}, answered, [this](int) { remove(); });
    }

private:
    /// Shows the lord and the rival, both playing this movement. Returns the rival's figure.
    Figure& face(GeneralId rival, std::string_view movement) {
        auto figureOf = [movement](GeneralId general) {
            return GetAnimateByIDAnimation(
                generals::GegAnimationId(generals::rowOf(general) ? general : unknownGeneral), movement);
        };
        widget("place_lord").replaceChild(figureOf(server_mainDB->nModeID), lordTag);
        return widget("place_rival").replaceChild(figureOf(rival), rivalTag);
    }

    void showResult() {
        if (!replied || !shown) return;
        setShown("Panel_names", false);
        auto close = [this](bool complete) {
            remove();
            leave(complete);
        };
        raids == oneRaid ? CreateDobkWinLayer(life, target, close) : CreateDobkTenLayer(life, target, close);
    }

    Target target;
    int raids;
    Leave leave;
    bool replied = false, shown = false;
};

class DobkSelectLayer : public Popup {
public:
    DobkSelectLayer(Life& opener, Target target, std::function<void()> completed)
        : Popup(opener, "DobkListLayer", "img_bg", "btn_back"),
          target(target),
          completed(std::move(completed)) {
        onTap("btn_flush", [this] { ToDobkSelect(life, this->target.fragment, [this] { showRivals(); }); });
        setIcon("img_sp", target.fragment);
        life.keep(server_mainDB.changed.listen([this](Change) { showHeldAndCost(); }));
        life.keep(server_dobkDB.changed.listen([this](Change) { showHeldAndCost(); }));
        showHeldAndCost();
        showRivals();
    }

private:
    void showHeldAndCost() {
        setText("Label_held", fmt::format("{}/{}", GetItemCount(target.fragment, target.kind),
                                          GetItemNeedCount(target.fragment)));
        setNeed("Label_naili", server_mainDB->naili, GetExpendNL());
    }

    void showRivals() {
        rows.fill(int(server_dobkEnemyListDB->size()),
                  [this, rivals = *server_dobkEnemyListDB](View row, int place) {
                      drawRival(row, nthOrEmpty(rivals, place + 1), nthOrEmpty(chances, place + 1));
                  });
    }

    void drawRival(View row, const DobkRivalRecord& rival, std::string_view chance) {
        Icon head(rival.headID);
        head.level = fmt::format("Lv.{}", rival.level);
        row.setIcon("img_user", head);
        row.setText("Label_name", rival.name, nameRoom);
        row.setNumber("Label_zdl_num", rival.power);
        row.setText("Label_sl_num", fmt::format("{}%", rival.winRate));
        if (!chance.empty()) row.setPicture("img_chance", chance);
        row.onTap("img_dobk_bg", [this, rival] { raid(rival, oneRaid); });
        row.onTap("img_dobk_ten_bg", [this, rival] {
            if (vip::checkUnlocked(life, eVipFunction_10)) raid(rival, tenRaids);
        });
    }

    void raid(const DobkRivalRecord& rival, int raids) {
        if (openPopup<DobkStartLayer>()) return;
        if (!CheckNaiLi(raids, server_mainDB->naili)) return createTimeLayer("耐力不足");
        showPopup<DobkStartLayer>(life, layerDialog_Tag, target, rival, raids, [this, raids](bool complete) {
            if (!complete) return;
            remove();
            if (raids == tenRaids) completed();
        });
    }

    Target target;
    std::function<void()> completed;
    CellList rows{widget<ListView>("ListView_dobk"), "DobkItem"};
};

} // namespace

void ToDobkSelect(Life& life, ItemId fragment, std::function<void()> listed) {
    if (!roomForRaid()) return createTimeLayer("您的背包已满");
    Packet_DobkEnemy.ask(life, {DOBK_TYPE_SW, fragment}, std::move(listed));
}

void CreateDobkSelectLayer(Life& opener, Target target, std::function<void()> completed) {
    showPopup<DobkSelectLayer>(opener, layerDialog_Tag, target, std::move(completed));
}

} // namespace plunder
