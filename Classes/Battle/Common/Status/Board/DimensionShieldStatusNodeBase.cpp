/*
 * Decides whether a block lies under the shield by looking up one pixel in a picture of its shape.
 * The first question draws the mask from the layout file into memory; later ones reuse that image.
 * getAreaLayer also sets shieldScale, which decisionByImage needs to get from board units to the
 * picture's pixels.
 */
#include "Classes/Battle/Common/Status/Board/DimensionShieldStatusNodeBase.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/RenderTexture.h"

#include <cmath>

using Drelm::Framework::UI::UILayer;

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

UILayer* DimensionShieldStatusNodeBase::getAreaLayer() {
    const int type = number("type");
    auto* layer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        type == Circle     ? "asset/interface/effect/skl_d-shield_circle.ccbi"
        : type == Triangle ? "asset/interface/effect/skl_d-shield_triangle.ccbi"
                           : "asset/interface/effect/skl_d-shield_square.ccbi");
    const Node* mask = layer ? layer->GetUIComponentAtAll("mask") : nullptr;
    const Size own = mask ? mask->getContentSize() : Size(), size = getDimensionShieldSize();
    // An empty mask is left out because it would divide by zero. A mask 200 wide for a shield 100
    // wide gives 0.5.
    if (own.width > 0 && own.height > 0) shieldScale = {size.width / own.width, size.height / own.height};
    return layer;
}

void DimensionShieldStatusNodeBase::readMask() {
    // Set before anything can fail, so a missing file or picture is tried once and not again for
    // each block.
    isMaskRead = true;
    UILayer* layer = getAreaLayer();
    Node* mask = layer ? layer->GetUIComponentAtAll("mask") : nullptr;
    const Size size = mask ? mask->getContentSize() : Size();
    auto* picture =
        engine::RenderTexture::createInMemory(static_cast<int>(size.width), static_cast<int>(size.height));
    if (!picture) return;
    // Centred, the mask fills the texture exactly, wherever the layout had placed it.
    mask->setAnchorPoint({0.5f, 0.5f});
    mask->setPosition(size.width / 2, size.height / 2);
    mask->setVisible(true);
    picture->begin();
    mask->visit();
    picture->end();
    shieldImage = picture->newImage(true);
}

bool DimensionShieldStatusNodeBase::decisionByImage(Block* block) {
    if (!isMaskRead) readMask();
    if (!shieldImage) return false;
    const Vec2 offset = block->getPosition() - getDimensionShieldPosition();
    const double angle = static_cast<double>(getAngle() * 3.1415927f / 180);
    const int width = shieldImage->getWidth(), height = shieldImage->getHeight();
    // Turns the offset by the shield's angle, undoes the scale and moves the origin to the
    // picture's corner. At angle 0, with scale 0.5 and a width of 200, an offset of 25 gives 25 /
    // 0.5 + 100 = 150.
    const double x = (offset.x * std::cos(angle) - offset.y * std::sin(angle)) / shieldScale.x + width * 0.5;
    const double y = (offset.x * std::sin(angle) + offset.y * std::cos(angle)) / shieldScale.y + height * 0.5;
    if (!(x > 0 && x < width && y > 0 && y < height)) return false;
    // Image rows run from the top down while y runs up. The strict y > 0 above keeps the row below
    // the height.
    const auto column = static_cast<std::size_t>(x), row = static_cast<std::size_t>(height - y);
    const std::size_t pixel = row * static_cast<std::size_t>(width) + column;
    // Four bytes to a pixel, the last being alpha: anything not fully transparent counts as
    // covered.
    return shieldImage->getData()[pixel * 4 + 3] != 0;
}

}  // namespace Battle
