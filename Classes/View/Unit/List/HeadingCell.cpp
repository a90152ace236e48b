/*
 * Makes the heading rows that stand between units in a list. The base gets a null unit, which is
 * how `UnitGrid::unitOf` tells a heading from a unit and keeps it out of the counts.
 */
#include "Classes/View/Unit/List/HeadingCell.h"

#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::UI::UILayer;

HeadingCell* HeadingCell::create(Color color, const std::string& text, int count, const Size& size) {
    return engine::pooled(RefPtr<HeadingCell>::adopt(new HeadingCell(color, text, count, size)));
}

HeadingCell::HeadingCell(Color color, const std::string& text, int count, const Size& size)
    : ThumbnailViewModel(nullptr), color(color), text(text), count(count), size(size) {}

Node* HeadingCell::createExtraCell() {
    auto* row = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Unit_StrengtheningItem.ccbi");
    // Without the layout there is no node, so the caller must expect null.
    if (!row) return nullptr;
    row->setShown("Orange", color == Color::Orange);
    row->setShown("Blue", color == Color::Blue);
    // Both colours get their text and count, though only one is visible. An empty text leaves the
    // label as the layout has it.
    for (const std::string shown : {"Orange", "Blue"}) {
        if (!text.empty()) row->setText(shown + "_Label", text);
        row->setText(shown + "_Count", Quorvane::Number::separate(count));
    }
    row->setAnchorPoint(Vec2(0.5f, 0.5f));
    return row;
}
