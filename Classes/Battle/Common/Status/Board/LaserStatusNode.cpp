/*
 * Tests whether a block lies in a laser's beam, and finds the effect files to draw it. A laser is
 * a band around a line through its origin; hasHitLaser picks one or both directions by type and
 * leaves the geometry to checkCollision.
 */
#include "Classes/Battle/Common/Status/Board/LaserStatusNode.h"

#include <cmath>
#include <sstream>

namespace Battle {
namespace {

constexpr Vec2 kBoardCentre{320, 241.5f};
constexpr float kRadians = 0.017453292f;

struct Look {
    const char* name;
    const char* file;
};
constexpr Look kLooks[] = {
    {"ice_laser", "asset/interface/effect/skl_ice_laser02.ccbi"},
    {"nirra_laser", "asset/interface/effect/skl_laser_vN.ccbi"},
    {"tovra_laser", "asset/interface/effect/skl_laser_vT.ccbi"},
    {"sebra_laser", "asset/interface/effect/skl_laser_sebra.ccbi"},
    {"holt_laser", "asset/interface/effect/skl_laser_holt.ccbi"},
};

// An empty text gives no parts, and a comma at the end adds none.
std::vector<std::string> splitAtCommas(const std::string& text) {
    std::vector<std::string> parts;
    std::istringstream stream(text);
    for (std::string part; std::getline(stream, part, ',');) parts.push_back(part);
    return parts;
}

}  // namespace

Vec2 LaserStatusNode::getLaserPos() const {
    return getLaserType() == "cross" ? kBoardCentre : Vec2(real("x"), real("y"));
}

// A cross always passes, as its place is the board's centre and not the model's x and y.
bool LaserStatusNode::isAutoLaser() const {
    const Vec2 position = getLaserPos();
    return position.x > 0 && position.y > 0;
}

bool LaserStatusNode::checkCollision(Vec2 origin, Vec2 block, float angle) const {
    const float half = getSize() * 0.5f;
    if (std::abs(angle) >= 360) angle = std::fmod(angle, 360.0f);
    const float sine = std::sin(angle * kRadians), cosine = std::cos(angle * kRadians);
    // For a flat beam, finds the beam's height at the block's x and compares heights. At angle 0
    // and size 100, an origin at y 200 and a block at y 240 differ by 40, within the half of 50.
    // The split keeps the cosine well away from zero here; steeper beams swap the axes and divide
    // by the sine.
    if ((angle >= -45 && angle <= 45) || (angle >= 135 && angle <= 225)) {
        return std::abs(sine / cosine * (block.x - origin.x) + origin.y - block.y) <= half;
    }
    return std::abs(cosine / sine * (block.y - origin.y) + origin.x - block.x) <= half;
}

// A vertical beam is a horizontal one turned by 90 degrees, and a cross is hit if either beam
// hits.
bool LaserStatusNode::hasHitLaser(Vec2 origin, Vec2 block) const {
    const std::string type = getLaserType();
    const bool isCross = type == "cross";
    if (isCross) origin = kBoardCentre;
    return ((isCross || type == "horizontal") && checkCollision(origin, block, getAngle())) ||
           ((isCross || type == "vertical") && checkCollision(origin, block, getAngle() + 90));
}

LaserStatusNode::Animation LaserStatusNode::getAnimation(const std::string& name) const {
    const auto names = splitAtCommas(text("animation"));
    // A given name wins; otherwise the first in the list is used. If both are empty the name stays
    // empty and gets the plain laser below.
    const std::string wanted = !name.empty() || names.empty() ? name : names.front();
    for (const Look& look : kLooks) {
        if (wanted == look.name) return {wanted, look.file};
    }
    return {wanted, "asset/interface/effect/skl_laser.ccbi"};
}

std::vector<LaserStatusNode::Animation> LaserStatusNode::getAnimationList() const {
    std::vector<Animation> animations;
    for (const std::string& name : splitAtCommas(text("animation"))) animations.push_back(getAnimation(name));
    return animations;
}

}  // namespace Battle
