/*
 * Decides which picture stands for a reward and which nodes of a layout show it. showReward()
 * finds the nodes by name and passes them to showRewardPicture(), which fills a thumbnail for
 * units and a sprite for the rest. The sprite's picture comes from getRewardPicture(), except for
 * weapons, which ViewHelper draws. Nodes that don't suit the reward are hidden, so a layout can be
 * filled again with another kind.
 */
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/RewardKinds.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::UILayer;
using engine::Sprite;

namespace {

// In layouts that have a picture for each kind. What has none there takes the item's place.
constexpr std::pair<GiftType, const char*> kNodes[] = {
    {GiftType::Polygon, "polygon"},
    {GiftType::Polygon, "poly"},
    {GiftType::PurchasePolygon, "polygon"},
    {GiftType::PurchasePolygon, "poly"},
    {GiftType::Bit, "bit"},
    {GiftType::Link, "link"},
    {GiftType::Ghost, "ghost"},
    {GiftType::Title, "customtitle"},
    {GiftType::RaidChip, "raid_chip"},
};

// Gives the thumbnail a new view-model. A null unit is allowed: the thumbnail then shows its empty
// picture.
void showUnit(UnitModel* unit, Thumbnail* thumbnail, StackCount count) {
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
    // Materials come in stacks, so their status is the count or nothing. Other units get the icons
    // below instead.
    if (unit && (unit->isEnhanceMaterial() || unit->isAwakeMaterial())) {
        model->setStatus(count == StackCount::Shown ? ThumbnailViewModel::IndicateStatuses::Count
                                                    : ThumbnailViewModel::IndicateStatuses::None);
    } else if (unit) {
        model->setBugIconVisible(true);
        if (!unit->getValidPotentials().empty()) {
            model->setPotentialIconVisible(true);
            model->setSubStatus(ThumbnailViewModel::SubIndicateStatuses::None);
        }
    }
    thumbnail->set(model);
}

}  // namespace

std::string getRewardPicture(const GiftItemModel& reward) {
    // The fixed picture of a kind goes before the image of the item, which is asked for only when
    // the kind has none.
    if (const char* picture = RewardKind::of(reward.getType()).picture) return picture;
    return reward.getItem() ? ImageStore::getImage(reward.getItem()->getImageFilename()) : "";
}

void showRewardPicture(const GiftItemModel& reward, Sprite* icon, Thumbnail* thumbnail, StackCount count) {
    const bool isUnit = reward.getType() == GiftType::Unit;
    if (thumbnail) {
        // For another kind the thumbnail is just hidden; its former content stays until the next
        // unit is set.
        thumbnail->setVisible(isUnit);
        if (isUnit) showUnit(reward.getUnit(), thumbnail, count);
    }
    if (!icon) return;
    const std::string picture = getRewardPicture(reward);
    // A weapon has no file name here, so it has to be asked about separately or its icon would be
    // hidden.
    icon->setVisible(!picture.empty() || reward.getWeapon());
    if (reward.getWeapon())
        ViewHelper::setAccessorIcon(reward.getWeapon(), icon);
    else if (!picture.empty())
        icon->setTexture(picture);
}

void showLargeReward(const GiftItemModel& reward, Sprite* icon, Thumbnail* thumbnail) {
    showRewardPicture(reward, icon, thumbnail);
    const char* large = RewardKind::of(reward.getType()).largePicture;
    // This must follow the call above, which sets the small picture. Just the texture changes;
    // whether the icon shows was decided there.
    if (icon && large) icon->setTexture(large);
}

void showReward(UILayer* layout, const GiftItemModel& reward, StackCount count) {
    Node* own = nullptr;
    // Two kinds can share a node, so a row must not hide what an earlier one chose. For Polygon
    // the first row picks "polygon", and the PurchasePolygon row with the same name leaves it
    // visible, as it is still the chosen node. For PurchasePolygon the first row hides it and the
    // later one shows it.
    for (const auto& [type, name] : kNodes) {
        Node* node = layout->getOptionalComponent(name);
        if (!node) continue;
        if (type == reward.getType()) own = node;
        node->setVisible(node == own);
    }
    auto* icon = layout->getOptionalComponent<Sprite>("icon");
    auto* thumbnail = layout->getOptionalComponent<Thumbnail>("thumbnail");
    if (!thumbnail) thumbnail = layout->getOptionalComponent<Thumbnail>("thumb");
    showRewardPicture(reward, icon, thumbnail, count);
    auto* item = layout->getOptionalComponent<Sprite>("item");
    if (!item) return;
    showRewardPicture(reward, item, nullptr);
    // Last, because showRewardPicture() may have made the item visible. The kind's own node is
    // shown instead of it.
    if (own) item->setVisible(false);
}
