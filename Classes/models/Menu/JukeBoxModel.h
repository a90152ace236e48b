#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

// A tune of the jukebox, and whether it is one of the player's favourites.
class JukeBoxModel : public Quorvane::ModelBase {
public:
    static JukeBoxModel* create();
    static JukeBoxModel* createFromId(int id);  // null when there is none today
    // Id, file, picture, start, end, title, favourite
    static JukeBoxModel* createInstanceFromValue(const std::vector<std::string>& row);
    static engine::Vector<JukeBoxModel*> getPlaylist();  // of today, by id
    static bool isActivated();                           // whether there is a tune today

    // False when there is no such tune, or not today.
    bool selectValues(int id);
    bool save();  // the favourite

    int getJukeboxTuneId() const { return id; }
    void setJukeboxTuneId(int value) { id = value; }
    const std::string& getTuneFilename() const { return tuneFilename; }
    void setTuneFilename(const std::string& text) { tuneFilename = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }
    const std::string& getTuneTitle() const { return title; }
    void setTuneTitle(const std::string& text) { title = text; }
    const Quorvane::DateTime& getStartDate() const { return start; }
    void setStartDate(const Quorvane::DateTime& date) { start = date; }
    const Quorvane::DateTime& getEndDate() const { return end; }
    void setEndDate(const Quorvane::DateTime& date) { end = date; }
    bool getIsFavorite() const { return favorite; }
    JukeBoxModel* setIsFavorite(int value) {
        favorite = value != 0;
        return this;
    }
    bool getIsPlaying() const { return playing; }  // never stored
    JukeBoxModel* setIsPlaying(int value) {
        playing = value != 0;
        return this;
    }

private:
    void copy(const std::vector<std::string>& row);
    bool isOnToday() const;

    int id = 0;
    std::string tuneFilename, imageFilename, title;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::unlimited();
    bool favorite = false, playing = false;
};
