#pragma once

#include "platform/engine/node/Node.h"

namespace engine {

// A row on show, or one kept for reuse. Of size 0: what it shows says where it can be touched.
class TableViewCell : public Node {
public:
    static TableViewCell* create();

    long getIndex() const { return index; }  // -1 while not on show
    void setIndex(long value) { index = value; }

private:
    long index = -1;
};

}  // namespace engine
