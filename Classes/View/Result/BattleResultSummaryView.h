#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleResultKeeper;

// What a battle has brought.
//
// Stand-in: shows only its name.
class BattleResultSummaryView : public StandInView {
public:
    // The result of one quest.
    class BattleQuestResultItem : public engine::Layer {
    public:
        static BattleQuestResultItem* create() { return engine::make<BattleQuestResultItem>(); }
    };

    static BattleResultSummaryView* create(BattleResultKeeper* keeper) {
        return engine::make<BattleResultSummaryView>();
    }
    std::string getViewId() const override { return "BattleResultSummaryView"; }
    bool getAutoPlay() const { return autoPlay; }
    void setAutoPlay(bool value) { autoPlay = value; }  // the battle played itself: so does this

private:
    bool autoPlay = false;
};
