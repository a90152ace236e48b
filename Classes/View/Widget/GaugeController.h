#pragma once

#include "platform/engine/Names.h"

// Turns a layout's node into a bar that grows from one of its edges. The node stays where the layout put it.
//
//     gauge.setControlNode(layer->getSprite("hp"));
//     gauge.setType(GaugeController::FROM_LEFT);
//     gauge.setRate(hp / maxHp);
class GaugeController {
public:
    enum GAUGE_TYPE { KEEP_ANCHOR, FROM_BOTTOM, FROM_TOP, FROM_LEFT, FROM_RIGHT };

    virtual ~GaugeController() = default;

    // The node must outlive its use here. Null changes nothing.
    void setControlNode(Node* node);
    void setType(GAUGE_TYPE newType);
    void setRate(float newRate);  // 0 to 1

private:
    void setupType(GAUGE_TYPE shownType);
    void updateBarRate();

    GAUGE_TYPE type = KEEP_ANCHOR;
    Node* controlNode = nullptr;
    // As the layout made the node.
    Size size;
    Vec2 basePosition, baseAnchor;
    float baseScale = 0;

    float rate = 0;
};
