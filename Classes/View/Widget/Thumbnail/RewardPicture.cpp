#include "Classes/View/Widget/Thumbnail/RewardPicture.h"

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::UI::UILayer;
using engine::Sprite;

namespace {

struct KindRow {
    GiftType type;
    const char* picture;  // null: the thing has its own
    const char* node;     // in layouts with one for each kind
    const char* large = nullptr;  // the sign that fills an item's place
};
constexpr KindRow kKinds[] = {
    {GiftType::Polygon, "00_common/ico_poly.png", "polygon", "00_common/poly_icon.png"},
    {GiftType::Polygon, "00_common/ico_poly.png", "poly"},
    {GiftType::PurchasePolygon, "00_common/ico_poly.png", "polygon", "00_common/poly_icon.png"},
    {GiftType::PurchasePolygon, "00_common/ico_poly.png", "poly"},
    {GiftType::Bit, "00_common/ico_bit.png", "bit", "00_common/bit_icon.png"},
    {GiftType::Link, "00_common/ico_link.png", "link", "00_common/Link_icon.png"},
    {GiftType::Item, nullptr, "item"},
    {GiftType::Ghost, "00_common/ico_Ghost.png", "ghost"},
    {GiftType::Title, "00_common/ico_title.png", "customtitle"},
    {GiftType::RaidChip, "00_common/ico_datatip.png", "raid_chip"},
};

void showUnit(UnitModel* unit, Thumbnail* thumbnail, StackCount count) {
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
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
    for (const KindRow& row : kKinds) {
        if (row.type != reward.getType()) continue;
        if (row.picture) return row.picture;
        return reward.getItem() ? ImageStore::getImage(reward.getItem()->getImageFilename()) : "";
    }
    return "";
}

void showRewardPicture(const GiftItemModel& reward, Sprite* icon, Thumbnail* thumbnail, StackCount count) {
    const bool isUnit = reward.getType() == GiftType::Unit;
    if (thumbnail) {
        thumbnail->setVisible(isUnit);
        if (isUnit) showUnit(reward.getUnit(), thumbnail, count);
    }
    if (!icon) return;
    const std::string picture = getRewardPicture(reward);
    icon->setVisible(!picture.empty());
    if (!picture.empty()) icon->setTexture(picture);
}

void showLargeReward(const GiftItemModel& reward, Sprite* icon, Thumbnail* thumbnail) {
    showRewardPicture(reward, icon, thumbnail);
    for (const KindRow& row : kKinds) {
        if (icon && row.large && row.type == reward.getType()) icon->setTexture(row.large);
    }
}

void showReward(UILayer* layout, const GiftItemModel& reward, StackCount count) {
    for (const KindRow& row : kKinds) {
        if (layout->getOptionalComponent(row.node)) layout->setShown(row.node, false);
    }
    for (const KindRow& row : kKinds) {
        if (row.type == reward.getType() && layout->getOptionalComponent(row.node))
            layout->setShown(row.node, true);
    }
    auto* icon = layout->getOptionalComponent<Sprite>("icon");
    auto* thumbnail = layout->getOptionalComponent<Thumbnail>("thumbnail");
    if (!thumbnail) thumbnail = layout->getOptionalComponent<Thumbnail>("thumb");
    showRewardPicture(reward, icon, thumbnail, count);
    auto* item = layout->getOptionalComponent<Sprite>("item");
    if (item && reward.getType() == GiftType::Item) item->setTexture(getRewardPicture(reward));
}
