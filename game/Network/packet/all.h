// One list of all messages, by which replies find theirs. Each feature lists its own.
#pragma once

#include <vector>

class Message;
using MessageList = std::vector<Message*>;

MessageList arenaMessages();
MessageList dobkMessages();
MessageList dungeonMessages();
MessageList equipMessages();
MessageList generalMessages();
MessageList itemMessages();
MessageList loginMessages();
MessageList mailMessages();
MessageList matrixMessages();
MessageList rankMessages();
MessageList shopMessages();
MessageList signinMessages();
MessageList vipMessages();

std::vector<MessageList> allMessages();
