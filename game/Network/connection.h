// A socket connection that carries frames, used by the client and the built-in server. Include it only in
// .cpp files: asio is slow to compile.
#pragma once

#include <linux/sockios.h>
#include <sys/ioctl.h>

#include <array>
#include <asio.hpp>
#include <functional>
#include <memory>
#include <utility>

#include "game/Network/frame.h"

/// A connection over any kind of stream. Its callbacks run while the owner polls the io_context.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    virtual ~Connection() = default;

    std::function<void(Frame)> received;
    /// Called when the connection breaks, but not after `close`.
    std::function<void()> failed;

    /// Sends a frame. Before `start` it is only queued.
    void send(const Frame& frame) { sendBytes(encodeFrame(frame)); }
    void sendBytes(std::string_view bytes) {
        waiting += bytes;
        flush();
    }
    /// Starts reading and writing. Call it once the connection is established.
    void start() {
        started = true;
        read();
        flush();
    }
    /// Closes the connection; no callback runs afterwards. May be called from within a callback.
    void close() {
        if (std::exchange(closed, true)) return;
        closeStream();
    }
    /// Closes the connection and calls `failed`.
    void fail() {
        if (closed) return;
        close();
        if (failed) failed();
    }
    /// Whether everything that was sent has reached the other machine. False before `start`, true after
    /// `close`.
    bool allDelivered() {
        if (closed) return true;
        // Acknowledges received data at once, because the other end may be waiting for that. By default, TCP
        // delays the acknowledgement by 40 ms.
        int left = 0, atOnce = 1;
        setsockopt(handle(), IPPROTO_TCP, TCP_QUICKACK, &atOnce, sizeof atOnce);
        return started && waiting.empty() && sending.empty() && ioctl(handle(), SIOCOUTQ, &left) == 0 &&
               left == 0;
    }
    bool isClosed() const { return closed; }
    bool hasStarted() const { return started; }
    /// Whether a valid frame has arrived.
    bool receivedFrame() const { return gotFrame; }

protected:
    using Done = std::function<void(std::error_code, std::size_t)>;
    virtual void readSome(asio::mutable_buffer into, Done done) = 0;
    virtual void writeAll(asio::const_buffer bytes, Done done) = 0;
    virtual void closeStream() = 0;
    virtual int handle() = 0;

private:
    void read() {
        readSome(asio::buffer(arrived),
                 [this, self = shared_from_this()](std::error_code error, std::size_t size) {
                     if (closed) return;
                     if (error) return fail();
                     reader.feed({arrived.data(), size});
                     while (auto frame = reader.next()) {
                         gotFrame = true;
                         received(std::move(*frame));
                         if (closed) return;
                     }
                     reader.broken() ? fail() : read();
                 });
    }
    void flush() {
        if (!started || closed || waiting.empty() || !sending.empty()) return;
        sending = std::exchange(waiting, {});
        writeAll(
            asio::buffer(sending), [this, self = shared_from_this()](std::error_code error, std::size_t) {
                if (closed) return;
                if (error) return fail();
                sending.clear();
                flush();
            });
    }

    FrameReader reader;
    std::array<char, 16384> arrived;
    std::string waiting, sending;
    bool started = false, closed = false, gotFrame = false;
};

/// A connection over a plain or an encrypted stream.
template <class Stream>
class ConnectionOver : public Connection {
public:
    explicit ConnectionOver(Stream stream) : stream(std::move(stream)) {}
    Stream stream;

protected:
    void readSome(asio::mutable_buffer into, Done done) override {
        stream.async_read_some(into, std::move(done));
    }
    void writeAll(asio::const_buffer bytes, Done done) override {
        asio::async_write(stream, bytes, std::move(done));
    }
    void closeStream() override {
        std::error_code ignored;
        stream.lowest_layer().close(ignored);
    }
    int handle() override { return stream.lowest_layer().native_handle(); }
};
