#pragma once

#include "Classes/View/Main/StandInView.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "platform/engine/base/Make.h"

class TraversalKeeper;

// Stand-in: shows only its name. With whom the cells of the controller's board were cleared.
class TraversalResultListView : public StandInView {
public:
    static TraversalResultListView* create(TraversalKeeper*, TraversalAreaModel::TraversalLineType) {
        return engine::make<TraversalResultListView>();
    }
    std::string getViewId() const override { return "TraversalResultListView"; }
};
