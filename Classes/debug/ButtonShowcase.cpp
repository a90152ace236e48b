// Everything that a layout file can do with buttons, and its effect nodes, on one screen.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UISpriteButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UISpriteButton;

namespace {

// One object listens to all the buttons and tells them apart by name. Touches come through the
// overrides below, the layout's own events through a separate delegate, and both end up as text in
// the label "said".
class ButtonScreen : public Quorvane::ViewBase, private Drelm::Framework::UI::IUIInputDelegate {
public:
    std::string getViewId() const override { return "ButtonScreen"; }

    bool init() override {
        layout = CCBManager::getInstance()->readFile<UILayer>("debug/Buttons.ccbi");
        // A layout that couldn't be read makes init fail, so the other methods use it without a
        // check.
        if (!Layer::init() || !layout) return false;
        addChild(layout);
        for (const char* name :
             {"btn_blue", "btn_disabled", "btn_minus", "btn_plus", "btn_turned", "btn_core", "btn_hero"})
            layout->AddInputDelegate(name, this);
        // This button is registered like the others, so the label would show it if a touch got
        // through all the same.
        layout->GetUIComponent<UIInputComponent>("btn_disabled")->SetEnabled(false);
        // Holding is turned on for these two, whose reports arrive in OnPressed.
        for (const char* name : {"btn_minus", "btn_plus"})
            layout->GetUIComponent<UISpriteButton>(name)->setPressedRepeatedly(true);
        layout->AddDelegate([this](Node*, const std::string& event) { say(event); });
        return true;
    }

private:
    void OnTouchBegan(Touch*, Node* button) override { say(button, "began"); }
    void OnTouchExsit(Touch*, Node* button) override { say(button, "left"); }
    void OnTouchCancelled(Touch*, Node* button) override { say(button, "cancelled"); }
    void OnSwiped(Touch*, Node* button) override { say(button, "swiped"); }
    // Every tap is told and counted, but only "btn_hero" goes on to the timeline and the
    // particles.
    void OnTouchEnded(Touch*, Node* button) override {
        say(button, "tapped");
        countOn(button);
        if (UIInputComponent::nameOf(button) != "btn_hero") return;
        layout->playTimeline("flash");
        auto* sparkle = layout->GetUIComponent<CCParticleSystemQuadForCCB>("sparkle");
        sparkle->restartWithFile("debug/sparkle.plist");
        sparkle->setPosition(button->getPosition());  // a new list begins at the emitter's origin
    }
    // Each report of a hold counts like a tap: three reports from "btn_plus" add 3.
    void OnPressed(Touch*, Node* button, int times) override {
        say(button, "held, " + std::to_string(times));
        countOn(button);
    }

    // Adds 1, takes 1 away or, for any other button, leaves the count as it is. The label is
    // written in each case, and the count may fall below zero.
    void countOn(Node* button) {
        const std::string name = UIInputComponent::nameOf(button);
        count += name == "btn_plus" ? 1 : name == "btn_minus" ? -1 : 0;
        layout->GetUIComponent<engine::Label>("count")->setString(std::to_string(count));
    }
    // Puts the button's name in front, as in "btn_plus: tapped", and passes the text to the other
    // overload.
    void say(Node* button, const std::string& what) { say(UIInputComponent::nameOf(button) + ": " + what); }
    void say(const std::string& text) { layout->GetUIComponent<engine::Label>("said")->setString(text); }

    UILayer* layout = nullptr;
    int count = 0;
};

Scene* makeScene() {
    Scene* scene = engine::Scene::create();
    scene->addChild(engine::make<ButtonScreen>());
    return scene;
}

// The same screen is offered twice, as a page of the gallery and below as a scene of its own. Each
// opening makes a new one, so the count starts at 0.
GalleryPage page("Buttons", [](const GalleryPage::Say&) { return engine::make<ButtonScreen>(); });
ShowcaseScene buttons("buttons", "Buttons of layout files: tap, hold, swipe", makeScene);

}  // namespace
