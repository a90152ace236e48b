#pragma once

#include "Classes/models/Item/ItemModel.h"
#include "platform/engine/base/Vector.h"

// What a battle of a total war has brought the player.
class TotalWarCollectModel : public Quorvane::ModelBase {
public:
    static TotalWarCollectModel* create() {
        auto* model = new TotalWarCollectModel;
        model->autorelease();
        return model;
    }

    int getChips() const { return chips; }
    void setChips(int value) { chips = value; }
    long long getPoints() const { return points; }
    void setPoints(long long value) { points = value; }
    engine::Vector<ItemModel*>& getItems() { return items; }  // the list itself
    int getExperience() const { return experience; }
    void setExperience(int value) { experience = value; }
    bool shouldShowExperience() const { return experienceShown; }
    void setShouldShowExperience(bool value) { experienceShown = value; }
    // Before the battle and after it.
    int getStartRank() const { return startRank; }
    void setStartRank(int value) { startRank = value; }
    int getEndRank() const { return endRank; }
    void setEndRank(int value) { endRank = value; }
    int getLinks() const { return links; }
    void setLinks(int value) { links = value; }

    bool isItemOverLimit = false;

private:
    long long points = 0;
    int chips = 0, experience = 0, startRank = 0, endRank = 0, links = 0;
    engine::Vector<ItemModel*> items;
    bool experienceShown = false;
};
