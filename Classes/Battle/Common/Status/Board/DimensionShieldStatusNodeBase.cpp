#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"

#include <cmath>

namespace Battle {
namespace {

enum Shape { Circle = 2, Triangle = 3 };

}  // namespace

Vec2 DimensionShieldStatusNodeBase::getDimensionShieldPosition() const {
    return {real("x"), real("y")};
}

Size DimensionShieldStatusNodeBase::getDimensionShieldSize() const {
    return {real("w"), real("h")};
}

Drelm::Framework::UI::UILayer* DimensionShieldStatusNodeBase::getAreaLayer() {
    using Drelm::Framework::UI::UILayer;
    const int type = number("type");
    auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        type == Circle     ? "asset/interface/effect/skl_d-shield_circle.ccbi"
        : type == Triangle ? "asset/interface/effect/skl_d-shield_triangle.ccbi"
                           : "asset/interface/effect/skl_d-shield_square.ccbi");
    const Node* mask = layer ? layer->GetUIComponentAtAll("mask") : nullptr;
    const Size own = mask ? mask->getContentSize() : Size(), size = getDimensionShieldSize();
    if (own.width > 0 && own.height > 0) shieldScale = {size.width / own.width, size.height / own.height};
    return layer;
}

bool DimensionShieldStatusNodeBase::decisionDimensionShield(Block* block) {
    const Vec2 offset = block->getPosition() - getDimensionShieldPosition();
    const Size size = getDimensionShieldSize();
    const double angle = getAngle() * 3.14159265358979 / 180;
    // From -1 to 1 across the shape, whatever its size and angle.
    const double x = 2 * (offset.x * std::cos(angle) - offset.y * std::sin(angle)) / size.width;
    const double y = 2 * (offset.x * std::sin(angle) + offset.y * std::cos(angle)) / size.height;
    if (!(std::abs(x) < 1 && std::abs(y) < 1)) return false;
    switch (number("type")) {
        case Circle:
            return x * x + y * y < 1;
        case Triangle:
            return std::abs(x) < (1 - y) / 2;  // its point is at the top
        default:
            return true;
    }
}

}  // namespace Battle
