#pragma once

#include "Classes/Keeper/TotalWar/TotalWarCorpsGetKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <string>

class BattleInformationModel;
class TotalWarCorpsSelectView;

// Puts the form of another corps into the one at `target`. The player saves it where he came from.
class TotalWarCorpsCopyView : public Quorvane::ViewBase, public TotalWarCorpsGetKeeper::Delegate {
public:
    static TotalWarCorpsCopyView* create(BattleInformationModel* battle, TotalWarCorpsGetKeeper* keeper,
                                         int target) {
        return engine::make<TotalWarCorpsCopyView>(battle, keeper, target);
    }
    bool init(BattleInformationModel* battle, TotalWarCorpsGetKeeper* keeper, int target);

    std::string getViewId() const override { return "TotalWarCorpsCopyView"; }
    void onEnter() override;

    void successGetCorps() override;
    void failGetCorps(int code) override;

private:
    void initialize();
    void updateCopyButton();
    void copy();

    TotalWarCorpsSelectView* corps = nullptr;  // to choose from
    int target = 0;
    bool isInitialized = false;
};
