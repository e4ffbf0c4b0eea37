// The features whose messages there are.
#include "game/Network/packet/all.h"

std::vector<MessageList> allMessages() { return {loginMessages(), shopMessages()}; }
