// What follows the receipt of a guide mission: its reward, the gauge, and what opens with it.
#include "Classes/Notification/GuideMissionNotifier.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Mission/LevelLook.h"
#include "Classes/View/Mission/MissionRewardDialog.h"
#include "Classes/View/Unit/Receipt.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/effect/ProgressTimer.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;

namespace {

constexpr const char* kRewardLayout = "View/GuideMission_Gift_Dialog.ccbi";
constexpr int kFolderIsFull = 2003;

}  // namespace

// Takes the keeper's answer to a receipt. `currentMission` must still be the mission that was
// asked for, since comparing it with the level's last one decides between the exam's course and
// the ordinary one. Touches stay blocked from here until the reward's animation has ended.
void GuideMissionView::successReceive() {
    loading = nullptr;
    GuideMissionNotifier::subscribe();
    touches = TouchInterceptor::hold(this);
    if (currentMission.get() == levels.lastOf(selectedLevel)) return receivedExam();
    receivedOrdinary();
}

void GuideMissionView::receivedOrdinary() {
    auto shown = [this] {
        // Let go before the dialog appears, because the player has to be able to close it.
        touches = nullptr;
        MissionRewardDialog::show(this, kRewardLayout, currentMission,
                                  whileAlive(this, [this] { afterOrdinary(); }));
    };
    // `rows` still has the order in which the mission was shown; `updateView` sorts received ones
    // to the end only later, so the index leads to the right row.
    playTimelineThen(contentOf(list, rows.getIndex(currentMission)), "GetReward", whileAlive(this, shown));
}

void GuideMissionView::afterOrdinary() {
    // Once the exam is open the missions are read anew first, and `successInquireMissions` then
    // fills the gauge. Otherwise the gauge moves on at once after the receipt, unless the folder
    // is full or a reload has begun.
    if (levels.isLastOpen(selectedLevel)) return reload(AfterReload::FillGauge);
    showReceiptThen(this, currentMission->getAchievements(), keeper->receivedUnits, [this](bool isFull) {
        if (isFull) return showFailure(kFolderIsFull);
        if (!loading) gaugeChange(levels.receivedOf(selectedLevel));  // else the screen is read anew
    });
}

void GuideMissionView::receivedExam() {
    // Has to equal the tag under which `showRewardGot` adds the stamp to this view; with another
    // number the stamp would stay visible over the animation.
    constexpr int kRewardGotTag = 300;
    Quorvane::AudioManager::getInstance()->playEffect("SE001_StageStart_v3");
    if (Node* stamp = getChildByTag(kRewardGotTag)) stamp->setVisible(false);
    exam->setShown("reward_get", true);
    exam->playTimeline("Wait");
    auto closed = [this] {
        // While rewards remain, the reload ends in the unlocking of the level that is current by
        // then. When all are received, there is no further level to unlock, and the celebration
        // takes its place.
        if (!levels.isAllReceived()) return reload(AfterReload::UnlockLevel);
        celebrateAllLevels(this, "View/MyPage_GuideMission_unlock_comp.ccbi");
        reload(AfterReload::Nothing);  // under it: else the reward is offered again
    };
    auto shown = [this, closed] {
        touches = nullptr;
        // Looked up again instead of captured, as `showExam` may have removed or replaced the
        // stamp in the meantime.
        if (Node* stamp = getChildByTag(kRewardGotTag)) stamp->setVisible(true);
        exam->setShown("reward_get", false);
        MissionRewardDialog::show(this, kRewardLayout, currentMission, whileAlive(this, closed));
    };
    playTimelineThen(layout, "Complete", whileAlive(this, shown));
}

// From the share before this reward to that with it. The last ordinary one opens the exam.
void GuideMissionView::gaugeChange(int received) {
    constexpr int kSteps = 30;
    constexpr float kStepSeconds = 0.01f;
    const int all = static_cast<int>(rows.size());
    const bool isFull = received >= all;
    // `received` already counts the new reward, hence the 1 taken off. With 3 of 5 the gauge runs
    // from 0.4 to 0.6, with 5 of 5 from 0.8 to 1. A level without ordinary missions counts as full
    // and has no share to divide.
    const float from =
        all > 0 ? static_cast<float>(std::min(received, all) - 1) / static_cast<float>(all) : 0;
    const float to = all <= 0 ? 0 : isFull ? 1 : static_cast<float>(received) / static_cast<float>(all);
    touches = TouchInterceptor::hold(this);
    // `done` lives in the closure and counts the calls. The thirtieth still stops one step short
    // of `to`; the call after it ends the schedule, and either the 100 below or `updateView` sets
    // the final value.
    auto step = [this, from, to, isFull, done = 0](float) mutable {
        if (done < kSteps) {
            if (gauge) gauge->setPercentage(100 * (from + (to - from) * static_cast<float>(done) / kSteps));
            ++done;
            return;
        }
        unschedule("gauge");
        touches = nullptr;
        if (isFull) {
            if (gauge) gauge->setPercentage(100);
            lastUnlockAnimation();
        } else {
            updateView();
        }
    };
    schedule(step, kStepSeconds, "gauge");
}

void GuideMissionView::levelUnlockAnimation(int level) {
    touches = TouchInterceptor::hold(this);
    // Comes first, so that the rows which play their opening below are those of the new level.
    selectLevelTab(level);
    for (std::size_t i = 0; i < rows.size(); ++i) {
        // A row without a cell at the moment has no content and is passed over.
        if (UILayer* row = contentOf(list, static_cast<long>(i))) row->playTimeline("Open Lock");
    }
    auto* ground =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission_unlock_level_bg.ccbi");
    auto* lock =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission_unlock_level_lock.ccbi");
    for (UILayer* layer : {ground, lock}) {
        if (layer) addChild(layer);
    }
    layout->playTimeline("Default Timeline");
    playTimelineThen(lock, "Default Timeline", whileAlive(this, [this, ground, lock] {
                         for (UILayer* layer : {ground, lock}) {
                             if (layer) layer->removeFromParent();
                         }
                         updateView();
                         // Released last, when the layers are gone and the view shows the new
                         // state.
                         touches = nullptr;
                     }));
}

void GuideMissionView::lastUnlockAnimation() {
    touches = TouchInterceptor::hold(this);
    auto* lock =
        CCBManager::getInstance()->readFile<UILayer>("View/MyPage_GuideMission_unlock_last_lock.ccbi");
    if (Node* place = exam->GetUIComponent("lock")) {
        // The animated lock becomes a child of this view, not of the exam, so the place's origin
        // is carried over by way of world coordinates. The layout's own lock hides meanwhile, else
        // both would be seen.
        if (lock) lock->setPosition(convertToNodeSpace(place->convertToWorldSpace(Vec2())));
        place->setVisible(false);
    }
    if (lock) addChild(lock);
    layout->playTimeline("Open Lock");
    playTimelineThen(lock, "Default Timeline", whileAlive(this, [this, lock] {
                         if (lock) lock->removeFromParent();
                         // The same exam panel serves each level, and another level's exam may
                         // still need its lock.
                         if (Node* place = exam->GetUIComponent("lock")) place->setVisible(true);
                         updateView();
                         touches = nullptr;
                     }));
}
