// The functions of `picture`. They return the program's exit code.
#pragma once

#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

#include "engine/stage.h"

/// The options after the file on the command line, without the window's size.
using Words = std::vector<std::string>;

int showLayout(std::string_view name, const std::filesystem::path& file, engine::Size window,
               const Words& words);
int showScreens(std::string_view names, const std::filesystem::path& target, engine::Size window,
                const Words& steps);
int showFigure(std::string_view name, const std::filesystem::path& file, std::string_view movement);
int listScreens();

int usage();
int write(engine::Stage& stage, const std::filesystem::path& file);
