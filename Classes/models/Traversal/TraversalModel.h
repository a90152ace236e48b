#pragma once

#include "Classes/models/Traversal/TraversalDifficultyModel.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Value.h"

// A traversal event: boards of stages, in several difficulties.
class TraversalModel : public Quorvane::ModelBase {
public:
    static TraversalModel* create();
    static TraversalModel* createFromId(int scheduleId);            // null when there is none
    static engine::Vector<TraversalModel*> getAvailableSchedule();  // those that run, by their start

    int getScheduleId() const { return scheduleId; }
    void setScheduleId(int value) { scheduleId = value; }
    const std::string& getFilename() const { return filename; }  // of the banner
    void setFilename(const std::string& text) { filename = text; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

    bool isAvailable() const;
    engine::Vector<TraversalDifficultyModel*>& getDifficulties();
    int getStatus();  // 1 new, 2 begun, 4 all clear
    bool getIsNew();  // no board is begun

    // The player's progress, as the server sends it: always the whole.
    static bool deleteTraversals();
    static bool insertTraversals(const engine::ValueVector& list);

private:
    int scheduleId = 0;
    std::string filename;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::min();
    engine::Vector<TraversalDifficultyModel*> difficulties;
};
