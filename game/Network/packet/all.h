// One list of all messages, by which replies find theirs. Each feature lists its own.
#pragma once

#include <vector>

class Message;
using MessageList = std::vector<Message*>;

MessageList loginMessages();
MessageList shopMessages();

std::vector<MessageList> allMessages();
