// A packet to send, and a reader for received bodies. Bodies are JSON arrays, and every value is checked.
#pragma once

#include <memory>
#include <string>

#include "engine/json.h"
#include "game/Network/codec.h"

/// A message to a server: its type and id, and the values of its body.
struct NetPacket {
    int type = 0;
    int id = 0;
    engine::Json::List body;
};

/// Reads the values of a reply or push one after the other. Past the end, all values are absent. A value of
/// the wrong type sets `malformed`: the message is then dropped, and no cache changes.
class Body {
public:
    explicit Body(engine::Json::List values, bool asked = false)
        : asked(asked), values(std::make_shared<const engine::Json>(std::move(values))) {}

    template <class T>
    T next() {
        T value{};
        if constexpr (requires { T::counted; }) skip();
        if (!codec::read((*values)[place++], value)) malformed = true;
        return value;
    }
    /// The remaining values as one record.
    template <class Record>
    Record rest() {
        Record record{};
        if (!codec::readFrom(*values, place, record)) malformed = true;
        return record;
    }
    bool more() const { return place < values->list().size(); }
    void skip(std::size_t count = 1) { place += count; }
    /// Keeps the next `count` values; all later ones become absent.
    void endAfter(std::size_t count) {
        const auto& all = values->list();
        if (place + count < all.size())
            values = std::make_shared<const engine::Json>(
                engine::Json::List(all.begin(), all.begin() + (place + count)));
    }

    const bool asked; ///< whether a request was waiting for this message
    bool malformed = false;

private:
    std::shared_ptr<const engine::Json> values; ///< shared by copies of this body
    std::size_t place = 0;
};
