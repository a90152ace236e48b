#include "Classes/View/Widget/List/DeviceMargins.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>

using Quorvane::Internal::DeviceWrapper;

Size fitAboveMargin(Node* place) {
    const float below = DeviceWrapper::getMarginBottom();
    place->setPositionY(place->getPositionY() + below);
    return place->getContentSize() - Size(0, below);
}

Size fitBetweenMargins(Node* place) {
    return fitAboveMargin(place) - Size(0, DeviceWrapper::getMarginTop());
}

float lowerHeader(Node* header, Node* edge, Node* place) {
    if (!header || !edge || !edge->getParent()) return 0;
    const float height = edge->getParent()->convertToWorldSpace(edge->getPosition()).y + edge->getContentSize().height;
    const float window = engine::Director::getInstance()->getWinSize().height;
    const float reach = std::max(0.0f, height - (window - DeviceWrapper::getMarginTop()));
    header->setPositionY(header->getPositionY() - reach);
    place->setContentSize(place->getContentSize() - Size(0, reach));
    return reach;
}
