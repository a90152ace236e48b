#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

namespace engine {
class TableViewCell;
}

// What a row of a responsive table hangs its content under. It stands in the middle of its cell, and its content
// runs from (0, 0) to its size.
class ResponsiveRootNode : public Node {
public:
    static constexpr int kTag = 100;

    // A row that isn't to respond has no glow and no sound; its taps are reported all the same.
    void setEnabled(bool on) { enabled = on; }
    bool isEnabled() const { return enabled; }

private:
    friend class ResponsiveTable;
    long index = -1;
    bool enabled = true;
};

// What the responsive tables have in common for their data sources.
class ResponsiveTable {
public:
    virtual ~ResponsiveTable() = default;

    // For a new cell.
    virtual ResponsiveRootNode* createResponsiveRoot(engine::TableViewCell* cell, long index) = 0;
    // For one that is used again: its root at rest, scale 1, in its place, nothing running on it. For another
    // index it is enabled again. Null when the cell has none.
    virtual ResponsiveRootNode* updateResponsiveRoot(engine::TableViewCell* cell, long index) = 0;

protected:
    static void setIndex(ResponsiveRootNode* root, long index) { root->index = index; }
    static long getIndex(const ResponsiveRootNode* root) { return root->index; }
};
