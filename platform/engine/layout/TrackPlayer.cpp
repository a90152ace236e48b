/*
 * Moves one node along the keys of one timeline by turning the elapsed time into property values.
 * `step`, `update`, `moveTo` and `continueFrom` each set the time and then call `show`, which
 * passes it to every track that still moves. A track is dropped at its last key, and the action is
 * done when none is left. The tracks and frames are shared and read-only, while the key last
 * reached is kept for each player. Time must only go forward, since a track never returns to an
 * earlier key.
 */
#include "platform/engine/layout/TrackPlayer.h"

#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/TimelineActions.h"
#include "platform/engine/runtime/Director.h"

namespace engine {

namespace {

// Clamps before the cast, which would otherwise wrap: 256 would become 0. 127.5 is rounded to 128.
std::uint8_t toByte(float value) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 255.0f)));
}

// Points and shares are blended apart, so keys may mix the two: halfway from 10 points to half the
// parent's width is 5 points plus a quarter of the width.
AnimatedValue mix(const AnimatedValue& from, const AnimatedValue& to, float share) {
    AnimatedValue result;
    for (std::size_t i = 0; i < 3; ++i)
        result.numbers[i] = from.numbers[i] + (to.numbers[i] - from.numbers[i]) * share;
    for (std::size_t i = 0; i < 2; ++i)
        result.shares[i] = from.shares[i] + (to.shares[i] - from.shares[i]) * share;
    return result;
}

}  // namespace

// Reads the present state in the form of a key. A position comes back wholly in points with no
// share, and a frame gives an empty value, as it has no number outside its track.
AnimatedValue animatedValueOf(Node& node, AnimatedProperty property) {
    switch (property) {
        case AnimatedProperty::position:
            return {{node.getPosition().x, node.getPosition().y}, {}};
        case AnimatedProperty::scale:
            return {{node.getScaleX(), node.getScaleY()}, {}};
        case AnimatedProperty::rotation:
            return {{node.getRotation()}, {}};
        case AnimatedProperty::skew:
            return {{node.getSkewX(), node.getSkewY()}, {}};
        case AnimatedProperty::opacity:
            return {{static_cast<float>(node.getOpacity())}, {}};
        case AnimatedProperty::color: {
            Color3B color = node.getColor();
            return {{static_cast<float>(color.r), static_cast<float>(color.g), static_cast<float>(color.b)},
                    {}};
        }
        case AnimatedProperty::visible:
            return {{node.isVisible() ? 1.0f : 0.0f}, {}};
        case AnimatedProperty::frame:
            break;
    }
    return {};
}

void setAnimatedValue(Node& node, AnimatedProperty property, const AnimatedValue& value,
                      const Size& parentSize, SpriteFrame* frame) {
    const auto& numbers = value.numbers;
    switch (property) {
        case AnimatedProperty::position:
            // Both parts add up: 20 points and a share of 0.5 in a parent 300 wide give 170.
            node.setPosition(Vec2(numbers[0] + value.shares[0] * parentSize.width,
                                  numbers[1] + value.shares[1] * parentSize.height));
            break;
        case AnimatedProperty::scale:
            if (numbers[0] == numbers[1])
                node.setScale(numbers[0]);
            else
                node.setScale(numbers[0], numbers[1]);
            break;
        case AnimatedProperty::rotation:
            node.setRotation(numbers[0]);
            break;
        case AnimatedProperty::skew:
            node.setSkewX(numbers[0]);
            node.setSkewY(numbers[1]);
            break;
        case AnimatedProperty::opacity:
            node.setOpacity(toByte(numbers[0]));
            break;
        case AnimatedProperty::color:
            node.setColor(Color3B(toByte(numbers[0]), toByte(numbers[1]), toByte(numbers[2])));
            break;
        case AnimatedProperty::visible:
            node.setVisible(numbers[0] != 0);
            break;
        case AnimatedProperty::frame:
            if (!frame) break;
            // On a node of another class a frame has no effect.
            if (auto sprite = dynamic_cast<Sprite*>(&node))
                sprite->setSpriteFrame(frame);
            else if (auto slice = dynamic_cast<NineSlice*>(&node))
                slice->setSpriteFrame(frame);
            break;
    }
}

TrackPlayer::TrackPlayer(std::shared_ptr<const LayoutTimelines> timelines,
                         std::shared_ptr<const TrackFrames> frames, std::size_t timeline,
                         const Size& parentSize)
    : timelines(std::move(timelines)), frames(std::move(frames)), timeline(timeline), parentSize(parentSize) {
    // `this->` is needed, because the parameter of the same name has been moved from and is empty
    // here.
    initWithDuration(this->timelines->timelines[timeline]->duration);
}

