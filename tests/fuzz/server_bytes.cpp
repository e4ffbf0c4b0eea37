// Whatever a server sends must leave the client standing: any bytes go the way of those from a socket,
// through all messages and caches. The fuzzer invents them (see CMakeLists.txt here); what once broke
// something is kept in cases/ and tried by the tests.
#include <cstdint>

#include "engine/log.h"
#include "game/Network/PacketManage.h"
#include "game/Network/frame.h"
#include "game/Network/message.h"
#include "game/Network/packet.h"
#include "game/serverDB/cache.h"

namespace {

struct Nobody : Prompts {
    void tip(TipId, std::vector<std::string>, std::function<void(bool)>) override {}
    void toast(const std::string&) override {}
    void waiting(bool) override {}
};

} // namespace

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size);
int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    Nobody nobody;
    engine::setLogSink([](std::string_view) {});
    std::string_view bytes(reinterpret_cast<const char*>(data), size);
    {
        PacketManage packets(nobody, [](NetPacket) {});
        FrameReader reader;
        reader.feed(bytes);
        while (auto frame = reader.next())
            packets.OnNetRecvOrg(frame->type, frame->id, frame->more, frame->data);
        // A short one is also tried as the body of every message there is.
        if (bytes.starts_with("[") && size < 300)
            for (Message* message : Message::all())
                packets.Excute(message->replyType, message->replyId, bytes);
    }
    resetCaches();
    engine::setLogSink({});
    return 0;
}
