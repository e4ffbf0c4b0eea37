// What the benchmarks measure with: work, memory, and the calls that reach the graphics library.
#pragma once

#include <SDL.h>

#include <vector>

#include "engine/stage.h"

/// Seconds of the main thread's own work, which is what a phone has least of.
double workDone();
/// Megabytes that the process holds; and those of them that are allocated and not freed.
double resident();
double allocated();

/// Without a display nobody takes the pictures away, and they would pile up in the driver.
void takePicture();

/// What the engine hands to the graphics library in one frame, to be drawn again without the engine.
struct Call {
    SDL_Texture* target; ///< a figure that fades is drawn into a texture of its own first
    SDL_Texture* texture;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> corners;
};
/// Draws a frame and tells its calls.
std::vector<Call> callsOf(engine::Stage& stage);
void drawBare(const std::vector<Call>& calls);
