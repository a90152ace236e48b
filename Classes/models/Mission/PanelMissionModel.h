#pragma once

#include "Classes/models/Mission/MissionModel.h"

#include <map>

// A board of missions for a time, panel by panel: each of its levels is a category.
class PanelMissionModel : public Quorvane::ModelBase {
public:
    using Levels =
        std::map<int, engine::Vector<MissionModel*>>;  // from 1; the last one of each opens the next

    static PanelMissionModel* create();
    // The first that runs and has a category that runs. Null when there is none.
    static PanelMissionModel* getAvailablePanelMission();
    // Read anew at each call.
    Levels getPanelMissionSortedByLevel();

    const Quorvane::DateTime& getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    const Quorvane::DateTime& getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

    int panelMissionId = 0;
    std::string iconImage, titleImage, leftCharacterImage, rightCharacterImage, backgroundImage;

private:
    Quorvane::DateTime start{true}, end{true};
};
