#pragma once

#include "platform/engine/base/Color.h"
#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Vector.h"

#include <functional>
#include <limits>
#include <memory>
#include <string>

namespace engine {

class Action;
class ActionManager;
class EventDispatcher;
class Program;
class Scheduler;
class TargetActions;
class UniformValues;

// Everything on screen. A parent holds one reference to each child. What is virtual here is called by the
// layer itself, actions and layout loading included.
class Node : public Ref {
public:
    static constexpr int invalidTag = -1;

    static Node* create();
    Node();
    ~Node() override;
    virtual bool init() { return true; }
    // How many nodes there are, for tests that look for forgotten ones.
    static int getLiveCount();

    // The position is that of the anchor, or of the lower left corner when the anchor is ignored for it.
    virtual void setPosition(Vec2 position);
    void setPosition(float x, float y) { setPosition(Vec2(x, y)); }
    void setPositionX(float x) { setPosition(Vec2(x, getPosition().y)); }
    void setPositionY(float y) { setPosition(Vec2(getPosition().x, y)); }
    virtual Vec2 getPosition() const { return position; }
    float getPositionX() const { return getPosition().x; }
    float getPositionY() const { return getPosition().y; }
    // 0 to 1 of the content size; always the pivot of scale, rotation and skew.
    virtual void setAnchorPoint(Vec2 anchor);
    Vec2 getAnchorPoint() const { return anchor; }
    Vec2 getAnchorPointInPoints() const {
        return {anchor.x * contentSize.width, anchor.y * contentSize.height};
    }
    void ignoreAnchorPointForPosition(bool ignore);
    bool isIgnoreAnchorPointForPosition() const { return anchorIgnored; }
    virtual void setContentSize(const Size& size);
    virtual Size getContentSize() const { return contentSize; }

    virtual void setScale(float scale);
    virtual void setScale(float x, float y);
    virtual void setScaleX(float x);
    virtual void setScaleY(float y);
    float getScale() const { return scaleX; }
    float getScaleX() const { return scaleX; }
    float getScaleY() const { return scaleY; }
    // Degrees, clockwise.
    virtual void setRotation(float degrees);
    float getRotation() const { return rotationX; }
    void setRotationSkewX(float degrees);
    void setRotationSkewY(float degrees);
    float getRotationSkewX() const { return rotationX; }
    float getRotationSkewY() const { return rotationY; }
    void setRotation3D(float x, float y, float z);
    void setSkewX(float degrees);
    void setSkewY(float degrees);
    float getSkewX() const { return skewX; }
    float getSkewY() const { return skewY; }

    // Drawing tests the stored flag, not isVisible().
    virtual void setVisible(bool on) { visible = on; }
    virtual bool isVisible() const { return visible; }
    virtual void setOpacity(std::uint8_t value);
    std::uint8_t getOpacity() const { return opacity; }
    std::uint8_t getDisplayedOpacity() const;
    void setCascadeOpacityEnabled(bool on) { cascadeOpacity = on; }
    bool isCascadeOpacityEnabled() const { return cascadeOpacity; }
    virtual void setColor(const Color3B& value);
    Color3B getColor() const { return color; }
    Color3B getDisplayedColor() const;
    void setCascadeColorEnabled(bool on) { cascadeColor = on; }
    bool isCascadeColorEnabled() const { return cascadeColor; }

    void setTag(int value) { tag = value; }
    int getTag() const { return tag; }
    void setName(const std::string& value) { name = value; }
    const std::string& getName() const { return name; }
    void setUserData(void* data) { userData = data; }
    void* getUserData() const { return userData; }
    void setUserObject(Ref* object) { userObject = object; }
    Ref* getUserObject() const { return userObject; }

    // Children are kept in drawing order: by local z, equal ones by arrival. That is also the search order.
    void setLocalZOrder(int z);
    int getLocalZOrder() const { return localZ; }
    // Sorts among siblings only, before the local z.
    void setGlobalZOrder(float z);
    float getGlobalZOrder() const { return globalZ; }
    void addChild(Node* child);
    void addChild(Node* child, int z);
    virtual void addChild(Node* child, int z, int tag);
    virtual void addChild(Node* child, int z, const std::string& name);
    Node* getParent() const { return parent; }
    Vector<Node*>& getChildren() { return children; }
    const Vector<Node*>& getChildren() const { return children; }
    int getChildrenCount() const { return static_cast<int>(children.size()); }
    Node* getChildByTag(int tag) const;
    Node* getChildByName(const std::string& name) const;
    template <class T>
    T getChildByTag(int tag) const {
        return static_cast<T>(getChildByTag(tag));
    }
    template <class T>
    T getChildByName(const std::string& name) const {
        return static_cast<T>(getChildByName(name));
    }
    void removeFromParent() { removeFromParentAndCleanup(true); }
    virtual void removeFromParentAndCleanup(bool cleanup);
    virtual void removeChild(Node* child, bool cleanup = true);
    void removeChildByTag(int tag, bool cleanup = true);
    void removeChildByName(const std::string& name, bool cleanup = true);
    void removeAllChildren() { removeAllChildrenWithCleanup(true); }
    virtual void removeAllChildrenWithCleanup(bool cleanup);
    // Stops all actions and timers of the whole subtree, for good. Event listeners stay.
    virtual void cleanup();

