// Figures: painted parts on a sheet, the bones that carry them, and the current movement, which moves the
// bones.
#include "engine/figure.h"

#include <set>
#include <span>
#include <unordered_map>

#include "engine/canvas.h"
#include "engine/content.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/rig.h"
#include "engine/stage.h"

namespace engine {

namespace {

constexpr double blendSeconds = .12; // how long one movement blends into the next

/// A "figure" of the index: painted parts that are attached to the bones of a rig.
struct Doll {
    struct Part {
        std::size_t bone;
        Rect area;  ///< on the sheet, in units, y downwards
        Vec corner; ///< lower left corner of the part, relative to the bone
    };
    std::shared_ptr<const Rig> rig;
    std::vector<Part> parts; ///< from back to front
    float size = 1;          ///< scale of the rig: converts its lengths to units
    Picture sheet;
};

/// A "skeleton" of the index: a list of named movements, each with the doll that plays it. If the index has
/// only a "figure" with the requested name, the skeleton is made from all movements of that figure.
struct Skeleton {
    struct Course {
        std::string name;
        std::shared_ptr<const Doll> doll;
        const Rig::Movement* movement;
        bool loops;
    };
    std::shared_ptr<const Doll> doll; ///< shown before the first movement
    std::vector<Course> courses;
};

} // namespace

struct Figures::Inside {
    const Content& content;
    Pictures& pictures;
    std::unordered_map<std::string, std::shared_ptr<const Skeleton>> known;
    std::unordered_map<std::string, std::weak_ptr<const Doll>> dolls;
    /// Kept even if no figure uses them, because all rigs of the game together take only about 1 MB.
    std::unordered_map<std::string, std::shared_ptr<const Rig>> rigs;
    std::set<std::string> logged;
    Subscription purging = pictures.purging.listen([this] {
        std::erase_if(known, [](auto& one) { return one.second.use_count() <= 1; });
        std::erase_if(dolls, [](auto& one) { return one.second.expired(); });
    });
    Subscription renewing = content.changed.listen([this] {
        known.clear();
        dolls.clear();
        rigs.clear();
    });

    /// Logs each missing thing only once.
    void logMissing(const std::string& what) {
        if (logged.insert(what).second) log("figure: {}", what);
    }

    std::shared_ptr<const Rig> rig(const std::string& name) {
        auto& rig = rigs[name];
        if (rig) return rig;
        auto file = Json::parse(bytesOf(content.file("rigs/" + name + ".json")).value_or(""));
        if (!file) logMissing("the rig " + name + " is missing or broken");
        return rig = std::make_shared<Rig>(file.value_or(Json()));
    }

    std::shared_ptr<const Doll> doll(const std::string& name) {
        auto& known = dolls[name];
        if (auto doll = known.lock()) return doll;
        auto& facts = content.find("figures", name);
        if (facts.isNull()) {
            logMissing("there is no " + name);
            return nullptr;
        }
        auto number = [](const Json& from) { return float(from.number().value_or(0)); };
        auto doll = std::make_shared<Doll>();
        float scale = std::max(.01f, number(facts["scale"]));
        doll->rig = rig(facts["rig"].string());
        doll->size = number(facts["size"]);
        doll->sheet = pictures.sheet(facts["file"].string(), scale);
        for (auto& slot : facts["slots"].list()) {
            int bone = doll->rig->bone(slot[0].string());
            if (bone < 0) {
                logMissing(name + " has a part on a missing bone " + slot[0].string());
                continue;
            }
            auto units = [&](std::size_t place) { return number(slot[place]) / scale; };
            doll->parts.push_back({std::size_t(bone),
                                   {units(1), units(2), units(3), units(4)},
                                   {-units(5), units(6) - units(4)}});
        }
        known = doll;
        return doll;
    }

