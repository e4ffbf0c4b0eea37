// Fragments of several messages may arrive interleaved; those with the same type and id belong together. All
// incomplete messages together are limited to 16 MiB, so that a server cannot fill the memory with messages
// that never end.
#include "game/Network/PacketManage.h"

#include <algorithm>
#include <cassert>
#include <iterator>

#include "engine/log.h"
#include "game/Network/message.h"
#include "game/Network/packet.h"

static PacketManage* only = nullptr;
static constexpr std::size_t longest = 16 << 20;

PacketManage::PacketManage(Prompts& prompts, std::function<void(NetPacket)> carry)
    : prompts(prompts), carry(std::move(carry)) {
    assert(!only);
    only = this;
    for (Message* message : Message::all()) {
        message->dropPending();
        if (message->replyId == noReply) continue;
        if (!handlers.emplace(std::pair(message->replyType, message->replyId), message).second)
            engine::log("two messages handle the reply ({}, {})", message->replyType, message->replyId);
    }
}

PacketManage::~PacketManage() { only = nullptr; }

PacketManage& PacketManage::current() {
    assert(only);
    return *only;
}

void PacketManage::OnNetRecvOrg(int type, int id, int more, std::string_view text) {
    std::pair key{type, id};
    if (!handlers.contains(key) || (more == 0 && !fragments.contains(key))) return Excute(type, id, text);
    auto& whole = fragments.try_emplace(key, "").first->second;
    std::size_t held = text.size();
    for (const auto& [other, part] : fragments) held += part ? part->size() : 0;
    if (whole && held > longest) {
        engine::log("message ({}, {}) dropped: too long", type, id);
        whole.reset();
    }
    if (whole) *whole += text;
    if (more != 0) return;
    std::string message = std::move(whole).value_or("");
    fragments.erase(key);
    Excute(type, id, message);
}

void PacketManage::Excute(int type, int id, std::string_view text) {
    auto found = handlers.find({type, id});
    if (found == handlers.end()) return engine::log("no handler for message ({}, {})", type, id);
    auto json = engine::Json::parse(text);
    if (!json || !json->isList()) {
        engine::log("message ({}, {}) dropped: not a JSON array", type, id);
        return found->second->receive(nullptr);
    }
    auto request = dynamic_cast<AnyRequest*>(found->second);
    Body body(std::move(json->edit()), request && request->awaited());
    found->second->receive(&body);
}

void PacketManage::send(NetPacket packet, bool blankToken) {
    engine::Json::List front =
        blankToken ? engine::Json::List{"0", 0} : engine::Json::List{token, player.value};
    packet.body.insert(
        packet.body.begin(), std::make_move_iterator(front.begin()), std::make_move_iterator(front.end()));
    carry(std::move(packet));
}

void PacketManage::holdOverlay(int change) {
    bool shown = holding > 0;
    holding = std::max(0, holding + change);
    progressed |= !shown || change < 0;
    if (shown != waiting()) prompts.waiting(waiting());
}

std::shared_ptr<void> PacketManage::overlay() {
    holdOverlay(1);
    return {this, [](PacketManage* packets) {
                if (only == packets) packets->holdOverlay(-1);
            }};
}

bool PacketManage::stuckSinceLastCall(bool overlayOnly) {
    bool stuck = !std::exchange(progressed, false) && waiting();
    for (auto& [key, message] : handlers)
        if (auto request = dynamic_cast<AnyRequest*>(message))
            stuck |= request->silentSinceLastCall() && !overlayOnly;
    return stuck;
}

template <class Lose>
void PacketManage::collectAndNotify(Lose lose) {
    Message::Notifications news;
    for (auto& [key, message] : handlers) std::ranges::move(lose(*message), std::back_inserter(news));
    for (auto& tell : news) tell();
}

void PacketManage::interrupt(bool unanswered) {
    collectAndNotify([unanswered](Message& message) {
        auto request = dynamic_cast<AnyRequest*>(&message);
        return unanswered && request && request->blocks() ? message.dropPending() : message.interrupt();
    });
}

void PacketManage::dropRequests(bool tell) {
    collectAndNotify([tell](Message& message) {
        auto news = message.dropPending();
        return tell ? news : Message::Notifications();
    });
}
