#pragma once

#include "Classes/View/Main/StandInView.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Make.h"

#include <functional>

namespace Quorvane {
class ISimpleThumbnail;
}
class UnitModel;

// Stand-in: shows only its name. All about one unit, and by swipes about the others of its list.
class UnitDetailView : public StandInView {
public:
    // Where the unit is found.
    class HabitatsPanel : public engine::Node {
    public:
        static HabitatsPanel* create() { return engine::make<HabitatsPanel>(); }
    };

    // `owned`: it stands in the player's folder. Where it isn't said, its folder number tells.
    static UnitDetailView* create(UnitModel* unit) { return engine::make<UnitDetailView>(); }
    static UnitDetailView* create(UnitModel* unit, bool owned) { return engine::make<UnitDetailView>(); }
    static UnitDetailView* create(const Vector<UnitModel*>& units, UnitModel* unit) {
        return engine::make<UnitDetailView>();
    }
    static UnitDetailView* create(const Vector<UnitModel*>& units, UnitModel* unit, bool owned) {
        return engine::make<UnitDetailView>();
    }
    // The grid as it is shown; all its entries are unit thumbnails.
    static UnitDetailView* create(const Vector<Quorvane::ISimpleThumbnail*>& thumbnails,
                                  Quorvane::ISimpleThumbnail* selected) {
        return engine::make<UnitDetailView>();
    }
    // Nobody's, as strong as it can become.
    static UnitDetailView* createStatusMax(UnitModel* unit) { return engine::make<UnitDetailView>(); }
    // One that is only lent.
    static UnitDetailView* createRental(UnitModel* unit) { return engine::make<UnitDetailView>(); }
    // The one that may carry the weapons of a battle; the function runs when the player leaves.
    static UnitDetailView* createForWeaponResult(UnitModel* unit, std::function<void()> completion) {
        auto* screen = engine::make<UnitDetailView>();
        screen->completion = std::move(completion);
        return screen;
    }
    // A new unit: who that is, and what it can do. The function runs when the player leaves.
    static UnitDetailView* createForAcquire(UnitModel* unit, std::function<void()> completion);

    void setEnhanceEnabled(bool enabled) {}  // whether it leads on to where the unit grows

    std::string getViewId() const override { return "UnitDetailView"; }
    void onExit() override;

private:
    std::function<void()> completion;
};
