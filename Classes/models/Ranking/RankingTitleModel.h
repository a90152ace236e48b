#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A title that players earn in rankings and show beside their name.
class RankingTitleModel : public Quorvane::ModelBase {
public:
    static RankingTitleModel* create();
    static RankingTitleModel* create(int titleId);  // empty when the master data have no such title
    // Read at the first question in each language, and kept. Any thread.
    static engine::Vector<RankingTitleModel*> getTitles();
    static RankingTitleModel* getTitleOf(int titleId);  // null when there is none
    static void loadTitles();

    int getTitleId() const { return titleId; }
    void setTitleId(int value) { titleId = value; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getImageFilename() const { return imageFilename; }
    void setImageFilename(const std::string& text) { imageFilename = text; }

private:
    int titleId = 0;
    std::string title, imageFilename;
};
