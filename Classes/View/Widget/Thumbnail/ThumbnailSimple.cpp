/*
 * Shows a unit's picture in a coloured frame, using a layout file in place of the base class's own
 * sprite. init has to succeed first, as the other methods use the layout and its image without a
 * check. set passes the unit's values on to the picture, the frame and the rarity timeline. It
 * keeps three numbers but not the unit, so later changes to the unit need another set.
 */
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"

#include "Classes/View/Widget/Thumbnail/UnitPicture.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

ThumbnailSimple* ThumbnailSimple::create(float width, float height) {
    return engine::make<ThumbnailSimple>(width, height);
}

bool ThumbnailSimple::init(float width, float height) {
    if (!ThumbnailSprite::init(width, height)) return false;
    if (layout) layout->removeFromParent();
    layout = CCBManager::getInstance()->readFile<UILayer>("View/ThumbnailSimple.ccbi");
    if (!layout) return false;
    layout->ignoreAnchorPointForPosition(false);
    layout->setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->setPosition(Vec2(width, height) * 0.5f);
    addChild(layout);
    // The base class's sprite gives way to the one in the layout, which clear below already needs.
    image->removeFromParent();
    image = layout->GetUIComponent<engine::Sprite>("img_Thumbnail");
    clear();
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return true;
}

void ThumbnailSimple::set(UnitModel* unit) {
    if (!unit) {
        setImageFromFile("00_common/UnitThumb_empty.png");
        setFrame(UnitColor::Blue, false);
        return resetStatus();
    }
    unitId = unit->getId();
    levelMax = unit->getLevelMax();
    seq = unit->getSeq();
    setImageFromFile(unit->getThumbnail());
    setFrame(unit->getColor(), unit->isEXAwake());
    layout->playTimeline(timelineForRarity(unit->getRarity()));
}

// True does not mean that the picture is there yet, as the file may still be loading.
bool ThumbnailSimple::setImageFromFile(const std::string& file) {
    showUnitPicture(image, file, getContentSize());
    return true;
}

void ThumbnailSimple::clear() {
    image->setTextureRect(Rect());
    setFrame(UnitColor::Colorless, false);
    layout->playTimeline("none");
}

void ThumbnailSimple::resetStatus() {
    unitId = 0;
    levelMax = 1;
    seq = -1;
}

void ThumbnailSimple::setFrame(UnitColor color, bool exAwake) {
    const UnitFrame frame = unitFrameOf(color, exAwake);
    // A colour without a frame hides the node; the overload below shows it again for the next unit
    // that has one.
    if (frame.file.empty()) return layout->setShown("ThumbFrame", false);
    setFrame(frame.file, frame.highlightFile);
}

void ThumbnailSimple::setFrame(const std::string& file, const std::string&) {
    layout->setShown("ThumbFrame", true);
    layout->setPicture("ThumbFrame", file);
}
