// The way to the mailbox.
#pragma once

namespace mail {

bool ShowMail();

} // namespace mail
