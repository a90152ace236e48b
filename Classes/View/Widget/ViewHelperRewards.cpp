#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::Sprite;
using Quorvane::Localized;
using Quorvane::Number;
using Treasure = StageModel::Treasure;

namespace {

std::string text(const char* key) {
    return Localized::textOf("ViewHelper", key);
}

std::string descriptionOf(const ItemModel& item) {
    std::string description = item.getDescription() + "\n\n";
    if (!item.getEnd().isUnlimited())
        description += "\n" + Quorvane::String::format(item.getEnd().toDisplayString("%Y-%m-%d %H:%M:%S"),
                                                       text("LIMIT"));
    return description;
}

// The icon is the caller's to fill.
Sprite* showDetail(const std::string& title, const std::string& description) {
    auto* layout = CCBManager::getInstance()->readFile<UILayer>(
        description.empty() ? "View/Common_UI_Dialog_Simple_Item.ccbi" : "View/Common_UI_Dialog_Item.ccbi");
    if (!layout) return nullptr;
    layout->setText("title", title);
    if (!description.empty()) layout->setText("description", description);
    if (DialogLayer* dialog = DialogLayer::showOKDialog("", nullptr)) dialog->setContent(layout);
    return layout->GetUIComponent<Sprite>("icon");
}

}  // namespace

// ---- On a screen ----

GiftItemModel* ViewHelper::rewardOf(const Treasure& treasure) {
    using Type = StageModel::TreasureType;
    static constexpr std::pair<Type, const char*> kWords[] = {{Type::Polygon, "polygon"},
                                                              {Type::Bit, "bit"},
                                                              {Type::Link, "link"},
                                                              {Type::Ghost, "ghost"},
                                                              {Type::Title, "title"}};
    GiftItemModel* reward = GiftItemModel::create();
    if (treasure.type == Type::Unit) {
        reward = GiftItemModel::create("unit", treasure.value, 1, 1, 0, 0, 0, 0, 0, 1, treasure.bug,
                                       treasure.potentialPoints);
    } else if (treasure.type == Type::Item) {
        ItemModel* item = ItemModel::createFromId(treasure.value, true);
        if (!item) return nullptr;
        item->setCount(1);
        reward->setType(GiftType::Item)->setQuantity(1)->setItem(item);
    }
    for (const auto& [type, word] : kWords) {
        if (treasure.type == type) reward = GiftItemModel::create(word, treasure.value);
    }
    return reward->getType() == GiftType::None ? nullptr : reward;
}

void ViewHelper::applyThumbnail(GiftItemModel* reward, Sprite* icon, Thumbnail* thumbnail) {
    showRewardPicture(*reward, icon, thumbnail, StackCount::Shown);
}

void ViewHelper::applyThumbnail(const Treasure& treasure, Sprite* icon, Thumbnail* thumbnail) {
    GiftItemModel* reward = rewardOf(treasure);
    showRewardPicture(reward ? *reward : *GiftItemModel::create(), icon, thumbnail, StackCount::Shown);
}

void ViewHelper::applyCount(Sprite* icon, int count) {
    constexpr float kMostWidth = 100;
    auto* label =
        engine::Label::createWithBMFont("00_common/fnt_Picture18.fnt", Number::format(count, "x%d"));
    label->setAnchorPoint(engine::Vec2(1, 0));
    label->setPosition(icon->getAnchorPointInPoints() + engine::Vec2(54, -50));
    if (label->getContentSize().width > kMostWidth)
        label->setScale(kMostWidth / label->getContentSize().width);
    icon->addChild(label);
}

// ---- Details ----

void ViewHelper::showItemDialog(GiftItemModel* reward) {
    const bool isItem = reward->getType() == GiftType::Item && reward->getItem();
    Sprite* icon =
        showDetail(Formatter::getGiftTitleFrom(reward), isItem ? descriptionOf(*reward->getItem()) : "");
    if (icon) showRewardPicture(*reward, icon, nullptr, StackCount::Hidden);
}

void ViewHelper::showItemDialog(const Treasure& treasure) {
    if (GiftItemModel* reward = rewardOf(treasure)) showItemDialog(reward);
}

void ViewHelper::showAccessorRarityDialog(WeaponModel* weapon) {
    if (Sprite* icon = showDetail(text("ACCESSORS"), text("ACCESSORS_DESCRIPTION")))
        setAccessorIcon(weapon, icon);
}
