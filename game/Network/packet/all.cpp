// The features whose messages there are.
#include "game/Network/packet/all.h"

std::vector<MessageList> allMessages() {
    return {
        arenaMessages(),
        corpsMessages(),
        dobkMessages(),
        dungeonMessages(),
        equipMessages(),
        generalMessages(),
        itemMessages(),
        loginMessages(),
        mailMessages(),
        matrixMessages(),
        mercenaryMessages(),
        prisonMessages(),
        rankMessages(),
        scienceMessages(),
        shopMessages(),
        signinMessages(),
        spiritMessages(),
        vipMessages(),
        welfareMessages(),
    };
}
