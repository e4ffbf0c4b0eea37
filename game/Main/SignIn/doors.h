// Opens the sign-in screen.
#pragma once

namespace signin {

bool ShowSignIn();

} // namespace signin
