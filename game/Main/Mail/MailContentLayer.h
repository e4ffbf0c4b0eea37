// The popup that shows a mail and its reward.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/mail.h"

namespace mail {

/// `closed` is called when the popup has closed, or when the mail's reward has arrived. `changed` is false if
/// the player used btn_close or tapped outside. The popup closes with its opener.
void createMailContentLayer(Life& opener, const MailDetailRecord& mail,
                            std::function<void(bool changed)> closed = {});

} // namespace mail
