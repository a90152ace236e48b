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

struct AnimationTrack;
struct LayoutSelectorResolver;
struct LayoutTimelines;
class Node;
class SpriteFrame;
class TimedAction;
class TimelineClock;
class TimelineSound;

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
//
// A timeline is made of ordinary actions on those nodes, so it follows the time scale, waits while the layout
// is outside the running scene, and ends silently when the root's actions are stopped.
class AnimationManager : public Ref {
public:
    AnimationManager();
    ~AnimationManager() override;

    const Vector<Timeline*>& timelines() const;  // file order; ids 1, 2, 3 …
    int autoPlayId() const;                      // -1: none
    // Sets every animated property at once, inside the call. Unknown: nothing. Only a tween of 0 is used.
    void run(const char* name, float tween = 0);
    void run(int id, float tween = 0);
    Timeline* running() const;  // null while none runs
    std::string lastCompletedName() const;

    void setDelegate(AnimationDelegate* delegate);
    AnimationDelegate* getDelegate() const;
    void setRootNode(Node* root);  // null stops everything, clears the delegate and lets the nodes go
    Node* getRootNode() const;
    void setContainerSize(Size size);
    Size getContainerSize() const;
    void setOwner(Ref* owner);

protected:
    // The action that plays a timeline's sound keys, or null.
    virtual TimedAction* soundAction(const Channel& sounds);
    // One key of it.
    virtual TimelineSound* makeSound(const std::string& file, float pitch, float pan, float gain);

private:
    friend class LayoutReader;
    friend class TimelineClock;

    // While reading: the timelines first, then each node that they animate, when it has its properties.
    void load(std::shared_ptr<const LayoutTimelines> source, Node* root, LayoutSelectorResolver* resolver);
    void setAnimatedNode(int index, Node* node);
    // An inline layout leaves its sounds to the file's manager.
    void useSoundsOf(AnimationManager* file);
    const std::vector<AnimationTrack>& tracks() const;
    std::vector<std::vector<RefPtr<SpriteFrame>>>& trackFrames();

    // What a timeline leaves to its follow-up, so that loops keep their pace.
    struct TimeLeft {
        float spare = 0, frame = 0;
    };
    void start(Timeline* timeline, const TimeLeft& timeLeft);
    void stop();
    void moveNodes(float seconds);
    void raiseEvent(const Timeline& timeline, std::size_t key);
    void complete(const TimeLeft& timeLeft);

    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
