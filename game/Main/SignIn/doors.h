// The way to the daily and the luxury sign-in.
#pragma once

namespace signin {

bool ShowSignIn();

} // namespace signin
