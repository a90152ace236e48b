#include "Classes/View/Mission/MissionDetailDialog.h"

#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/MissionDestinations.h"
#include "Classes/View/Mission/MissionReward.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/models/Mission/MissionLevels.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Dialog = MissionView::MissionDetailDialog;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("MissionView", key);
}

}  // namespace

Dialog* Dialog::showDialog(MissionKeeper* keeper, MissionModel* mission, const engine::Color4B& veil) {
    auto* dialog = engine::make<MissionDetailDialog>(keeper, mission, veil);
    if (!dialog) return nullptr;
    dialog->showButtons();
    dialog->show();
    return dialog;
}

bool Dialog::init(MissionKeeper* server, MissionModel* shown, const engine::Color4B& veil) {
    auto answered = [this](DialogLayerBase* dialog, ButtonID button) { closed(dialog, button); };
    if (!shown || !DialogLayer::init("", nullptr, nullptr, answered)) return false;
    setDialogSize(Size(528, 470));
    setCloseButtonVisible(true);
    setBackgroundColor(veil);
    keeper = server;
    mission = shown;
    messageLabel->setVisible(false);
    const MissionState state = mission->getStatus();
    const std::string& picture = state == MissionState::Completed || state == MissionState::Received
                                     ? mission->getCompleteDialogFilename()
                                     : mission->getDialogFilename();
    board = CCBManager::getInstance()->readFile<UILayer>(picture.empty() ? "View/MyPage_MissionDialog.ccbi"
                                                                         : "View/MyPage_MissionDialog2.ccbi");
    if (!board) return false;
    if (picture.empty()) {
        board->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f);
        layout->addChild(board);
        showReward();
        adjustSize();
    } else {
        setContent(board);
        board->setPicture("banner", ImageStore::getImage(picture));
        board->setText("title", mission->getDescription());
    }
    return true;
}

void Dialog::showReward() {
    const Vector<GiftItemModel*>& rewards = mission->getAchievements();
    if (rewards.size() == 1) {
        ::showReward(board, *rewards[0], StackCount::Shown);
    } else {
        for (const char* name : {"link", "bit", "ghost", "polygon", "thumbnail", "customtitle"})
            board->setShown(name, false);
        board->setShown("item", !rewards.empty());
        if (!rewards.empty()) board->setPicture("item", pictureOfAll(mission));
    }
    board->setText("title", Formatter::getGiftTitleFrom(mission, false));
    if (!mission->getTitle().empty()) board->setText("reward", Formatter::getGiftTitlesFrom(rewards));
    board->setText("description", mission->getMessage());
}

// Several rewards have a line each, which scroll.
void Dialog::adjustSize() {
    auto* title = board->GetUIComponent<engine::Label>("title");
    if (!title || title->getString().find('\n') == std::string::npos) return;
    const Size text = title->getContentSize(),
               room(std::min(text.width, 500.0f), std::min(text.height, 120.0f));
    RefPtr<Node> kept = title;
    Node* place = title->getParent();
    title->removeFromParent();
    title->setAnchorPoint(Vec2());
    title->setPosition(Vec2());
    auto* scroll = Quorvane::ScrollView::create(room, title);
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(scroll);
    bar->setPosition(-room.width / 2, text.height > 120 ? -90 : -text.height / 2 - 30);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(20, 0));
    bar->resetPosition();
    place->addChild(bar);
    Node* description = board->GetUIComponent("description");
    description->setPositionY(description->getPositionY() - 70);
    board->setPositionY(board->getPositionY() + 70);
    setDialogSize(Size(528, 520));
}

void Dialog::showButtons() {
    const MissionState state = mission->getStatus();
    const AchievementCriterionType type = mission->getAchievementCriterionType();
    const bool isReceived = state == MissionState::Received;
    const bool comesByItself = type == AchievementCriterionType::LoginCount ||
                               type == AchievementCriterionType::FriendCount ||
                               type == AchievementCriterionType::DailyAllClear;
    const char* first = isReceived         ? "DETAIL_CLOSE"
                        : isDone(*mission) ? "DETAIL_RECEIVE"
                        : comesByItself    ? "DETAIL_CLOSE"
                                           : "DETAIL_CHALLANGE";
    const bool canRepeat = type == AchievementCriterionType::UnconditionalCompleted &&
                           (state == MissionState::Completed || isReceived);
    if (canRepeat) {
        setDialogType(DialogType::TwoButton, text(first), text("DETAIL_RETRY"), "");
    } else {
        setDialogType(DialogType::OK, text(first), "", "");
    }
}

void Dialog::closed(DialogLayerBase*, ButtonID button) {
    if (button == Button2) return challenge(false);
    if (button != Button1 && button != OK) return;
    const MissionState state = mission->getStatus();
    if (state == MissionState::Upcoming || state == MissionState::Received) return;
    if (state == MissionState::Completed) return receive();
    if (isDone(*mission)) {
        DialogLayer::showOKDialog(text("RECEIVE_EXPIRED"), nullptr);
        return;
    }
    challenge(false);
}

void Dialog::receive() {
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    Node* screen = scene ? scene->getCurrentLayer() : nullptr;
    MissionModel::Category* category = mission->getCategory();
    if (category && category->getType() == MissionCategoryType::Guide &&
        !dynamic_cast<GuideMissionView*>(screen))
        return DefaultTransition::transitTo(TransitViews::GuideMission);
    Quorvane::AudioManager::getInstance()->playEffect("SE001_StageStart_v3");
    if (auto* missions = dynamic_cast<MissionView*>(screen)) missions->showLoading();
    keeper->receive(mission);
}

void Dialog::challenge(bool replace) {
    MissionDestinations::go(mission, keeper, replace);
}
