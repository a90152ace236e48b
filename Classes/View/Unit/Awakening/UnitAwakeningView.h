#pragma once

#include "Classes/Keeper/Unit/UnitAwakeningKeeper.h"
#include "Classes/View/Router/LockedContents.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <map>
#include <vector>

// Who shall become another? Those who can shine and come first; those without any way stay grey.
class UnitAwakeningView : public Quorvane::ViewBase,
                          public LockedContents,
                          public UnitAwakeningKeeper::Delegate,
                          public UnitGrid::Screen {
public:
    class AwakeUnitModel;  // AwakeUnits.h
    // These in headers of their names, in the order in which the player meets them.
    class AwakeSelectView;
    class AwakePagerView;
    class AwakeDetailView;
    class HabitatsDialog;
    class HabitatsListDialog;
    class ConfirmDialog;
    class AwakeAnimationView;

    // How well one of a unit's ways is paid, by counting alone.
    enum class AwakeState {
        Lacking = 1,
        SelfMaterial,  // perhaps: the unit itself may be among those that were counted
        Ready
    };
    using AwakeStateMap =
        std::map<int, AwakeState>;  // by unit id: the best of its ways; without one no entry

    // While its lesson is due or runs, both give that.
    static Quorvane::ViewBase* create();
    // The ways of this unit at once: its normal ones, else those to an EX form; null without any.
    static engine::Layer* createFor(UnitModel* unit);

    bool init() override;
    std::string getViewId() const override { return "UnitAwakeningView"; }
    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

    void successLoad() override;
    void failLoad(int code) override;

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

protected:
    virtual UnitGrid::Settings getSettings() const { return {}; }
    // The listed units, each a model that knows only the ways of this screen.
    virtual Vector<UnitModel*> getCandidates(const AwakeStateMap& states) const;
    virtual AwakeStateMap getAwakeStateMap() const;
    virtual const char* getUsedOnBoardText() const { return "ERROR_USED_TRAVERSAL"; }
    static AwakeStateMap getAwakeStateMapCore(const std::vector<AwakeType>& kinds);
    // The choice among the ways of the controller's unit, or the only one; null without any.
    static engine::Layer* createPaths(UnitAwakeningKeeper* keeper);

    RefPtr<UnitAwakeningKeeper> keeper;
    UnitGrid* grid = nullptr;
};
