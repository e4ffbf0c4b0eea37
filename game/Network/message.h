// The messages of the game. Each is one declaration: what it asks, under which id it is answered, and what a
// refusal shows. A screen asks in one line and says what happens then:
//
//     Packet_BuyItem.ask(life, {type, shop, grid, count}, [this] { showBought(); });
//
// A message keeps one pending callback; asking again replaces it. The callback ends with the `life` that
// armed it. The waiting overlay is shown by asking and taken down by the answer, before anybody is called.
//
// When the line breaks, nobody knows what the server has done and the client has not heard of. So the
// requests that only read (`reads`) are asked again as soon as the line is back: the caches are true again,
// and whoever still waits for such an answer gets it. What acts is never sent twice; who asked for it is told
// that it was lost, if he wants to know. Screens have nothing to do but to follow the caches.
#pragma once

#include <climits>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

#include "game/Base/ids.h"
#include "game/Base/life.h"

class Body;
struct NetPacket;

/// What becomes of the waiting callback after a reply: it runs, it goes on waiting, or it is dropped.
enum class Then { Run, Keep, Drop };

/// What a refusal shows: a tip, a toast, or nothing.
struct Say {
    TipId tip;
    const char* toast = "";
};
inline constexpr Say silence;

/// Refusals by their code; `otherwise` stands for all codes that are not listed.
using Codes = std::vector<std::pair<int, Say>>;
inline constexpr int otherwise = INT_MIN;

/// The rules of the family that a few messages do not keep.
struct Rules {
    bool blankToken = false;    ///< sent before the login: "0" and 0 stand for token and player
    bool keepsCallback = false; ///< every later success runs the callback again, also after a refusal
    bool anyPositive = false;   ///< every status above 0 is a success
    bool statusIsCode = false;  ///< the first value is the status and, unless it is 1, the code
    bool thirdIsCode = false;   ///< another value stands between the status and the code; status 2 has none
    bool needsAsking = false;   ///< the cache is filled only while a callback waits
    bool anyTime = false;   ///< the answer does not hang on the connection, so that the callback outlasts it
    bool needsCode = false; ///< a refusal without a code shows nothing
    bool reads = false;     ///< fills a cache and changes nothing: asked again when a broken line is back
};
inline constexpr Rules reads{.reads = true};

/// The reply id of requests that are never answered, or under the id of another message. Such requests are
/// sent with `send`.
inline constexpr int noReply = -1;

/// What they are told in place of a code: the request was lost with the connection, or its answer made no
/// sense.
inline constexpr int connectionLost = -1, unreadable = -2;

/// Stands among the given types for the id of the reply itself.
struct ReplyId {
    int value;
};

/// Whatever has a reply or push to understand. Replies find it without its being listed anywhere.
class Message {
public:
    Message(int replyType, int replyId);
    Message(const Message&) = delete;
    virtual ~Message();
    /// Every message there is.
    static const std::vector<Message*>& all();

    /// Takes a whole body, or nothing when it could not be read.
    virtual void receive(Body* body) = 0;
    /// The calls that tell those who asked to know that there will be no answer.
    using News = std::vector<std::function<void()>>;
    /// Forgets who waits, and what was asked.
    virtual News forget() { return {}; }
    /// The line is broken, and will be back.
    virtual News interrupt() { return forget(); }

    const int replyType, replyId;
};

/// What the server sends unasked. The handler sees the body only when its status is 1 (see Body); `failed` is
/// shown when it is another.
class Push : public Message {
public:
    using Handler = std::function<void(Body&)>;
    Push(int id, Handler handler, Say failed = silence);
    void receive(Body* body) override;

private:
    Handler handler;
    Say failed;
};

/// What all requests have in common, whatever they ask and give.
class AnyRequest : public Message {
public:
    using Refused = std::function<void(int code)>;
    using Fill = std::function<void(Body&)>;

    AnyRequest(int type, int id, int replyId, Codes codes, Fill fill, Rules rules);

    void receive(Body* body) override;
    News forget() override;
    News interrupt() override;
    /// Whether a callback is waiting.
    bool awaited() const;
    /// Whether the waiting overlay is up for it.
    bool blocks() const { return unanswered > 0; }
    /// Changes the next request before it goes out, if `life` lasts until then.
    void rewriteNext(Life& life, std::function<void(NetPacket&)> change);

