#pragma once

class MissionModel;
class UnitModel;

// Short news that an answer has brought besides what was asked for. Whoever shows them hears the event
// (`NotificationPopup`); without anybody they are lost.
struct Notice {
    enum Kind {
        MissionCompleted,
        GuideMissionAdvanced,
        UnitGrown,     // by itself, to `grown`
        BitsLacking,   // for a unit that would have grown
        OthersToWait,  // a screen has its own news to tell first, then calls `NotificationPopup::resumePopup`
    };
    static constexpr char kEvent[] = "NOTIFY_NOTICE";  // its data: the notice

    void announce() const;

    Kind kind;
    MissionModel* mission = nullptr;
    UnitModel *unit = nullptr, *grown = nullptr;
};
