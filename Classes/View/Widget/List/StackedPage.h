#pragma once

#include "platform/engine/Names.h"

#include <vector>

namespace Quorvane {
class ScrollView;
}

// A page of a list whose rows have heights of their own: from the top, each row in the middle of its place. A
// null row leaves a gap.
struct PageRow {
    Node* node;
    float height;
};
Node* stackedPage(float width, const std::vector<PageRow>& rows);
// Puts a page where a layout keeps room for a list. What is higher scrolls, from its top.
Quorvane::ScrollView* placePage(Node* room, Size view, Node* page);
