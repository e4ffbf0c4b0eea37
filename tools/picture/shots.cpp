// The list of all shots, filled by the files in shots/.
#include "tools/picture/shots.h"

#include <fmt/format.h>
#include <fnmatch.h>

#include <map>
#include <sstream>
#include <stdexcept>

static std::multimap<std::string_view, Shot>& allShots() {
    static std::multimap<std::string_view, Shot> shots;
    return shots;
}

Shots::Shots(std::initializer_list<Shot> shots) {
    for (const Shot& shot : shots) allShots().emplace(shot.name, shot);
}

void playTo(std::string_view name, PlayedGame& game) {
    if (auto count = allShots().count(name); count != 1)
        throw std::runtime_error(fmt::format("{} screens are named {}; expected one", count, name));
    allShots().find(name)->second.play(game);
}

std::vector<std::string> shotsNamed(std::string_view patterns) {
    std::vector<std::string> names;
    std::istringstream list(std::string(patterns == "all" ? "*" : patterns));
    for (std::string pattern; std::getline(list, pattern, ',');) {
        std::size_t before = names.size();
        for (auto& [name, shot] : allShots())
            if (fnmatch(pattern.c_str(), std::string(name).c_str(), 0) == 0) names.emplace_back(name);
        if (names.size() > before) continue;
        fmt::print(stderr, "there is no screen {}; `picture screen` lists them all\n", pattern);
        return {};
    }
    return names;
}
