/*
 * Supplies a list cell that has no unit, only a localized picture, and hands it out pooled.
 */
#include "Classes/View/Unit/List/RemoveCell.h"

#include "libs/Quorvane/Text/LocalizedPicture.h"
#include "platform/engine/base/Make.h"

RemoveCell* RemoveCell::create() {
    return engine::pooled(RefPtr<RemoveCell>::adopt(new RemoveCell));
}

std::string RemoveCell::getFileName() const {
    return Quorvane::localizedPicture("06_Unit/btn_Out.png");
}