    // Once per entry into the running scene; the base calls reach the children.
    virtual void onEnter();
    virtual void onEnterTransitionDidFinish();
    virtual void onExit();
    bool isRunning() const { return running; }
    // This node's own actions, timers and listeners, not its children's.
    virtual void pause();
    virtual void resume();
    bool isPaused() const { return pausedByCaller || !running; }

    virtual void visit();
    virtual void draw() {}
    virtual void update(float seconds) {}
    virtual void updateTweenAction(float value, const std::string& key) {}

    // Exact directly after any setter, also outside a scene.
    const Mat4& getNodeToParentTransform() const;
    Mat4 getNodeToWorldTransform() const;
    Mat4 getWorldToNodeTransform() const { return getNodeToWorldTransform().inverse(); }
    Vec2 convertToNodeSpace(Vec2 world) const;
    Vec2 convertToWorldSpace(Vec2 local) const;
    Vec2 convertToNodeSpaceAR(Vec2 world) const {
        return convertToNodeSpace(world) - getAnchorPointInPoints();
    }
    Vec2 convertToWorldSpaceAR(Vec2 local) const {
        return convertToWorldSpace(local + getAnchorPointInPoints());
    }
    // The content rectangle in the parent's space.
    virtual Rect getBoundingBox() const;

    Action* runAction(Action* action);
    void stopAction(Action* action);
    void stopActionByTag(int tag);
    void stopAllActions();
    Action* getActionByTag(int tag) const;
    int getNumberOfRunningActions() const;

    // Timers with this node as target, waiting while it is outside the running scene.
    void scheduleUpdate() { scheduleUpdateWithPriority(0); }
    void scheduleUpdateWithPriority(int priority);
    void unscheduleUpdate();
    void schedule(std::function<void(float)> callback, const std::string& key);
    void schedule(std::function<void(float)> callback, float interval, const std::string& key);
    void schedule(std::function<void(float)> callback, float interval, unsigned repeat, float delay,
                  const std::string& key);
    void scheduleOnce(std::function<void(float)> callback, float delay, const std::string& key);
    template <class T>
    void schedule(void (T::*member)(float), float interval = 0,
                  unsigned repeat = std::numeric_limits<unsigned>::max(), float delay = 0);
    template <class T>
    void scheduleOnce(void (T::*member)(float), float delay) {
        schedule(member, 0, 0, delay);
    }
    template <class T>
    void unschedule(void (T::*member)(float));
    template <class T>
    bool isScheduled(void (T::*member)(float)) const;
    void unschedule(const std::string& key);
    bool isScheduled(const std::string& key) const;
    void unscheduleAllCallbacks();

    Scheduler* getScheduler() const;
    EventDispatcher* getEventDispatcher() const;
    ActionManager* getActionManager() const;

    // The program this node is drawn with, null for the default one. Uniforms belong to the node.
    void setProgram(Program* value);
    Program* getProgram() const;
    void setUniform(const std::string& name, float value);
    void setUniform(const std::string& name, Vec2 value);
    const UniformValues* getUniforms() const { return uniforms.get(); }

protected:
    void transformChanged() { transformDirty = true; }
    // False when the whole subtree can't be seen: drawing stops there.
    bool isStoredVisible() const { return visible; }

private:
    friend class ActionManager;

    void detach(Node* child, bool cleanup);
    void reorder(Node* child);
    static bool isDrawnBefore(const Node* a, const Node* b);
    bool isBehindParent() const { return globalZ < 0 || (globalZ == 0 && localZ < 0); }
    void enter();
    void finishEntering();
    void leave();
    void suspend();
    void wake();

    Vec2 position, anchor;
    Size contentSize;
    float scaleX = 1, scaleY = 1, rotationX = 0, rotationY = 0, skewX = 0, skewY = 0, tiltX = 0, tiltY = 0;
    mutable Mat4 transform;
    mutable bool transformDirty = true;
    bool anchorIgnored = false, visible = true, running = false, transitionFinished = false;
    // What the parent has told this node since it was added, so that each hook runs once per entry.
    bool entered = false, finishTold = false;
    bool entering = false;      // its children are being entered
    bool knownToScene = false;  // has been in the running scene at least once
    bool pausedByCaller = false, cascadeOpacity = false, cascadeColor = false;
    std::uint8_t opacity = 255;
    Color3B color = Color3B::white;
    int localZ = 0, tag = invalidTag;
    float globalZ = 0;
    std::string name;
    void* userData = nullptr;
    RefPtr<Ref> userObject;
    Node* parent = nullptr;
    Vector<Node*> children;
    unsigned childrenVersion = 0;             // counts changes to the list, for loops that call hooks
    TargetActions* runningActions = nullptr;  // the action manager's entry, null without actions
    RefPtr<Program> program;
    std::unique_ptr<UniformValues> uniforms;
};

}  // namespace engine

#include "platform/engine/node/NodeTimers.h"
