#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class AreaListKeeper;

// Stand-in: shows only its name. The chapters of the story and the normal quests.
class StoryAreaCategoryView : public StandInView {
public:
    static StoryAreaCategoryView* create(AreaListKeeper* keeper, bool storyFirst) {
        return engine::make<StoryAreaCategoryView>();
    }
    std::string getViewId() const override { return "StoryAreaCategoryView"; }
};
