/*
 * Shows small popups about missions and units one at a time over the main scene. Notices and
 * direct calls go through announce() into a shared queue, from which showNext() takes the front
 * one as soon as no popup is running and the stage is free; otherwise a poll on the director tries
 * again. A popup fills its layout by type, then leaves after some seconds, by a swipe or by a tap.
 * `running` marks the one that is up: it has to be cleared before the next can come, which
 * remove() does, or the destructor if the scene went first.
 */
#include "Classes/View/Dialog/NotificationPopup.h"

#include "Classes/Keeper/Answer/Notice.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Mission/MissionReward.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Mission/MissionCategory.h"
#include "Classes/models/Mission/PanelMissionModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/event/Touch.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>
#include <utility>

using Drelm::Framework::UI::UILayer;
using Quorvane::HierarchicalScene;
using Quorvane::Number;
using Status = ThumbnailViewModel::IndicateStatuses;

namespace {

constexpr char kPoll[] = "NotificationPopup::show", kStay[] = "MissionCompletePopup::waitForExit";
// announce() asks these settings; one that was never stored counts as on.
constexpr char kMissions[] = "MISSION_POPUP_ENABLED", kEnhancements[] = "AUTO_ENHANCE_POPUP_ENABLED",
               kDeepLogs[] = "DEEP_LOG_POPUP_ENABLED";

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("NotificationPopup", key);
}

engine::Scheduler* scheduler() {
    return engine::Director::getInstance()->getScheduler();
}

// A mission without a category doesn't count as one of the tutorial, so it is announced.
bool isOfTutorial(MissionModel* mission) {
    MissionModel::Category* category = mission->getCategory();
    return category && category->getType() == MissionCategoryType::Tutorial;
}

// A board's missions can only be opened while the board is there.
bool canOpen(MissionModel* mission) {
    MissionModel::Category* category = mission->getCategory();
    // The dates below bind panel missions alone; others, and those without a category, can be
    // opened at any time.
    if (!category || category->getType() != MissionCategoryType::Panel) return true;
    const auto now = Quorvane::DateTime::now(true);
    // Both ends of the period count as inside it.
    return category->getStart() <= now && now <= category->getEnd() &&
           PanelMissionModel::getAvailablePanelMission();
}

// Runs on a tap, which may come long after the notice, so the state of the screen and of the board
// is checked now.
void openMission(const RefPtr<MissionModel>& mission, bool isGuide) {
    HierarchicalScene* scene = HierarchicalScene::currentScene();
    auto* screen = dynamic_cast<HierarchicalScene::Delegate*>(scene ? scene->getCurrentLayer() : nullptr);
    // A screen that can't be left at the moment keeps the player, and the tap only closes the
    // popup.
    if (screen && !screen->canBack()) return;
    // Guide missions skip the check of the board.
    if (isGuide || canOpen(mission)) DefaultTransition::transitTo(mission.get());
}

}  // namespace

// What one popup needs, held by reference so that the models outlive their wait in the queue.
// Missions use `mission` alone; a grown unit fills both units, and the other types about units
// only `unitBefore`.
struct NotificationPopup::NotificationInfo {
    Type type = Type::MissionComplete;
    RefPtr<UnitModel> unitBefore, unitAfter;
    RefPtr<MissionModel> mission;
};

std::list<NotificationPopup::NotificationInfo> NotificationPopup::notificationsToShow;

// ---- What waits ----

void NotificationPopup::hearNotices() {
    // The data belongs to the event and is read during the call; what has to last is taken into
    // the queue's RefPtrs.
    auto* heard = engine::CustomEventListener::create(Notice::kEvent, [](engine::CustomEvent* event) {
        const Notice& notice = *static_cast<const Notice*>(event->getUserData());
        switch (notice.kind) {
            case Notice::MissionCompleted:
                return showMissionComplete(notice.mission);
            case Notice::GuideMissionAdvanced:
                return showGuideMissionProgress(notice.mission);
            case Notice::UnitGrown:
                return showAutoEnhanceResult(notice.unit, notice.grown);
            case Notice::BitsLacking:
                return showAutoEnhanceLackBits(notice.unit);
            case Notice::OthersToWait:
                // Raises the count just as a direct call does, so a resumePopup() or a reset has
                // to follow before the next popup can come.
                return suspendPopup();
        }
    });
    engine::Director::getInstance()->getEventDispatcher()->addListener(heard, 1);
}

void NotificationPopup::showMissionComplete(MissionModel* mission) {
    if (!isOfTutorial(mission)) announce(kMissions, {Type::MissionComplete, nullptr, nullptr, mission});
}