    std::shared_ptr<const Skeleton> skeleton(std::string_view name) {
        static const auto nothing = std::make_shared<const Skeleton>();
        if (name.empty()) return nothing;
        auto& known = this->known[std::string(name)];
        if (known) return known;
        auto made = std::make_shared<Skeleton>();
        auto& facts = content.find("skeletons", name);
        for (auto& course : facts.list()) {
            auto player = doll(course[1].string());
            int movement = player ? player->rig->movement(course[2].string()) : -1;
            if (movement < 0) {
                logMissing(fmt::format(
                    "{} has no movement {} for {}", course[1].string(), course[2].string(), name));
                continue;
            }
            auto& does = player->rig->movements[std::size_t(movement)];
            made->courses.push_back(
                {course[0].string(), player, &does, does.loop && course[3].string() != "once"});
        }
        if (facts.isNull()) {
            made->doll = doll(content.name(name));
            if (made->doll)
                for (auto& movement : made->doll->rig->movements)
                    made->courses.push_back({movement.name, made->doll, &movement, movement.loop});
        } else if (!made->courses.empty()) {
            made->doll = made->courses.front().doll;
        }
        return known = made;
    }
};

Figures::Figures(const Content& content, Pictures& pictures) : inside(new Inside{content, pictures}) {}
Figures::~Figures() = default;

bool Figures::has(std::string_view name) const {
    auto& content = inside->content;
    return !content.find("figures", name).isNull() || !content.find("skeletons", name).isNull();
}

void Figures::load(std::vector<std::string> names, std::function<void(const std::string&)> report) {
    for (auto& name : names) {
        std::set<std::shared_ptr<const Doll>> dolls;
        if (has(name)) {
            auto skeleton = inside->skeleton(name);
            dolls.insert(skeleton->doll);
            for (auto& course : skeleton->courses) dolls.insert(course.doll);
        }
        std::vector<Picture> sheets;
        for (auto& doll : dolls)
            if (doll) sheets.push_back(doll->sheet);
        inside->pictures.load(std::move(sheets), [name, report] { callBack(report, name); });
    }
}

std::vector<Figures::MovementInfo> Figures::movements(std::string_view name) {
    std::vector<MovementInfo> result;
    for (auto& course : inside->skeleton(name)->courses) {
        MovementInfo made{course.name, course.movement->length, course.loops, {}};
        for (auto& event : course.movement->events) made.events.emplace_back(event.time, event.name);
        result.push_back(std::move(made));
    }
    return result;
}

struct Figure::Inside {
    std::string name;
    std::shared_ptr<const Skeleton> skeleton;
    const Doll* doll = nullptr;
    const Skeleton::Course* course = nullptr;
    /// Name of a missing movement that was passed to play(). The next frame reports that it has ended, so
    /// that nobody waits for it forever.
    std::optional<std::string> missingMovement;

    double time = 0;
    double eventsFrom = 0; ///< all events of the movement before this time are over
    std::size_t next = 0;  ///< index of the next event of the movement
    bool still = true;     ///< whether no movement is playing
    int played = 0; ///< number of movements started so far; shows whether a callback has started another
    Pose blendFrom; ///< pose from which the current movement blends in; empty: no blending
    double blendLeft = 0; ///< seconds of blending left
    bool seen = false;    ///< whether the last frame showed the current movement

    Look look = Look::Normal;
    Picture shown;

    struct Attached {
        Handle<Node> node;
        std::string bone;
        Vec place; ///< the bone's position when `node` last followed it
    };
    std::vector<Attached> attached;

    struct Bone {
        Transform place;
        float alpha;
        /// Of this bone and its ancestors, the index of the topmost one that is faded (alpha below 1); -1 if
        /// none is.
        int fader;
    };
    std::vector<Bone> bones;   ///< in the current pose, once updateBones() was called
    bool bonesUpdated = false; ///< whether `bones` is up to date

    void setDoll(const Doll* player) {
        if (player == doll) return;
        if (!player || !doll || player->rig != doll->rig) blendFrom.clear();
        doll = player;
        shown = doll ? doll->sheet.in(look) : Picture();
    }

    void begin(const Skeleton::Course& next) {
        if (seen && doll) {
            blendFrom = pose();
            blendLeft = blendSeconds;
        }
        setDoll(next.doll.get());
        course = &next;
        missingMovement.reset();
        ++played;
        go(0);
    }

    void go(double to) {
        time = std::clamp(to, 0., course->movement->length);
        expectEvents(time - tolerance);
        still = seen = bonesUpdated = false;
    }

    void expectEvents(double from) {
        eventsFrom = from;
        next = std::size_t(
            std::ranges::count_if(course->movement->events, [&](auto& event) { return event.time < from; }));
    }

    /// Jumps to a frame without blending.
    void jump(int frame) {
        blendFrom.clear();
        go(frame / frameRate);
    }

    /// Returns a buffer that all figures share, so the pose is valid only until the next call for any figure.
    const Pose& pose() const {
        static Pose pose;
        doll->rig->pose(course ? course->movement : nullptr, time, pose);
        if (!blendFrom.empty()) blend(blendFrom, easeInOut(float(1 - blendLeft / blendSeconds)), pose);
        return pose;
    }