    const int type, id;

protected:
    struct Pending {
        std::weak_ptr<void> life;
        std::shared_ptr<void> callback; ///< a std::function, known to Request
        Refused refused;
        bool interrupted = false; ///< it waited already when the line broke
    };

    /// Understands a success; what it gives goes to the callback. Messages with a rule of their own override
    /// it.
    virtual Then succeeded(Body& body) = 0;
    /// Understands a refusal. As a rule it shows what the codes say and drops the callback.
    virtual Then refused(Body& body, int code);

    void arm(int slot, Pending pending) { waiting[slot] = std::move(pending); }
    virtual void dispatch(NetPacket packet, bool quietly, int slot);
    void show(int code) const;
    /// Whether the reply at hand was asked for again, after a break.
    bool repeated() const { return repeating; }

    std::map<int, Pending> waiting; ///< by slot; most messages have only slot 0
    int slot = 0;                   ///< whose callback the reply at hand is for
    std::function<void()> run;      ///< the callback with what it is given, once that is known
    Codes codes;
    Fill fill;
    Rules rules;

private:
    void finish(Then then, int code);
    void stopCounting();
    /// What was asked again is for those who waited when the line broke.
    bool isFor(const Pending& pending) const { return !repeating || pending.interrupted; }
    std::function<void(NetPacket&)> rewrite;
    int unanswered = 0;                        ///< requests on their way that hold the waiting overlay
    int silent = 0;                            ///< and those that do not
    std::map<int, std::function<void()>> last; ///< asks again what was last asked, by slot
    int again = 0;                             ///< answers to this that are still to come
    bool repeating = false;
    /// The code of a refusal that came while other requests of this message were unanswered. A refusal does
    /// not name its request, so the code is kept until all of them are answered. A callback that still waits
    /// then belongs to the refused request, and is told the code.
    std::optional<int> untold;
};

template <class... Types>
struct Gives {};

template <class Given, class... Arguments>
class Request;

/// A request with these arguments, whose callback is given these values.
template <class... Given, class... Arguments>
class Request<Gives<Given...>, Arguments...> : public AnyRequest {
public:
    using Callback = std::function<void(Given...)>;
    using Asked = std::tuple<Arguments...>;

    /// Type and id of the request, id of the reply, what refusals show, how a cache is filled from the reply.
    /// Defined in request.h, for the sources that define messages.
    Request(int type, int id, int replyId, Codes codes = {}, Fill fill = {}, Rules rules = {});

    /// Asks. `then` runs on success, `refused` on a refusal; both may be left out.
    void ask(Life& life, Asked asked, Callback then = {}, Refused refused = {}) {
        arm(slotOf(asked), {life.watch(), std::make_shared<Callback>(std::move(then)), std::move(refused)});
        encodeAndSend(*this, asked, false);
    }
    /// The same without the waiting overlay.
    void askQuietly(Life& life, Asked asked, Callback then = {}, Refused refused = {}) {
        arm(slotOf(asked), {life.watch(), std::make_shared<Callback>(std::move(then)), std::move(refused)});
        encodeAndSend(*this, asked, true);
    }
    /// Only sends: for requests without a reply of their own.
    void send(Asked asked) { encodeAndSend(*this, asked, true); }
    /// Waits for the next reply without asking: something else asks for it.
    void expect(Life& life, Callback then, int slot = 0, Refused refused = {}) {
        arm(slot, {life.watch(), std::make_shared<Callback>(std::move(then)), std::move(refused)});
    }

protected:
    Then succeeded(Body& body) override;
    /// Which of several callbacks a request arms.
    virtual int slotOf(const Asked&) const { return 0; }
    /// The arguments as they travel, for the few that change their order.
    virtual NetPacket packet(const Asked& asked);

    /// Hands these values to the waiting callback.
    Then give(Given... given) {
        auto found = waiting.find(slot);
        if (found == waiting.end()) return Then::Run;
        auto callback = std::static_pointer_cast<Callback>(found->second.callback);
        run = [callback, given...] {
            if (*callback) (*callback)(given...);
        };
        return Then::Run;
    }

private:
    void (*encodeAndSend)(Request&, const Asked&, bool quietly);
};
