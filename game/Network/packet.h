// A message on its way, and a body being read. Bodies are JSON arrays; nothing in them is trusted.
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

/// The values of a reply, read one after the other. Past the end there are only absent ones. A value of the
/// wrong kind spoils the body: the message drops it, and no cache is touched.
class Body {
public:
    explicit Body(engine::Json::List values, bool asked = false)
        : asked(asked), values(std::make_shared<const engine::Json>(std::move(values))) {}

    template <class T>
    T next() {
        T value{};
        if constexpr (requires { T::counted; }) skip();
        if (!codec::read((*values)[place++], value)) spoiled = true;
        return value;
    }
    /// The remaining values as one record.
    template <class Record>
    Record rest() {
        Record record{};
        if (!codec::readFrom(*values, place, record)) spoiled = true;
        return record;
    }
    bool more() const { return place < values->list().size(); }
    void skip(std::size_t count = 1) { place += count; }
    /// Only so many more values count: what stands behind them is absent.
    void endAfter(std::size_t count) {
        const auto& all = values->list();
        if (place + count < all.size())
            values = std::make_shared<const engine::Json>(
                engine::Json::List(all.begin(), all.begin() + (place + count)));
    }

    const bool asked; ///< a request was waiting for this
    bool spoiled = false;

private:
    std::shared_ptr<const engine::Json> values; ///< copies of a body read the same values
    std::size_t place = 0;
};
