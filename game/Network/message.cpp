// Every reply hides the waiting overlay, fills the cache and runs the callback, in this order. If anything
// goes wrong, the overlay is hidden all the same, the callback is dropped, and `refused` is called instead.
#include "game/Network/message.h"

#include "engine/log.h"
#include "game/Network/PacketCmd.h"
#include "game/Network/PacketManage.h"
#include "game/Network/packet.h"

static std::vector<Message*>& known() {
    static std::vector<Message*> messages;
    return messages;
}
const std::vector<Message*>& Message::all() { return known(); }

Message::Message(int replyType, int replyId) : replyType(replyType), replyId(replyId) {
    known().push_back(this);
}
Message::~Message() { std::erase(known(), this); }

static void say(const Say& what) {
    if (what.tip) PacketManage::current().prompts.tip(what.tip);
    if (*what.toast) PacketManage::current().prompts.toast(what.toast);
}

Push::Push(int id, Handler handler, Say failed)
    : Message(TYPE_MS_C, id), handler(std::move(handler)), failed(failed) {}

void Push::receive(Body* body) {
    if (!body) return;
    int status = body->next<int>();
    if (status != 1) {
        engine::log("push {} reported a failure, status {}", replyId, status);
        return say(failed);
    }
    handler(*body);
    if (body->malformed) engine::log("push {} is malformed", replyId);
}

AnyRequest::AnyRequest(int type, int id, int replyId, Codes codes, Fill fill, Rules rules)
    : Message(type == TYPE_C_GS ? TYPE_GS_C : TYPE_MS_C, replyId),
      type(type),
      id(id),
      codes(std::move(codes)),
      fill(std::move(fill)),
      rules(rules) {}

bool AnyRequest::awaited() const {
    for (const auto& [slot, pending] : waiting)
        if (!pending.life.expired()) return true;
    return false;
}

bool AnyRequest::silentSinceLastCall() {
    return !std::exchange(replied, false) && silent > 0 && !rules.reads && awaited();
}

void AnyRequest::stopCounting() {
    if (unanswered) PacketManage::current().holdOverlay(-unanswered);
    unanswered = silent = repeatsDue = 0;
    pendingCode.reset();
}

Message::Notifications AnyRequest::dropPending() {
    stopCounting();
    repeatLast.clear();
    Notifications news;
    if (rules.survivesReconnect) return news;
    for (auto& [slot, pending] : std::exchange(waiting, {}))
        if (pending.refused)
            news.push_back([pending = std::move(pending)] {
                if (!pending.life.expired()) pending.refused(connectionLost);
            });
    return news;
}

Message::Notifications AnyRequest::interrupt() {
    if (!rules.reads) return dropPending();
    stopCounting();
    for (auto& [slot, pending] : waiting) pending.interrupted = true;
    repeatsDue = int(repeatLast.size());
    for (const auto& [slot, ask] : std::map(repeatLast)) ask();
    return {};
}

void AnyRequest::rewriteNext(Life& life, std::function<void(NetPacket&)> change) {
    rewrite = life.guard(std::move(change));
}

void AnyRequest::dispatch(NetPacket packet, bool quietly, int slot) {
    if (auto change = std::exchange(rewrite, {})) change(packet);
    // Requests that are repeated after a reconnect always show the waiting overlay: the player must not act
    // on outdated data.
    if (rules.reads) repeatLast[slot] = [=, this] { dispatch(packet, false, slot); };
    if (replyId != noReply) ++(quietly ? silent : unanswered);
    if (!quietly) PacketManage::current().holdOverlay(1);
    PacketManage::current().send(std::move(packet), rules.blankToken);
}

void AnyRequest::receive(Body* body) {
    if (unanswered > 0) {
        --unanswered;
        PacketManage::current().holdOverlay(-1);
    } else if (silent > 0) {
        --silent;
        replied = true;
    }
    slot = 0;
    boundCallback = {};
    repeating = repeatsDue > 0 && repeatsDue-- > 0;
    if (!body) return finish(Then::Drop, unreadable);

    int status = body->next<int>();
    if (status == 1 || (rules.anyPositive && status > 0)) {
        if (fill && (!rules.fillsOnlyIfAwaited || awaited() || repeating)) {
            Body copy = *body;
            fill(copy);
            body->malformed = copy.malformed;
        }
        Then then = body->malformed ? Then::Drop : succeeded(*body);
        if (body->malformed) {
            engine::log("reply {} dropped: malformed", replyId);
            then = Then::Drop;
        }
        return finish(then, body->malformed ? unreadable : 0);
    }
    if (rules.needsCode && !body->more()) return finish(Then::Drop, 0);
    if (rules.thirdIsCode) body->skip();
    int code = rules.statusIsCode ? status : rules.thirdIsCode && status == 2 ? 0 : body->next<int>();
    finish(refused(*body, code), code);
}

Then AnyRequest::refused(Body&, int code) {
    show(code);
    return Then::Drop;
}

void AnyRequest::show(int code) const {
    // If a request was repeated after a reconnect just to update the cache, it fails silently.
    if (repeating && !awaited()) return;
    const Say* found = nullptr;
    for (const auto& [known, what] : codes)
        if (known == code || (known == otherwise && !found)) {
            found = &what;
            if (known == code) break;
        }
    if (!found) return engine::log("the request {} was refused with code {}", id, code);
    say(*found);
}

void AnyRequest::finish(Then then, int code) {
    if (then == Then::Keep) return;
    std::function<void()> callback;
    if (then == Then::Drop) {
        pendingCode = code;
    } else if (auto found = waiting.find(slot); found != waiting.end() && isFor(found->second)) {
        if (!found->second.life.expired()) callback = std::exchange(boundCallback, {});
        if (callback && rules.keepsCallback) return callback();
        waiting.erase(found);
    }
    std::map<int, Pending> left;
    if (pendingCode && unanswered + silent == 0) {
        left = rules.keepsCallback ? waiting : std::exchange(waiting, {});
        code = *std::exchange(pendingCode, {});
    }
    if (callback) callback();
    for (auto& [slot, pending] : left)
        if (!pending.life.expired() && pending.refused) pending.refused(code);
}
