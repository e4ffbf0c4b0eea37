// How messages are sent over a socket: five big-endian 32-bit numbers (length of the body, type, id, `more`,
// `extra`), then the body. Client and built-in server share this code.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct Frame {
    int type = 0;
    int id = 0;
    int more = 0;  ///< 0 on the last fragment of a message
    int extra = 0; ///< unused
    std::string data;
};

std::string encodeFrame(const Frame& frame);

/// Splits received bytes into frames. The bytes may arrive in pieces of any size.
class FrameReader {
public:
    /// The longest body accepted, in bytes.
    static constexpr std::size_t longest = 16 << 20;

    void feed(std::string_view bytes) { waiting += bytes; }
    /// The next frame, or nullopt until all of it has arrived.
    std::optional<Frame> next();
    /// Whether a body was longer than `longest`. After that, `next` returns no more frames.
    bool broken() const { return malformed; }

private:
    std::string waiting;
    std::size_t taken = 0; ///< bytes of `waiting` that `next` has already returned
    bool malformed = false;
};
