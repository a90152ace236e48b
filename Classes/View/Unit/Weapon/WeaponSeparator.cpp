/*
 * Builds a list entry that serves as a heading: create() stores a category's name and priority,
 * the item count and the cell size, and createExtraCell() later turns them into a row read from a
 * layout. It names no picture file and takes no touches.
 */
#include "Classes/View/Unit/Weapon/WeaponSeparator.h"

#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Separator = UnitEquipWeaponView::Separator;

Separator* Separator::create(const std::string& name, int priority, int count, const Size& size) {
    const auto heading = RefPtr<Separator>::adopt(new Separator);
    heading->setGrantWeaponCategoryName(name);
    heading->setGrantWeaponCategoryPriority(priority);
    heading->items = count;
    heading->size = size;
    return engine::pooled(heading);
}

Node* Separator::createExtraCell() {
    auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_Accessor_set_Item.ccbi");
    if (!row) return nullptr;
    row->setAnchorPoint(Vec2(0.5f, 0.5f));
    row->setText("label", getGrantWeaponCategoryName());
    // The localized text is the pattern the number is put into, so the wording around the count
    // can differ by language.
    row->setText("count", Quorvane::Number::format(
                              items, Quorvane::Localized::textOf("UnitEquipWeaponView", "SEPARATOR_COUNT")));
    return row;
}
