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

    // The player's progress, as the server sends it: always the whole. It is replaced, or stays as it was.
    static bool replaceTraversals(const engine::ValueVector& list);

    // ---- Steps of it ----

    static bool deleteTraversals();
    static bool deleteTraversalQuests();
    static bool deleteTraversalUsedUnits();
    static bool deleteTraversalStatuses();
    static bool insertTraversals(const engine::ValueVector& list);
    // Rows of schedule, quest, stage and the word for its state;
    static bool insertTraversalQuests(const engine::ValueVector& rows);
    // of schedule, quest, folder number and stage;
    static bool insertTraversalUsedUnits(const engine::ValueVector& rows);
    // of schedule, quest, lines, most lines and whether it is begun.
    static bool insertTraversalStatuses(const engine::ValueVector& rows);

private:
    // The condition uses ?2.
    static engine::Vector<TraversalModel*> select(const std::string& condition, const engine::Value& value);

    int scheduleId = 0;
    std::string filename;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::min();
    engine::Vector<TraversalDifficultyModel*> difficulties;
};
