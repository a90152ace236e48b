#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/base/Make.h"

class BattleInformationModel;

// Stand-in: shows only its name. Forms the corps for the total war. The battle may be null.
class TotalWarCorpsFormView : public StandInView {
public:
    static TotalWarCorpsFormView* create(BattleInformationModel* battle, int corpsIndex) {
        return engine::make<TotalWarCorpsFormView>();
    }
    std::string getViewId() const override { return "TotalWarCorpsFormView"; }
};
