/*
 * Plays a layout's timelines on its nodes. load takes the timelines and makes room for nodes and
 * base values, setAnimatedNode fills these in, and run starts a timeline: first values at once,
 * then players for the tracks that move, the sounds, and a clock on the root. The clock raises the
 * events, and at the end complete starts the following timeline and tells the delegate. They share
 * State, where the noted clock decides whose steps still count.
 */
#include "platform/engine/layout/AnimationManager.h"

#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/TextObject.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/LayoutDocument.h"
#include "platform/engine/layout/LayoutHooks.h"
#include "platform/engine/layout/TimelineActions.h"
#include "platform/engine/layout/TrackPlayer.h"
#include "platform/engine/node/Node.h"

namespace engine {

namespace {

SpriteFrame* frameOf(Node& node) {
    if (auto sprite = dynamic_cast<Sprite*>(&node)) return sprite->getSpriteFrame();
    if (auto slice = dynamic_cast<NineSlice*>(&node)) return slice->getSpriteFrame();
    return nullptr;
}

}  // namespace

struct AnimationManager::State {
    std::shared_ptr<const LayoutTimelines> source = std::make_shared<LayoutTimelines>();
    std::vector<std::vector<CallHandler>> handlers;  // by timeline and callback key
    std::vector<RefPtr<Node>> nodes;                 // the first stays empty: the root isn't held
    std::vector<AnimatedValue> bases;                // by track, where the file has none
    std::vector<RefPtr<SpriteFrame>> baseFrames;
    std::shared_ptr<TrackFrames> frames = std::make_shared<TrackFrames>();

    Node* root = nullptr;
    AnimationDelegate* delegate = nullptr;
    Ref* owner = nullptr;
    Size containerSize;

    Timeline* running = nullptr;
    TimelineClock* clock = nullptr;  // owned by the action system; it says when it goes
    RefPtr<Action> sound;
    std::vector<std::pair<RefPtr<TrackPlayer>, int>> players;  // with the number of their node
    std::string lastCompleted;

    std::shared_ptr<AnimationManager*> self;  // for the inline layouts' managers
    std::shared_ptr<AnimationManager*> soundSource;
    RefPtr<AnimationManager> soundSourceHeld;

    // The caller checks for null: the root may be gone, and a number may have no node set.
    Node* node(int number) const {
        return number == 0 ? root : nodes[static_cast<std::size_t>(number)].get();
    }
    Size parentSize(int number) const {
        // The root of a file is measured against the container size, the root of an inline layout
        // against its real parent.
        Node* parent = number == 0 && !soundSource ? nullptr : node(number)->getParent();
        return parent ? parent->getContentSize() : containerSize;
    }
};

// Runs on the root while a timeline plays: raises its events and its end. It keeps the manager alive, which
// may have no other holder.
class TimelineClock : public TimedAction {
public:
    TimelineClock(AnimationManager* manager, Timeline* timeline, const AnimationManager::TimeLeft& timeLeft)
        : manager(manager), timeline(timeline), firstStep(timeLeft.frame) {
        // Starts at the time left over from the timeline before. If that one ended 0.04 s late in
        // a frame of 0.1 s, this clock begins at 0.04 and its first step brings it to 0.14.
        initWithDuration(timeline->duration);
        elapsed = timeLeft.spare;
    }
    // Covers a clock that is dropped without being stopped: the manager must not keep a pointer to
    // it.
    ~TimelineClock() override { leave(); }

    bool isStopped() const { return isHalted(); }
    Action* clone() const override { return nullptr; }  // a layout has one clock
    bool isDone() const override { return done; }
    void startWithTarget(Node* node) override { Action::startWithTarget(node); }  // keeps the time
    void update(float) override {}
    void stop() override {
        leave();
        TimedAction::stop();
    }

