// One list of all messages, by which replies find theirs. Each feature lists its own.
#pragma once

#include <vector>

class Message;
using MessageList = std::vector<Message*>;

MessageList accountMessages();
MessageList arenaMessages();
MessageList chatMessages();
MessageList corpsMessages();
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
MessageList mercenaryMessages();
MessageList missionMessages();
MessageList noticeMessages();
MessageList prisonMessages();
MessageList rankMessages();
MessageList scienceMessages();
MessageList shopMessages();
MessageList siegeMessages();
MessageList signinMessages();
MessageList spiritMessages();
MessageList vipMessages();
MessageList warMessages();
MessageList welfareMessages();

std::vector<MessageList> allMessages();
