#include "Classes/View/Guide/GuidedTap.h"

// Stand-in: no target is found, so nothing is blocked.
bool GuidedTap::button(Node*, Drelm::Framework::UI::UILayer*, const std::string&) {
    return false;
}

bool GuidedTap::row(Node*, ResponsiveTableView*, long) {
    return false;
}
