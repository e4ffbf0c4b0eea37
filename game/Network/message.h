// The messages of the game. Each is one declaration: its arguments, the id of its reply, and what a refusal
// shows. A screen sends a request in one line, with a callback for the reply:
//
//     Packet_BuyItem.ask(life, {type, shop, grid, count}, [this] { showBought(); });
//
// A message keeps one pending callback (a few keep one for each kind of request); asking again replaces it.
// The callback is dropped when `life` ends. `ask` shows the waiting overlay; the reply hides it before any
// callback runs.
//
// When the connection breaks, the client cannot know which requests the server has carried out. Requests that
// only read (`reads`) are sent again after the reconnect: this updates the caches, and callbacks that still
// wait get their reply. Requests that change something are not sent again; their `refused` callback is
// called with `connectionLost`. If the connection was given up because a reply was missing, this also happens
// to requests that only read, if they show the waiting overlay. Screens only have to redraw when a cache
// changes.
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

/// What happens to the waiting callback after a reply: it runs, keeps waiting, or is dropped.
enum class Then { Run, Keep, Drop };

/// What a refusal shows: a tip, a toast, or nothing.
struct Say {
    TipId tip;
    const char* toast = "";
};
inline constexpr Say noMessage;

/// What each refusal code (reasons.h) shows; `otherwise` stands for all codes that are not listed.
using Codes = std::vector<std::pair<int, Say>>;
inline constexpr int otherwise = INT_MIN;

/// Exceptions to the usual way in which messages are handled.
struct Rules {
    bool blankToken = false;    ///< sent with "0" and 0 instead of token and player id
    bool keepsCallback = false; ///< replies do not remove the callback: it runs after every success
    bool anyPositive = false;   ///< every status above 0 is a success
    bool statusIsCode = false;  ///< a status other than 1 is itself the refusal code
    /// The refusal code is the reply's third value, not its second. If the status is 2, there is no code.
    bool thirdIsCode = false;
    bool fillsOnlyIfAwaited = false; ///< the cache is filled only if a callback waits, or after a reconnect
    bool survivesReconnect = false;  ///< the reply may arrive after a reconnect, so the callback is kept
    bool needsCode = false;          ///< a refusal without a code shows nothing
    bool reads = false;              ///< the request only reads: it is sent again after a reconnect
};
inline constexpr Rules reads{.reads = true};

/// The reply id of requests that get no reply, or whose reply is handled by another message. Such requests
/// are sent with `send`.
inline constexpr int noReply = -1;

/// Passed to `refused` instead of a server's code: `connectionLost` if the request was lost with the
/// connection, `unreadable` if its reply was malformed.
inline constexpr int connectionLost = -1, unreadable = -2;

/// Listed in `Returns` if the callback is to receive the message id of the reply.
struct ReplyId {
    int value;
};

/// Handles a reply or a push. Every message registers itself, so there is no list to maintain.
class Message {
public:
    Message(int replyType, int replyId);
    Message(const Message&) = delete;
    virtual ~Message();
    /// All registered messages.
    static const std::vector<Message*>& all();

    /// Handles a received message. `body` is nullptr if the message was not a JSON array.
    virtual void receive(Body* body) = 0;
    /// Functions that call the `refused` callbacks of requests which will get no reply.
    using Notifications = std::vector<std::function<void()>>;
    /// Drops the waiting callbacks, and the requests that would be sent again after a reconnect. The caller
    /// decides whether to run the returned notifications.
    virtual Notifications dropPending() { return {}; }
    /// Called when the connection broke and will be restored.
    virtual Notifications interrupt() { return dropPending(); }

    const int replyType, replyId;
};

/// A message that the server sends unasked. The handler is called only if the status is 1, and reads the
/// values after it. Any other status shows `failed`.
class Push : public Message {
public:
    using Handler = std::function<void(Body&)>;
    Push(int id, Handler handler, Say failed = noMessage);
    void receive(Body* body) override;

private:
    Handler handler;
    Say failed;
};

/// The part of a request that does not depend on the types of its arguments and reply values.
class AnyRequest : public Message {
public:
    using Refused = std::function<void(int code)>;
    using Fill = std::function<void(Body&)>;

    AnyRequest(int type, int id, int replyId, Codes codes, Fill fill, Rules rules);

    void receive(Body* body) override;
    Notifications dropPending() override;
    Notifications interrupt() override;
    /// Whether a callback is waiting for a reply.
    bool awaited() const;
    /// Whether a request of this message keeps the waiting overlay up.
    bool blocks() const { return unanswered > 0; }
    /// Whether a callback waits for the reply to a request that was sent without the waiting overlay, and no
    /// such reply has arrived since the previous call. Always false for requests that only read (`reads`),
    /// because the player can repeat them.
    bool silentSinceLastCall();
    /// Lets `change` edit the next packet before it is sent, unless `life` has ended by then.
    void rewriteNext(Life& life, std::function<void(NetPacket&)> change);

