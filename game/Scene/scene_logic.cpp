// A step that moves a fighter waits for an action of the battle node, not of the fighter, because the fight
// may stop his actions. A step that waits for an animation to end continues even if the animation is missing.
#include "game/Scene/scene_logic.h"

#include <algorithm>

#include "engine/stage.h"
#include "game/Common/figures.h"
#include "game/Fight/Battle.h"
#include "game/Fight/FightServer.h"
#include "game/Scene/ClickCallBackLayer.h"
#include "game/Scene/doors.h"
#include "game/serverDB/DataTable.h"

using namespace engine;
using namespace fight;

namespace story {
namespace {

constexpr std::string_view Brith_Ain_Name_0 = "brith_all_001";
/// Tag of the scenery's middle plane, and of the plane's child that contains the figures.
constexpr int middlePlane = 12000;
constexpr float runDistance = MaxMoveDistance / 2, runPace = 2;
constexpr double runTime = SceneEnterTime / 4;

/// A step that takes no time.
Step atOnce(std::function<void(Sequencer&)> action) {
    return [action = std::move(action)](Sequencer& play, Next next) {
        action(play);
        next();
    };
}

FightPos positionOf(const Sequencer& play, FightPos who) {
    if (who == theLord) return play.ZhuJiaoPos;
    if (who == besideTheLord) return fighterAt(ownSide, slotOf(play.ZhuJiaoPos) == 1 ? 2 : 1);
    return who;
}

Combatant* fighterOf(Sequencer& play, FightPos who) { return play.battle().fighter(positionOf(play, who)); }

/// A step that takes no time and acts on one fighter. Does nothing if he is missing.
Step with(FightPos who, std::function<void(Combatant&)> action) {
    return atOnce([who, action = std::move(action)](Sequencer& play) {
        if (Combatant* one = fighterOf(play, who)) action(*one);
    });
}

void after(Sequencer& play, double seconds, Next next) {
    play.battle().run(sequence(wait(seconds), call(std::move(next))));
}

Figure* sceneryFigure(Sequencer& play, int tag) {
    Node* plane = play.theatre.root().child(middlePlane);
    Node* holder = plane ? plane->child(middlePlane) : nullptr;
    return holder ? holder->child<Figure>(tag) : nullptr;
}

void pose(Figure& figure, Ani_Def_Key key) {
    auto* fighter = dynamic_cast<Combatant*>(&figure);
    figure.play(fighter ? fighter->GetAniName_Player(key) : GetAniName_Def(key));
}

/// Lets the wave's enemies appear one by one, starting with index `from`. Each light starts when the previous
/// one reveals its fighter.
void chainedEntrance(Sequencer& play, Light light, std::size_t from, Next done) {
    auto enemies = play.battle().fighters(play.battle().GetCurTimes());
    if (from >= enemies.size()) return done();
    Combatant& one = *enemies[from];
    bool last = from + 1 == enemies.size();
    auto following = [=, &play] {
        if (!last) chainedEntrance(play, light, from + 1, done);
    };
    createEnterEffect(
        play, light, true, GetiPosPosition(one.m_FightPos), one, following, last ? done : Next());
}

enum class Way { In, Out };

void PlayerFastRun_Armature(Figure& figure, bool enemy, Way way) {
    Vec outwards{enemy ? runDistance : -runDistance, 0};
    float turn = way == Way::Out ? -1 : 1;
    if (way == Way::In) figure.position += outwards;
    figure.visible = true;
    figure.scale.x *= turn;
    figure.pace *= runPace;
    pose(figure, Ani_run);
    figure.run(sequence(moveBy(runTime, way == Way::In ? -outwards : outwards), call([&figure, turn, way] {
                            figure.pace /= runPace;
                            figure.scale.x *= turn;
                            // Hide him once he has run off the field: on wide screens he would still be
                            // visible beside it.
                            figure.visible = way == Way::In;
                            pose(figure, Ani_stand);
                        })));
}

/// Removes all generals from the player's side except those that `stays` accepts. Returns the position of the
/// last one who stays, or an empty position.
FightPos keepOnly(BattleData& record, const std::function<bool(GeneralId)>& stays) {
    FightPos last;
    for (FightPos pos : positionsOf(ownSide)) {
        FighterData& one = record.GetTeamData(pos);
        if (one && stays(GeneralId(one.m_TempID)))
            last = pos;
        else
            one = {};
    }
    return last;
}

} // namespace

void createEnterEffect(Sequencer& play, Light light, bool mirrored, Vec point, Handle<Figure> who, Next shown,
                       Next over) {
    if (who) who->visible = false;
    auto reveal = [who, shown = std::make_shared<Next>(std::move(shown))] {
        Next once = std::exchange(*shown, {});
        if (!once) return;
        if (who) who->visible = true, pose(*who, Ani_stand);
        once();
    };
    Figure& effect =
        GetAnimationByName(play.theatre.root(), Brith_Ain_Name_0, int(light), point, [reveal, over] {
            reveal();
            callBack(over);
        });
    effect.z = Play_Effect_Z;
    if (mirrored) effect.scale.x = -1;
    effect.onEvent = [reveal](const std::string& event, const std::string&) {
        if (event == FrameEvent_Key::Event_shownpc) reveal();
    };
}

Figure& CreatPlayer_NotFight(Sequencer& play, FightPos where, std::int64_t generalOrMonster) {
    Figure& actor = play.battle().CreatPlayerNotFight(where, generalOrMonster);
    actor.position += waveOffset(play.battle().GetCurTimes());
    play.Ain_zhangjiao = actor;
    return actor;
}

Step talk(int firstRow) {
    return [firstRow](Sequencer& play, Next next) {
        play.theatre.showHud(false);
        createHeroTalkUI(play.life, TalkId(firstRow), std::move(next));
    };
}

Step film() {
    return [](Sequencer& play, Next next) { playCg(play.life, std::move(next)); };
}

Step showHud(bool shown) {
    return atOnce([shown](Sequencer& play) { play.theatre.showHud(shown); });
}

Step forbidPause() {
    return atOnce([](Sequencer& play) { play.theatre.UISetPauseEnabled(false); });
}

Step sound(std::string_view file) {
    return atOnce([file](Sequencer& play) { play.battle().PlaySound(file); });
}

Step VibrationSceen(int count) {
    return atOnce([count](Sequencer& play) { play.battle().shaken.publish(count); });
}

Step delay(double seconds) {
    return [seconds](Sequencer& play, Next next) { after(play, seconds, std::move(next)); };
}

Step alongside(Step step) {
    return atOnce([step = std::move(step)](Sequencer& play) { step(play, [] {}); });
}

Step awaitTap(Vec point) {
    return [point](Sequencer& play, Next next) {
        ClickCallBackLayer::Create(play.life, point, std::move(next));
    };
}

Step lordAlone() {
    return atOnce([](Sequencer& play) {
        BattleData& record = play.battle().record;
        auto isLord = [](GeneralId general) { return bool(table("job").getDataById(general)); };
        if (std::ranges::none_of(positionsOf(ownSide), [&](FightPos pos) {
                return isLord(GeneralId(record.GetTeamData(pos).m_TempID));
            }))
            return;
        play.ZhuJiaoPos = keepOnly(record, isLord);
        record.GetTeamData(guardianOf(ownSide)) = {};
    });
}

Step onlyFirstLords(GeneralId man, GeneralId woman) {
    return atOnce([=](Sequencer& play) {
        BattleData& record = play.battle().record;
        FightPos lord =
            keepOnly(record, [=](GeneralId general) { return general == man || general == woman; });
        if (lord)
            play.ZhuJiaoPos = lord;
        else
            CreatPlayData(record, play.ZhuJiaoPos, man);
    });
}

Step ShowTeamPlay(int side, bool visible) {
    return atOnce([=](Sequencer& play) {
        for (Combatant* one : play.battle().living(side)) one->visible = visible;
    });
}

Step hide(FightPos who) {
    return with(who, [](Combatant& one) { one.visible = false; });
}

Step shift(FightPos who, float right, float y) {
    return with(who, [=](Combatant& one) { one.position = {one.position.x + right, y}; });
}

Step appear(FightPos who, std::string_view movement) {
    return with(who, [movement](Combatant& one) {
        one.visible = true;
        one.play(movement);
    });
}

Step setLife(int side, double life) {
    return atOnce([=](Sequencer& play) {
        for (Combatant* one : play.battle().fighters(side))
            one->data.m_curblood = one->data.m_allblood = life;
    });
}

Step setEngine(FightPos who, Count engine) {
    return atOnce([=](Sequencer& play) {
        Combatant* one = fighterOf(play, who);
        if (!one) return;
        one->data.m_engine = engine;
        play.battle().UpFighterEngine.publish(*one);
    });
}

Step CreatPlayer(FightPos where, GeneralId general) {
    return atOnce([=](Sequencer& play) {
        FightPos pos = positionOf(play, where);
        if (Combatant* one = play.battle().CreatPlayer(pos, general)) one->visible = false;
    });
}

Step PlayerEffectEnter(FightPos who, Light light, bool mirrored) {
    return [=](Sequencer& play, Next next) {
        createEnterEffect(play, light, mirrored, GetiPosPosition(positionOf(play, who)), fighterOf(play, who),
                          std::move(next));
    };
}

Step TeamPlayEffectEnter(Light light) {
    return [light](Sequencer& play, Next next) { chainedEntrance(play, light, 0, std::move(next)); };
}

Step PlayerFastRunEnter(std::vector<FightPos> all) {
    return [all = std::move(all)](Sequencer& play, Next next) {
        bool anybody = false;
        for (FightPos who : all)
            if (Combatant* one = fighterOf(play, who)) {
                PlayerFastRun_Armature(*one, one->IsNpc(), Way::In);
                anybody = true;
            }
        anybody ? after(play, runTime, std::move(next)) : next();
    };
}

Step PlayerFastRunLeave(FightPos who) {
    return [who](Sequencer& play, Next next) {
        Combatant* one = fighterOf(play, who);
        if (!one || one->IsDie()) return next();
        one->endControlState();
        one->stopActions();
        PlayerFastRun_Armature(*one, one->IsNpc(), Way::Out);
        after(play, runTime, std::move(next));
    };
}

Step actorRunsIn(FightPos where, MonsterId monster) {
    return [=](Sequencer& play, Next next) {
        PlayerFastRun_Armature(CreatPlayer_NotFight(play, where, monster.value), true, Way::In);
        after(play, runTime, std::move(next));
    };
}

Step actorLeaps(Vec point) {
    return [point](Sequencer& play, Next next) {
        if (play.Ain_zhangjiao)
            play.Ain_zhangjiao->position = point + waveOffset(play.battle().GetCurTimes());
        createEnterEffect(play, Light::Gold, true, point, play.Ain_zhangjiao, std::move(next));
    };
}

Step actorRunsOut() {
    return [](Sequencer& play, Next next) {
        Handle<Figure> actor = play.Ain_zhangjiao;
        if (!actor) return next();
        PlayerFastRun_Armature(*actor, true, Way::Out);
        after(play, runTime, [actor, next] {
            if (actor) actor->remove();
            next();
        });
    };
}

Step sceneryPlays(int tag, std::string_view movement) {
    return atOnce([=](Sequencer& play) {
        if (Figure* figure = sceneryFigure(play, tag)) figure->play(movement);
    });
}

Step sceneryRises(int tag) {
    return [tag](Sequencer& play, Next next) {
        Figure* figure = sceneryFigure(play, tag);
        if (!figure) return next();
        figure->onEvent = [&play](const std::string& event, const std::string&) {
            if (event == FrameEvent_Key::Event_Vibration) play.battle().shaken.publish(1);
        };
        figure->onMovement = [figure, next](MovementEvent what, const std::string&) {
            if (what == MovementEvent::Start) return;
            figure->visible = false;
            next();
        };
        figure->play("birth");
    };
}

Step castAtOnce(FightPos who) {
    return [who](Sequencer& play, Next next) {
        next();
        if (fighterOf(play, who)) play.battle().UseEngineSkill(who);
    };
}

Step winWave() {
    return atOnce([](Sequencer& play) {
        play.battle().SetFightResult(FightResult::Won);
        play.battle().EndFight_SenenSprite();
    });
}

Step leaveBattle() {
    return atOnce([](Sequencer& play) { play.theatre.LeaveScene(); });
}

} // namespace story
