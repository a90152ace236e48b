#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"
#include "libs/Quorvane/Time/Time.h"

// A quest that opens in short windows of the day: midnight, morning, noon or night. Which window of such a
// slot is the player's changes from day to day. `getStart()` and `getEnd()` are the one that the server last
// told.
class GuerillaAreaModel : public EventAreaModel {
public:
    // A window. Of the date only the day counts.
    struct Period {
        Quorvane::DateTime date;
        Quorvane::Time start, end;
    };

    static GuerillaAreaModel* create();
    static GuerillaAreaModel* create(int areaId);

    static engine::Vector<GuerillaAreaModel*> getAreas();
    static engine::Vector<GuerillaAreaModel*> getAvailableAreas();
    static bool isAppearingNow();  // some quest of this kind is open to the player

    Quorvane::DateTime getViewOpen() const { return viewOpen; }
    void setViewOpen(const Quorvane::DateTime& date) { viewOpen = date; }
    Quorvane::DateTime getViewClose() const { return viewClose; }
    void setViewClose(const Quorvane::DateTime& date) { viewClose = date; }

    bool isVisible() override;
    bool shouldShowOnSchedule() override { return false; }
    bool canReserve() override { return true; }
    std::vector<Quorvane::DateTime> getRecentStartDates(int count) override;

    using EventAreaModel::getEnd;
    using EventAreaModel::getStart;
    // The player's window that is open at that time, or the next one. 1970 when it has none.
    virtual Quorvane::DateTime getStart(Quorvane::DateTime at);
    virtual Quorvane::DateTime getEnd(Quorvane::DateTime at);
    Period getPeriod(Quorvane::DateTime at);

    static std::vector<Period> getMidnightGuerillaTables();  // nobody calls it yet
    static std::vector<Period> getMorningGuerillaTables();   // nobody calls it yet
    static std::vector<Period> getNoonGuerillaTables();
    static std::vector<Period> getNightGuerillaTables();
    // Whose window is the player's on that day: 1 to `typeCount`.
    static int getGuerillaType(int typeCount, Quorvane::DateTime day);
    int getGuerillaTargets();         // bits: midnight 1, morning 2, noon 4, night 8
    static bool isGuerillaTimeNow();  // for anybody, at noon or at night
    static bool isActive();           // such quests are scheduled at all

private:
    Quorvane::DateTime viewOpen = Quorvane::DateTime::min(), viewClose = Quorvane::DateTime::unlimited();
};
