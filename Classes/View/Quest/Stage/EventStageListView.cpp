#include "Classes/View/Quest/Stage/EventStageListView.h"

#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/View/Main/CaptionBar.h"
#include "Classes/View/Quest/Stage/StageLessons.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

EventStageListView* EventStageListView::create(StageListKeeper* keeper) {
    switch (TutorialModel::getRunningFunction()) {
        case TutorialModel::Function::LockQuest:
            return TutorialLockQuestEventStageListView::create(keeper);
        case TutorialModel::Function::Accessor:
            return TutorialWeaponEventStageListView::create(keeper);
        default:
            return engine::make<EventStageListView>(keeper);
    }
}

std::string EventStageListView::getViewId() const {
    return "EventStageListView::" + (getQuestType() == QuestType::Loop
                                         ? "Loop"
                                         : std::to_string(keeper->getSelectedArea()->getAreaId()));
}

void EventStageListView::onEnter() {
    StageListView::onEnter();
    CaptionBar* bar = CaptionBar::getInstance();
    if (!bar || getQuestType() != QuestType::Loop ||
        QuestKeeper::getRewardUrl(keeper->getSelectedArea()->getAreaId()).empty())
        return;
    auto* button = CCBManager::getInstance()->readFile<UILayer>("View/Quest_RewardButton.ccbi");
    if (!button) return;
    button->AddInputDelegate("reward", this);
    bar->setCustomView(button);
}

void EventStageListView::OnTouchEnded(Touch* touch, Node* node) {
    if (UIInputComponent::nameOf(node) == "reward")
        Quorvane::BrowserWrapper::showWebView(
            QuestKeeper::getRewardUrl(keeper->getSelectedArea()->getAreaId()));
    else
        StageListView::OnTouchEnded(touch, node);
}
