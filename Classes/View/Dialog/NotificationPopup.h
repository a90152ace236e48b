#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <list>
#include <string>

class GiftItemModel;
class MissionModel;
class UnitModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// Short notices over the main scene's screens, one after another. Each leaves after four seconds, or is wiped
// away upwards; a tap follows it, and drops those that wait. They wait while somebody has suspended them, and
// in battles.
class NotificationPopup : public engine::Layer {
public:
    enum class Type {
        MissionComplete,
        GuideMissionProgress,
        AutoEnhanceResult,
        AutoEnhanceLackBits,
        GetDeepLog
    };
    struct NotificationInfo;

    // From now on it also shows what controllers announce. Once, at the program's start.
    static void hearNotices();

    // The player can switch them off by kinds.
    static void showMissionComplete(MissionModel* mission);
    static void showGuideMissionProgress(MissionModel* mission);
    static void showAutoEnhanceResult(UnitModel* before, UnitModel* after);
    static void showAutoEnhanceLackBits(UnitModel* unit);
    static void showGetDeepLog(UnitModel* unit);

    // Each suspension needs a resumption of its own.
    static void suspendPopup();
    static void resumePopup();
    static void resetSuspendCount();

    ~NotificationPopup() override;
    bool init(const NotificationInfo& info);

private:
    static void announce(const char* setting, NotificationInfo info);
    static void showNext();
    static bool isStageFree();
    static void waitForStage();

    bool readLayout(const char* file);
    bool initMission(MissionModel* mission, bool isGuide);
    void showRewards(MissionModel* mission);
    void showReward(const GiftItemModel& reward);
    bool initUnit(UnitModel* unit, const char* title);
    void initListeners();
    void stay();  // for its time
    void touchEnded(const Touch* touch);
    void leave();
    void remove();

    static std::list<NotificationInfo> notificationsToShow;
    static inline const NotificationPopup* running = nullptr;  // the one on display
    static inline int suspendCount = 0;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::function<void()> tapAction;
};
