#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}

// A unit has got all of its bugs: it is celebrated over the whole window. Several come one after another,
// each in place of the one before, and the last leads back to the screen that has opened the first.
class BugMaxAnimationView : public Quorvane::ViewBase, public Quorvane::HierarchicalScene::Delegate {
public:
    // The function runs once the player is back. `autoAdvance`: nobody has to tap. Null without units.
    static BugMaxAnimationView* create(const Vector<UnitModel*>& units, std::function<void()> callback,
                                       bool autoAdvance);
    static BugMaxAnimationView* create(UnitModel* unit, std::function<void()> callback, bool autoAdvance) {
        return create(Vector<UnitModel*>{unit}, std::move(callback), autoAdvance);
    }
    virtual bool init(const Vector<UnitModel*>& units, std::function<void()> callback, bool autoAdvance);

    std::string getViewId() const override { return "BugMaxAnimationView"; }
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    bool canBack() override { return false; }

private:
    void finish();
    void tapped();
    void advance();

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<engine::TouchListener> listener;
    bool finished = false, autoAdvance = false;
    RefPtr<UnitModel> unit;
    Vector<UnitModel*> others;
    std::function<void()> callback;
};
