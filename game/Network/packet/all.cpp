// The features whose messages there are.
#include "game/Network/packet/all.h"

std::vector<MessageList> allMessages() {
    return {
        arenaMessages(),
        dobkMessages(),
        dungeonMessages(),
        equipMessages(),
        generalMessages(),
        itemMessages(),
        loginMessages(),
        mailMessages(),
        matrixMessages(),
        rankMessages(),
        shopMessages(),
        signinMessages(),
        vipMessages(),
    };
}
