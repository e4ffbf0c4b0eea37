// Ends the program after a fatal error, and appends a report to "Log/traceback_Msg.txt".
#pragma once

#include <filesystem>

/// From now on every uncaught exception and every crash ends in OnScriptError. Only a stack overflow in a
/// background thread ends the program without a report. The log file is created below `folder`. Core dumps
/// are disabled, because they would contain the player's password.
/// An uncaught exception and exit(), which Xlib calls when the display is gone, end the program only when all
/// saves are finished. A crash does not wait.
void watchForErrors(const std::filesystem::path& folder);

/// Logs the message and the call stack, and ends the program.
[[noreturn]] void OnScriptError(const char* message);
