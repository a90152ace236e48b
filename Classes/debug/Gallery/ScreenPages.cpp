// A scene that stacks its screens.
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/ShowcaseScene.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/runtime/Director.h"

using Quorvane::HierarchicalScene;

namespace {

// The scene is looked up when a button is tapped, not when it is made. If there is no current
// HierarchicalScene, the tap does nothing.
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
    // makeScreen is named inside the functions but runs only on a tap, so building one screen
    // doesn't build the next without end. Screen 1 offers screen 2, whether pushed or put in its
    // place.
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
             // The overlay brings its own way out, and goes through act as the screens do, so it
             // holds no pointer to the scene.
             note->addChild(gallery::makeButton("Away", Vec2(320, 470), [] {
                 act([](HierarchicalScene* below) { below->popOverlay(true, nullptr); });
             }));
             scene->pushOverlay(note, true, nullptr);
         }},
        {"Gallery",
         [](auto*) {
             // The scene is found by its registered name, so this must match the name the gallery
             // goes by.
             engine::Director::getInstance()->replaceScene(ShowcaseScene::find("gallery")->make());
         }},
    };
    float y = 480;
    for (const auto& each : changes) {
        // The function is copied out of the table, which is gone once makeScreen returns, while
        // the button stays.
        screen->addChild(
            gallery::makeButton(each.text, Vec2(320, y), [change = each.change] { act(change); }));
        y -= 72;
    }
    return screen;
}

Scene* makeScreens() {
    auto* scene = engine::make<HierarchicalScene>();
    // Pushed straight onto the new scene, because act would reach for the current one instead.
    scene->pushLayer(makeScreen(1), false, nullptr);
    return scene;
}

ShowcaseScene screens("screens", "Screens that are pushed, popped, replaced and laid over", makeScreens);
GalleryPage page("Screens", [](const GalleryPage::Say&) {
    Node* made = Node::create();
    // Opening replaces the gallery's scene, so the way back is the "Gallery" button on each
    // screen.
    made->addChild(gallery::makeButton("Open", Vec2(320, 600),
                                       [] { engine::Director::getInstance()->replaceScene(makeScreens()); }));
    return made;
});

}  // namespace
