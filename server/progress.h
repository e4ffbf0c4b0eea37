// How far a lord has come in the campaign, as the server keeps it.
#pragma once

#include "game/serverDB/dungeon.h"
#include "server/player.h"

struct Progress {
    static constexpr auto name = "progress";
    FubenScenes normal, elite;
    Count eliteFought = 0;
    std::vector<ActivityScene> activity;
    TowerRecord tower;

    /// The lord's progress; a new one has every scene before him and no victory yet.
    static Progress& of(Player& player);
};
template <>
inline constexpr auto wire<Progress> =
    std::tuple{&Progress::normal, &Progress::elite, &Progress::eliteFought, &Progress::activity, &Progress::tower};