void NotificationPopup::showGuideMissionProgress(MissionModel* mission) {
    if (!isOfTutorial(mission)) announce(kMissions, {Type::GuideMissionProgress, nullptr, nullptr, mission});
}

void NotificationPopup::showAutoEnhanceResult(UnitModel* before, UnitModel* after) {
    announce(kEnhancements, {Type::AutoEnhanceResult, before, after, nullptr});
}

void NotificationPopup::showAutoEnhanceLackBits(UnitModel* unit) {
    announce(kEnhancements, {Type::AutoEnhanceLackBits, unit, nullptr, nullptr});
}

void NotificationPopup::showGetDeepLog(UnitModel* unit) {
    announce(kDeepLogs, {Type::GetDeepLog, unit, nullptr, nullptr});
}

// The setting is asked when the news arrives. What is already in the queue still appears if the
// player switches the setting off later.
void NotificationPopup::announce(const char* setting, NotificationInfo info) {
    if (!engine::SettingsStore::getBool(setting, true)) return;
    notificationsToShow.push_back(std::move(info));
    showNext();
}

// Suspensions add up: after two of them, one resumePopup() isn't enough. A popup that is already
// up stays.
void NotificationPopup::suspendPopup() {
    ++suspendCount;
}

void NotificationPopup::resumePopup() {
    // Stops at 0, so that a surplus resume can't cancel a later suspension.
    suspendCount = std::max(suspendCount - 1, 0);
}

void NotificationPopup::resetSuspendCount() {
    suspendCount = 0;
}

// Other scenes than the main one count as occupied, even with nothing suspended.
bool NotificationPopup::isStageFree() {
    return suspendCount < 1 && dynamic_cast<MainScene*>(engine::Director::getInstance()->getRunningScene());
}

// May be called at any time: it does nothing while a popup is up or the queue is empty.
void NotificationPopup::showNext() {
    while (!running && !notificationsToShow.empty()) {
        // Before the front is taken, so that nothing is lost while waiting.
        if (!isStageFree()) return waitForStage();
        // A copy, since pop_front() destroys the entry.
        const NotificationInfo info = notificationsToShow.front();
        notificationsToShow.pop_front();
        constexpr int kAboveAll = 1000000;
        auto* popup = engine::make<NotificationPopup>(info);
        // One that can't be filled is dropped, and the loop goes on to the next.
        if (!popup) continue;
        running = popup;
        HierarchicalScene::currentScene()->addFloater(popup, kAboveAll);
    }
}

// Looks once a second whether the stage is free. The poll hangs on the director, not on a popup,
// so it goes on through a change of scenes.
void NotificationPopup::waitForStage() {
    constexpr float kInterval = 1;
    auto* director = engine::Director::getInstance();
    auto look = [director](float) {
        if (!isStageFree()) return;
        // Posted, so that the poll isn't removed from inside its own callback. showNext() checks
        // the stage again, and polls anew if it has been taken in the meantime.
        scheduler()->post([director] {
            scheduler()->unschedule(director, kPoll);
            showNext();
        });
    };
    scheduler()->schedule(director, kPoll, look, kInterval, engine::Scheduler::forever, 0);
}

// ---- One of them ----

NotificationPopup::~NotificationPopup() {
    if (running != this) return;  // else its scene has gone
    running = nullptr;
    // Showing the next at once would be wrong here, in the middle of a scene's end; the poll waits
    // for a main scene.
    if (!notificationsToShow.empty()) waitForStage();
}

