// A frame begins with the length of its body. No memory is reserved for that length, only for bytes that have
// arrived. If the length is above the limit, the reader stops for good.
#include "game/Network/frame.h"

#include <cstdint>

static constexpr std::size_t headSize = 20;

std::string encodeFrame(const Frame& frame) {
    std::string out;
    out.reserve(headSize + frame.data.size());
    for (auto number : {std::uint32_t(frame.data.size()), std::uint32_t(frame.type), std::uint32_t(frame.id),
                        std::uint32_t(frame.more), std::uint32_t(frame.extra)})
        for (int shift : {24, 16, 8, 0}) out += char(number >> shift);
    out += frame.data;
    return out;
}

std::optional<Frame> FrameReader::next() {
    if (malformed || waiting.size() - taken < headSize) return {};
    auto number = [&](int index) {
        std::uint32_t value = 0;
        for (int i = 0; i < 4; ++i) value = value << 8 | std::uint8_t(waiting[taken + index * 4 + i]);
        return value;
    };
    std::size_t length = number(0);
    if (length > longest) {
        malformed = true;
        waiting.clear();
        return {};
    }
    if (waiting.size() - taken < headSize + length) return {};
    Frame frame{int(number(1)), int(number(2)), int(number(3)), int(number(4)),
                waiting.substr(taken + headSize, length)};
    taken += headSize + length;
    if (taken == waiting.size() || taken > (1 << 20)) {
        waiting.erase(0, taken);
        taken = 0;
    }
    return frame;
}
