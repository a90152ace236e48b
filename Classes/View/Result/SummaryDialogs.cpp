#include "Classes/View/Result/SummaryDialogs.h"

#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/text/Label.h"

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

// One clear may open many things, and a weapon may do many. Such a text grows upwards, with all above it.
void makeRoomFor(const char* text, UILayer* content) {
    constexpr float kRoom = 84;
    Node* label = content->GetUIComponent(text);
    const float excess = std::max(0.0f, label->getContentSize().height - kRoom), line = label->getPositionY();
    for (Node* node : content->getChildren()) {
        if (node->getPositionY() > line) node->setPositionY(node->getPositionY() + excess);
    }
    label->setPositionY(line + excess / 2);
    content->setContentSize(Size(content->getContentSize().width, content->getContentSize().height + excess));
}

// ---- Rewards ----

engine::Label* makeText(const std::string& text, float size) {
    auto* label = Quorvane::LabelFactory::create(text, size, Size(kWidth, 0), engine::HAlign::center,
                                                 engine::VAlign::top);
    label->setColor(engine::Color3B(65, 66, 88));
    return label;
}

// In lines of five, each line in the middle.
Node* makePictures(const Vector<GiftItemModel*>& rewards) {
    const std::size_t lines = (rewards.size() + kInALine - 1) / kInALine;
    Node* place = Node::create();
    place->setContentSize(Size(kWidth, static_cast<float>(lines) * kCell));
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        const std::size_t line = i / kInALine, inLine = std::min(rewards.size() - line * kInALine, kInALine);
        auto* picture = Quorvane::QuorSprite::create();
        picture->setScale(kMostScale);
        picture->setMostSide(kCell);
        auto* thumbnail = Thumbnail::create();
        showRewardPicture(*rewards[i], picture, thumbnail);
        thumbnail->setScale(kCellScale);
        for (Node* node : {static_cast<Node*>(picture), static_cast<Node*>(thumbnail)}) {
            node->setPosition(
                kWidth / 2 + (static_cast<float>(i % kInALine) - static_cast<float>(inLine - 1) / 2) * kCell,
                (static_cast<float>(lines - line) - 0.5f) * kCell);
            place->addChild(node);
        }
    }
    return place;
}

// Title, pictures and names, one below the other. What doesn't fit scrolls.
DialogLayer* showRewards(const std::string& title, const std::string& names,
                         const Vector<GiftItemModel*>& rewards, const DialogLayer::Callback& closed,
                         Node* parent, bool autoClose) {
    constexpr float kGap = 16, kMostHeight = 600;
    Node* all = Node::create();
    Node* parts[] = {makeText(names, 22), makePictures(rewards), makeText(title, 24)};
    float height = 0;
    for (Node* part : parts) {
        part->setAnchorPoint(Vec2(0.5f, 0));
        part->setPosition(kWidth / 2, height);
        height += part->getContentSize().height + kGap;
        all->addChild(part);
    }
    all->setContentSize(Size(kWidth, height));
    auto* view = Quorvane::ScrollView::create(Size(kWidth, std::min(height, kMostHeight)), all);
    view->setDirection(engine::ScrollDirection::vertical);
    view->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(view);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    Node* content = Node::create();
    content->setContentSize(view->getViewSize());
    content->addChild(bar);
    DialogLayer* dialog = DialogLayer::showOKDialog("", closed, parent, true, autoClose);
    if (dialog) dialog->setContent(content);
    return dialog;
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
        names += (names.empty() ? "" : "\n") + Formatter::getGiftTitleFrom(reward);
        rewards.pushBack(reward);
    }
    return showRewards(textOf("TREASURE_TITLE"), names, rewards, closed, parent, autoClose);
}

DialogLayer* BattleResultSummaryView::DefragRewardDialog::showDialog(BattleInformationModel* battle,
                                                                     const DialogLayer::Callback& closed,
                                                                     Node* parent, bool autoClose) {
    Vector<GiftItemModel*> rewards;
    std::string names;
    for (const auto& [gauge, list] : battle->defragRewards) {
        for (BattleInformationModel::DefragGiftItemModel* reward : list) {
            names += (names.empty() ? "" : "\n") + Formatter::getGiftTitleFrom(reward);
            rewards.pushBack(reward);
        }
    }
    return showRewards(textOf("DEFRAG_REWARD_TITLE"), names, rewards, closed, parent, autoClose);
}

DialogLayer* BattleResultSummaryView::UnlockFunctionDialog::showDialog(
    const std::vector<std::string>& functions, const std::string& description,
    const std::function<void()>& closed, Node* parent, bool autoClose) {
    std::string names;
    for (const std::string& name : functions) names += (names.empty() ? "" : "\n") + name;
    auto* content = CCBManager::getInstance()->readFile<UILayer>("View/GuideMission_Open_Dialog.ccbi");
    if (content) {
        content->setText("title", names);
        content->setText("description", description);
        makeRoomFor("title", content);
        content->playTimeline("Open");
    }
    return showContent(
        content, [closed](auto*, auto) { closed(); }, parent, autoClose);
}

DialogLayer* BattleResultSummaryView::WeaponNewGetDialog::show(WeaponModel* weapon,
                                                               const std::function<void()>& closed,
                                                               Node* parent, bool autoClose) {
    constexpr engine::Color3B kRare{246, 99, 18};
    auto* content =
        CCBManager::getInstance()->readFile<UILayer>("View/BattleResult_accessor_new_Dialog.ccbi");
    if (content) {
        content->GetUIComponent<WeaponThumbnail>("thumbnail")->set(WeaponThumbnailViewModel::create(weapon));
        content->setText("title", weapon->getName());
        content->setText("detail", weapon->getWeaponAbilityDescription());
        makeRoomFor("detail", content);
        if (weapon->isRare()) content->GetUIComponent("title")->setColor(kRare);
    }
    return showContent(
        content, [closed](auto*, auto) { closed(); }, parent, autoClose);
}
