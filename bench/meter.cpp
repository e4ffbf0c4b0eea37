// Time and memory are read from the operating system. Draw calls are recorded by SDL_RenderGeometry() below.
#include "bench/meter.h"

#include <dlfcn.h>
#include <malloc.h>
#include <unistd.h>

#include <ctime>
#include <fstream>

namespace {

std::vector<Call>* recording = nullptr;
SDL_Renderer* renderer = nullptr;

using Draw = int (*)(SDL_Renderer*, SDL_Texture*, const SDL_Vertex*, int, const int*, int);
const auto draw = reinterpret_cast<Draw>(dlsym(RTLD_NEXT, "SDL_RenderGeometry"));

} // namespace

double cpuSeconds() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

double residentMemory() {
    std::size_t all = 0, here = 0;
    std::ifstream("/proc/self/statm") >> all >> here;
    return double(here) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

double allocatedMemory() {
    auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd) / 1e6;
}

void finishDrawing() {
    SDL_Rect corner{0, 0, 1, 1};
    std::uint32_t pixel;
    SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
}

std::vector<Call> recordCalls(engine::Stage& stage) {
    std::vector<Call> calls;
    recording = &calls;
    stage.draw();
    recording = nullptr;
    return calls;
}

void repeatCalls(const std::vector<Call>& calls) {
    SDL_RenderSetClipRect(renderer, nullptr);
    SDL_RenderClear(renderer);
    for (auto& call : calls) {
        if (call.target != SDL_GetRenderTarget(renderer)) {
            SDL_SetRenderTarget(renderer, call.target);
            if (call.target) SDL_RenderClear(renderer);
        }
        draw(renderer, call.texture, call.vertices.data(), int(call.vertices.size()), call.corners.data(),
             int(call.corners.size()));
    }
    SDL_RenderPresent(renderer);
}

/// Replaces SDL's function of this name, so that the engine needs no hook for recording.
extern "C" int SDL_RenderGeometry(SDL_Renderer* to, SDL_Texture* texture, const SDL_Vertex* vertices,
                                  int count, const int* corners, int cornerCount) {
    renderer = to;
    if (recording)
        recording->push_back({SDL_GetRenderTarget(to),
                              texture,
                              {vertices, vertices + count},
                              {corners, corners + cornerCount}});
    return draw(to, texture, vertices, count, corners, cornerCount);
}