    const std::vector<Bone>& updateBones() {
        if (bonesUpdated || !doll) return bones;
        bonesUpdated = true;
        auto& rig = *doll->rig;
        auto& pose = this->pose();
        bones.resize(pose.size());
        for (std::size_t i = 0; i < pose.size(); ++i) {
            const Joint& joint = pose[i];
            Transform own{joint.wide, 0, 0, joint.high, joint.x * doll->size, joint.y * doll->size};
            if (joint.turn != 0) {
                Transform turn = Transform::turn(joint.turn);
                own = {turn.a * joint.wide,
                       turn.b * joint.wide,
                       turn.c * joint.high,
                       turn.d * joint.high,
                       own.x,
                       own.y};
            }
            int parent = rig.bones[i].parent;
            if (parent < 0) {
                bones[i] = {own, joint.alpha, joint.alpha < 1 ? int(i) : -1};
            } else {
                const Bone& above = bones[std::size_t(parent)];
                int fader = above.fader < 0 && joint.alpha < 1 ? int(i) : above.fader;
                bones[i] = {above.place * own, above.alpha + joint.alpha - 1, fader};
            }
        }
        return bones;
    }

    /// Passes the memory that drawing is about to read, so that it is prefetched.
    void prefetch(Trail& trail) const {
        trail.pass(doll->parts);
        trail.pass(bones);
        if (bonesUpdated || !course) return;
        trail.pass(doll->rig->bones);
        trail.pass(course->movement->tracks);
        trail.pass(course->movement->keys);
    }

    std::optional<Vec> bone(std::string_view name) {
        int place = doll ? doll->rig->bone(name) : -1;
        if (place < 0) return {};
        auto& bone = updateBones()[std::size_t(place)].place;
        return Vec{bone.x, bone.y};
    }

    /// The bounding box of some parts.
    Rect around(std::span<const Doll::Part> parts) {
        Rect result;
        auto& bones = updateBones();
        for (auto& part : parts)
            if (auto& bone = bones[part.bone]; bone.alpha > 0) {
                Rect area{part.corner.x, part.corner.y, part.area.width, part.area.height};
                result = result.joined(bone.place.boundingBoxOf(area));
            }
        return result;
    }

    /// `more` is added to the alpha of each part. A caller that already fades all parts together passes 1
    /// minus the alpha of that fade, so that the parts are not faded twice.
    void draw(Canvas& canvas, std::span<const Doll::Part> parts, float more, const Transform& at = {}) const {
        for (auto& part : parts) {
            auto& bone = bones[part.bone];
            float alpha = std::min(bone.alpha + more, 1.f);
            if (alpha <= 0) continue;
            Transform place = at * bone.place;
            Vec corner = place(part.corner);
            place.x = corner.x;
            place.y = corner.y;
            canvas.part(shown, part.area, place, {255, 255, 255, std::uint8_t(alpha * 255 + .5f)});
        }
    }

