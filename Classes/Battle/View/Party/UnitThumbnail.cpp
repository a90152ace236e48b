#include "Classes/Battle/View/Party/UnitThumbnail.h"

#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::UILayer;
using engine::Sprite;

namespace Battle {
namespace {

constexpr const char* kFrames[] = {"none", "fire", "wood", "aqua", "elec"};
constexpr const char* kListParts[] = {"lab_text",
                                      "lab_status",
                                      "ico_status",
                                      "lab_number",
                                      "ico_number",
                                      "lab_Genkai",
                                      "lab_count",
                                      "ico_LikeStar",
                                      "rarity",
                                      "bug",
                                      "ico_bugmax",
                                      "PotentialAbility",
                                      "ico_deeplog",
                                      "ThumbFrameHighlight",
                                      "UnitBackground_White",
                                      "ability_icon_right_node",
                                      "ability_icon_left_node",
                                      "ico_auto_enhance",
                                      "weapon_slot"};

}  // namespace

void showUnitThumbnail(UILayer* thumbnail, UnitNode* unit) {
    for (const char* name : kListParts) {
        if (engine::Node* part = thumbnail->getOptionalComponent(name)) part->setVisible(false);
    }
    if (auto* picture = thumbnail->GetUIComponentAtAll<Sprite>("img_Thumbnail")) {
        picture->setTexture(unit->getThumbnail());
    }
    if (auto* frame = thumbnail->GetUIComponentAtAll<Sprite>("ThumbFrame")) {
        frame->setTexture(std::string("00_common/bgi_ThumbFrame_") +
                          kFrames[static_cast<std::size_t>(unit->getAttribute())] +
                          (unit->isExAwake() ? "_EX.png" : ".png"));
    }
}

}  // namespace Battle
