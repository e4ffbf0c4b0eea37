// Draws layouts, screens and figures to PNG files, without a window. Their errors go to standard error. The
// screens are listed in shots/, in one file per feature.
#include "tools/picture/picture.h"

#include <charconv>
#include <cstdio>

using namespace engine;

int usage() {
    std::puts(R"(picture layout NAME FILE.png      a layout; options after the file:
    hidden  areas                     show hidden nodes; outline touch areas
    at=2400,900  at=TAG  zoom=.5      centre a large scene on that point or node
    whole                             show all of a large scene
picture screen                    list all screens
picture screen NAME FILE.png      a screen of the running game; options after the file:
    btn_buy  14008  list/2  0.5s      taps by name, tag or path, and seconds to wait
picture screen 'shop*,bag' FILE.png   several screens on one sheet
picture screen all FOLDER         every screen, or those named, each in its own file
picture figure NAME FILE.png [MOVEMENT]   all movements, one per row; or one, every second frame
Add 1386x640 after the file to see a layout or screen on a wide phone.)");
    return 2;
}

int write(Stage& stage, const std::filesystem::path& file) {
    if (stage.snapshot(file)) return 0;
    std::fprintf(stderr, "cannot write %s\n", file.c_str());
    return 1;
}

static bool readSize(std::string_view text, Size& size) {
    int width = 0, height = 0;
    auto [cross, first] = std::from_chars(text.data(), text.data() + text.size(), width);
    if (first != std::errc() || cross == text.data() + text.size() || *cross != 'x') return false;
    auto [end, second] = std::from_chars(cross + 1, text.data() + text.size(), height);
    if (second != std::errc() || end != text.data() + text.size()) return false;
    if (width < 1 || height < 1 || width > 8192 || height > 8192) return false;
    size = {float(width), float(height)};
    return true;
}

int main(int count, char** given) {
    std::string_view kind = count > 1 ? given[1] : "";
    if (kind == "screen" && count == 2) return listScreens();
    if (count < 4) return usage();
    Size window = Stage::design;
    Words words;
    for (int i = 4; i < count; ++i)
        if (!readSize(given[i], window)) words.emplace_back(given[i]);

    if (kind == "layout") return showLayout(given[2], given[3], window, words);
    if (kind == "screen") return showScreens(given[2], given[3], window, words);
    if (kind == "figure") return showFigure(given[2], given[3], words.empty() ? "" : words[0]);
    return usage();
}
