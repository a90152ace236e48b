#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class QuestKeeper;

// Stand-in: shows only its name. The top of the quests.
class QuestView : public StandInView {
public:
    static QuestView* create(QuestKeeper* keeper) { return engine::make<QuestView>(); }
    std::string getViewId() const override { return "QuestView"; }
};