    const int type, id;

protected:
    struct Pending {
        std::weak_ptr<void> life;
        std::shared_ptr<void> callback; ///< a `Request::Callback`
        Refused refused;
        bool interrupted = false; ///< whether the callback was waiting when the connection broke
    };

    /// Reads a successful reply and passes its values to the callback. Overridden by messages whose reply has
    /// a special format.
    virtual Then succeeded(Body& body) = 0;
    /// Handles a refusal. By default it shows what `codes` says and drops the callback.
    virtual Then refused(Body& body, int code);

    void setPending(int slot, Pending pending) { waiting[slot] = std::move(pending); }
    virtual void dispatch(NetPacket packet, bool quietly, int slot);
    void show(int code) const;
    /// Whether the current reply is for a request that was repeated after a reconnect.
    bool repeated() const { return repeating; }

    std::map<int, Pending> waiting;      ///< callbacks by slot; most messages have only slot 0
    int slot = 0;                        ///< the slot that the current reply belongs to
    std::function<void()> boundCallback; ///< calls the callback with the values that `give` received
    Codes codes;
    Fill fill;
    Rules rules;

private:
    void finish(Then then, int code);
    void stopCounting();
    /// Whether this callback may get the current reply. The reply to a repeated request goes only to a
    /// callback that was already waiting when the connection broke.
    bool isFor(const Pending& pending) const { return !repeating || pending.interrupted; }
    std::function<void(NetPacket&)> rewrite;
    int unanswered = 0;   ///< unanswered requests that keep the waiting overlay up
    int silent = 0;       ///< unanswered requests that were sent without the waiting overlay
    bool replied = false; ///< whether a reply has reduced `silent` since the last silentSinceLastCall()
    std::map<int, std::function<void()>> repeatLast; ///< for each slot: sends its last request again
    int repeatsDue = 0; ///< number of repeated requests that are still unanswered
    bool repeating = false;
    /// The code of a refusal that came while other requests of this message were unanswered. A refusal does
    /// not say which request it answers, so the code is kept until all of them are answered. If a callback is
    /// still waiting by then, its request was the refused one, and it gets the code.
    std::optional<int> pendingCode;
};

template <class... Types>
struct Returns {};

template <class Given, class... Arguments>
class Request;

/// A request that sends `Arguments`. Its callback receives the values listed in `Returns`.
template <class... Given, class... Arguments>
class Request<Returns<Given...>, Arguments...> : public AnyRequest {
public:
    using Callback = std::function<void(Given...)>;
    using ArgumentTuple = std::tuple<Arguments...>;

    /// `codes`: what refusals show; `fill`: fills a cache from the reply. Files that define messages have to
    /// include request.h, which defines this constructor.
    Request(int type, int id, int replyId, Codes codes = {}, Fill fill = {}, Rules rules = {});

    /// Sends the request. `then` runs on success, `refused` on a refusal; both may be left out.
    void ask(Life& life, ArgumentTuple arguments, Callback then = {}, Refused refused = {}) {
        setPending(slotOf(arguments),
                   {life.watch(), std::make_shared<Callback>(std::move(then)), std::move(refused)});
        encodeAndSend(*this, arguments, false);
    }
    /// Like `ask`, but without the waiting overlay.
    void askQuietly(Life& life, ArgumentTuple arguments, Callback then = {}, Refused refused = {}) {
        setPending(slotOf(arguments),
                   {life.watch(), std::make_shared<Callback>(std::move(then)), std::move(refused)});
        encodeAndSend(*this, arguments, true);
    }
    /// Sends the request, with neither a callback nor the waiting overlay.
    void send(ArgumentTuple arguments) { encodeAndSend(*this, arguments, true); }
    /// Waits for the next reply without sending a request, because something else causes the reply.
    void expect(Life& life, Callback then, int slot = 0, Refused refused = {}) {
        setPending(slot, {life.watch(), std::make_shared<Callback>(std::move(then)), std::move(refused)});
    }

protected:
    Then succeeded(Body& body) override;
    /// The slot in `waiting` for the callback of a request with these arguments.
    virtual int slotOf(const ArgumentTuple&) const { return 0; }
    /// Encodes the arguments. Overridden by the few messages that send them in another form.
    virtual NetPacket packet(const ArgumentTuple& arguments);

    /// Keeps these values for the waiting callback, which runs after succeeded() has returned.
    Then give(Given... given) {
        auto found = waiting.find(slot);
        if (found == waiting.end()) return Then::Run;
        auto callback = std::static_pointer_cast<Callback>(found->second.callback);
        boundCallback = [callback, given...] {
            if (*callback) (*callback)(given...);
        };
        return Then::Run;
    }

private:
    void (*encodeAndSend)(Request&, const ArgumentTuple&, bool quietly);
};
