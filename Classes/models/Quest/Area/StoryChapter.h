/*
 * Describes one chapter by its texts, its dates and two lists of quests that are filled on demand.
 * The id has to be set before either list is asked for, as it is the key of the query.
 */
#pragma once

#include "Classes/models/Quest/Area/AreaModel.h"

// A chapter of the story: some quests.
class AreaModel::StoryChapter : public Quorvane::ModelBase {
public:
    static StoryChapter* create();

    engine::Vector<AreaModel*> getAreas();     // those to be played; kept once there are any
    engine::Vector<AreaModel*> getAllAreas();  // kept, too

    int getChapterId() const { return chapterId; }
    // Doesn't empty lists that are already kept; they remain those of the former id.
    void setChapterId(int value) { chapterId = value; }
    const std::string& getName() const { return name; }
    void setName(const std::string& text) { name = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }
    const std::string& getBackgroundImageFilename() const { return backgroundImageFilename; }
    void setBackgroundImageFilename(const std::string& text) { backgroundImageFilename = text; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

    bool open = true;

private:
    int chapterId = 0;
    std::string name, imageFilename, backgroundImageFilename;
    // `end` copies `start`, which works because `start` is declared first. Until the setters run,
    // the chapter spans a single moment.
    Quorvane::DateTime start = Quorvane::DateTime::now(true), end = start;
    engine::Vector<AreaModel*> areas, allAreas;
};
