/*
 * Decides whether a block's position lies inside a shield, which may be a rectangle, an ellipse or
 * a triangle. The offset from the shield's position is turned and scaled into the shape's own
 * frame, so each shape needs only one simple test there.
 */
#include "Classes/Battle/Common/Status/DimensionShieldStatusNodeBase.h"

#include "Classes/Battle/Puzzle/Block/Block.h"

#include <cmath>

namespace Battle {

Vec2 DimensionShieldStatusNodeBase::getDimensionShieldPosition() const {
    return {real("x"), real("y")};
}

Size DimensionShieldStatusNodeBase::getDimensionShieldSize() const {
    return {real("w"), real("h")};
}

bool DimensionShieldStatusNodeBase::decisionDimensionShield(Block* block) {
    enum Shape { Circle = 2, Triangle = 3 };
    const Vec2 offset = block->getPosition() - getDimensionShieldPosition();
    const Size size = getDimensionShieldSize();
    const double angle = getAngle() * 3.14159265358979 / 180;
    // From -1 to 1 across the shape, whatever its size and angle.
    const double x = 2 * (offset.x * std::cos(angle) - offset.y * std::sin(angle)) / size.width;
    const double y = 2 * (offset.x * std::sin(angle) + offset.y * std::cos(angle)) / size.height;
    // Written as a negated test so that NaN, such as 0 / 0 from a width of 0, counts as outside.
    if (!(std::abs(x) < 1 && std::abs(y) < 1)) return false;
    switch (number("type")) {
        case Circle:
            return x * x + y * y < 1;
        case Triangle:
            // The half-width shrinks as y rises: 1 at y = -1, 0.5 at y = 0, 0 at y = 1.
            return std::abs(x) < (1 - y) / 2;  // its point is at the top
        default:
            return true;
    }
}

}  // namespace Battle
