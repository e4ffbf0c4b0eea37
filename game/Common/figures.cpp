// Effects ignore touches, and remove themselves when they end.
#include "game/Common/figures.h"

#include <fmt/format.h>

#include "game/Common/numbers.h"
#include "game/serverDB/DataTable.h"

using namespace engine;

Figure& GetAnimationByName(Node& parent, std::string_view skeleton,
                           std::variant<std::string_view, int> movement, Vec place,
                           std::function<void()> done, int tag) {
    auto made = std::make_unique<Figure>(skeleton);
    made->position = place;
    Figure& figure =
        tag < 0 ? parent.add(std::move(made), 1, tag) : parent.replaceChild(std::move(made), tag);
    figure.onMovement = [&figure, done = std::move(done)](MovementEvent what, const std::string&) {
        if (what != MovementEvent::Complete) return;
        figure.remove();
        callBack(done);
    };
    std::visit([&](auto which) { figure.play(which); }, movement);
    return figure;
}

void playThenLoop(Figure& figure, std::string_view once, std::string loop) {
    figure.onMovement = [&figure, loop = std::move(loop)](MovementEvent what, const std::string& name) {
        if (what == MovementEvent::Complete && name != loop) figure.play(loop);
    };
    figure.play(once);
}

std::string_view GetAniName_Res_ID(std::int64_t resource, std::string_view key) {
    return table("AnimationData").getDataById(resource).text(key);
}

std::unique_ptr<Figure> GetAnimateByIDAnimation(std::int64_t resource, std::string_view key) {
    auto figure =
        std::make_unique<Figure>(table("AnimationData").getDataById(resource).text("AnimationName"));
    figure->play(GetAniName_Res_ID(resource, key));
    return figure;
}

std::unique_ptr<Figure> CreatAnimateByResID(std::int64_t resource) {
    return GetAnimateByIDAnimation(resource, "Ani_stand");
}

void PlayEffect(Figure& actor, std::string_view skeleton, std::string_view movement, bool mirrored,
                std::function<void()> shown) {
    if (!actor.parent()) return;
    auto once = std::make_shared<std::function<void()>>(std::move(shown));
    auto show = [once] {
        if (auto callback = std::exchange(*once, {})) callback();
    };
    Figure& effect =
        GetAnimationByName(*actor.parent(), skeleton, movement, actor.position, show, actor.z + 100);
    if (mirrored) effect.scale.x = -effect.scale.x;
    effect.onEvent = [show](const std::string& event, const std::string&) {
        if (event == "shownpc") show();
    };
}

Node& AddBloodEffect(const Figure& actor, Count damage, Node& parent) {
    auto number = risingNumber(
        fmt::format("-{}", std::max<Count>(damage, 1)), "Image/Fight/UI/blood/play_norm_blood.fnt",
        parent.fromStage(actor.toStage(actor.bone("xuetiao").value_or(Vec()))));
    return parent.add(std::move(number), actor.z + 5000, -1);
}
