// Draws screens of the running game, which it opens by taps and through the features' doors. Each screen is
// opened in a new game. If a screen cannot be reached, its picture shows where the game got stuck, and the
// others are still drawn.
#include <fmt/format.h>

#include <cmath>
#include <stdexcept>

#include "engine/renderer.h"
#include "tools/picture/parallel.h"
#include "tools/picture/picture.h"
#include "tools/picture/shots.h"

using namespace engine;

namespace {

void playStep(PlayedGame& game, const std::string& step) {
    char* unit = nullptr;
    double seconds = std::strtod(step.c_str(), &unit);
    if (unit != step.c_str() && std::string_view(unit) == "s")
        game.pass(seconds);
    else
        game.tap(step);
}

/// Returns whether the screen was reached without errors and its picture written.
bool drawShot(const std::string& name, const std::filesystem::path& file, Size window, const Words& steps,
              bool titled) {
    auto played = std::make_unique<PlayedGame>(window);
    PlayedGame& game = *played;
    bool reached = true;
    try {
        playTo(name, game);
        for (const std::string& step : steps) playStep(game, step);
        game.pass(.5);
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}: {}\n", name, error.what());
        reached = false;
    }
    if (titled && game.stage.scene()) {
        auto title = std::make_unique<Label>(name, TextStyle{.size = 30, .outlineWidth = 4});
        title->anchor = {.5f, 0};
        title->position = {Stage::design.width / 2, game.stage.visibleOrigin().y};
        game.stage.scene()->add(std::move(title), std::numeric_limits<int>::max(), -1);
    }
    bool written = write(game.stage, file) == 0;
    played.reset(); // its destructor reports unexpected lines in the log
    return written && reached && !testing::Test::HasFailure();
}

/// Arranges the pictures in rows on one sheet, each at half its size.
Pixels contactSheet(const std::vector<Pixels>& pictures) {
    constexpr int gap = 6;
    int count = int(pictures.size()), columns = int(std::ceil(std::sqrt(count)));
    int width = pictures[0].width / 2, height = pictures[0].height / 2;
    Pixels sheet(columns * (width + gap) - gap, (count + columns - 1) / columns * (height + gap) - gap);
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                const Colour *upper = &pictures[i].at(2 * x, 2 * y),
                             *lower = &pictures[i].at(2 * x, 2 * y + 1);
                auto mean = [&](std::uint8_t Colour::* part) {
                    return std::uint8_t(
                        (upper[0].*part + upper[1].*part + lower[0].*part + lower[1].*part) / 4);
                };
                sheet.at(i % columns * (width + gap) + x, i / columns * (height + gap) + y) = {
                    mean(&Colour::red), mean(&Colour::green), mean(&Colour::blue)};
            }
    return sheet;
}

} // namespace

int listScreens() {
    for (const std::string& name : shotsNamed("all")) fmt::print("{}\n", name);
    return 0;
}

int showScreens(std::string_view patterns, const std::filesystem::path& target, Size window,
                const Words& steps) {
    auto names = shotsNamed(patterns);
    if (names.empty()) return 1;
    bool folder = target.extension() != ".png", sheet = !folder && names.size() > 1;
    if (!folder && !sheet) return drawShot(names[0], target, window, steps, false) ? 0 : 1;

    if (std::error_code reportedLater; folder) std::filesystem::create_directories(target, reportedLater);
    auto fileOf = [&](const std::string& name) {
        return folder ? target / (name + ".png")
                      : std::filesystem::path(target).replace_extension(name + ".png");
    };
    std::vector<Job> shots;
    for (const std::string& name : names)
        shots.push_back({name, [&] { return drawShot(name, fileOf(name), window, steps, sheet); }});
    bool good = runInParallel(shots) == 0;
    if (folder) return good ? 0 : 1;

    std::vector<Pixels> pictures;
    for (const std::string& name : names)
        if (auto picture = readPicture(fileOf(name))) {
            pictures.push_back(std::move(*picture));
            std::filesystem::remove(fileOf(name));
        }
    return !pictures.empty() && writePicture(contactSheet(pictures), target) && good ? 0 : 1;
}
