// Measures CPU time, memory and draw calls for the benchmarks.
#pragma once

#include <SDL.h>

#include <vector>

#include "engine/stage.h"

/// CPU time that the calling thread has used so far, in seconds.
double cpuSeconds();
/// Physical memory that the process uses, in megabytes.
double residentMemory();
/// Memory that is allocated and not yet freed, in megabytes.
double allocatedMemory();

/// Reads a pixel back, so that drawing finishes. Without a display, frames would pile up in the driver.
void finishDrawing();

/// A draw call of the engine, recorded to be repeated without the engine.
struct Call {
    SDL_Texture* target; ///< null: the window; otherwise the texture that a fading figure is drawn into
    SDL_Texture* texture;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> corners;
};
/// Draws a frame and returns its draw calls.
std::vector<Call> recordCalls(engine::Stage& stage);
void repeatCalls(const std::vector<Call>& calls);
