#pragma once

#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <functional>

namespace Drelm::Framework::UI {
class UILayer;
}
class GuidanceModel;

// Short illustrated help: the pages of one guidance after another.
class GuidanceDialogLayer : public Quorvane::DialogLayerBase, public Drelm::Framework::UI::IUIInputDelegate {
public:
    class GuidancePager;  // GuidancePager.h
    using Guidances = Vector<GuidanceModel*>;

    // `automatic`: by itself, when a screen opens; only forced guidances, and each once. `closed` runs for
    // each that closes. Null when nothing is shown, and `closed` never runs.
    static engine::Layer* show(const Guidances& guidances, bool automatic, int startIndex,
                               const std::function<void()>& closed = nullptr);
    // Whether it has come by itself.
    static bool wasShown(const GuidanceModel& guidance);
    bool init(GuidanceModel* guidance);

    void onEnter() override;
    void onKeyReleased(engine::KeyCode code, Event* event) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    bool init(Ref* receiver, Selector member) override { return DialogLayerBase::init(receiver, member); }
    void showPage(long page);
    void closeDialog();  // after the last page
    void leave(bool goesOn);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    GuidancePager* pager = nullptr;
    RefPtr<GuidanceModel> guidance;

    // The chain
    Guidances guidances;
    int index = 0;
    bool automatic = false;
    std::function<void()> closed;
};
