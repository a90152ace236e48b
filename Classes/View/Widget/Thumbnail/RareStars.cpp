/*
 * Builds rows of star sprites side by side and can later show more or fewer of them, relying on
 * the children being the stars in order.
 */
#include "Classes/View/Widget/Thumbnail/RareStars.h"

#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using engine::Size;
using engine::Sprite;
using engine::Vec2;

// One set of star pictures; the public factories differ in the set they pass on.
struct RareStars::Pictures {
    const char *lit, *litEx, *unlit;
};

RareStars* RareStars::create(int count, bool ex, int total, float spacing) {
    return create(count, ex, total, spacing,
                  {"00_common/ico_Star.png", "00_common/ico_Star_EX.png", "00_common/ico_Star_glay02.png"});
}

RareStars* RareStars::createForThumbnails(int count, bool ex, int total) {
    return create(
        count, ex, total, 0,
        {"00_common/ico_Star02.png", "00_common/ico_Star_EX_02.png", "00_common/ico_Star_glay.png"});
}

// The total decides how many stars there are: a count of 4 with a total of 6 gives four lit and
// two unlit ones, and a count above the total just lights them all. A total of 0 gives an empty
// row of size zero.
RareStars* RareStars::create(int count, bool ex, int total, float spacing, const Pictures& pictures) {
    auto* row = engine::make<RareStars>();
    if (!row) return nullptr;
    Size size;
    float x = 0;
    for (int i = 0; i < total; ++i) {
        auto* star = Sprite::create(i >= count ? pictures.unlit : ex ? pictures.litEx : pictures.lit);
        star->setAnchorPoint(Vec2());
        star->setPosition(Vec2(x, 0));
        row->addChild(star);
        const Size& own = star->getContentSize();
        // The place moves on by width and spacing, the size below by the width alone. Three stars
        // 20 wide with spacing 5 stand at 0, 25 and 50, and the row is 60 wide.
        x += own.width + spacing;
        size = Size(size.width + own.width, std::max(size.height, own.height));
    }
    row->setContentSize(size);
    return row;
}

RareStars* RareStars::createWrapped(int rarity, bool ex) {
    if (rarity <= 6) return create(rarity, ex);
    const int upperCount = rarity == 7 ? 4 : 5;
    auto* both = engine::make<RareStars>();
    RareStars *upper = create(upperCount, ex), *lower = create(rarity - upperCount, ex);
    const Size above = upper->getContentSize(), below = lower->getContentSize();
    const float width = std::max(above.width, below.width);
    for (RareStars* row : {upper, lower}) {
        row->setAnchorPoint(Vec2(0.5f, 0));
        row->setPosition(Vec2(width / 2, row == upper ? below.height : 0));
        both->addChild(row);
    }
    both->setContentSize(Size(width, above.height + below.height));
    return both;
}

void RareStars::changeRarity(int count) {
    // Going from 3 to 5 adds stars at three and four star widths. They are plain, lit and without
    // spacing, so they line up with a row made without spacing.
    for (int i = static_cast<int>(getChildren().size()); i < count; ++i) {
        auto* star = Sprite::create("00_common/ico_Star.png");
        star->setAnchorPoint(Vec2());
        star->setPosition(Vec2(static_cast<float>(i) * star->getContentSize().width, 0));
        addChild(star);
    }
    int place = 0;
    // Surplus stars are hidden and not removed, so a later, higher count shows them again.
    for (engine::Node* star : getChildren()) star->setVisible(place++ < count);
}
