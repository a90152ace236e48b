#include "Classes/View/Widget/List/DeviceMargins.h"

#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/framework/UI/UILayer.h"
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

float lowerHeader(Drelm::Framework::UI::UILayer* layout, Node* place) {
    Node *header = layout->GetUIComponent("headers"), *edge = layout->GetUIComponent("header_area");
    if (!header || !edge || !edge->getParent()) return 0;
    const float height =
        edge->getParent()->convertToWorldSpace(edge->getPosition()).y + edge->getContentSize().height;
    const float window = engine::Director::getInstance()->getWinSize().height;
    const float reach = std::max(0.0f, height - (window - DeviceWrapper::getMarginTop()));
    header->setPositionY(header->getPositionY() - reach);
    place->setContentSize(place->getContentSize() - Size(0, reach));
    return reach;
}

void keepOffEdges(Drelm::Framework::UI::UILayer* layout, std::initializer_list<const char*> upper,
                  std::initializer_list<const char*> lower) {
    auto move = [layout](const char* name, float way) {
        if (Node* part = layout->getOptionalComponent(name)) part->setPositionY(part->getPositionY() + way);
    };
    for (const char* name : upper) move(name, -DeviceWrapper::getMarginTop());
    for (const char* name : lower) move(name, DeviceWrapper::getMarginBottom());
}

void coverWindow(Node* background) {
    constexpr Size kDrawnFor{720, 1136};
    const Size window = engine::Director::getInstance()->getWinSize();
    if (background)
        background->setScale(
            std::max({1.0f, window.width / kDrawnFor.width, window.height / kDrawnFor.height}));
}
