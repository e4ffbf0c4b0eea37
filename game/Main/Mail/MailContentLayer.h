// An opened mail, with what it brings.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/mail.h"

namespace mail {

/// Calls back when the mail is closed (`changed` unless the player only tapped beside it), or when its reward
/// has been drawn. It closes with its opener.
void createMailContentLayer(Life& opener, const MailDetailRecord& mail,
                            std::function<void(bool changed)> closed = {});

} // namespace mail
