#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "platform/engine/Names.h"

#include <string>
#include <utility>
#include <vector>

namespace Battle {

// On the party: one shot of the laser, with the panels that it hits. Points are the board's.
class LaserStatusNode : public StatusNodeBase {
public:
    using Animation = std::pair<std::string, std::string>;  // name and layout file

    LaserStatusNode() : StatusNodeBase("LaserStatusNode") {}

    std::string getLaserType() const { return text("option"); }  // "horizontal", "vertical" or "cross"
    float getSize() const { return real("val"); }                // the beam's width
    float getAngle() const { return real("rate"); }              // degrees
    Vec2 getLaserPos() const;
    bool isAutoLaser() const;  // else the player aims

    // The band is measured along an axis, not across the beam.
    bool checkCollision(Vec2 origin, Vec2 blockPosition, float angle) const;
    bool hasHitLaser(Vec2 origin, Vec2 blockPosition) const;

    Animation getAnimation(const std::string& name) const;  // "": the first one
    std::vector<Animation> getAnimationList() const;

    void onTouchEnded() { deleteNode(); }                  // it has been fired
    void checkOverrideStatus(NodeBase*, bool) override {}  // each is fired
    std::string getIconName() const override { return ""; }
};

}  // namespace Battle
