/*
 * Plain holders for the tiles of the quest top, filled by the getters of QuestKeeper and then read
 * by a screen. QuestKeeper.h merely declares these classes, so code that looks inside one has to
 * include this header. They are reference counted and made through create. An object is a copy of
 * its row: it does not change when its period ends, and a screen has to ask again to see the next
 * one.
 */
#pragma once

#include "Classes/Keeper/Quest/QuestKeeper.h"
#include "Classes/models/Quest/QuestTypes.h"

#include <string>

// What the four tiles of the quest top show now, as the calendar says, in the player's language. Each
// question reads the tables anew.

class QuestKeeper::EventTileData : public Ref {
public:
    // Gives an object with the default values below; the getter in QuestKeeper then sets every
    // field.
    static EventTileData* create();

    int getId() const { return id; }  // of the event's notice
    void setId(int value) { id = value; }
    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& file) { banner = file; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

private:
    int id = 0;
    std::string banner;
    // Until both dates are set, the period runs from the smallest to the largest date and so
    // excludes no moment.
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
};

// A run of stages within one quest, from startStageId to endStageId. QuestKeeper picks it by the
// player's progress as well as by date, so two players may see different stories on the same day.
class QuestKeeper::StoryTileData : public Ref {
public:
    static StoryTileData* create();

    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& file) { banner = file; }
    int getQuestId() const { return questId; }
    void setQuestId(int value) { questId = value; }
    int getStartStageId() const { return startStageId; }
    void setStartStageId(int value) { startStageId = value; }
    int getEndStageId() const { return endStageId; }
    void setEndStageId(int value) { endStageId = value; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

private:
    std::string banner;
    // The two stage ids belong to questId and mean little without it.
    int questId = 0, startStageId = 0, endStageId = 0;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
};

// Has a picture and a period but no quest or notice id, so a screen cannot learn from it which
// quest lies behind the tile.
class QuestKeeper::DailyTileData : public Ref {
public:
    static DailyTileData* create();

    const std::string& getBanner() const { return banner; }
    void setBanner(const std::string& file) { banner = file; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

private:
    std::string banner;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
};

// One kind of special quests, or one quest of them
class QuestKeeper::SpecialTileData : public Ref {
public:
    static SpecialTileData* create();

    const std::string& getTileImage() const { return tileImage; }  // on the quest top
    void setTileImage(const std::string& file) { tileImage = file; }
    const std::string& getBanner() const { return banner; }  // in the list behind the tile
    void setBanner(const std::string& file) { banner = file; }
    int getDisplayOrder() const { return displayOrder; }
    void setDisplayOrder(int value) { displayOrder = value; }
    // Daily and weekly weapon quests have already become Accessor here, so code that needs the
    // difference cannot get it from this value.
    QuestType getQuestType() const { return questType; }
    void setQuestType(QuestType value) { questType = value; }
    int getQuestId() const { return questId; }  // -1: the kind as a whole
    void setQuestId(int value) { questId = value; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

private:
    std::string tileImage, banner;
    // The list from getSpecialTileData is already sorted by this, lowest first.
    int displayOrder = 0;
    QuestType questType = QuestType::Normal;
    // 0 is just the value before filling. A test for the whole kind has to compare with -1, which
    // the getter writes for a row without a quest.
    int questId = 0;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
};
