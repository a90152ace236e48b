#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {

class Node;
class TimedAction;

struct Keyframe {
    float time = 0;
    Value value;  // a list: a callback's begins with its name; a sound's is file, pitch, pan, gain
};

struct Channel {
    std::vector<Keyframe> keys;  // in time order
};

struct Timeline : Ref {
    std::string name;
    int id = 0;
    float duration = 0;
    int nextId = -1;  // -1: none
    Channel callbacks, sounds;
};

struct AnimationDelegate {
    virtual ~AnimationDelegate() = default;
    virtual void timelineCompleted(const char* name) = 0;
};

// Plays the timelines of one layout on its nodes. It holds the nodes it animates, except the root.
class AnimationManager : public Ref {
public:
    AnimationManager();
    ~AnimationManager() override;

    const Vector<Timeline*>& timelines() const;  // file order; ids 1, 2, 3 …
    int autoPlayId() const;                      // -1: none
    // Sets every animated property at once, inside the call. Unknown: nothing.
    void run(const char* name, float tween = 0);
    void run(int id, float tween = 0);
    Timeline* running() const;  // null while none runs
    std::string lastCompletedName() const;

    void setDelegate(AnimationDelegate* delegate);
    AnimationDelegate* getDelegate() const;
    void setRootNode(Node* root);  // null stops everything and clears the delegate
    Node* getRootNode() const;
    void setContainerSize(Size size);
    Size getContainerSize() const;
    void setOwner(Ref* owner);

protected:
    // The action that plays a timeline's sound keys, or null.
    virtual TimedAction* soundAction(const Channel& sounds);

private:
    friend class LayoutReader;

    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
