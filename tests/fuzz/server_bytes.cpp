// Nothing that a server sends may crash the client. The fuzzer generates bytes (see CMakeLists.txt here),
// which pass through all messages and caches like data from a socket. Inputs that once caused a fault are
// kept in cases/, and the tests repeat them.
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
        // A short JSON array is also tried as the body of every message.
        if (bytes.starts_with("[") && size < 300)
            for (Message* message : Message::all())
                packets.Excute(message->replyType, message->replyId, bytes);
    }
    resetCaches();
    engine::setLogSink({});
    return 0;
}
