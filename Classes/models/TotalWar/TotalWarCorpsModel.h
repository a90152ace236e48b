#pragma once

#include "Classes/models/TotalWar/TotalWarFilterOptions.h"
#include "Classes/models/TotalWar/TotalWarTeamModel.h"

// One of the player's formations for the total war. Its teams are numbered from 1, and so are the union units
// through all of its teams.
class TotalWarCorpsModel : public Quorvane::ModelBase {
public:
    using SlotType = TotalWarUnionSlotType;

    static TotalWarCorpsModel* create();

    const engine::Vector<TotalWarTeamModel*>& getTeams() const { return teams; }
    // Null when there is none.
    TotalWarTeamModel* getTeamsFromIndex(int index) const;
    TotalWarTeamModel* getTeamsFromTeamNo(int teamNo) const;
    TotalWarUnionUnitModel* getUnionUnitModelFromUninNo(int unionNo);

    void setUnionUnit(int unionNo, SlotType slot, UnitModel* unit);
    bool isConfiguredSlot(int unionNo, SlotType slot);
    static bool isTargetSlotType(SlotType requested, SlotType slot) {
        return requested == slot || requested == SlotType::ALL;
    }

    void initialize();  // empties it
    void copyFrom(
        const TotalWarCorpsModel& other);  // all of it: for a thread that forms one while others read
    void initAssignWeight();
    // Shares the folder's strength out among the union units 1 to `count`. After each change of units,
    // weights or the folder. The folder is read again, which takes its time: once for several corps will do.
    void recalcAssignStatus(int count, bool isFolderReadAgain = true);

    // Fills places from the folder: of a union unit, else of a team, else all; -1 stands for none. Without
    // `keepExisting` the union units are emptied first, even when one place is wanted. Any thread, while
    // nobody else changes the corps.
    void autoCorpsForm(const TotalWarFilterOptions& options);
    void autoCorpsForm(const TotalWarFilterOptions& options, int teamNo, int unionNo, SlotType slot);

    static int getUnionUnitCount();

    // Whose fever the team at this place shows; 0: the usual one. Draws a number when there is a choice.
    int getFeverChangeUnitId(int teamIndex);

    int corpsNo = 1;
    std::string corpsName;

private:
    friend class TotalWarCorpsListModel;
    void init();
    void empty();  // without sharing out

    engine::Vector<TotalWarTeamModel*> teams;
};