    void step(float seconds) override {
        seconds += std::exchange(firstStep, 0.0f);  // the action system counts no time for it
        elapsed += seconds;
        const std::vector<Keyframe>& keys = timeline->callbacks.keys;
        bool ends = elapsed >= duration - tolerance;
        if (!ends && !isDue(keys)) return;

        // A handler may drop the last reference to any of these.
        RefPtr<AnimationManager> heldManager = manager;
        RefPtr<Node> heldRoot = target;
        RefPtr<Ref> heldDelegate = dynamic_cast<Ref*>(manager->getDelegate());
        // Brings the nodes to the clock's time before the handlers run, so these don't see
        // positions from the frame before.
        heldManager->moveNodes(elapsed);
        while (isCurrent() && isDue(keys)) {
            // The key is counted before its handler runs, so it isn't raised twice. The loop asks
            // again after each handler, which may have stopped this timeline or started another.
            heldManager->raiseEvent(*timeline, nextKey++);
            if (heldRoot->isPaused()) return;  // what is left waits with the layout
        }
        if (!ends || !isCurrent()) return;
        // Set before complete, which may start the next timeline and call the delegate from inside
        // this step.
        done = true;
        heldManager->complete({elapsed - duration, seconds});
    }

private:
    bool isDue(const std::vector<Keyframe>& keys) const {
        // Time is capped at the end: with a duration of 1, a long frame that reaches 1.3 doesn't
        // raise a key at 1.2.
        return nextKey < keys.size() && keys[nextKey].time <= std::min(elapsed, duration) + tolerance;
    }
    // Halted is asked first, because a stopped clock has let go of its manager.
    bool isCurrent() const { return !isHalted() && manager->state->clock == this; }
    void leave() {
        // After a newer clock has taken over, its entries must stay as they are.
        if (manager && manager->state->clock == this) {
            manager->state->clock = nullptr;
            manager->state->running = nullptr;
        }
        manager = nullptr;  // last: it may be gone now
    }

