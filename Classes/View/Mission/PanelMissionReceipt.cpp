// What follows the receipt of a panel's reward, and what opens with it.
#include "Classes/View/Mission/LevelLook.h"
#include "Classes/View/Mission/MissionRewardDialog.h"
#include "Classes/View/Mission/PanelMissionView.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;

// Keeps the next step in afterReload, because the answer comes later, in successInquireMissions,
// which carries that step out.
void PanelMissionView::reload(AfterReload next) {
    afterReload = next;
    showLoading();
    keeper->inquireMissions();
}

// Drawing begins each panel's own timeline, so what opens comes after it.
void PanelMissionView::successInquireMissions() {
    loading = nullptr;
    readLevels();
    currentChallengeLevel = levels.current();
    selectLevelTab(selectedLevel);
    // The exchange puts Nothing back before the step runs, so a later answer that no reload asked
    // for only redraws and doesn't play the unlocking again.
    switch (std::exchange(afterReload, AfterReload::Nothing)) {
        case AfterReload::UnlockLevel:
            scrollView->setGLContentOffset(
                Vec2(0, contentsLayer->getContentSize().height - scrollView->getViewSize().height));
            return levelUnlockAnimation(currentChallengeLevel);
        case AfterReload::UnlockLast:
            scrollView->setGLContentOffset(Vec2());
            return lastUnlockAnimation();
        case AfterReload::Nothing:
            return;
    }
}

void PanelMissionView::successReceive() {
    loading = nullptr;
    const Vector<MissionModel*> missions = levels.ordinaryOf(selectedLevel);
    const long index = missions.getIndex(currentMission);
    // A negative index means the mission isn't among the level's ordinary ones, so the reward
    // belongs to the last panel.
    UILayer* panel =
        index < 0 || index >= kNormalPanels ? lastPanel() : panels[static_cast<std::size_t>(index)];
    touches = TouchInterceptor::hold(this);
    // Timeline, dialog and afterReceipt follow one another. Touches are held for the timeline only
    // and let go before the dialog opens, so that it can be answered.
    playTimelineThen(panel, "GetReward", whileAlive(this, [this] {
                         touches = nullptr;
                         MissionRewardDialog::show(this, "View/PanelMission_Gift_Dialog.ccbi", currentMission,
                                                   whileAlive(this, [this] { afterReceipt(); }));
                     }));
}

// The order of the tests matters. A level's last mission can only be received while isLastOpen
// holds, so it has to be told apart before that test, or its receipt could play the last panel's
// unlocking again. Where nothing opens, the board is redrawn at once from what is already held,
// and the receipt's news follows.
void PanelMissionView::afterReceipt() {
    if (levels.isAllReceived()) return allLevelCompleteAnimation();
    if (currentMission.get() == levels.lastOf(selectedLevel)) return reload(AfterReload::UnlockLevel);
    if (levels.isLastOpen(selectedLevel)) return reload(AfterReload::UnlockLast);
    updateView();
    showReceiptNews();
}

// ---- What opens ----

void PanelMissionView::levelUnlockAnimation(int level) {
    touches = TouchInterceptor::hold(this);
    selectLevelTab(level);
    for (UILayer* panel : panels) {
        // The last panel is left out, since lastUnlockAnimation opens it on its own.
        if (panel != lastPanel()) panel->playTimeline("Open Lock");
    }
    auto* ground =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission_unlock_level_bg.ccbi");
    auto* lock =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_PanelMission_unlock_level_lock.ccbi");
    for (UILayer* layer : {ground, lock}) {
        if (layer) addChild(layer);
    }
    Node* place = contentsLayer->GetUIComponent("lock_icon_all");
    Node* own = lock ? lock->GetUIComponent("lock") : nullptr;
    // Moves the layer by the gap between the two nodes, so that its own "lock" lies on the
    // contents' icon: (360, 700) less (100, 200) gives (260, 500). The layer has to be added by
    // then, since a world position goes through the parents.
    if (place && own)
        lock->setPosition(place->convertToWorldSpace(Vec2()) - own->convertToWorldSpace(Vec2()));
    playTimelineThen(contentsLayer, "Open Lock", whileAlive(this, [this, ground, lock] {
                         for (UILayer* layer : {ground, lock}) {
                             if (layer) layer->removeFromParent();
                         }
                         contentsLayer->playTimeline("Wait");
                         // Puts the panels back on their own timelines after "Open Lock". Touches
                         // are let go last, so no tap comes in before the redraw.
                         updateView();
                         touches = nullptr;
                     }));
}

void PanelMissionView::lastUnlockAnimation() {
    touches = TouchInterceptor::hold(this);
    auto* ground =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission_unlock_last_bg.ccbi");
    auto* lock =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission_unlock_last_lock.ccbi");
    lastPanel()->playTimeline("Open Lock");
    // Here the layer itself goes to the icon's place. The point is turned into this view's
    // coordinates, as the view becomes its parent, so it can be set before addChild.
    if (Node* place = lastPanel()->GetUIComponent("lock_icon_last"); place && lock)
        lock->setPosition(convertToNodeSpace(place->convertToWorldSpace(Vec2())));
    for (UILayer* layer : {ground, lock}) {
        if (layer) addChild(layer);
    }
    playTimelineThen(contentsLayer, "Open Lock_last", whileAlive(this, [this, ground, lock] {
                         for (UILayer* layer : {ground, lock}) {
                             if (layer) layer->removeFromParent();
                         }
                         contentsLayer->playTimeline("Wait");
                         updateView();
                         touches = nullptr;
                     }));
}

void PanelMissionView::allLevelCompleteAnimation() {
    UILayer* layer = celebrateAllLevels(this, "View/MyPage_PanelMission_unlock_comp.ccbi");
    if (!layer) return;
    for (auto [node, file] : {std::pair("left_chara", &board->leftCharacterImage),
                              std::pair("right_chara", &board->rightCharacterImage)}) {
        // A character without a file is hidden and no image is asked for.
        layer->setShown(node, !file->empty());
        if (!file->empty()) layer->setPicture(node, ImageStore::getImage(*file));
    }
}
