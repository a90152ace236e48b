#pragma once

#include "Classes/models/Mission/MissionModel.h"

#include <limits>

enum class MissionCategoryType {
    None,
    Tutorial,
    Beginner,
    Daily,
    Weekly,
    Special,
    Achievement,
    Guide,
    Panel,
    TotalWar
};

// A page of missions. Its lists are read at the first question and then kept: who wants news reads the
// category anew.
class MissionModel::Category : public Quorvane::ModelBase {
public:
    static Category* create();
    // Null when there is none.
    static Category* createFromId(int id);
    static Category* createFromType(MissionCategoryType type);
    // Those that run now. Of several, here and below, the one of the highest priority comes first.
    static engine::Vector<Category*> createCategoriesFromType(MissionCategoryType type);
    // Whether they run or not; a negative id and `None` stand for any.
    static engine::Vector<Category*> getCategories(int id, MissionCategoryType type);
    static engine::Vector<Category*> loadValues(int id, MissionCategoryType type);

    static MissionCategoryType toCategoryType(const std::string& text);
    static std::string fromCategoryType(MissionCategoryType type);

    // The lists themselves, of all three kinds. Missions without a reward aren't in them.
    engine::Vector<MissionModel*>& getMissions();          // what the player has begun, done or received
    engine::Vector<MissionModel*>& getAllStateMissions();  // and what is still to come
    int getTotalMissionCount();  // on offer now; a periodic one counts for each group and schedule
    bool isClosed();             // there is nothing to do or to receive

    int getId() const { return id; }
    void setId(int value) { id = value; }
    MissionCategoryType getType() const { return type; }
    void setType(MissionCategoryType value) { type = value; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }
    const Quorvane::DateTime& getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    const Quorvane::DateTime& getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    // Of the players for whom it is meant.
    int getMinRank() const { return minRank; }
    void setMinRank(int value) { minRank = value; }
    int getMaxRank() const { return maxRank; }
    void setMaxRank(int value) { maxRank = value; }
    int getPriority() const { return priority; }
    void setPriority(int value) { priority = value; }
    bool isForBeginner() const { return forBeginner; }
    void setForBeginner(bool value) { forBeginner = value; }

private:
    int id = 0, minRank = 0, maxRank = std::numeric_limits<int>::max(), priority = 0;
    MissionCategoryType type = MissionCategoryType::None;
    std::string title, description, imageFilename;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    bool forBeginner = false;
    engine::Vector<MissionModel*> missions, allStateMissions;
    int totalMissionCount = -1;  // not counted yet
};