    RefPtr<AnimationManager> manager;
    RefPtr<Timeline> timeline;
    float firstStep = 0;
    std::size_t nextKey = 0;
    bool done = false;
};

AnimationManager::AnimationManager() : state(std::make_unique<State>()) {}

AnimationManager::~AnimationManager() {
    // Inline layouts' managers share this pointer and find null in it from now on.
    if (state->self) *state->self = nullptr;
    state->root = nullptr;  // it may have gone before; then its actions went with it
    stop();
}

const Vector<Timeline*>& AnimationManager::timelines() const {
    return state->source->timelines;
}
int AnimationManager::autoPlayId() const {
    return state->source->autoPlayId;
}
Timeline* AnimationManager::running() const {
    // A halted clock that is still noted here doesn't count as playing.
    return state->clock && !state->clock->isStopped() ? state->running : nullptr;
}
std::string AnimationManager::lastCompletedName() const {
    return state->lastCompleted;
}
void AnimationManager::setDelegate(AnimationDelegate* delegate) {
    state->delegate = delegate;
}
AnimationDelegate* AnimationManager::getDelegate() const {
    return state->delegate;
}
Node* AnimationManager::getRootNode() const {
    return state->root;
}
void AnimationManager::setContainerSize(Size size) {
    state->containerSize = size;
}
Size AnimationManager::getContainerSize() const {
    return state->containerSize;
}
void AnimationManager::setOwner(Ref* owner) {
    state->owner = owner;
}

void AnimationManager::setRootNode(Node* root) {
    if (!root) {
        // The clock and the nodes may hold the last references to this manager. This one is
        // released last, after the list of nodes below.
        RefPtr<AnimationManager> held = this;
        stop();
        state->delegate = nullptr;
        state->root = nullptr;
        // A child layout's manager may hold this one, and this one the child.
        std::vector<RefPtr<Node>> nodes(state->nodes.size());
        // Leaves a list of the same length with empty places, so node numbers stay valid as
        // indexes.
        nodes.swap(state->nodes);
        return;
    }
    state->root = root;
}

void AnimationManager::run(const char* name, float tween) {
    // The first timeline of that name is played; a null or unknown name leaves the current one
    // running.
    for (Timeline* timeline : timelines()) {
        if (name && timeline->name == name) return run(timeline->id, tween);
    }
}

void AnimationManager::run(int id, float) {
    // Ids count from 1: with three timelines, 1 to 3 are taken, and anything else leaves what
    // plays untouched.
    if (state->root && id > 0 && static_cast<std::size_t>(id) <= timelines().size()) {
        start(timelines()[static_cast<std::size_t>(id) - 1], {});
    }
}

void AnimationManager::start(Timeline* timeline, const TimeLeft& timeLeft) {
    // stop makes the old clock give up its reference, which may be the last one.
    RefPtr<AnimationManager> held = this;
    stop();
    State& s = *state;
    const std::vector<AnimationTrack>& tracks = s.source->tracks;
    auto index = static_cast<std::size_t>(timeline->id) - 1;

    for (std::size_t t = 0; t < tracks.size(); ++t) {
        const AnimationTrack& track = tracks[t];
        Node* node = s.node(track.node);
        if (!node) continue;
        const std::vector<AnimationKey>& keys = track.keys[index];
        // The first key's value applies at once, even if its time is later than 0. A track without
        // keys in this timeline goes back to its base, so nothing stays as the previous timeline
        // left it.
        const AnimatedValue& value = !keys.empty() ? keys.front().value
                                     : track.base  ? *track.base
                                                   : s.bases[t];
        SpriteFrame* frame = nullptr;
        if (track.property == AnimatedProperty::frame) {
            // A frame key holds a place in the track's list of frames, not the frame itself.
            frame = keys.empty() ? s.baseFrames[t].get()
                                 : (*s.frames)[t][static_cast<std::size_t>(value.numbers[0])].get();
        }
        // Shares make a value depend on the parent's size, which is looked up just for those.
        bool usesParent = value.shares[0] != 0 || value.shares[1] != 0;
        setAnimatedValue(*node, track.property, value, usesParent ? s.parentSize(track.node) : Size(), frame);
        // Without a root there is nothing to run the clock on, so a start that loses it on the way
        // ends here.
        if (!s.root) return;
    }

    for (std::size_t t = 0; t < tracks.size();) {
        int number = tracks[t].node;
        RefPtr<TrackPlayer> player;
        // Neighbouring tracks of one node share a player. The inner loop moves the index on for
        // both: nodes 0, 0, 2 take two rounds.
        for (; t < tracks.size() && tracks[t].node == number; ++t) {
            // A single key needs no player, as its value was set above.
            if (tracks[t].keys[index].size() < 2 || !s.node(number)) continue;
            if (!player) {
                player = RefPtr<TrackPlayer>::adopt(
                    new TrackPlayer(s.source, s.frames, index, s.parentSize(number)));
            }
            player->addTrack(t);
        }
        if (!player) continue;
        Node* node = s.node(number);
        if (timeLeft.frame > 0) player->continueFrom(timeLeft.spare, timeLeft.frame, *node);
        node->runAction(player);
        s.players.emplace_back(player, number);
    }

    // The sounds go first, so that one at the very end comes before the end.
    if (!timeline->sounds.keys.empty()) s.sound = soundAction(timeline->sounds);
    if (s.sound) s.root->runAction(s.sound);
    auto clock = RefPtr<TimelineClock>::adopt(new TimelineClock(this, timeline, timeLeft));
    s.running = timeline;
    // Noted before it runs, since a clock that isn't the noted one raises no events.
    s.clock = clock;
    s.root->runAction(clock);
}

void AnimationManager::stop() {
    State& s = *state;
    s.running = nullptr;
    // Everything is taken out of the state before any action is stopped, so a call that comes back
    // here finds nothing left. The local references keep the actions alive until they are stopped.
    RefPtr<TimelineClock> clock = std::exchange(s.clock, nullptr);
    RefPtr<Action> sound = std::move(s.sound);
    auto players = std::move(s.players);
    s.players.clear();
    if (s.root && clock) s.root->stopAction(clock);
    if (s.root && sound) s.root->stopAction(sound);
    for (auto& player : players) {
        if (Node* node = s.node(player.second)) node->stopAction(player.first);
    }
}

void AnimationManager::moveNodes(float seconds) {
    // A copy, so that the loop survives a change of the list while nodes are moved.
    auto players = state->players;
    for (auto& player : players) {
        Node* node =
            player.first->getTarget();  // none when the node's actions were stopped, or haven't begun
        if (node && !node->isPaused() && !player.first->isDone()) player.first->moveTo(seconds, *node);
    }
}

void AnimationManager::raiseEvent(const Timeline& timeline, std::size_t key) {
    // Found by timeline id and key number, in the order in which load filled the lists. A callback
    // that nobody resolved is null and is skipped.
    CallHandler handler = state->handlers[static_cast<std::size_t>(timeline.id) - 1][key];
    if (!handler || !state->root) return;
    const ValueVector& texts = timeline.callbacks.keys[key].value.asVector();
    (static_cast<Ref*>(state->root)->*handler)(TextObject::create(texts.empty() ? "" : texts[0].asString()));
}

void AnimationManager::complete(const TimeLeft& timeLeft) {
    State& s = *state;
    // Copied out, because starting the next timeline replaces what is running.
    std::string name = s.running->name;
    int nextId = s.running->nextId;
    float duration = s.running->duration;
    s.lastCompleted = name;
    // Cleared by hand rather than by stop: without a following timeline, the players and the sound
    // are left to finish by themselves.
    s.running = nullptr;
    s.clock = nullptr;
    if (nextId != -1) {
        // A loop's sounds begin a frame late: none may be lost.
        if (s.sound && s.sound->getTarget() && !s.sound->isDone()) s.sound->step(duration);
        // At most one round a frame, however long the frame was.
        Timeline* next = timelines()[static_cast<std::size_t>(nextId) - 1];
        // With 4.5 s left over and a next duration of 2, it starts at 0.5. An end reached a little
        // early, within the tolerance, counts as 0, and a duration of 0 must not reach fmod.
        float spare = next->duration > 0 ? std::fmod(std::max(0.0f, timeLeft.spare), next->duration) : 0;
        start(next, {spare, timeLeft.frame});
    }
    // Comes last, when the next timeline is already under way: a delegate that runs another one
    // replaces it, and nothing here undoes that.
    if (s.delegate) s.delegate->timelineCompleted(name.c_str());
}

TimedAction* AnimationManager::soundAction(const Channel& sounds) {
    // An inline layout leaves its sounds to the file's manager while that one lives, and makes
    // them itself afterwards.
    if (AnimationManager* source = state->soundSource ? *state->soundSource : nullptr)
        return source->soundAction(sounds);
    Vector<Action*> actions;
    float last = 0;
    for (const Keyframe& key : sounds.keys) {
        const ValueVector& texts = key.value.asVector();
        if (texts.size() < 4) continue;
        // Delays are the gaps between keys: for 0.5, 0.5 and 1.2 they are 0.5, none and 0.7. A key
        // with too few entries is skipped above without moving the last time, so the later ones
        // keep theirs.
        if (key.time > last) actions.pushBack(DelayTime::create(key.time - last));
        last = key.time;
        actions.pushBack(
            makeSound(texts[0].asString(), texts[1].asFloat(), texts[2].asFloat(), texts[3].asFloat()));
    }
    return actions.empty() ? nullptr : Sequence::create(actions);
}

TimelineSound* AnimationManager::makeSound(const std::string& file, float pitch, float pan, float gain) {
    return TimelineSound::create(file, pitch, pan, gain);
}

void AnimationManager::load(std::shared_ptr<const LayoutTimelines> source, Node* root,
                            LayoutSelectorResolver* resolver) {
    // Players and clock of the earlier source use its track and node numbers, so they go before it
    // is replaced.
    stop();
    State& s = *state;
    s.source = std::move(source);
    s.root = root;
    s.nodes.assign(static_cast<std::size_t>(s.source->animatedNodes), nullptr);
    s.bases.assign(s.source->tracks.size(), {});
    s.baseFrames.assign(s.source->tracks.size(), nullptr);
    // A new list instead of a cleared one, as a player made earlier may still share the old one.
    s.frames = std::make_shared<TrackFrames>(s.source->tracks.size());
    s.handlers.clear();
    for (Timeline* timeline : s.source->timelines) {
        s.handlers.emplace_back();
        for (const Keyframe& key : timeline->callbacks.keys) {
            const std::string name = key.value.asVector()[0].asString();
            // An unresolved callback gets an entry too, or the key numbers would no longer fit the
            // list.
            s.handlers.back().push_back(resolver ? resolver->resolveCall(root, name.c_str()) : nullptr);
        }
    }
}

void AnimationManager::setAnimatedNode(int index, Node* node) {
    State& s = *state;
    // Needs the sizes that load has set. Number 0 is the root, which is known already and not
    // held.
    if (index > 0) s.nodes[static_cast<std::size_t>(index)] = node;
    if (!node) return;
    for (std::size_t t = 0; t < s.source->tracks.size(); ++t) {
        const AnimationTrack& track = s.source->tracks[t];
        // The base is read from the node as it is now, so this has to come before a timeline
        // changes it.
        if (track.node != index || track.base) continue;
        if (track.property == AnimatedProperty::frame)
            s.baseFrames[t] = frameOf(*node);
        else
            s.bases[t] = animatedValueOf(*node, track.property);
    }
}

void AnimationManager::useSoundsOf(AnimationManager* file) {
    // The pointer is made once and shared by all inline layouts of the file. It doesn't keep the
    // manager alive; its destructor empties it.
    if (!file->state->self) file->state->self = std::make_shared<AnimationManager*>(file);
    state->soundSource = file->state->self;
    // Without timelines of its own the file's manager has no other holder, and holds no node that could hold
    // it.
    if (file->timelines().empty()) state->soundSourceHeld = file;
}

const std::vector<AnimationTrack>& AnimationManager::tracks() const {
    return state->source->tracks;
}
TrackFrames& AnimationManager::trackFrames() {
    return *state->frames;
}

}  // namespace engine