// The copy shares the timelines and frames but has its own list of moving tracks, each at the key
// that it has reached here.
Action* TrackPlayer::clone() const {
    auto copy = new TrackPlayer(*this);
    copy->autorelease();
    return copy;
}

// The track needs at least one key in this timeline, since `showTrack` reads the first one
// unchecked.
void TrackPlayer::addTrack(std::size_t track) {
    moving.push_back({track});
}

void TrackPlayer::continueFrom(float spareSeconds, float frameSeconds, Node& node) {
    // The spare time is shown at once, and the frame's time is kept for the first step. With 0.01
    // spare and a frame of 0.016, a first step of 0 seconds brings the time to 0.026.
    elapsed = spareSeconds;
    firstStep = frameSeconds;
    show(node);
}

void TrackPlayer::moveTo(float seconds, Node& node) {
    // Remembers the frame so that `step` does nothing more in it; otherwise the same time would be
    // counted twice.
    movedInFrame = Director::getInstance()->getTotalFrames();
    elapsed = std::min(seconds, duration);
    // The time given is absolute and already holds whatever the first step would have added.
    firstStep = 0;
    show(node);
}

void TrackPlayer::stop() {
    rotation = nullptr;
    Action::stop();
}

void TrackPlayer::step(float seconds) {
    if (movedInFrame == Director::getInstance()->getTotalFrames()) return;
    // The exchange adds the first step's time once and leaves 0 for later steps. The sum stops at
    // the duration.
    elapsed = std::min(elapsed + seconds + std::exchange(firstStep, 0.0f), duration);
    if (target) show(*target);
}

void TrackPlayer::update(float progress) {
    elapsed = duration * progress;
    if (target) show(*target);
}

// Only a rotation runs as an action of its own, so it is the only one to list, and only between
// two of its keys.
std::vector<Action*> TrackPlayer::innerActions() const {
    if (rotation) return {rotation.get()};
    return {};
}

void TrackPlayer::show(Node& node) {
    for (std::size_t i = 0; i < moving.size();) {
        if (showTrack(node, moving[i]))
            ++i;
        else
            moving.erase(moving.begin() + static_cast<std::ptrdiff_t>(i));
    }
    // Ends tracks whose keys lie behind the timeline's end. With a length of 1 and a last key at
    // 1.5 the time stops at 1, so that key is never reached and the action would never be done.
    if (elapsed >= duration - tolerance) moving.clear();
}

bool TrackPlayer::showTrack(Node& node, MovingTrack& current) {
    const AnimationTrack& track = timelines->tracks[current.track];
    const std::vector<AnimationKey>& keys = track.keys[timeline];
    // One step can pass several keys, and only the last of them counts: with keys at 0, 0.1 and
    // 0.2, a time of 0.25 goes straight from the first to the third.
    std::size_t before = current.key;
    while (current.key + 1 < keys.size() && keys[current.key + 1].time <= elapsed + tolerance) ++current.key;
    const AnimationKey& from = keys[current.key];
    bool isLast = current.key + 1 == keys.size();
    if (isLast || from.ease == EaseCurve::hold) {
        if (track.property == AnimatedProperty::rotation) rotation = nullptr;
        // A held or last value is written once, when its key is reached, so that changes made to
        // the node afterwards stay. The first key was set at the start and isn't written again.
        if (current.key != before) {
            SpriteFrame* frame =
                track.property == AnimatedProperty::frame
                    ? (*frames)[current.track][static_cast<std::size_t>(from.value.numbers[0])].get()
                    : nullptr;
            setAnimatedValue(node, track.property, from.value, parentSize, frame);
        }
        return !isLast;
    }
    if (elapsed <= from.time && current.key == 0) return true;  // it was set at the start

    const AnimationKey& to = keys[current.key + 1];
    // The next key lies behind the present time and this one doesn't, so the divisor is above 0.
    // With keys at 1 and 3, a time of 1.5 gives 0.25 before easing.
    float share = ease(from.ease, (elapsed - from.time) / (to.time - from.time));
    if (track.property != AnimatedProperty::rotation) {
        setAnimatedValue(node, track.property, mix(from.value, to.value, share), parentSize, nullptr);
        return true;
    }
    // Each pair of keys gets a new rotation. It must be started, as it turns nothing without a
    // target, but its own clock isn't used: the eased share drives it.
    if (!rotation || current.key != before) {
        rotation = LayoutRotateTo::create(to.time - from.time, from.value.numbers[0], to.value.numbers[0]);
        rotation->startWithTarget(&node);
    }
    rotation->update(share);
    return true;
}

}  // namespace engine
