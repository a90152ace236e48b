#pragma once

#include "Classes/Keeper/Ranking/ScoreAttackDetailKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <string>

class ScoreAttackResultModel;
namespace Drelm::Framework::UI {
class UILayer;
}

// A stage whose battles are scored: what each mark takes, and the player's best results there.
class ScoreAttackDetailView : public Quorvane::ViewBase, public ScoreAttackDetailKeeper::Delegate {
public:
    static ScoreAttackDetailView* create(ScoreAttackDetailKeeper* keeper) {
        return engine::make<ScoreAttackDetailView>(keeper);
    }
    bool init(ScoreAttackDetailKeeper* keeper);
    std::string getViewId() const override { return "ScoreAttackDetailView"; }
    void onEnter() override;

    // What the units add to a result, rounded up.
    static int unitBonusOf(const ScoreAttackResultModel& result);

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    Node* createContents() const;
    static void fillResult(UILayer* block, const std::string& place, const ScoreAttackResultModel& result);
    void challenge();

    RefPtr<ScoreAttackDetailKeeper> keeper;
};
