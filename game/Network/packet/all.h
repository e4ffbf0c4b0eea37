// One list of all messages, by which replies find theirs. Each feature lists its own.
#pragma once

#include <vector>

class Message;
using MessageList = std::vector<Message*>;

MessageList accountMessages();
MessageList arenaMessages();
MessageList chatMessages();
MessageList dobkMessages();
MessageList dormantMessages();
MessageList dungeonMessages();
MessageList equipMessages();
MessageList generalMessages();
MessageList itemMessages();
MessageList loginMessages();
MessageList luckydrawMessages();
MessageList mailMessages();
MessageList matrixMessages();
MessageList missionMessages();
MessageList noticeMessages();
MessageList rankMessages();
MessageList shopMessages();
MessageList signinMessages();
MessageList vipMessages();

std::vector<MessageList> allMessages();
