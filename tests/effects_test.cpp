// Effects, projectiles and the figures that fight on ordinary screens, without a battle.
#include "game/Base/kinds.h"
#include "game/Fight/UiFightManage.h"
#include "game/Fight/projectile.h"
#include "game/serverDB/DataTable.h"
#include "tests/stage.h"

using namespace engine;

namespace fight {

namespace {

constexpr EffectId arrow{101}, crush{106}, boulder{145}, thunder{151}, attackGain{127};

struct EffectFigures : testing::Test {
    Figure& stand(Vec place, bool mirrored) {
        auto& figure = field.add<Figure>("figure/guanyu");
        figure.position = place;
        figure.scale.x = mirrored ? -1 : 1;
        return figure;
    }
    /// Runs frames until `so` returns true, for at most 10 s. Returns the seconds that this took.
    double until(const std::function<bool()>& so) {
        int frames = 0;
        for (; !so() && frames < 600; ++frames) stage.frame();
        return frames * Stage::frameTime;
    }

    TestStage stage;
    Node& field = stage.show();
    int shakes = 0;
    Effects effects{field, [this](int) { ++shakes; }};
    Figure &left = stand({500, 320}, false), &right = stand({940, 235}, true);
};

TEST(Projectiles, AnglesRunClockwise) {
    EXPECT_FLOAT_EQ(GetPointAngle({}, {0, 10}), -90);
    EXPECT_FLOAT_EQ(GetPointAngle({}, {0, -10}), 90);
    EXPECT_FLOAT_EQ(GetPointAngle({}, {-10, 0}), 180);
    EXPECT_FLOAT_EQ(GetPointAngle({3, 3}, {3, 3}), 0);
}

TEST_F(EffectFigures, LaunchModesDecideThePathOfStraightProjectiles) {
    float w = Figure(EffectRow(arrow).main.EffectName).area().width;
    struct Case {
        Launch mode;
        bool leftwards;
        float speed, edge;
        Vec start, end;
        double seconds;
    } cases[]{
        {Launch::Feet, false, 1000, 0, {500, 320}, {940, 235}, .448},
        {Launch::Feet, false, 48, 0, {500, 320}, {940, 235}, 2},
        {Launch::Aimed, false, 100, 0, {540, 400}, {940, 295}, 4.136},
        {Launch::Aimed, true, 1000, 0, {900, 315}, {500, 380}, .405},
        {Launch::Ground, false, 1000, 0, {540, 320}, {940, 320}, .4},
        {Launch::FromEdge, false, 12, 960, {960 - w / 2, 235}, {940, 235}, .5},
        {Launch::FromEdge, true, 1000, 0, {960 + w / 2, 320}, {500, 320}, (460 + w / 2) / 1000},
        {Launch::ToEdge, true, 1000, 0, {900, 320}, {-w / 2, 320}, (500 + w / 2) / 1000},
        {Launch::EdgeToEdge, false, 1000, 0, {-w / 2, 235}, {960 + w / 2, 235}, (960 + 2 * w) / 1000},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(&one - cases);
        Shot shot{EffectRow(arrow), one.leftwards ? right : left, {40, 80}, one.leftwards, false, one.edge};
        shot.row.main.bindbone = int(one.mode);
        shot.row.speed = one.speed;
        Handle<Figure> flying;
        std::optional<Vec> end;
        flying = Create_Bullet_Armature(
            effects, shot, {one.leftwards ? left : right, 120}, [&] { end = flying->position; });
        EXPECT_LT((flying->position - one.start).length(), 8);
        EXPECT_EQ(flying->scale.x < 0, one.leftwards);
        EXPECT_NEAR(until([&] { return end.has_value(); }), one.seconds, .025);
        EXPECT_LT((end.value_or(Vec{}) - one.end).length(), 8);
        EXPECT_FALSE(flying);
    }
}

TEST_F(EffectFigures, LobbedProjectilesTurnAlongTheirPathAndArriveOnTime) {
    Shot shot{EffectRow(boulder), left, {40, 80}};
    shot.row.speed = 440;
    int arrived = 0;
    Handle<Figure> flying = PlayEffect_Bullet_parabolic(effects, shot, {right, 120}, [&] { ++arrived; });
    stage.pass(.1);
    EXPECT_LT(flying->rotation, -30);
    stage.pass(.8);
    EXPECT_GT(flying->rotation, 30);
    EXPECT_NEAR(until([&] { return arrived; }), .1, .02);
    // For straight projectiles, a `speed` below 100 is the flight time in 24ths of a second. For lobbed
    // projectiles, every value is a speed.
    shot.row.speed = 88;
    PlayEffect_Bullet_parabolic(effects, shot, {right, 120}, [&] { ++arrived; });
    EXPECT_NEAR(until([&] { return arrived == 2; }), 5, .02);

    shot.row.main = EffectRow(crush).main;
    flying = PlayEffect_Bullet_parabolic(effects, shot, {right, 120}, [&] { ++arrived; });
    stage.pass(2);
    EXPECT_FALSE(flying);
    stage.pass(4);
    EXPECT_EQ(arrived, 2);
}

TEST_F(EffectFigures, HitEffectsAppearOnTheirLayersAndEnd) {
    right.z = 12;
    bool done = false;
    effects.play(EffectRow(thunder), {right, 120}, {.layers = true}, [&] { done = true; });
    EXPECT_EQ(field.find("skill_bolt")->position, right.position);
    EXPECT_GT(field.find("skill_bolt")->z, right.z);
    EXPECT_EQ(field.find("skill_quake")->z, 0);
    EXPECT_EQ(field.find("skill_spark")->position, (Vec{940, 295}));
    stage.pass(1);
    EXPECT_TRUE(done);
    EXPECT_GT(shakes, 0);
    EXPECT_EQ(field.children().size(), 2u);

    // `done` is called even if the row is missing. Effects with Chinese characters are not mirrored.
    done = false;
    effects.play(EffectRow({}), {right, 120}, {}, [&] { done = true; });
    Aura aura = effects.showGain(EffectRow(attackGain), {right, 120});
    stage.pass(2);
    EXPECT_TRUE(done);
    EXPECT_GT(aura.main->toStage().a, 0);
    EXPECT_EQ(aura.main->movement(), "play");
}

// --- figures that fight on ordinary screens ---

struct Actors : EffectFigures {
    static GeneralId called(std::string_view name) {
        return table("general").first("Name", name).id<GeneralId>();
    }
    UIAminationObj& actor(std::string_view name, float x, bool flip) {
        auto& one = *UIAminationObj::Create(called(name), flip, field);
        one.position = {x, 200};
        return one;
    }
};

TEST_F(Actors, EveryGeneralsAttacksPlayAndRemoveTheirEffects) {
    auto& target = actor("张飞", 700, true);
    EXPECT_FALSE(UIAminationObj::Create({}, false, field));
    for (TableRow row : table("general").rows()) {
        SCOPED_TRACE(row.text("Name"));
        auto& one = *UIAminationObj::Create(row.id<GeneralId>(), false, field);
        one.position = {300, 200};
        std::string standing = one.movement();
        auto figures = [&] {
            return field.children().size() + one.children().size() + target.children().size();
        };
        auto before = figures();
        for (auto attack :
             {&UIAminationObj::playAttack, &UIAminationObj::playSkill, &UIAminationObj::playManualSkill}) {
            if (attack != &UIAminationObj::playManualSkill &&
                row.id<GeneralType>("Type") == GeneralType::HuFa)
                continue;
            (one.*attack)(target);
            EXPECT_LT(until([&] { return figures() > before; }), 2);
            EXPECT_LT(until([&] { return figures() == before && one.movement() == standing; }), 4);
            EXPECT_EQ(target.look(), Look::Normal);
        }
        one.remove();
    }
}

TEST_F(Actors, SkillEffectsAppearOnTheRightFighterAndExpire) {
    auto &poisoner = actor("李儒", 300, false), &guard = actor("周仓", 700, true);
    poisoner.playSkill(guard);
    until([&] { return guard.look() == Look::Poison; });
    EXPECT_NEAR(until([&] { return guard.look() == Look::Normal; }), 3.5, .02);
    guard.playSkill(poisoner);
    stage.pass(1);
    EXPECT_TRUE(guard.find("skill_gainguard"));
}

TEST_F(Actors, ANewAnimationReplacesThePendingCallbackButAnAttackKeepsIt) {
    auto& one = actor("关羽", 300, false);
    std::string calls;
    one.playAnimation(Ani_hitted, [&] { calls += "replaced"; });
    one.playAnimation(Ani_run, [&] { calls += "a"; });
    stage.pass(2);
    EXPECT_EQ(calls, "");
    one.playAttack(one);
    stage.pass(2);
    EXPECT_EQ(calls, "a");
}

TEST_F(Actors, TheDeadFadeAndCallBack) {
    auto& one = actor("关羽", 300, false);
    int calls = 0;
    one.playAnimation(Ani_die, [&] { ++calls; });
    stage.pass(5);
    EXPECT_EQ(calls, 1);
    EXPECT_EQ(one.opacity, 0);
    EXPECT_EQ(one.movement(), "dead");
}

TEST_F(Actors, AProjectileStillHitsWhenItsShooterIsRemovedButNotARemovedTarget) {
    for (bool shooterGoes : {true, false}) {
        auto &shooter = actor("陆抗", 100, false), &target = actor("张飞", 900, true);
        shooter.playSkill(target);
        ASSERT_LT(until([&] { return field.find("skill_boulder"); }), 2);
        (shooterGoes ? shooter : target).remove();
        EXPECT_LT(until([&] { return !field.find("skill_boulder"); }), 2);
        EXPECT_EQ(field.find("skill_crush") != nullptr, shooterGoes);
    }
}

} // namespace

} // namespace fight
