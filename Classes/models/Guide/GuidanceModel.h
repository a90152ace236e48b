#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A short illustrated help that belongs to a screen or dialog, named by its view id.
class GuidanceModel : public Quorvane::ModelBase {
public:
    class GuidancePageModel;  // GuidancePageModel.h

    static GuidanceModel* create();
    // Those of a place that are open to players of this rank now. None while a lesson runs.
    static engine::Vector<GuidanceModel*> createFromDisplayPlace(const std::string& place, int rank);
    static engine::Vector<GuidanceModel*> createFromDisplayPlaceInTutorial(const std::string& place,
                                                                           int rank);

    engine::Vector<GuidancePageModel*>& getPageModels() { return pageModels; }
    // Whether the stages of its quest reward certain teams now.
    bool isTransitionButtonVisible() const;

    int getGuidanceId() const { return guidanceId; }
    void setGuidanceId(int value) { guidanceId = value; }
    // the pages' group; 0: the guidance has its own
    int getGuidanceGroupId() const { return guidanceGroupId; }
    void setGuidanceGroupId(int value) { guidanceGroupId = value; }
    int getPriority() const { return priority; }
    void setPriority(int value) { priority = value; }
    const std::string& getDisplayPlace() const { return displayPlace; }
    void setDisplayPlace(const std::string& text) { displayPlace = text; }
    const Quorvane::DateTime& getStartDateTime() const { return startDateTime; }
    void setStartDateTime(const Quorvane::DateTime& date) { startDateTime = date; }
    const Quorvane::DateTime& getEndDateTime() const { return endDateTime; }
    void setEndDateTime(const Quorvane::DateTime& date) { endDateTime = date; }
    // a page in the browser; empty when there is none
    const std::string& getHelpUrl() const { return helpUrl; }
    void setHelpUrl(const std::string& text) { helpUrl = text; }
    int getAvailableRank() const { return availableRank; }  // the lowest that sees it
    void setAvailableRank(int value) { availableRank = value; }
    bool isForceDisplay() const { return forceDisplay; }  // shown each time, not only once
    void setForceDisplay(bool value) { forceDisplay = value; }

protected:
    GuidanceModel();
    ~GuidanceModel() override;

private:
    int guidanceId = 0;
    int guidanceGroupId = 0;
    int priority = 0;
    std::string displayPlace;
    Quorvane::DateTime startDateTime = Quorvane::DateTime::min();
    Quorvane::DateTime endDateTime = Quorvane::DateTime::max();
    std::string helpUrl;
    int availableRank = 0;
    bool forceDisplay = false;
    engine::Vector<GuidancePageModel*> pageModels;
};
