// The paths of projectiles. Each projectile is a figure that is moved by its own actions, so removing the
// figure also ends its flight.
#include "game/Fight/projectile.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "game/Fight/definitions.h"

using namespace engine;

namespace fight {

namespace {

constexpr float slowestSpeed = 100; // a `speed` below this is not a speed, but the flight time in frames
constexpr float framesPerSecond = 24;
constexpr float chest = .5f;
/// Seconds in which a projectile fades in or out if it starts or ends at the field's edge. The screen may be
/// wider than the field, so without fading the player would see the projectile pop up or vanish.
constexpr double edgeFading = .15;

double flightTime(const Shot& shot, float distance) {
    float speed = shot.row.speed;
    return speed < slowestSpeed ? speed / framesPerSecond : distance / speed;
}

Vec muzzleOf(const Shot& shot) { return shot.shooter.position + shot.muzzle * shot.shooter.scale; }

Figure& launch(const Effects& effects, const Shot& shot, const Figure& target, float scale) {
    Figure& figure =
        effects.addFigure(shot.row.main, shot.row.main.effectzorder + std::max(shot.shooter.z, target.z));
    figure.scale = Vec{shot.leftwards ? -scale : scale, scale} * shot.size;
    return figure;
}

void pointAlong(Node& figure, Vec from, Vec to) {
    figure.rotation = GetPointAngle(from, to) + (figure.scale.x < 0 ? 180 : 0);
}

struct Path {
    Vec start, end;
    float timed; ///< the distance that determines the flight time
    bool fromEdge = false, toEdge = false;
};

Path pathOf(const Shot& shot, Launch mode, EffectTarget target, float width) {
    Vec feet = target.figure.position, muzzle = muzzleOf(shot);
    Vec near{shot.edge - width / 2, feet.y}, far{shot.edge + DefineWidth + width / 2, feet.y};
    if (shot.leftwards) std::swap(near, far);
    auto between = [](Vec start, Vec end) { return Path{start, end, (end - start).length()}; };
    switch (mode) {
        case Launch::Aimed: return between(muzzle, target.above(chest));
        case Launch::Ground:
            return between({muzzle.x, shot.shooter.position.y}, {feet.x, shot.shooter.position.y});
        case Launch::FromEdge: return {near, feet, (feet - near).length(), true, false};
        case Launch::ToEdge: return {{muzzle.x, feet.y}, far, (far - feet).length(), false, true};
        case Launch::EdgeToEdge: return {near, far, DefineWidth + 2 * width, true, true};
        default: return between(shot.shooter.position, feet);
    }
}

} // namespace

Figure& Create_Bullet_Armature(const Effects& effects, const Shot& shot, EffectTarget target,
                               std::function<void()> arrived) {
    Figure& figure = launch(effects, shot, target.figure, shot.row.Scale);
    auto mode = Launch(shot.row.main.bindbone);
    Path path = pathOf(shot, mode, target, figure.boundingBox().width);
    double seconds = flightTime(shot, path.timed);
    figure.position = path.start;
    if (shot.inFront) figure.z = frontZ;
    if (mode == Launch::Aimed) pointAlong(figure, path.start, path.end);

    double fading = std::min(edgeFading, seconds / 2);
    if (path.fromEdge) {
        figure.opacity = 0;
        figure.run(fadeIn(fading));
    }
    if (path.toEdge) figure.run(sequence(wait(seconds - fading), fadeOut(fading)));
    figure.run(sequence(moveTo(seconds, path.end), call(std::move(arrived)), removeSelf()));
    return figure;
}

Figure& PlayEffect_Bullet_parabolic(const Effects& effects, const Shot& shot, EffectTarget target,
                                    std::function<void()> arrived) {
    constexpr Vec rise{.3f, 450}, fall{.6f, 350}; // control points: fraction of the distance, and height
    Figure& figure = launch(effects, shot, target.figure, 1);
    Vec from = shot.shooter.position, to = target.figure.position, way{to.x - from.x, 1};
    figure.position = muzzleOf(shot);
    pointAlong(figure, figure.position, from + rise * way);
    if (figure.movementCount() > 0)
        figure.onMovement = [&figure](MovementEvent what, const std::string&) {
            if (what == MovementEvent::Complete) figure.remove();
        };
    double seconds = std::floor(std::abs(way.x)) / shot.row.speed;
    figure.run(sequence(
        curveTo(seconds, from + rise * way, from + fall * way, to), call(std::move(arrived)), removeSelf()));
    figure.run(tween(seconds, [oldPos = figure.position](Node& self, float) mutable {
        if (self.position != oldPos) pointAlong(self, oldPos, self.position);
        oldPos = self.position;
    }));
    return figure;
}

Figure& Create_Bullet_Sequence_Armature(const Effects& effects, const Shot& shot,
                                        std::span<const EffectTarget> targets,
                                        std::function<void(std::size_t)> arrived) {
    Figure& figure = launch(effects, shot, targets.front().figure, 1);
    bool aimed = Launch(shot.row.main.bindbone) == Launch::Aimed;
    figure.position = aimed ? muzzleOf(shot) : shot.shooter.position;
    if (shot.inFront) figure.z = frontZ;

    std::vector<Action> hops;
    for (std::size_t i = 0; i < targets.size(); ++i) {
        const Figure& target = targets[i].figure;
        Vec to = targets[i].above(aimed ? chest : 0);
        // The flight from one target to the next takes as long as a flight from the shooter to that next
        // target, so that the player has time to see each hit.
        Vec timed = i == 0 ? to - figure.position : target.position - shot.shooter.position;
        if (i == 0 && aimed) pointAlong(figure, figure.position, to);
        if (i > 0)
            hops.push_back(
                callWith([aimed, to, z = target.z, above = shot.row.main.effectzorder](Node& self) {
                    if (aimed) pointAlong(self, self.position, to);
                    self.z = above + std::max(self.z, z);
                }));
        hops.push_back(moveTo(timed.length() / shot.row.speed, to));
        hops.push_back(call([arrived, i] { arrived(i); }));
    }
    hops.push_back(removeSelf());
    figure.run(sequence(std::move(hops)));
    return figure;
}

} // namespace fight
