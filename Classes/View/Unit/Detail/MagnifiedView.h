#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

#include <set>

namespace engine {
class Sprite;
}
namespace Drelm::Framework::UI {
class UILayer;
}

// A unit's picture alone, for a phone on its side: it can be dragged and pinched. A tap on the unit shows its
// crash skill, a long press its skill. The buttons can be hidden until the next tap.
class UnitDetailView::MagnifiedView : public Quorvane::ViewBase {
public:
    static MagnifiedView* create(UnitModel* unit) { return engine::make<MagnifiedView>(unit); }
    bool init(UnitModel* unit);
    std::string getViewId() const override { return "UnitDetailView::MagnifiedView"; }
    void onEnter() override;
    void onExit() override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void addPicture();
    void addButtons();
    void listen();
    void showButtons(bool on);
    bool isOnPicture(const Touch* touch) const;
    void tapped(const Touch* touch);
    bool isMaterial() const;
    void showCutin();
    void showSkillCutin();

    RefPtr<UnitModel> unit;
    engine::Sprite* picture = nullptr;
    UILayer *backButton = nullptr, *buttons = nullptr;
    bool buttonsVisible = true;
    std::set<int> fingers;    // on the picture
    bool isOneFinger = true;  // since the first of them came down: two are no tap
};
