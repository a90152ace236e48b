#pragma once

namespace engine {
class Label;
}

// What many screens do with their layouts' nodes.
class ViewHelper {
public:
    // Cuts a text that is wider, and ends it with "…".
    static void unitLabelShorten(engine::Label* label, float width);
};
