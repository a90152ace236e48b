#pragma once

#include "Classes/Keeper/Unit/UnitEnhanceKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"

// Who shall grow? Its tap hands the controller on to the detail and from there to the choice of materials, so
// that unit and materials are the same on all three. Whoever of them comes back on top takes it again.
//
// The frame of its family, too: others list other units and lead to another detail.
class UnitEnhanceView : public Quorvane::ViewBase,
                        public LockedContents,
                        public UnitEnhanceKeeper::Delegate,
                        public UnitGrid::Screen {
public:
    class EnhanceDetailView;  // EnhanceDetailView.h
    class SelectMaterialView;
    class EnhanceAnimationView;  // these two: EnhanceAnimationView.h
    class BugMaxAnimationView;
    class AbilityUnlockAnimationView;

    // While a lesson is due, both give its first screen.
    static Quorvane::ViewBase* create();
    // The detail of this unit at once; null when it has left the folder.
    static Quorvane::ViewBase* createFor(UnitModel* unit);

    bool init() override;
    std::string getViewId() const override { return "UnitEnhanceView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

    void successLoad() override;
    void failLoad(int code) override;

    UnitGrid::Entries makeEntries() override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

protected:
    // Those of the folder, in its order.
    virtual Vector<UnitModel*> getCandidates() const;
    virtual Quorvane::ViewBase* createDetail();
    virtual UnitGrid::Settings getSettings() const { return {}; }
    // A controller with this unit of the folder; null when it isn't there.
    static RefPtr<UnitEnhanceKeeper> keeperFor(UnitModel* unit);

    RefPtr<UnitEnhanceKeeper> keeper;
    UnitGrid* grid = nullptr;
};
