#pragma once

#include "Classes/Keeper/Traversal/TraversalKeeper.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>

// What the lines of the controller's board bring: first those that are still to come.
class TraversalRewardListView : public Quorvane::ViewBase, public TraversalKeeper::Delegate {
public:
    static TraversalRewardListView* create(TraversalKeeper* keeper) {
        return engine::make<TraversalRewardListView>(keeper);
    }
    bool init(TraversalKeeper* keeper);
    std::string getViewId() const override { return "TraversalRewardListView"; }
    void onEnter() override;

    void successInquireRewardList() override;
    void failInquireRewardList(int code) override;

private:
    RefPtr<TraversalKeeper> keeper;
    std::shared_ptr<void> loading;
};
