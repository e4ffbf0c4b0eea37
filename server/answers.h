// How the server answers requests. Each feature has a file in answers/, which uses the same declarations as
// the client, so that both agree on arguments and ids:
//
//     static const Feature shopAnswers([](Answers& answers) {
//         answers.on(Packet_RefreshShop, [](Player& player, ShopType type) -> Reply {
//             if (player.main.gold < 20) return refuse(TooLittleGold);
//             player.main.gold -= 20;                       // pushed to the client before the reply
//             return reply(player.stored<Shops>().refreshesLeft);
//         });
//     });
#pragma once

#include <fmt/format.h>

#include <concepts>
#include <functional>
#include <map>
#include <stdexcept>
#include <tuple>
#include <utility>
#include <vector>

#include "game/Network/codec.h"
#include "game/Network/message.h"
#include "game/Network/packet.h"
#include "game/Network/reasons.h"
#include "server/player.h"

class Guest;

struct Reply {
    engine::Json::List body; ///< empty: no reply is sent
    /// If set, the client receives this as the reply to `replyAs`, not to the request that it sent.
    const AnyRequest* replyAs = nullptr;
};

/// A success reply with these values after the status.
template <class... Values>
Reply reply(const Values&... values) {
    return {{1, codec::write(values)...}};
}
/// A success reply with the values of `first` and then the record's fields.
template <class Record, class... First>
Reply replyFields(const Record& record, const First&... first) {
    Reply out = reply(first...);
    engine::Json fields = codec::write(record);
    for (auto& field : fields.edit()) out.body.push_back(std::move(field));
    return out;
}
/// Without a reason, the client shows the message's text for `otherwise`. Some messages expect details after
/// the reason.
template <class... Details>
Reply refuse(Reason why = {}, const Details&... details) {
    return {{0, int(why), codec::write(details)...}};
}

class Answers {
public:
    /// Registers the answers of all features.
    Answers();

    using Answer = std::function<Reply(Guest&, Body&)>;

    /// Registers the handler for a request. It gets the lord and the request's arguments. A handler for a
    /// request that comes before the login takes a Guest& instead of the lord; one that reads the arguments
    /// itself takes the Body&.
    template <class... Given, class... Arguments, class Handler>
    void on(const Request<Returns<Given...>, Arguments...>& request, Handler handler) {
        add(request, [handler](Guest& guest, Body& body) -> Reply {
            if constexpr (std::invocable<Handler, Guest&, Body&>) {
                return handler(guest, body);
            } else if constexpr (std::invocable<Handler, Player&, Body&>) {
                return handler(lordOf(guest), body);
            } else {
                std::tuple<std::decay_t<Arguments>...> asked{body.next<std::decay_t<Arguments>>()...};
                if (body.malformed) return refuse();
                return std::apply(
                    [&](auto&... one) {
                        if constexpr (std::invocable<Handler, Guest&, Arguments...>)
                            return handler(guest, one...);
                        else
                            return handler(lordOf(guest), one...);
                    },
                    asked);
            }
        });
    }

    /// Calls `handler` after each successful request of this kind, in addition to the request's own handler
    /// and before the reply is sent.
    template <class... Given, class... Arguments, class Handler>
    void after(const Request<Returns<Given...>, Arguments...>& request, Handler handler) {
        observers[{request.type, request.id}].push_back([handler](Player& player, Body body) {
            std::tuple<std::decay_t<Arguments>...> asked{body.next<std::decay_t<Arguments>>()...};
            std::apply([&](auto&... one) { handler(player, one...); }, asked);
        });
    }

    /// Calls `work` about once a second for every connected lord.
    void eachSecond(std::function<void(Player&)> work) { everySecond.push_back(std::move(work)); }
    void passTime(Player& player) const {
        for (const auto& work : everySecond) work(player);
    }

    const Answer* find(int type, int id) const {
        auto found = answers.find({type, id});
        return found == answers.end() ? nullptr : &found->second.second;
    }
    const AnyRequest* request(int type, int id) const {
        auto found = answers.find({type, id});
        return found == answers.end() ? nullptr : found->second.first;
    }

private:
    void add(const AnyRequest& request, Answer answer) {
        std::pair key{request.type, request.id};
        if (answers.contains(key))
            throw std::logic_error(
                fmt::format("the request ({}, {}) is answered twice", request.type, request.id));
        answers[key] = {&request, [this, key, answer = std::move(answer)](Guest& guest, Body& body) {
                            auto present = observers.find(key);
                            if (present == observers.end()) return answer(guest, body);
                            Body asked = body;
                            Reply out = answer(guest, body);
                            if (!out.body.empty() && out.body[0] == engine::Json(1))
                                for (const auto& observer : present->second) observer(lordOf(guest), asked);
                            return out;
                        }};
    }
    static Player& lordOf(Guest& guest);

    friend struct Feature;
    static std::vector<void (*)(Answers&)>& features();

    std::map<std::pair<int, int>, std::pair<const AnyRequest*, Answer>> answers;
    std::map<std::pair<int, int>, std::vector<std::function<void(Player&, Body)>>> observers;
    std::vector<std::function<void(Player&)>> everySecond;
};

/// Registers a feature's handlers. Each file in answers/ has a static object of this type, named after the
/// file.
struct Feature {
    explicit Feature(void (*answer)(Answers&)) { Answers::features().push_back(answer); }
};
