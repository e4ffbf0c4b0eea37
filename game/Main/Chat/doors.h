// The ways to the chat, and its strip. What is to be said in it is published to `chatLine`.
#pragma once

#include <string>

namespace engine {
class Node;
}

namespace chat {

/// Opens the chat as it was left, or closes it.
void OpenChatLayer();
/// Opens it for a private word to this lord.
bool ShowPrivateChat(const std::string& name);

/// Hangs a strip with the latest lines on a node, unless it has one. It stands in the lower left corner of
/// what is visible, 420 wide and at most 150 high.
void ShowChatlayer(engine::Node& parent);

} // namespace chat
