/*
 * Builds the radio button on a fixed layout of its own, so that a caller gives at most an icon and
 * a size, while the tick and the taps stay with the base class.
 */
#include "Classes/View/TotalWar/Form/TotalWarCommonCheckBox.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

TotalWarCommonCheckBox* TotalWarCommonCheckBox::create() {
    return engine::make<TotalWarCommonCheckBox>();
}

TotalWarCommonCheckBox* TotalWarCommonCheckBox::create(engine::Sprite* icon, const Size& size) {
    TotalWarCommonCheckBox* box = create();
    // No icon can be added before init() has succeeded, as setUp() is what finds the place for it.
    if (!box) return nullptr;
    box->setContentSize(size);
    box->addIcon(icon);
    return box;
}

bool TotalWarCommonCheckBox::init() {
    if (!Node::init()) return false;
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "TalvekGUI/RadioButton.ccbi");
    if (!layout) return false;
    setContentSize(layout->getContentSize());
    setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(layout);
    // Also switches the mark off, so a new box starts unticked.
    setUp(layout);
    return true;
}
