// The features whose messages there are.
#include "game/Network/packet/all.h"

std::vector<MessageList> allMessages() {
    return {
        accountMessages(),
        arenaMessages(),
        chatMessages(),
        dobkMessages(),
        dormantMessages(),
        dungeonMessages(),
        equipMessages(),
        generalMessages(),
        itemMessages(),
        loginMessages(),
        luckydrawMessages(),
        mailMessages(),
        matrixMessages(),
        missionMessages(),
        noticeMessages(),
        rankMessages(),
        shopMessages(),
        signinMessages(),
        vipMessages(),
    };
}
