// Adds the lord and his server to each payment, because the app store needs to know who receives the goods.
#include "game/Session/payments.h"

#include "game/Session/session.h"

bool paysThroughChannel() { return Session::current().data.g_SDK_Version != 0; }

void SdkPay(std::string_view price, std::string_view productId, std::string_view productName,
            std::string_view count) {
    Session& session = Session::current();
    session.sdk.SdkPay(
        {.price = std::string(price),
         .productId = std::string(productId),
         .productName = std::string(productName),
         .server = session.data.g_nCurServerMapID,
         .count = std::string(count),
         .player = session.packets.player.value,
         .lordName = server_mainDB->name,
         .lordLevel = server_mainDB->level});
}
