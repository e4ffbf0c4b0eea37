// Ends the program after a fatal error, and appends a report to "Log/traceback_Msg.txt".
#pragma once

#include <filesystem>
#include <mutex>

/// From now on every uncaught exception and every crash ends in OnScriptError. The log file is created below
/// `folder`. Core dumps are disabled, because they would contain the player's password.
void watchForErrors(const std::filesystem::path& folder);

/// Locked while a save is written. An uncaught exception and exit(), which Xlib calls when the display is
/// gone, end the program only afterwards. A crash does not wait, since it may have damaged what is being
/// saved.
inline std::mutex writingSave;

/// Logs the message and the call stack, and ends the program.
[[noreturn]] void OnScriptError(const char* message);
