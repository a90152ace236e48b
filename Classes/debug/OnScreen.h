#pragma once

#include "platform/engine/Names.h"

#include <string>
#include <vector>

namespace engine {
class ScrollView;
}

// What players see at this moment, for whoever plays in their place. Nodes are told from the top of the
// screen down, equally high ones from the left.
namespace OnScreen {

std::vector<Node*> nodesNamed(const std::string& name);
// Labels that show just this text; without any, those that contain it.
std::vector<Node*> nodesShowing(const std::string& text);
std::vector<Node*> buttons();
// Whatever can be scrolled up or down, or could if it had more to show.
std::vector<engine::ScrollView*> lists();

// Where a tap would land: the middle of what is seen of the node.
Vec2 middleOf(const Node* node);

// The view id of the screen on top; its class, or its scene's, when it has none.
std::string topScreen();
bool isChanging();  // from one screen or scene to the next
// The text of the dialog on top; "" without one.
std::string dialogText();
// Who blocks all touches: "HomeView", "the loading sign"; "" when nobody does.
std::string blockers();
// A node as people would look for it: by its screen, its dialog's text, its name or its class.
std::string nameOf(const Node* node);

}  // namespace OnScreen
