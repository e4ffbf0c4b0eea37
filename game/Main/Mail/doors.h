// Opens the mailbox.
#pragma once

namespace mail {

bool ShowMail();

} // namespace mail