bool NotificationPopup::init(const NotificationInfo& info) {
    if (!Layer::init()) return false;
    bool isFilled = false;
    // For a grown unit this is the state before, needed for the comparison; for the other unit
    // types it is the unit to show.
    UnitModel* unit = info.unitBefore;
    switch (info.type) {
        case Type::MissionComplete:
        case Type::GuideMissionProgress:
            isFilled = initMission(info.mission, info.type == Type::GuideMissionProgress);
            break;
        case Type::AutoEnhanceResult: {
            constexpr float kWidth = 456;
            isFilled = initUnit(info.unitAfter, "NOTIFICATION_TITLE_AUTO_ENHANCE_RESULT");
            if (!isFilled) break;
            auto* description = layout->GetUIComponent<engine::Label>("description");
            description->setString(info.unitAfter->getName());
            // Shortened while the label holds the name alone. The line with the values is appended
            // afterwards, or it would be cut along with the name.
            ViewHelper::unitLabelShorten(description, kWidth);
            description->setString(
                description->getString() + "\n" +
                Number::format(unit->getBug(), info.unitAfter->getBug(),
                               textOf("NOTIFICATION_DESCRIPTION_AUTO_ENHANCE_RESULT_BUG")));
            break;
        }
        case Type::AutoEnhanceLackBits:
            isFilled = initUnit(unit, "NOTIFICATION_TITLE_AUTO_ENHANCE_FAILED");
            if (!isFilled) break;
            layout->GetUIComponent<engine::Label>("title")->setTextColor(engine::Color4B(255, 38, 38, 255));
            layout->setText("description",
                            textOf("NOTIFICATION_DESCRIPTION_AUTO_ENHANCE_FAILED_BY_LACKING_BITS"));
            break;
        case Type::GetDeepLog: {
            isFilled = initUnit(unit, "NOTIFICATION_TITLE_DEEP_LOG_GET");
            if (!isFilled) break;
            // A count of 0 is taken as one unit: with a gain of 5, a count of 3 gives 15 points
            // and a count of 0 gives 5.
            const int points = unit->getGainPotentialPoint() * std::max(unit->getCount(), 1);
            layout->setText("description", Number::format(unit->getBaseUnitId(), points,
                                                          textOf("NOTIFICATION_DESCRIPTION_DEEP_LOG_GET")));
            break;
        }
    }
    // Only now, because the listeners and the timeline need the layout.
    if (isFilled) initListeners();
    return isFilled;
}

// Below the device's notch, as far as that makes sense.
bool NotificationPopup::readLayout(const char* file) {
    constexpr float kLowest = 40;
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file);
    if (!layout) return false;
    addChild(layout);
    // A margin of 30 lowers the popup by 30, one of 59 only by 40.
    const float margin = std::min(Quorvane::Internal::DeviceWrapper::getMarginTop(), kLowest);
    layout->setPositionY(layout->getPositionY() - margin);
    return true;
}

bool NotificationPopup::initMission(MissionModel* mission, bool isGuide) {
    if (!readLayout(isGuide ? "View/Common_GuideMissionpopup.ccbi" : "View/Common_Missionpopup.ccbi"))
        return false;
    // A guide mission's notice may also report its last step, so the status chooses between
    // progress and clear.
    const bool isCleared = mission->getStatus() == MissionState::Completed;
    layout->setText("title", textOf(!isGuide    ? "NOTIFICATION_TITLE_MISSION_CLEAR"
                                    : isCleared ? "NOTIFICATION_TITLE_GUIDE_MISSION_CLEAR"
                                                : "NOTIFICATION_TITLE_GUIDE_MISSION_PROGRESS"));
    layout->setText(
        "description",
        !isGuide ? mission->getDescription()
                 : Quorvane::String::format(mission->getDescription(), std::to_string(mission->getProgress()),
                                            std::to_string(mission->getProgressMax()),
                                            textOf("NOTIFICATION_DESCRIPTION_GUIDE_MISSION_PROGRESS")));
    showRewards(mission);
    // Holds its own reference to the mission, as the queue's entry is gone by the time of the tap.
    tapAction = [mission = RefPtr<MissionModel>(mission), isGuide] { openMission(mission, isGuide); };
    return true;
}

// One reward is shown with its own picture and count, several share one picture without a count,
// and with none the icon is hidden too.
void NotificationPopup::showRewards(MissionModel* mission) {
    const auto& rewards = mission->getAchievements();
    if (rewards.size() == 1) return showReward(*rewards.front());
    layout->setShown("icon", !rewards.empty());
    layout->setShown("thumbnail", false);
    layout->setShown("count", false);
    if (!rewards.empty()) layout->setPicture("icon", pictureOfAll(mission));
}

void NotificationPopup::showReward(const GiftItemModel& reward) {
    constexpr float kRoom = 56;  // above the count
    auto* icon = layout->GetUIComponent<engine::Sprite>("icon");
    // Has to come before the size is read, since the picture determines it.
    showRewardPicture(reward, icon, layout->GetUIComponent<Thumbnail>("thumbnail"));
    const Size size = icon->getContentSize();
    // Shrinks but never enlarges: 112 by 84 gets 56 / 112 = 0.5, while 40 by 40 stays at 1. The
    // 1.0 among the sizes prevents a division by zero for an empty picture.
    icon->setScale(std::min(1.0f, kRoom / std::max({size.width, size.height, 1.0f})));
    layout->setText("count", Number::format(reward.getQuantity(), "x%d"));
    layout->setShown("count", reward.getType() != GiftType::Title);
    Node* place = layout->getOptionalComponent("weaponThumbnail");
    // A weapon gets its own thumbnail, if the layout has a place for it; otherwise the picture
    // from above stands.
    if (reward.getType() != GiftType::Accessor || !reward.getWeapon() || !place) return;
    auto* model = WeaponThumbnailViewModel::create(reward.getWeapon());
    model->setStatusVisible(false);
    auto* weapon = WeaponThumbnail::create();
    weapon->set(model);
    weapon->setPosition(Vec2(place->getContentSize() / 2));
    place->addChild(weapon);
    place->setVisible(true);
    layout->setShown("thumbnail_back", false);
}

