/*
 * Checks how dialogs and loading layers get onto the screen and off it again. A dialog goes
 * straight into a plain scene, through the scene's own list if that scene is a ModalHost, or into
 * a given parent node. Loading layers share static state that lets one show at a time, and they
 * block touches meanwhile. Small subclasses record the calls, and removal is mostly checked after
 * a frame has been stepped.
 */
#include "libs/Quorvane/View/Dialog/DialogLayerBase.h"
#include "libs/Quorvane/View/Dialog/ModalHost.h"
#include "libs/Quorvane/View/LoadingLayerBase.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "tests/support/AppBox.h"

#include <gmock/gmock.h>

using engine::Director;
using Quorvane::DialogLayerBase;
using Quorvane::LoadingLayerBase;
using testing::ElementsAre;

namespace {

// Counts the hooks and passes them on to the base class, so the dialog still behaves as usual.
struct Dialog : DialogLayerBase {
    int shown = 0, placed = 0;
    void dialogWillShow() override {
        ++shown;
        DialogLayerBase::dialogWillShow();
    }
    void setPortraitLayout() override {
        ++placed;
        DialogLayerBase::setPortraitLayout();
    }
    Vec2 middle() const { return content->getPosition(); }
};

Dialog* makeDialog() {
    return engine::make<Dialog>(nullptr, nullptr);
}

// Keeps the name of the layout chosen last and places nothing.
struct Loading : LoadingLayerBase {
    std::string layout;
    void setPortraitLayout() override { layout = "portrait"; }
    void setLandscapeLayout() override { layout = "landscape"; }
};

}  // namespace

TEST(DialogLayerBaseTest, ShowsOnAPlainScene) {
    AppBox app;
    Scene* scene = app.scene();
    int notices = 0;
    auto* listener = engine::CustomEventListener::create("NOTICE_SHOW_DIALOG", [&](auto*) { ++notices; });
    scene->getEventDispatcher()->addListener(listener, 1);
    Dialog* dialog = makeDialog();
    dialog->show();
    EXPECT_EQ(notices, 1);
    EXPECT_EQ(dialog->getLocalZOrder(), 99999999);
    EXPECT_EQ(dialog->getTag(), 99999999);
    EXPECT_EQ(dialog->middle(), Vec2(320, 568));
    EXPECT_EQ(dialog->getOpacity(), 40);

    // Taken off and put back, it is placed again, and doesn't gather listeners.
    RefPtr<Dialog> alive = dialog;
    // The reference above keeps the dialog alive while it has no parent.
    for (int i = 0; i < 2; ++i) {
        scene->removeChild(dialog, false);
        scene->addChild(dialog);
    }
    // Coming back into the scene isn't a new showing, so the hook has run just once.
    EXPECT_EQ(dialog->shown, 1);
    // From here on only the event counts. If each of the three entries had added a listener, one
    // change of orientation would place the dialog three times.
    dialog->placed = 0;
    scene->getEventDispatcher()->dispatchCustomEvent("NOTICE_ORIENTATION_CHANGED");
    EXPECT_EQ(dialog->placed, 1);

    // The back key closes the dialog, and after a frame it has left the scene.
    dialog->onKeyReleased(engine::KeyCode::back, nullptr);
    app.step();
    EXPECT_EQ(dialog->getParent(), nullptr);
}

TEST(DialogLayerBaseTest, GoesThroughTheScenesListOfDialogs) {
    struct Host : Scene, Quorvane::ModalHost {
        std::vector<std::string> calls;
        void showModal(engine::Layer* layer) override {
            calls.push_back("show");
            addChild(layer);
        }
        void showModal(engine::Layer* layer, Node*) override {
            calls.push_back("show for owner");
            addChild(layer);
        }
        // Records the call but removes nothing, so the dialog stays a child of the host.
        void closeModal(engine::Layer* layer) override { calls.push_back("close"); }
    };
    AppBox app;
    Host* host = engine::make<Host>();
    Director::getInstance()->runWithScene(host);
    app.step();
    Dialog *free = makeDialog(), *owned = makeDialog(), *inside = makeDialog();
    Node* screen = Node::create();
    host->addChild(screen);
    // The three ways to show: free goes through the host, owned does too and names its owner, and
    // inside is added to screen without asking the host.
    free->show();
    owned->show(nullptr, screen);
    inside->show(screen);
    free->close();
    inside->close();
    // There is one "close" for two closed dialogs, since inside was never in the host's list and
    // leaves its parent by itself.
    EXPECT_THAT(host->calls, ElementsAre("show", "show for owner", "close"));
    app.step();
    EXPECT_EQ(screen->getChildrenCount(), 0);
}

TEST(LoadingLayerTest, OneShowsAtATime) {
    AppBox app;
    Scene* scene = app.scene();
    Loading *first = engine::make<Loading>(), *second = engine::make<Loading>();
    first->show();
    // The first layer is still up, so this one is turned away and never gets a parent.
    second->show();
    EXPECT_TRUE(LoadingLayerBase::isShowing());
    EXPECT_EQ(first->layout, "portrait");
    EXPECT_EQ(second->getParent(), nullptr);
    LoadingLayerBase::hideLoading();
    EXPECT_EQ(scene->getChildrenCount(), 0);

    // While suspended, a call of show has no effect. Resuming is needed before the next layer can
    // appear.
    LoadingLayerBase::suspendShowLoading();
    engine::make<Loading>()->show();
    EXPECT_FALSE(LoadingLayerBase::isShowing());
    LoadingLayerBase::resumeShowLoading();

    // It goes with its scene.
    engine::make<Loading>()->show();
    // Nobody calls hideLoading here. The shared state has to be cleared as the old scene goes, or
    // the last layer below would be refused.
    Director::getInstance()->replaceScene(Scene::create());
    app.step();
    EXPECT_FALSE(LoadingLayerBase::isShowing());
    engine::make<Loading>()->show();
    EXPECT_TRUE(LoadingLayerBase::isShowing());
}

TEST(LoadingLayerTest, BlocksTouches) {
    AppBox app;
    int touches = 0;
    auto listen = [&](int priority) {
        auto* listener = engine::TouchListener::create();
        listener->onTouchBegan = [&](Touch*, Event*) { return ++touches > 0; };
        app.scene()->getEventDispatcher()->addListener(listener, priority);
    };
    // Lower priorities are asked first, and even this early listener must get nothing while
    // loading.
    listen(-9999);
    engine::make<Loading>()->show();
    app.tap(Vec2(10, 10));
    EXPECT_EQ(touches, 0);
    // One step ahead of the interceptor a listener is still reached. The count of 1 comes from
    // this listener alone, as the other stays blocked.
    listen(TouchInterceptor::getPriority() - 1);
    app.tap(Vec2(10, 10));
    EXPECT_EQ(touches, 1);
}
