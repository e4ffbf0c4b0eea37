// The chat lies over whatever is open.
#include "game/Main/Chat/doors.h"

#include "game/Common/door.h"

namespace chat {

bool ShowChat(E_CHAT_TYPE, std::string) { return openDoor({.make = comingSoon("聊天"), .pushed = false}); }

} // namespace chat
