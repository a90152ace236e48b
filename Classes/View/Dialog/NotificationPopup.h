#pragma once

class MissionModel;
class UnitModel;

// Short notices over the screens, one after another. They wait while somebody has suspended them.
//
// Stand-in: none is shown.
class NotificationPopup {
public:
    static void showMissionComplete(MissionModel* mission) {}
    static void showGuideMissionProgress(MissionModel* mission) {}
    static void showAutoEnhanceResult(UnitModel* before, UnitModel* after) {}
    static void showAutoEnhanceLackBits(UnitModel* unit) {}
    static void showGetDeepLog(UnitModel* unit) {}

    static void suspendPopup() {}
    static void resumePopup() {}
    static void resetSuspendCount() {}
};
