#include "Classes/View/Unit/List/RemoveCell.h"

#include "platform/engine/base/Make.h"

RemoveCell* RemoveCell::create() {
    auto* cell = new RemoveCell;
    cell->autorelease();
    return cell;
}

std::string RemoveCell::getFileName() const {
    return "06_Unit/btn_Out.png";
}
