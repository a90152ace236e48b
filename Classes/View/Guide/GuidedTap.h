#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

namespace Quorvane {
class TableView;
}

// The one tap that a tutorial allows: from now on touches reach only this target, all else is dimmed, and an
// arrow points at it. Everything is given back with the tap, or when the screen leaves. False without a
// target, and then nothing is blocked.
class GuidedTap {
public:
    static bool button(Node* screen, Drelm::Framework::UI::UILayer* layout, const std::string& name);
    static bool button(Node* screen, Node* target);                        // one that is in no layout
    static bool row(Node* screen, Quorvane::TableView* list, long index);  // a responsive one, or a grid
    // Any row that the screen lets pass: it calls `end` with that tap. The list can be scrolled meanwhile.
    static bool list(Node* screen, Quorvane::TableView* list);
    static void end();
};
