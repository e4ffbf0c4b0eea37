// For the .cpp files that define messages: encodes arguments, reads replies, and has the usual ways to fill a
// cache.
#pragma once

#include "game/Network/PacketCmd.h"
#include "game/Network/PacketManage.h"
#include "game/Network/message.h"
#include "game/Network/packet.h"
#include "game/Network/reasons.h"
#include "game/serverDB/cache.h"

// What a refusal shows: a tip or a toast. Only for message definitions; screens use Rules/say.h.
[[nodiscard]] constexpr Say tip(int id) { return {TipId(id)}; }
[[nodiscard]] constexpr Say toast(const char* text) { return {TipId(), text}; }

// The toasts that many refusals show.
inline constexpr Say faultyData = toast("服务器数据错误");
inline constexpr Say noConnection = toast("服务器连接失败");
inline constexpr Say notOpenYet = toast("等级不足,功能尚未开启");

template <class... Given, class... Arguments>
Request<Returns<Given...>, Arguments...>::Request(int type, int id, int replyId, Codes codes, Fill fill,
                                                  Rules rules)
    : AnyRequest(type, id, replyId, std::move(codes), std::move(fill), rules),
      encodeAndSend([](Request& self, const ArgumentTuple& arguments, bool quietly) {
          self.dispatch(self.packet(arguments), quietly, self.slotOf(arguments));
      }) {}

template <class... Given, class... Arguments>
NetPacket Request<Returns<Given...>, Arguments...>::packet(const ArgumentTuple& arguments) {
    NetPacket packet{type, id, {}};
    auto put = [&]<class T>(const T& one) {
        if constexpr (requires { T::counted; }) packet.body.push_back(codec::write(one.size()));
        packet.body.push_back(codec::write(one));
    };
    std::apply([&](const auto&... one) { (put(one), ...); }, arguments);
    while (!packet.body.empty() && packet.body.back().isNull())
        packet.body.pop_back(); // optional arguments that were left out
    return packet;
}

template <class... Given, class... Arguments>
Then Request<Returns<Given...>, Arguments...>::succeeded(Body& body) {
    [[maybe_unused]] auto value = [&]<class T>(std::type_identity<T>) {
        if constexpr (std::same_as<T, ReplyId>)
            return ReplyId{replyId};
        else
            return body.next<T>();
    };
    // Braces ensure that the values are read from left to right.
    std::tuple<Given...> given{value(std::type_identity<Given>())...};
    return std::apply([this](auto... one) { return give(std::move(one)...); }, std::move(given));
}

/// A request whose reply consists of the fields of one record, without a list around them.
template <class Record, class... Arguments>
struct RequestOfRecord : Request<Returns<Record>, Arguments...> {
    using Request<Returns<Record>, Arguments...>::Request;
    Then succeeded(Body& body) override { return this->give(body.rest<Record>()); }
};

/// Fills a cache with the values after the status. A record takes all of them, a plain list or number only
/// the next one. `check` may correct the data first.
template <class Record>
AnyRequest::Fill fills(ServerCache<Record>& cache, void (*check)(Record&) = nullptr) {
    return [&cache, check](Body& body) {
        Record fresh;
        if constexpr (codec::Record<Record>)
            fresh = body.rest<Record>();
        else
            fresh = body.next<Record>();
        if (check) check(fresh);
        if (!body.malformed) cache.fill(std::move(fresh), {body.asked});
    };
}
/// Like `fills`, for a record that arrives in a list of its own.
template <class Record>
AnyRequest::Fill fillsFromList(ServerCache<Record>& cache, void (*check)(Record&) = nullptr) {
    return [&cache, check](Body& body) {
        auto fresh = body.next<Record>();
        if (check) check(fresh);
        if (!body.malformed) cache.fill(std::move(fresh), {body.asked});
    };
}

/// Merges a pushed list of changes into a cache. Entries that `keep` rejects are removed from the cache.
template <class List, class Keep>
Push::Handler updates(ServerCache<List>& cache, Keep keep) {
    return [&cache, keep](Body& body) {
        auto changes = body.next<std::vector<typename List::value_type>>();
        if (!body.malformed) cache.update([&](List& list) { list.merge(std::move(changes), keep); });
    };
}