    /// Moves the attached nodes along with their bones.
    void moveAttached(const Node& self) {
        std::erase_if(attached, [&](auto& one) { return !one.node || one.node->parent() != &self; });
        for (auto& one : attached) {
            Vec place = bone(one.bone).value_or(Vec{});
            one.node->position += place - one.place;
            one.place = place;
        }
    }
};

Figure::Figure(std::string_view name) : inside(std::make_unique<Inside>()) {
    setFigure(name);
    wantFrames();
}

Figure::Figure(const Figure& other)
    : Node(other),
      pace(other.pace),
      onMovement(other.onMovement),
      onEvent(other.onEvent),
      inside(std::make_unique<Inside>(*other.inside)) {
    // The copied list still refers to the other figure's children. Replaces them by this figure's clones of
    // them, which are in the same order.
    for (auto& one : inside->attached)
        for (std::size_t i = 0; i < children().size(); ++i)
            if (other.children()[i].get() == one.node.get()) {
                one.node = *children()[i];
                break;
            }
    wantFrames();
}

Figure::~Figure() = default;

void Figure::setFigure(std::string_view name) {
    auto& in = *inside;
    auto before = in.skeleton; // keeps the current doll alive until setDoll() has replaced it
    std::string playing = movement();
    in.name = name;
    in.skeleton = Stage::current().figures.inside->skeleton(name);
    in.bonesUpdated = false;
    in.course = nullptr;
    in.setDoll(in.skeleton->doll.get());
    for (auto& course : in.skeleton->courses)
        if (course.name == playing) {
            in.course = &course;
            in.setDoll(course.doll.get());
            in.time = std::min(in.time, course.movement->length);
            in.expectEvents(in.eventsFrom);
            break;
        }
    if (!in.course) in.still = true;
    in.moveAttached(*this);
}

const std::string& Figure::figure() const { return inside->name; }

bool Figure::play(std::string_view movement) {
    auto& courses = inside->skeleton->courses;
    for (std::size_t i = 0; i < courses.size(); ++i)
        if (courses[i].name == movement) return play(int(i));
    inside->missingMovement = movement;
    return false;
}

bool Figure::play(int number) {
    auto& courses = inside->skeleton->courses;
    if (number < 0 || number >= movementCount()) {
        inside->missingMovement = "";
        return false;
    }
    auto& course = courses[std::size_t(number)];
    inside->begin(course);
    inside->moveAttached(*this);
    callBack(onMovement, MovementEvent::Start, course.name);
    return true;
}

void Figure::playFrom(int frame) {
    if (!inside->course) return;
    inside->jump(frame);
    inside->moveAttached(*this);
}

void Figure::stopAt(int frame) {
    playFrom(frame);
    inside->still = true;
}

int Figure::movementCount() const { return int(inside->skeleton->courses.size()); }

const std::string& Figure::movement() const {
    static const std::string none;
    return inside->course ? inside->course->name : none;
}

void Figure::frame(double seconds) {
    auto& in = *inside;
    if (in.missingMovement) {
        auto name = std::move(*in.missingMovement);
        in.missingMovement.reset();
        callBack(onMovement, MovementEvent::Complete, name);
        return;
    }
    in.seen = visible;
    if (!in.blendFrom.empty()) {
        if ((in.blendLeft -= seconds) <= 0) in.blendFrom.clear();
        in.bonesUpdated = false;
    }
    if (in.still) return in.moveAttached(*this);
    // If a callback starts another movement or removes the figure, the rest of this frame is skipped.
    auto skeleton = in.skeleton;
    auto& course = *in.course;
    auto goesOn = [&, played = in.played] {
        return onStage() && in.played == played && in.course == &course;
    };
    auto& movement = *course.movement;
    in.time += seconds * std::max(0.f, pace);
    if (!movement.tracks.empty()) in.bonesUpdated = false;
    in.moveAttached(*this);
    while (in.next < movement.events.size() && movement.events[in.next].time <= in.time + tolerance) {
        auto& event = movement.events[in.next++];
        in.eventsFrom = event.time + tolerance;
        static const std::string none;
        callBack(onEvent, event.name,
                 event.bone < 0 ? none : course.doll->rig->bones[std::size_t(event.bone)].name);
        if (!goesOn()) return;
    }
    in.eventsFrom = in.time + tolerance;
    if (in.time < movement.length - tolerance) return;
    if (course.loops) {
        in.time = std::fmod(std::max(0., in.time - movement.length), movement.length);
        in.expectEvents(0);
        callBack(onMovement, MovementEvent::LoopComplete, course.name);
    } else {
        in.time = movement.length;
        in.still = true;
        callBack(onMovement, MovementEvent::Complete, course.name);
    }
}

std::optional<Vec> Figure::bone(std::string_view name) const { return inside->bone(name); }

Node& Figure::attach(std::unique_ptr<Node> node, std::string_view bone, int z, int tag) {
    Node& one = add(std::move(node), z, tag);
    Vec place = this->bone(bone).value_or(Vec{});
    one.position += place;
    inside->attached.push_back({one, std::string(bone), place});
    return one;
}

void Figure::setLook(Look look) {
    inside->look = look;
    if (inside->doll) inside->shown = inside->doll->sheet.in(look);
}

Look Figure::look() const { return inside->look; }

Picture Figure::prepare(Look look) const {
    if (!inside->doll) return {};
    Picture sheet = inside->doll->sheet.in(look);
    Stage::current().pictures.load(std::vector{sheet}, {});
    return sheet;
}

Rect Figure::area() const { return inside->doll ? inside->around(inside->doll->parts) : Rect{}; }

void Figure::stamp(Canvas& canvas, std::span<const Transform> places) {
    auto& in = *inside;
    if (!in.doll || places.empty()) return;
    in.updateBones();
    for (auto& place : places) in.draw(canvas, in.doll->parts, 0, place);
}

void Figure::draw(Canvas& canvas) {
    auto& in = *inside;
    if (!in.doll) return;
    std::span<const Doll::Part> parts = in.doll->parts;
    in.prefetch(canvas.trail);
    auto& bones = in.updateBones();
    std::optional<Canvas::Scope> group;
    if (canvas.fading() && parts.size() > 1) group.emplace(canvas.group(area()));
    while (!parts.empty()) {
        // Three or more consecutive parts that are faded by the same bone are drawn as one picture, so that
        // no limb shows through another.
        int fader = bones[parts.front().bone].fader;
        auto other = [&](auto& part) { return bones[part.bone].fader != fader; };
        auto run = parts.first(std::size_t(std::find_if(parts.begin(), parts.end(), other) - parts.begin()));
        parts = parts.subspan(run.size());
        if (fader < 0 || run.size() < 3) {
            in.draw(canvas, run, 0);
        } else if (float alpha = bones[std::size_t(fader)].alpha; alpha > 0) {
            auto fading = canvas.place({}, white, alpha * 255);
            auto one = canvas.group(in.around(run));
            in.draw(canvas, run, 1 - alpha);
        }
    }
}

} // namespace engine
