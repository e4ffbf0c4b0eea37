// The popup that shows a mail and its reward.
#pragma once

#include <functional>

#include "game/Base/life.h"
#include "game/serverDB/mail.h"

namespace mail {

/// `closed` is called when the player closes the popup. If he claims the mail's reward, the call waits until
/// the reward has arrived. `changed` is true if he pressed the main button (claim, or close if there is no
/// reward), false if he used btn_close or tapped outside. The popup closes with its opener.
void createMailContentLayer(Life& opener, const MailDetailRecord& mail,
                            std::function<void(bool changed)> closed = {});

} // namespace mail
