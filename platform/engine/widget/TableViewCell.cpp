/*
 * Creates cells and hands each one to the autorelease pool.
 */
#include "platform/engine/widget/TableViewCell.h"

namespace engine {

TableViewCell* TableViewCell::create() {
    auto* cell = new TableViewCell();
    cell->autorelease();
    return cell;
}

}  // namespace engine