// Fills what the unit popups have in common; the description is left to init(). Fails for a
// missing unit before anything is read.
bool NotificationPopup::initUnit(UnitModel* unit, const char* title) {
    if (!unit || !readLayout("View/Common_AoutFusionpopup.ccbi")) return false;
    layout->setText("title", textOf(title));
    ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
    model->setStatus(Status::Level);
    // The title's key also decides the icon. It is compared as a string, because comparing the
    // pointers would not compare the text.
    const bool isDeepLog = std::string(title) == "NOTIFICATION_TITLE_DEEP_LOG_GET";
    isDeepLog ? model->setDeepLogIconVisible(true) : model->setAutoEnhanceIconVisible(true);
    layout->setShown("thumbnail", true);
    layout->GetUIComponent<Thumbnail>("thumbnail")->set(model);
    return true;
}

// ---- How it leaves ----

void NotificationPopup::initListeners() {
    // The countdown starts along with the entrance, so the time of "enter" is part of the stay.
    stay();
    layout->playTimeline("enter");
    auto* touches = engine::TouchListener::create();
    touches->setSwallowTouches(true);
    touches->onTouchBegan = [this](Touch* touch, Event*) {
        // The bounding box is in the coordinates of the area's parent, so the touch is converted
        // into those. A touch outside returns false and stays free for the screen below.
        const Node* area = layout->GetUIComponent("ContentArea");
        const Vec2 point = area->getParent()->convertToNodeSpace(touch->getLocation());
        if (!area->getBoundingBox().containsPoint(point)) return false;
        // While the finger is down the popup must not leave by itself; the end or the cancelling
        // of the touch decides how it goes on.
        unschedule(kStay);
        return true;
    };
    touches->onTouchMoved = [this](Touch* touch, Event*) {
        // Follows the finger upwards and never sinks below its resting height of 0.
        setPositionY(std::max(getPositionY() + touch->getDelta().y, 0.0f));
    };
    touches->onTouchEnded = [this](Touch* touch, Event*) { touchEnded(touch); };
    // Neither a tap nor a swipe: the full stay begins again.
    touches->onTouchCancelled = [this](Touch*, Event*) { stay(); };
    getEventDispatcher()->addListener(touches, this);
}

void NotificationPopup::stay() {
    constexpr float kSeconds = 4;
    scheduleOnce([this](float) { leave(); }, kSeconds, kStay);
}

// Tells a swipe from a tap by the vertical distance from the start: 60 up or down leaves with the
// timeline, 50 or less counts as a tap.
void NotificationPopup::touchEnded(const Touch* touch) {
    constexpr float kSwipe = 50;
    if (std::abs(touch->getLocation().y - touch->getStartLocation().y) > kSwipe) return leave();
    // remove() may release the last reference, and `tapAction` is a member that is still needed
    // after it.
    const RefPtr<NotificationPopup> kept = this;
    // A tap discards the waiting popups too, so that they don't follow the player to the screen he
    // opens.
    notificationsToShow.clear();
    remove();
    // Popups about units have no action; for them a tap just closes.
    if (tapAction) tapAction();
}

void NotificationPopup::leave() {
    Drelm::Framework::UI::playTimelineThen(layout, "exit", engine::whileAlive(this, [this] {
                                               // Clears `running`, without which the showNext()
                                               // below would do nothing.
                                               remove();
                                               // Posted and without `this`, so the next popup
                                               // starts outside this one's callback and doesn't
                                               // depend on its life.
                                               scheduler()->post([] { showNext(); });
                                           }));
}

void NotificationPopup::remove() {
    // Only its own mark is cleared, never that of a popup that has come since.
    if (running == this) running = nullptr;
    if (HierarchicalScene* scene = HierarchicalScene::currentScene()) scene->removeFloater(this);
}
