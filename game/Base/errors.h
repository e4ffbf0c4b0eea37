// The end of a run that cannot go on. What happened is added to "Log/traceback_Msg.txt", below that of
// earlier runs.
#pragma once

#include <filesystem>

/// From now on every error that nobody catches, and every crash, ends through OnScriptError. The log lies in
/// the folder "Log" there. The memory of a crash, which holds the player's password, is never written
/// anywhere.
void watchForErrors(const std::filesystem::path& folder);

/// Logs the message with the calls that led here, and ends the program.
[[noreturn]] void OnScriptError(const char* message);
