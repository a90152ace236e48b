#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A title that players earn in rankings and show beside their name.
class RankingTitleModel : public Quorvane::ModelBase {
public:
    // Null when the master data has no such title. They are read once and keep the language of that moment.
    static RankingTitleModel* getTitleOf(int titleId);
    static void loadTitles();

    int getTitleId() const { return titleId; }
    const std::string& getTitle() const { return title; }
    const std::string& getImageFilename() const { return imageFilename; }

private:
    static engine::Vector<RankingTitleModel*> titles;

    int titleId = 0;
    std::string title, imageFilename;
};
