// How messages lie on a socket: five numbers of 32 bits, highest byte first (length of the body, type, id and
// the two extra ids), then the body. Client and server both read and write with this.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct Frame {
    int type = 0;
    int id = 0;
    int more = 0;  ///< extra id 1: 0 on the last fragment of a message
    int extra = 0; ///< extra id 2, which nobody uses
    std::string data;
};

std::string written(const Frame& frame);

/// Cuts frames out of the bytes that arrive, in whatever pieces they come.
class FrameReader {
public:
    /// The longest body that is taken.
    static constexpr std::size_t longest = 16 << 20;

    void feed(std::string_view bytes) { waiting += bytes; }
    /// The next whole frame, if it is there.
    std::optional<Frame> next();
    /// What arrived cannot be a frame; nothing more will come out.
    bool broken() const { return spoiled; }

private:
    std::string waiting;
    std::size_t taken = 0; ///< bytes of `waiting` that were already handed out
    bool spoiled = false;
};
