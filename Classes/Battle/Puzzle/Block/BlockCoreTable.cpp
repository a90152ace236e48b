// Which core each kind of panel gets. A new kind: its core's header and a row.
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"

void Block::updateAppearance() {
    switch (getBlockType()) {
        default:
            break;  // keeps the core that it has
    }
}
