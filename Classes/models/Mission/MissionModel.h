#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A task with a reward.
class MissionModel : public Quorvane::ModelBase {
public:
    static MissionModel* create();

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    // The rewards.
    engine::Vector<GiftItemModel*>& getAchievements() { return achievements; }

private:
    std::string title;
    engine::Vector<GiftItemModel*> achievements;
};
