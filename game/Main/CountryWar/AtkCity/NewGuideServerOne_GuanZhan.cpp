// The duel in the tutorial: the new lord against Sima Yi, on the battlefield of a siege. It needs no server,
// and nobody wins.
#include "game/Common/StackScene.h"
#include "game/Main/CountryWar/AtkCity/field.h"
#include "game/Main/CountryWar/CountryWarLogic.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/CountryWar/heads.h"
#include "game/serverDB/lord.h"

using namespace engine;

namespace war {

namespace {

constexpr Count duelTime = 60, stopsAt = 30, fullBlood = 900;
constexpr Count damage = fullBlood / (duelTime / betweenHits);
constexpr GeneralId simaYi(6042);
constexpr float fingersHeight = 65; ///< raises the clock, so that the finger at the button does not cover it
constexpr int lordsLevel = 2, enemysLevel = 100;

class GuideGuanZhan : public SiegeField {
public:
    GuideGuanZhan(std::function<void()> stalled, std::function<void()> joined)
        : SiegeField(besiegedTown(), COUNTRY_TYPE_BEIDI), stalled(std::move(stalled)) {
        const MainDataRecord& lord = *server_mainDB;
        UpdateTeamNum({{{GetPlayerCountry(), 1}}, COUNTRY_TYPE_BEIDI, 1});
        placeFighter(WarSide::Attackers, {lord.nModeID, GetPlayerCountry(), lord.name, "", lordsLevel}, 100);
        placeFighter(WarSide::Defenders, {simaYi, COUNTRY_TYPE_BEIDI, "司马懿", "", enemysLevel}, 100);
        setShown("btn_back", false);
        widget("img_time_bg").position.y += fingersHeight;
        onTap("btn_fight", [this, joined = std::move(joined)] {
            remove();
            callBack(joined);
        });
        showTime(left);
        run(every(1, [this] { passSecond(); }));
    }

private:
    void passSecond() {
        if (++seconds % betweenHits == firstHit) exchangeBlows();
        if (left == stopsAt) return;
        showTime(--left);
        if (left == stopsAt) callBack(stalled);
    }

    void exchangeBlows() {
        Hit::Move move = moveOf(++blows);
        for (WarSide side : sides) {
            if (left > stopsAt)
                takeHit(side, {move, damage, GetBloodPercend(fullBlood - blows * damage, fullBlood)});
            attack(side, move);
        }
    }

    const std::function<void()> stalled;
    Count seconds = 0, left = duelTime, blows = 0;
};

} // namespace

CityId besiegedTown() {
    COUNTRY_TYPE country = GetPlayerCountry();
    return CityId(country == COUNTRY_TYPE_WEI ? 58 : country == COUNTRY_TYPE_SHU ? 105 : 191);
}

void CreateGuideGuanZhan(Life& caller, std::function<void()> stalled, std::function<void()> joined) {
    showInFront(std::make_unique<GuideGuanZhan>(caller.guard([stalled] { callBack(stalled); }),
                                                caller.guard([joined] { callBack(joined); })),
                layerAtkWar_Tag);
}

} // namespace war
