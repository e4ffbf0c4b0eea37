// The mailbox opens without a request: the list of mails came with the login, and pushes keep it up to date.
#include "game/Main/Mail/doors.h"

#include "game/Common/door.h"
#include "game/Main/Mail/MailLayer.h"

namespace mail {

bool ShowMail() { return openDoor({.tag = layerMail_Tag, .make = makes<MailLayer>()}); }

} // namespace mail
