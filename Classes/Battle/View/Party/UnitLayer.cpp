#include "Classes/Battle/View/Party/UnitLayer.h"

#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Scene/TouchEventDispatcher.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/Touch.h"

namespace Battle {

UnitLayer* UnitLayer::create(UnitNode* unit) {
    auto* layer = engine::make<UnitLayer>();
    layer->unitNode = unit;
    layer->setContentSize(Size(150, 130));
    layer->setTouchMode(engine::TouchMode::oneByOne);
    layer->setTouchEnabled(true);
    return layer;
}

int UnitLayer::getIndex() const {
    return unitNode->getIndex();
}

bool UnitLayer::isInside(Touch* touch) const {
    Size size = getContentSize();
    return Rect(0, 0, size.width, size.height).containsPoint(convertToNodeSpace(touch->getLocation()));
}

bool UnitLayer::onTouchBegan(Touch* touch, Event*) {
    return isInside(touch);
}

void UnitLayer::onTouchEnded(Touch* touch, Event*) {
    if (isInside(touch)) TouchEventDispatcher::getInstance()->triggerTouch(BattleTouchEventId::Unit, this);
}

}  // namespace Battle
