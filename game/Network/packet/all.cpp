// The features whose messages there are.
#include "game/Network/packet/all.h"

std::vector<MessageList> allMessages() {
    return {
        dungeonMessages(),
        equipMessages(),
        generalMessages(),
        itemMessages(),
        loginMessages(),
        mailMessages(),
        matrixMessages(),
        shopMessages(),
        signinMessages(),
        vipMessages(),
    };
}
