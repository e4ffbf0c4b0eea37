// The tutorial's first stage: the opening film, the tour of the capitals, a siege that the lord watches and
// then joins, the guardian's arrival and the first level-up. The stage is reported to the server only after
// the battle.
#include "game/Common/popup.h"
#include "game/Fight/FightServer.h"
#include "game/Fight/doors.h"
#include "game/Main/CountryWar/doors.h"
#include "game/Main/HeroUpgrade/doors.h"
#include "game/Main/NewGuide/stages.h"
#include "game/Main/Wujiang/GeneralBaseData.h"
#include "game/Main/Wujiang/GeneralBaseUILogic.h"
#include "game/Scene/doors.h"
#include "game/serverDB/lord.h"
#include "game/serverDB/matrix.h"

using namespace engine;

namespace tutorial {

namespace {

constexpr TalkId toArms{3000}, joinIn{3039}, guardianComes{3022};
constexpr PointId firstBattle{2};
constexpr GeneralId guardian{7004};

/// Receives the tap on the besieged town, because the towns of the tour ignore touches.
class TownToTap : public Screen {
public:
    explicit TownToTap(Done done) : Screen("NewGuideTown") {
        Node& town = onTap("Panel_town", std::move(done));
        town.run(every(0, [&town] { town.position = war::Fun_GetWorldPosByCityID(war::besiegedTown()); }));
    }
};

class Arrival : public Screen {
public:
    explicit Arrival(Done done) : Screen("NewGuideArrival") {
        constexpr float scale = 1.5f;
        constexpr double entering = .6, staying = .8, raysTurn = 40;
        setText("Label_name", generals::GetGeneralNameByTempId(guardian));
        widget("Image_rays").run(forever(rotateBy(raysTurn, 360)));
        Figure& figure = generals::PlayGeneralAnimationByGeneralId(
            guardian, widget("place_figure"), fight::Ani_stand, scale);
        auto leave = [this, done] { run(sequence(wait(staying), call(done))); };
        opacity = 0;
        run(sequence(fadeIn(entering), call([&figure, leave] {
                         generals::perform(figure, guardian, fight::Ani_manual_skill, leave);
                     })));
    }
};

template <class Shown>
void showUntilDone(Life& life, Done done) {
    auto* screen = showScreen<Shown>(layerDialog_Tag, done);
    screen ? removeWhenEnded(life, *screen) : done();
}

void tour(Life& life, Done done) {
    server_mainDB->nCountry ? war::Fun_CameraMoveByMainCity(life, done) : done();
}

void watchAndJoin(Life& life, Done done) {
    auto joined = [&life, done] {
        war::Fun_ExitCountryWarScene();
        auto record = fight::InitCGFightData(firstBattle, getMatrixForFight());
        if (!fight::EnterBaseScene(life, std::move(record), [done](const fight::BattleReport&) { done(); }))
            done();
    };
    war::CreateGuideGuanZhan(life, [&life] { story::createHeroTalkUI(life, joinIn); }, joined);
}

void CreateAddNPC(Life& life, Done done) {
    PostPacket(life, Enum_NewGuide_Type_1);
    showUntilDone<Arrival>(life, done);
}

} // namespace

Steps CreateServerOne() {
    return {
        {.play = [](Life& life, Done done) { story::playCg(life, done, done); }},
        {.play = tour},
        talk(toArms),
        {.play = showUntilDone<TownToTap>, .paths = {"NewGuideTown/Panel_town"}},
        {.play = watchAndJoin, .paths = {"AtkCityWarScene/btn_fight"}, .bright = true},
        talk(guardianComes),
        {.play = CreateAddNPC},
        {.play = [](Life&, Done) { heroupgrade::CreateLayer(); },
         .until = [] { return !shown("HeroUpGrade"); },
         .bright = true},
    };
}

} // namespace tutorial
