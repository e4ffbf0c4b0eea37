// The list has come with the login, and pushes keep it current.
#include "game/Main/Mail/doors.h"

#include "game/Common/door.h"

namespace mail {

bool ShowMail() { return openDoor({.tag = layerMail_Tag, .make = comingSoon("邮件")}); }

} // namespace mail
