#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Scene.h"

#include <functional>
#include <memory>

namespace engine {
class Action;
}

namespace Quorvane {

// Keeps the game's screens: a stack of layers, a stack of overlays above the current layer, and floating
// nodes that stay through every change. One change runs at a time: the top screen moves out and may refuse to
// go, the next one moves in. Touches are blocked meanwhile, and what is asked for then is dropped with its
// callback: right for taps. What the game itself wants to show waits in `whenStill`. A change ends without a
// callback when the scene leaves the stage.
class HierarchicalScene : public Scene {
public:
    class Delegate;
    class OverlayBackground;
    using Callback = std::function<void()>;

    HierarchicalScene();
    ~HierarchicalScene() override;
    bool init() override;
    void onExit() override;
    void cleanup() override;

    // The newest one, null once that is gone.
    static HierarchicalScene* currentScene();

    void setBackground(Node* node);
    void addFloater(Node* node, int z);
    void removeFloater(Node* node);
    const Vector<Node*>& getFloaters() const { return floaters; }

    Node* getCurrentLayer() const { return layers.current; }
    Node* getCurrentOverlay() const { return overlays.current; }
    // What lies below the current one, or null.
    Node* getPreviousLayer() const { return layers.previous(); }
    Node* getPreviousOverlay() const { return overlays.previous(); }

    // False when nothing comes of it: another change runs, or there is nothing to show. The callback, which
    // may be empty, runs when everything is over. The last layer can't be popped.
    bool pushLayer(Node* node, bool animated, const Callback& callback);
    bool popLayer(bool animated, const Callback& callback);
    bool replaceLayer(Node* node, bool animated, bool clearStack, const Callback& callback);
    bool pushOverlay(Node* node, bool animated, const Callback& callback);
    bool popOverlay(bool animated, const Callback& callback);
    bool replaceOverlay(Node* node, bool animated, bool clearStack, const Callback& callback);

    bool isChanging() const { return change != nullptr; }
    // Calls the function in a later frame, as soon as the screen is on the stage and no change runs; never
    // when the screen goes before that. Several come one after another: the first may open something over the
    // screen.
    static void whenStill(Node* screen, std::function<void()> function);

protected:
    // The steps of a change, in this order. Derived scenes add their own work to them.
    virtual void removeLayer();
    virtual void onExitEnd();
    virtual void onRemoveCallback(bool cancelled);
    virtual void addLayer();
    virtual void onEnterEnd();
    // Used for screens that are no delegates.
    virtual void transitEnter(Node* from, Node* to, engine::Action* done);
    virtual void transitExit(Node* from, Node* to, engine::Action* done);
    virtual void onOverlayBegin() {}                  // the first overlay comes
    virtual void screenGone(Node* screen) {}          // from a stack, for good
    virtual void onOverlayEnd(bool byLayerChange) {}  // none is left

    // During a change; both may be null.
    Node* getOutgoingNode() const;
    Node* getIncomingNode() const;

private:
    struct Stack {
        Vector<Node*> nodes;
        Node* current = nullptr;  // on display

        Node* top() const { return nodes.empty() ? nullptr : nodes.back(); }
        Node* previous() const { return nodes.size() < 2 ? nullptr : nodes.at(nodes.size() - 2); }
    };
    struct Change;
    class Step;

    bool begin(Change change, bool animated, const Callback& callback);
    Stack& changingStack();
    engine::Action* makeStep(void (HierarchicalScene::*next)());
    void askToLeave(Node* screen);
    void dismissOverlays();
    void removeOverlayBackground();
    void block();
    void unblock();
    void abandonChange();

    Stack layers, overlays;
    Vector<Node*> floaters;
    Node* background = nullptr;
    OverlayBackground* overlayBackground = nullptr;
    std::shared_ptr<Change> change;  // null while nothing changes
    bool overlaysLeave = false;      // a layer change sends them away in the next frame
    bool blocking = false;
};

// What a screen may implement beside being a node, to take part in the changes of its scene.
class HierarchicalScene::Delegate {
public:
    virtual ~Delegate() = default;

    // On display, its entrance over; `returned`: it had been there before.
    virtual void nodeActivated(bool returned) {}
    // About to leave the stage; `pushedOver`: it will be back.
    virtual void nodeDeactivated(bool pushedOver) {}
    // Animate the coming or the leaving screen, then run `done`. Either node may be null.
    virtual void transitEnter(Node* from, Node* to, engine::Action* done);
    virtual void transitExit(Node* from, Node* to, engine::Action* done);
    // Before it leaves for good. Runs one of the two actions, now or later.
    virtual void removeFromStack(Node* removed, Node* next, engine::Action* proceed, engine::Action* cancel);
    // The back key: may it leave this screen, and has the screen dealt with it itself?
    virtual bool canBack() { return true; }
    virtual bool overrideBack() { return false; }
};

}  // namespace Quorvane
