// Dialogs, and a scene that stacks its screens.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/runtime/Director.h"

using Quorvane::DialogLayerBase;
using Quorvane::HierarchicalScene;

namespace {

// ---- Dialogs ----

struct Question : DialogLayerBase {
    void dialogWillShow() override {
        shownColor = engine::Color4B(0, 0, 0, 150);
        DialogLayerBase::dialogWillShow();
        Node* plate = gallery::makePlate("", Size(500, 320), 3);
        content->addChild(plate);
        content->addChild(gallery::makeText("Leave the island?", 36, Vec2(0, 60)));
        content->addChild(gallery::makeButton("Yes", Vec2(-110, -80), [this] { answer(Yes); }));
        content->addChild(gallery::makeButton("No", Vec2(110, -80), [this] { answer(No); }));
    }
    void answer(ButtonID button) {
        report(button);
        close();
    }
};

struct DialogPage : Node {
    GalleryPage::Say say;

    bool init(const GalleryPage::Say& reported) {
        say = reported;
        addChild(gallery::makeButton("Ask", Vec2(320, 600), [this] {
            engine::make<Question>(this, static_cast<DialogLayerBase::Selector>(&DialogPage::answered))
                ->show();
        }));
        return true;
    }
    void answered(DialogLayerBase*, DialogLayerBase::ButtonID button) {
        say(button == DialogLayerBase::Yes ? "Yes" : button == DialogLayerBase::No ? "No" : "No answer");
    }
};

GalleryPage dialogs("Dialogs", [](const GalleryPage::Say& say) { return engine::make<DialogPage>(say); });

// ---- Screens ----

void act(const std::function<void(HierarchicalScene*)>& change) {
    if (HierarchicalScene* scene = HierarchicalScene::currentScene()) change(scene);
}

// A screen that offers every change there is.
Node* makeScreen(int number) {
    Node* screen = engine::Layer::create();
    Node* plate = gallery::makePlate("Screen " + std::to_string(number), Size(560, 900),
                                     static_cast<std::size_t>(number));
    plate->setPosition(320, 568);
    screen->addChild(plate);
    const struct {
        const char* text;
        std::function<void(HierarchicalScene*)> change;
    } changes[] = {
        {"Push", [=](auto* scene) { scene->pushLayer(makeScreen(number + 1), true, nullptr); }},
        {"Pop", [](auto* scene) { scene->popLayer(true, nullptr); }},
        {"Replace", [=](auto* scene) { scene->replaceLayer(makeScreen(number + 1), true, true, nullptr); }},
        {"Overlay",
         [](auto* scene) {
             Node* note = engine::Layer::create();
             Node* paper = gallery::makePlate("Above the screen", Size(420, 300), 4);
             paper->setPosition(320, 568);
             note->addChild(paper);
             note->addChild(gallery::makeButton("Away", Vec2(320, 470), [] {
                 act([](HierarchicalScene* below) { below->popOverlay(true, nullptr); });
             }));
             scene->pushOverlay(note, true, nullptr);
         }},
        {"Gallery",
         [](auto*) {
             engine::Director::getInstance()->replaceScene(ShowcaseScene::find("gallery")->make());
         }},
    };
    float y = 480;
    for (const auto& each : changes) {
        screen->addChild(
            gallery::makeButton(each.text, Vec2(320, y), [change = each.change] { act(change); }));
        y -= 72;
    }
    return screen;
}

Scene* makeScreens() {
    auto* scene = engine::make<HierarchicalScene>();
    scene->pushLayer(makeScreen(1), false, nullptr);
    return scene;
}

ShowcaseScene screens("screens", "Screens that are pushed, popped, replaced and laid over", makeScreens);
GalleryPage page("Screens", [](const GalleryPage::Say&) {
    Node* made = Node::create();
    made->addChild(gallery::makeButton("Open", Vec2(320, 600),
                                       [] { engine::Director::getInstance()->replaceScene(makeScreens()); }));
    return made;
});

}  // namespace
