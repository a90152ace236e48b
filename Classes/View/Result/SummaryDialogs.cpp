#include "Classes/View/Result/SummaryDialogs.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Profile/CustomTitleModel.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr std::size_t kInALine = 5;
constexpr float kCell = 75, kCellScale = 0.75f, kMostScale = 1.2f, kWidth = 470;

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("BattleResultSummaryView", key);
}

DialogLayer* showContent(UILayer* content, const DialogLayer::Callback& closed, Node* parent,
                         bool autoClose) {
    DialogLayer* dialog = DialogLayer::showOKDialog("", closed, parent, true, autoClose);
    if (dialog && content) dialog->setContent(content);
    return dialog;
}

// ---- Treasures ----

std::string nameOf(const GiftItemModel& reward) {
    switch (reward.getType()) {
        case GiftType::Unit:
            return reward.getUnit()->getName();
        case GiftType::Item:
            return reward.getItem()->getName();
        case GiftType::Title:
            return Quorvane::String::format(reward.getTitle()->getTitle(), textOf("TREASURE_CUSTOM_TITLE"));
        case GiftType::Polygon:
            return Quorvane::Number::format(reward.getQuantity(), textOf("TREASURE_POLYGON"));
        case GiftType::Bit:
            return Quorvane::Number::format(reward.getQuantity(), textOf("TREASURE_BIT"));
        case GiftType::Link:
            return Quorvane::Number::format(reward.getQuantity(), textOf("TREASURE_LINK"));
        case GiftType::Ghost:
            return Quorvane::Number::format(reward.getQuantity(), textOf("TREASURE_GHOST"));
        default:
            return "";
    }
}

// In lines of five, each line in the middle.
void placeTreasures(const Vector<GiftItemModel*>& rewards, Node* place) {
    const std::size_t lines = (rewards.size() + kInALine - 1) / kInALine;
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const std::size_t line = i / kInALine, inLine = std::min(rewards.size() - line * kInALine, kInALine);
        auto* picture = engine::Sprite::create();
        auto* thumbnail = Thumbnail::create();
        showRewardPicture(*rewards[i], picture, thumbnail);
        thumbnail->setScale(kCellScale);
        picture->setScale(std::min(kCellScale * 100 / picture->getContentSize().width, kMostScale));
        for (Node* node : {static_cast<Node*>(picture), static_cast<Node*>(thumbnail)}) {
            node->setPosition((static_cast<float>(i % kInALine) - static_cast<float>(inLine - 1) / 2) * kCell,
                              (static_cast<float>(lines - line) - 0.5f) * kCell);
            place->addChild(node);
        }
    }
}

}  // namespace

DialogLayer* BattleResultSummaryView::TreasureDialog::showDialog(BattleInformationModel* battle,
                                                                 const DialogLayer::Callback& closed,
                                                                 Node* parent, bool autoClose) {
    auto stacked = battle->treasureAutoStackUnits;
    Vector<GiftItemModel*> rewards;
    std::string names;
    for (const StageModel::Treasure& treasure : battle->getStage()->getTreasures()) {
        GiftItemModel* reward = ViewHelper::rewardOf(treasure);
        if (!reward) continue;
        if (reward->getUnit()) {
            const auto found = std::find(stacked.begin(), stacked.end(),
                                         std::make_pair(treasure.bug, reward->getUnit()->getId()));
            if (found != stacked.end()) {
                stacked.erase(found);
                reward->getUnit()->setConsumed(true);
            }
        }
        names += (names.empty() ? "" : "\n") + nameOf(*reward);
        rewards.pushBack(reward);
    }
    auto* content = CCBManager::getInstance()->readFile<UILayer>("View/BattleResult_treasure.ccbi");
    if (content) {
        content->setText("title", textOf("TREASURE_TITLE"));
        content->setText("names", names);
        Node* list = content->GetUIComponent("names");
        Node* place = content->GetUIComponent("place");
        place->setPosition(place->getPosition() + Vec2(0, list->getContentSize().height));
        placeTreasures(rewards, place);
        const auto lines = static_cast<float>((rewards.size() + kInALine - 1) / kInALine);
        Node* title = content->GetUIComponent("title");
        title->setPosition(place->getPosition() + Vec2(0, lines * kCell + 24));
        content->setContentSize(Size(kWidth, title->getPosition().y + 16));
    }
    return showContent(content, closed, parent, autoClose);
}

DialogLayer* BattleResultSummaryView::UnlockFunctionDialog::showDialog(
    const std::vector<std::string>& functions, const std::string& description,
    const std::function<void()>& closed, bool autoClose) {
    std::string names;
    for (const std::string& name : functions) names += (names.empty() ? "" : "\n") + name;
    auto* content = CCBManager::getInstance()->readFile<UILayer>("View/GuideMission_Open_Dialog.ccbi");
    if (content) {
        content->setText("title", names);
        content->setText("description", description);
        content->playTimeline("Open");
    }
    return showContent(
        content, [closed](auto*, auto) { closed(); }, nullptr, autoClose);
}

DialogLayer* BattleResultSummaryView::WeaponNewGetDialog::show(WeaponModel* weapon,
                                                               const std::function<void()>& closed,
                                                               bool autoClose) {
    constexpr engine::Color3B kRare{246, 99, 18};
    auto* content =
        CCBManager::getInstance()->readFile<UILayer>("View/BattleResult_accessor_new_Dialog.ccbi");
    if (content) {
        content->GetUIComponent<WeaponThumbnail>("thumbnail")->set(WeaponThumbnailViewModel::create(weapon));
        content->setText("title", weapon->getName());
        content->setText("detail", weapon->getWeaponAbilityDescription());
        if (weapon->isRare()) content->GetUIComponent("title")->setColor(kRare);
    }
    return showContent(
        content, [closed](auto*, auto) { closed(); }, nullptr, autoClose);
}
