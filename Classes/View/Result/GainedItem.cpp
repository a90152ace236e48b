#include "Classes/View/Result/GainedItem.h"

#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;

namespace {

constexpr int kMostStars = 5;

// The ribbon of each source, and in it the player's number where it tells whose unit has earned the reward.
constexpr struct {
    const char *ribbon, *playerLabel, *playerBack;
} kSources[] = {
    {"Drop_Notification", nullptr, nullptr},
    {"StgClearBonus_Notification", nullptr, nullptr},
    {"NoConoBonus_Notification", nullptr, nullptr},
    {"PotentialBonus_Notification", "owner_potential_label", "owner_potential_background"},
    {"FormationBonus_Notification", "owner_formation_bonus_label", "owner_formation_bonus_background"},
    {"LimitedBonus_Notification", nullptr, nullptr},
    {"MultiPlayBonus_2PNotification", nullptr, nullptr},
    {"MultiPlayBonus_3PNotification", nullptr, nullptr},
    {"MultiPlayBonus_4PNotification", nullptr, nullptr},
    {"owner", "owner_label", "owner_background"},
};

constexpr engine::Color3B kPlayerColors[] = {{255, 67, 51}, {0, 147, 255}, {0, 199, 81}, {233, 146, 3}};

std::string quantityText(long long count) {
    return Quorvane::Number::format(
        count, Quorvane::Localized::textOf("BattleResultSummaryView", "BUG_BONUS_QUANTITY"));
}

}  // namespace

BattleResultSummaryView::GainedItem* BattleResultSummaryView::GainedItem::create(GiftItemModel* reward,
                                                                                 Source source,
                                                                                 int playerIndex) {
    return engine::make<GainedItem>(reward, source, playerIndex);
}

bool BattleResultSummaryView::GainedItem::init(GiftItemModel* model, Source source, int playerIndex) {
    reward = model;
    node = CCBManager::getInstance()->readFile<UILayer>("View/BattleQuestResultEgg.ccbi");
    if (!node) return false;
    for (const auto& other : kSources) node->setShown(other.ribbon, false);
    const auto& shown = kSources[source];
    node->setShown(shown.ribbon, true);
    if (shown.playerLabel) {
        node->setText(shown.playerLabel, Quorvane::Number::format(playerIndex + 1, "%dP"));
        const bool isKnown = playerIndex >= 0 && playerIndex < static_cast<int>(std::size(kPlayerColors));
        node->GetUIComponent(shown.playerBack)
            ->setColor(isKnown ? kPlayerColors[playerIndex] : engine::Color3B::black);
    }
    showContent();
    return true;
}

void BattleResultSummaryView::GainedItem::showContent() {
    node->setText("quantity", quantityText(reward->getQuantity()));
    node->setShown("weaponCard", reward->getWeapon() != nullptr);
    if (reward->getUnit()) return showUnit(reward->getUnit());
    if (reward->getWeapon()) return showWeapon(reward->getWeapon());
    if (reward->getItem()) return showItem(reward->getItem());
    showRewardPicture(*reward, node->GetUIComponent<engine::Sprite>("bonus_icon"), nullptr);
}

void BattleResultSummaryView::GainedItem::showUnit(UnitModel* unit) {
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
    model->setAutoEnhanceIconVisible(true);
    if (unit->isEnhanceMaterial() || unit->isAwakeMaterial())
        model->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    else
        model->setBugIconVisible(true);
    model->setDeepLogIconVisible(unit->isPotentialTarget());
    node->GetUIComponent<Thumbnail>("thumb")->set(model);
    node->setPicture("egg", ImageStore::getEggImage(unit->getEggColor()));
}

void BattleResultSummaryView::GainedItem::showWeapon(WeaponModel* weapon) {
    WeaponThumbnailViewModel* model = WeaponThumbnailViewModel::create(weapon);
    model->setStatusVisible(false);
    auto* thumbnail = WeaponThumbnail::create();
    thumbnail->set(model);
    node->GetUIComponent("thumb")->getParent()->addChild(thumbnail);
    node->setShown("thumb", false);
    node->setPicture("egg", ImageStore::getEggImage(weapon->getEggColor()));
}

void BattleResultSummaryView::GainedItem::showItem(ItemModel* item) {
    node->setPicture("item_icon", ImageStore::getImage(item->getImageFilename()));
    node->setText("item_quantity", quantityText(item->getCount()));
    node->setPicture("egg", ImageStore::getEggImage(item->getEggColor()));
    if (item->getAbilityType() != ItemModel::AbilityType::AccessorEnhance) return;
    RareStars* stars = RareStars::createForThumbnails(item->getRarity(), false, kMostStars);
    stars->setAnchorPoint(Vec2(0.5f, 0.5f));
    node->GetUIComponent("rarity_anchor")->addChild(stars);
}

// A reward that the master data lack is nothing to open.
bool BattleResultSummaryView::GainedItem::hasEgg() const {
    return reward->getUnit() || reward->getWeapon() || reward->getItem();
}

bool BattleResultSummaryView::GainedItem::isFirstOne() const {
    if (reward->getUnit()) return !reward->getUnit()->isCaptured();
    return reward->getWeapon() && !reward->getWeapon()->isCaptured();
}

void BattleResultSummaryView::GainedItem::setCaptured() {
    if (reward->getUnit()) reward->getUnit()->setCaptured(true);
    if (reward->getWeapon()) reward->getWeapon()->setCaptured(true);
}

void BattleResultSummaryView::GainedItem::show(std::function<void()> done) {
    playTimelineThen(node, !hasEgg() ? "other" : isItem() ? "egg_item" : "egg", std::move(done));
}

void BattleResultSummaryView::GainedItem::open(std::function<void()> done) {
    playTimelineThen(node, isItem() ? "item" : "unit", std::move(done));
}

void BattleResultSummaryView::GainedItem::finishShow() {
    node->playTimeline(!hasEgg() ? "other_end" : isItem() ? "egg_item_end" : "egg_end");
}

void BattleResultSummaryView::GainedItem::finishOpen() {
    if (hasEgg()) node->playTimeline(isItem() ? "item_end" : "unit_end");
}
