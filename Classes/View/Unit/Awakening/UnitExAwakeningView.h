#pragma once

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"

// The same for the ways to an EX form: only units that have one are listed.
class UnitExAwakeningView : public UnitAwakeningView {
public:
    class ExUnitModel;  // AwakeUnits.h

    static Quorvane::ViewBase* create();
    static engine::Layer* createFor(UnitModel* unit);
    std::string getViewId() const override { return "UnitExAwakeningView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

protected:
    Vector<UnitModel*> getCandidates(const AwakeStateMap& states) const override;
    AwakeStateMap getAwakeStateMap() const override;
    const char* getUsedOnBoardText() const override { return "ERROR_USED_TRAVERSAL_EX"; }
};
