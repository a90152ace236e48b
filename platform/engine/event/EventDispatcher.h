#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class CustomEvent;
class Event;
class Listener;
class Node;
class Touch;
class TouchListener;
enum class KeyCode : int;

// Serves touches, keys and custom events: fixed priorities below 0, then the listeners of nodes from the
// topmost down, then fixed priorities above 0. Equal ones in the order of registration. Main thread only.
class EventDispatcher {
public:
    EventDispatcher();
    ~EventDispatcher();

    // A registered listener moves to its new place and keeps its claims.
    void addListener(Listener* listener, Node* owner);
    void addListener(Listener* listener, int fixedPriority);  // not 0
    // A second listener of a control that has one of its own. It takes part while the control is in the
    // running scene, and a touch that both take is served once. It isn't among those that
    // `removeListenersFor` removes.
    void addListener(Listener* listener, int fixedPriority, Node* control);
    // Touches for this node and all in it come at this fixed priority, below 0, or at their own if that is
    // lower; 0: as before.
    void setPriority(Node* root, int priority);
    // From now on this node and all in it get touches before what was put on top earlier, whatever priority
    // anything there has.
    void putOnTop(Node* root);
    void removeListener(Listener* listener);  // null or unknown: nothing
    void removeListenersFor(Node* node);      // all kinds; not its children's
    void removeTouchListenersFor(Node* node);

    // Disabled, nothing is delivered and nothing is kept for later.
    void setEnabled(bool on);
    bool isEnabled() const;

    void dispatch(CustomEvent& event);
    void dispatchCustomEvent(const std::string& name, void* userData = nullptr);

    // Called by the input queue. Nodes that leave the tree while an event is served live until it is over:
    // their own handlers may still be running.
    void serve(const std::function<void()>& event);
    void touchBegan(Touch* touch);
    void touchMoved(Touch* touch);
    void touchEnded(Touch* touch);
    void touchCancelled(Touch* touch);
    void key(KeyCode code, bool pressed);

    // Who took the touches that are down, first served first, even if a handler has gone since: the
    // listeners' nodes, null for a listener without one. Nothing while no touch is down.
    std::optional<std::vector<Node*>> getTouchTakers() const;

    // Called by the node tree: leaving its parent or the scene, or pausing, drops a node's claims,
    // destruction its listeners.
    void nodeSuspended(Node* node);
    void nodeDestroyed(Node* node);

private:
    using TouchCallback = std::function<void(Touch*, Event*)>;
    void serveClaims(Touch* touch, TouchCallback TouchListener::*callback, bool last);

    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
