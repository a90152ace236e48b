/*
 * Builds a tag plate from one of two layouts and fills it from a unit tag. init picks the layout
 * by size, centres it in the layer and hands over to set, which can be called again later to show
 * another tag. set switches between the variants with and without icon, between the active and the
 * gray base, and then turns the tag's flag bits into coloured pieces along the edge.
 */
#include "Classes/View/Widget/Panel/UnitTagLayer.h"

#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"

using Drelm::Framework::UI::UILayer;
using engine::Color3B;
using UnitTag = UnitModel::UnitTag;

namespace {

struct Source {
    int flag;
    Color3B color;
};
// The order here is the order of the pieces: the first matching row colours piece 1.
constexpr Source kSources[] = {{UnitTag::LeaderSkill, Color3B(22, 183, 197)},
                               {UnitTag::Skill, Color3B(216, 41, 32)},
                               {UnitTag::CrashSkill, Color3B(0, 178, 67)},
                               {UnitTag::Ability, Color3B(65, 74, 248)},
                               {UnitTag::Weapon, Color3B(225, 77, 192)}};

}  // namespace

UnitTagLayer* UnitTagLayer::create(UnitTag* tag, bool isSmall) {
    return engine::make<UnitTagLayer>(tag, isSmall);
}

bool UnitTagLayer::init(UnitTag* tag, bool small) {
    // Stored before anything else, since both the choice of layout below and set read it.
    isSmall = small;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        isSmall ? "View/Unit_Detail_Unit_Tag_s.ccbi" : "View/Unit_Detail_Unit_Tag.ccbi");
    if (!layout || !Layer::init()) return false;
    setContentSize(layout->getContentSize());
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    layout->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(layout);
    set(tag);
    return true;
}

void UnitTagLayer::set(UnitTag* tag) {
    // The small plate never takes the icon variant, even when the tag names an icon, and its icon
    // node is left alone.
    const bool hasIcon = !isSmall && !tag->icon.empty();
    if (!isSmall) layout->setShown("node_with_icon", hasIcon);
    layout->setShown("node_no_icon", !hasIcon);
    layout->setText(hasIcon ? "label_with_icon" : "label_no_icon", tag->description);
    if (hasIcon) layout->setPicture("icon", tag->icon);
    layout->setShown("base", tag->active);
    layout->setShown("base_gray", !tag->active);

    std::vector<Color3B> colors;
    // A tag with the Skill and Weapon flags collects two colours, so "tag_color2" shows, "base2_1"
    // gets the Skill colour and "base2_2" the Weapon colour. With none of these flags every bar is
    // hidden.
    for (const Source& source : kSources) {
        if (tag->tagTypes & source.flag) colors.push_back(source.color);
    }
    // A bar for each number of sources, in as many pieces: "base3_2" is the second of three.
    for (std::size_t count = 1; count <= std::size(kSources); ++count)
        layout->setShown("tag_color" + std::to_string(count), count == colors.size());
    for (std::size_t i = 0; i < colors.size(); ++i) {
        const std::string piece = "base" + std::to_string(colors.size()) + "_" + std::to_string(i + 1);
        if (Node* node = layout->GetUIComponent(piece)) node->setColor(colors[i]);
    }
}
