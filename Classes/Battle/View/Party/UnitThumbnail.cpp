#include "Classes/Battle/View/Party/UnitThumbnail.h"

#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/framework/Battle/Model/Model.h"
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
                                      "weapon_slot",
                                      "grayout",
                                      "deepGray"};

void show(UILayer* thumbnail, const std::string& file, int attribute, bool isExAwake) {
    for (const char* name : kListParts) {
        engine::Node* part = thumbnail->getOptionalComponent(name);
        if (!part) part = thumbnail->GetChildLayer(name);
        if (part) part->setVisible(false);
    }
    if (auto* picture = thumbnail->GetUIComponentAtAll<Sprite>("img_Thumbnail")) picture->setTexture(file);
    if (auto* frame = thumbnail->GetUIComponentAtAll<Sprite>("ThumbFrame")) {
        const std::string color = attribute > 0 && attribute < 5 ? kFrames[attribute] : kFrames[0];
        frame->setTexture("00_common/bgi_ThumbFrame_" + color + (isExAwake ? "_EX.png" : ".png"));
    }
}

}  // namespace

void showUnitThumbnail(UILayer* thumbnail, UnitNode* unit) {
    show(thumbnail, unit->getThumbnail(), static_cast<int>(unit->getAttribute()), unit->isExAwake());
}

void showUnitThumbnail(UILayer* thumbnail, const Model& character) {
    const int skin = character.GetValue<int>("skin_id");
    const std::string file = skin > 0 ? ImageStore::getSkinThumbImage(skin)
                                      : ImageStore::getUnitThumbImage(character.GetValue<int>("unit_id"));
    show(thumbnail, file, character.GetValue<int>("attribute"), character.GetValue<int>("isExAwake") == 1);
}

void showUnitThumbnail(UILayer* thumbnail, const EnemyNode& enemy) {
    show(thumbnail, ImageStore::getUnitThumbImage(enemy.getUnitId()), static_cast<int>(enemy.getAttribute()),
         enemy.isExAwake());
}

}  // namespace Battle
