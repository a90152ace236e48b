/*
 * Declares the page that a guidance shows, as a plain record filled from one database row. The two
 * loaders query different tables but share read, and each then notes the owner it was asked for.
 */
#pragma once

#include "Classes/models/Guide/GuidanceModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"

// One page of a guidance. It belongs to a group of pages that several guidances share, or to one guidance.
class GuidanceModel::GuidancePageModel : public Quorvane::ModelBase {
public:
    static GuidancePageModel* create();
    // Pages come back sorted by displayOrder; the vector is empty when nothing matches.
    static engine::Vector<GuidancePageModel*> createGuidancePagesFromId(int groupId);
    static engine::Vector<GuidancePageModel*> createGuidancePagesFromIdOld(int guidanceId);

    int getGuidanceId() const { return guidanceId; }
    void setGuidanceId(int value) { guidanceId = value; }
    int getGuidanceGroupId() const { return guidanceGroupId; }
    void setGuidanceGroupId(int value) { guidanceGroupId = value; }
    int getGuidanceDetailId() const { return guidanceDetailId; }
    void setGuidanceDetailId(int value) { guidanceDetailId = value; }
    int getDisplayOrder() const { return displayOrder; }
    void setDisplayOrder(int value) { displayOrder = value; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }

private:
    // Leaves both owner ids at 0, so the calling loader has to set its own.
    static GuidancePageModel* read(const Quorvane::SQLiteManager::Row& cells);

    // Set for pages loaded by createGuidancePagesFromIdOld, otherwise 0.
    int guidanceId = 0;
    // Set for pages loaded by createGuidancePagesFromId, otherwise 0.
    int guidanceGroupId = 0;
    int guidanceDetailId = 0;
    int displayOrder = 0;
    // Empty when a group's page has no text in the language.
    std::string title;
    std::string imageFilename;
};
