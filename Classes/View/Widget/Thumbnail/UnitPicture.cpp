/*
 * Helpers for the thumbnails of units: they pick the frame's files by colour, fit a picture into a
 * box and name the timeline for a rarity. They keep no state of their own.
 */
#include "Classes/View/Widget/Thumbnail/UnitPicture.h"

#include "libs/Quorvane/View/QuorSprite.h"

UnitFrame unitFrameOf(UnitColor color, bool exAwake) {
    static constexpr const char* kElements[] = {"fire", "wood", "aqua", "elec"};
    const std::string start = "00_common/bgi_ThumbFrame_";
    if (color == kGreyFrame) return {start + "Gray.png", start + "Gray.png"};
    // Colour 1 gives index 0, fire. Grey aside, a value outside 1 to 4 gets empty names.
    const int index = static_cast<int>(color) - 1;
    if (index < 0 || index >= static_cast<int>(std::size(kElements))) return {};
    return {start + kElements[index] + (exAwake ? "_EX.png" : ".png"), start + kElements[index] + "_02.png"};
}

void showUnitPicture(engine::Sprite* picture, const std::string& file, const Size& box) {
    auto fit = [picture, box] {
        const Size size = picture->getContentSize();
        // Without a size there is nothing to divide by, so the scale stays as it is.
        if (size.width > 0 && size.height > 0)
            picture->setScale(box.width / size.width, box.height / size.height);
        picture->setAnchorPoint(Vec2(0.5f, 0.5f));
        picture->setPosition(Vec2(box) * 0.5f);
    };
    if (auto* loading = dynamic_cast<Quorvane::QuorSprite*>(picture)) loading->setTexture(file, fit, false);
    fit();
}

const char* timelineForRarity(int rarity) {
    // Values outside 1 to 4, such as 0 or 6, get the same timeline as 5.
    if (rarity == 1 || rarity == 2) return "Default Timeline";
    return rarity == 3 ? "UnitList R3" : rarity == 4 ? "UnitList R4" : "UnitList R5";
}
