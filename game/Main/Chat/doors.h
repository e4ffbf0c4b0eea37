// Opens the chat, and adds its strip to a scene. To add a line to the chat, publish it to `chatLine`.
#pragma once

#include <string>

namespace engine {
class Node;
}

namespace chat {

/// Opens the chat as the player left it, or closes it if it is open.
void OpenChatLayer();
/// Opens the chat to write to this lord in private.
bool ShowPrivateChat(const std::string& name);

/// Adds a strip with the latest lines to a node, unless it has one. The strip is in the lower left corner of
/// the visible area, 420 wide and at most 170 high.
void ShowChatlayer(engine::Node& parent);

} // namespace chat
