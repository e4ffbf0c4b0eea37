// The simulated player does not know the stages of the tutorial: he only reacts to the finger, popups,
// dialogues and battles.
#include "tests/tutorial.h"

#include <stdexcept>

#include <fmt/ranges.h>

#include "game/Common/finger.h"
#include "game/Common/tutorial.h"
#include "server/world/lords.h"
#include "tests/battles.h"

using namespace engine;

void Newcomer::enter(int sex, int country) {
    Player& player = lord();
    Player fresh(player.id, player.clock, player.dice);
    makeNewLord(fresh, "云中君", sex, ImageId(141), country);
    if (!player.load(fresh.save())) throw std::runtime_error("a new lord does not load");
    game.enter();
}

bool Newcomer::inTutorial() const { return game.find("NewGuideLayer"); }

std::optional<Vec> Newcomer::finger() const {
    Node* pointer = game.find("NewGuideLayer/pointer");
    if (Node* inBattle = game.find("Panel_pointer")) return TestStage::middle(*inBattle);
    return pointer ? std::optional(pointer->position) : std::nullopt;
}

void Newcomer::act() {
    if (auto place = finger()) return game.tap(*place);
    if (game.find("TipsCommonLayer")) return game.tap("TipsCommonLayer/Button_1");
    if (game.find("Button_skip")) return game.tap("Button_skip");
    if (game.find("Panel_all")) return game.tap("Image_dusk");
    battleOf(game) ? fight() : game.pass(.1);
}

void Newcomer::fight() {
    fight::Battle& battle = awaitField(game);
    if (game.find("HeroUpGrade")) {
        game.pass(3);
        return game.tap("HeroUpGrade/Button_return");
    }
    if (game.find("Button_next_level")) return game.tap("Button_next_level");
    if (battles != Battles::Fought && battle.record.origin.point && !battle.GetFightEnd())
        killSide(battle, battles == Battles::Lost ? fight::ownSide : battle.GetCurTimes());
    game.pass(.5);
}

void Newcomer::followUntil(const std::function<bool()>& holds) {
    constexpr int patience = 5000;
    for (int deeds = 0; !holds(); ++deeds) {
        if (deeds > patience)
            throw std::runtime_error(fmt::format("the tutorial is stuck in stage {}: {}",
                                                 GetCurServerProcess(), fmt::join(game.texts(), " | ")));
        act();
    }
}

void Newcomer::followTo(std::string_view path) {
    followUntil([&] {
        Node* widget = findShown(*game.stage.scene(), path);
        return widget && finger() && (*finger() - TestStage::middle(*widget)).length() < 20;
    });
}

void Newcomer::followThrough(int stage) {
    followUntil([&] { return GetCurServerProcess() > stage; });
}

void Newcomer::followToTheEnd() {
    followUntil([&] { return game.stage.scenes() == 1 && !inTutorial(); });
}
