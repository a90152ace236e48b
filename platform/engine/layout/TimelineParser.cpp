/*
 * Turns the "timelines" value of a layout into tracks of sorted keys that a player can index
 * directly. A first pass reads each timeline's keys, events and sounds, and a second one links
 * follow-ups by name. Each animated node and property has one track, with a slot of keys for each
 * timeline, and the tracks are sorted by node at the end. The parser keeps the present timeline,
 * its index and its latest key time in members that its methods share. Mistakes in the file are
 * added to `slips` and reading goes on, so a result is always returned.
 */
#include "platform/engine/layout/TimelineParser.h"

#include "platform/engine/layout/LayoutDocument.h"

#include <algorithm>

namespace engine {

namespace {

// `numbers` is how many numbers a key of this property holds. A scale may also be given as one
// number, and the single number of a frame is made by `readValue`, not read from the file.
struct PropertyRow {
    const char* name;
    AnimatedProperty property;
    std::size_t numbers;
};

constexpr PropertyRow propertyRows[] = {
    {"pos", AnimatedProperty::position, 2},      {"scale", AnimatedProperty::scale, 2},
    {"rotation", AnimatedProperty::rotation, 1}, {"skew", AnimatedProperty::skew, 2},
    {"opacity", AnimatedProperty::opacity, 1},   {"color", AnimatedProperty::color, 3},
    {"visible", AnimatedProperty::visible, 1},   {"frame", AnimatedProperty::frame, 1},
};

const PropertyRow* rowOf(const std::string& name) {
    for (const PropertyRow& row : propertyRows) {
        if (name == row.name) return &row;
    }
    return nullptr;
}

// A pair is a sheet and a frame in it, and anything else is a picture file with an empty sheet:
// ["ui.plist", "ok"] gives {"ui.plist", "ok"}, while "ok.png" gives {"", "ok.png"}.
FrameName frameName(const Value& value) {
    const ValueVector& pair = value.asVector();
    if (value.getType() == Value::Type::vector && pair.size() == 2)
        return {pair[0].asString(), pair[1].asString()};
    return {"", value.asString()};
}

// Converts one value of the file and returns false if it doesn't fit the property. `out` may be
// partly written by then, so callers drop it on false.
bool readValue(const Value& value, const PropertyRow& row, AnimationTrack& track, AnimatedValue& out) {
    switch (row.property) {
        case AnimatedProperty::frame:
            // Frames are stored as an index into the track's list of names. That list is shared by
            // all timelines of the track: the third name added gets 2, whichever timeline it comes
            // from.
            out.numbers[0] = static_cast<float>(track.frames.size());
            track.frames.push_back(frameName(value));
            return true;
        case AnimatedProperty::visible:
            out.numbers[0] = value.asBool() ? 1.0f : 0.0f;
            return true;
        case AnimatedProperty::scale:
            // One number scales both axes, so 2 means the same as [2, 2]. A list goes on to the
            // check for two numbers below.
            if (value.getType() != Value::Type::vector) {
                out.numbers[0] = out.numbers[1] = value.asFloat();
                return !value.isNull();
            }
            break;
        default:
            break;
    }
    // Only rotation and opacity get here, as the other one-number properties have returned above.
    if (row.numbers == 1) {
        out.numbers[0] = value.asFloat();
        return value.getType() != Value::Type::vector && !value.isNull();
    }
    if (value.getType() != Value::Type::vector) return false;
    const ValueVector& list = value.asVector();
    if (list.size() != row.numbers) return false;
    for (std::size_t i = 0; i < row.numbers; ++i) {
        LayoutLength length;
        if (!LayoutLength::read(list[i], length)) return false;
        out.numbers[i] = length.points;
        // Only a position keeps its share, which is multiplied by the parent's size when it is
        // set. It can't be resolved here, because that size is not known while parsing.
        if (row.property == AnimatedProperty::position) out.shares[i] = length.share;
    }
    return true;
}

// Nodes below an inline layout belong to that one; the inline layout's own root belongs to the outer one.
LayoutNode* findNode(LayoutNode& parent, const std::string& name) {
    for (LayoutNode& child : parent.children) {
        // The search goes depth first and the first match wins, so of two nodes with the same name
        // only the earlier one can be animated. The name is compared before the inline check, so
        // that the root of an inline layout is still found.
        if (child.name == name) return &child;
        if (child.timelines) continue;
        if (LayoutNode* found = findNode(child, name)) return found;
    }
    return nullptr;
}

class TimelineParser {
public:
    TimelineParser(LayoutNode& root, std::vector<std::string>& slips) : root(root), slips(slips) {}

    std::unique_ptr<const LayoutTimelines> parse(Value& value) {
        auto result = std::make_unique<LayoutTimelines>();
        out = result.get();
        if (value.getType() != Value::Type::vector) {
            slips.push_back("\"timelines\" must be a list");
            return result;
        }
        ValueVector& list = value.asVector();
        // The count must be known before any timeline is parsed, as `trackFor` gives each new
        // track that many slots.
        count = list.size();
        // Each entry adds exactly one timeline, even a faulty one. So entry i and timeline i
        // belong together in the second pass.
        for (Value& entry : list) parseTimeline(entry.asMap());
        for (std::size_t i = 0; i < count; ++i) link(list[i].asMap(), *out->timelines[i]);
        // Sorting waits until here because it moves the tracks. Being stable, it leaves the
        // properties of one node in the order in which they were first met.
        std::stable_sort(out->tracks.begin(), out->tracks.end(),
                         [](const AnimationTrack& a, const AnimationTrack& b) { return a.node < b.node; });
        return result;
    }

private:
    // Names the present timeline in the message, so `timeline` must be set before this is called.
    void slip(const std::string& text) { slips.push_back("timeline \"" + timeline->name + "\": " + text); }

    void parseTimeline(ValueMap& fields) {
        auto fresh = RefPtr<Timeline>::adopt(new Timeline);
        timeline = fresh;
        index = out->timelines.size();
        out->timelines.pushBack(timeline);
        // Ids are one higher than the index: the first timeline has id 1 and its keys lie in slot
        // 0.
        timeline->id = static_cast<int>(index) + 1;
        timeline->name = fields["name"].asString();
        if (timeline->name.empty()) slip("a timeline needs a name");
        // Starts again for each timeline. Keys, events and sounds all raise it, in whatever order
        // the fields come.
        lastTime = 0;
        for (auto& field : fields) {
            const std::string& key = field.first;
            if (key == "keys") {
                parseKeys(field.second);
            } else if (key == "events") {
                parseChannel(field.second, timeline->callbacks, 2, 2, "[time, event name]");
            } else if (key == "sounds") {
                parseChannel(field.second, timeline->sounds, 2, 5, "[time, file, pitch, pan, gain]");
            } else if (key != "name" && key != "length" && key != "auto" && key != "next") {
                slip("unknown entry \"" + key + "\"");
            }
        }
        // The length is read after the loop, when `lastTime` is final. Without a length the
        // timeline ends at its last key, so keys at 0 and 1.5 and an event at 2 give 2. A negative
        // length becomes 0.
        const Value& length = fields["length"];
        timeline->duration = length.isNull() ? lastTime : std::max(0.0f, length.asFloat());
        // A key behind the end is reported but stays in its track, and the given length holds.
        if (timeline->duration < lastTime) slip("keys behind its end");
        if (fields["auto"].asBool() && !fields["auto"].isNull()) {
            // The first timeline that starts by itself is kept; -1 means that there is none yet.
            if (out->autoPlayId != -1)
                slip("a second timeline that starts by itself");
            else
                out->autoPlayId = timeline->id;
        }
    }

    // Follow-ups may name later timelines.
    void link(ValueMap& fields, Timeline& from) {
        const Value& next = fields["next"];
        if (next.isNull()) return;
        // Makes `slip` name this timeline, not the one that was parsed last.
        timeline = &from;
        for (Timeline* other : out->timelines) {
            if (other->name == next.asString()) {
                from.nextId = other->id;
                return;
            }
        }
        slip("no follow-up named \"" + next.asString() + "\"");
    }

    // Reads events and sounds, whose keys are a time followed by texts. A key with too few or too
    // many parts is reported and left out, and the others still count.
    void parseChannel(Value& value, Channel& channel, std::size_t least, std::size_t most, const char* form) {
        for (Value& entry : value.asVector()) {
            ValueVector& list = entry.asVector();
            if (list.size() < least || list.size() > most) {
                slip(std::string("a key must be ") + form);
                continue;
            }
            Keyframe key;
            key.time = list[0].asFloat();
            ValueVector texts;
            for (std::size_t i = 1; i < list.size(); ++i) texts.emplace_back(list[i].asString());
            // Sounds are told from events by the channel's address. Missing parts are filled up
            // from the place where the key ends: [0.5, "hit.wav", 1.2] already has two texts and
            // gets "0" for pan and "1" for gain.
            if (&channel == &timeline->sounds) {
                static const char* const defaults[] = {"", "1", "0", "1"};
                while (texts.size() < 4) texts.emplace_back(defaults[texts.size()]);
            }
            key.value = Value(std::move(texts));
            lastTime = std::max(lastTime, key.time);
            channel.keys.push_back(std::move(key));
        }
        // Keys may stand in any order in the file. Those with the same time keep the order of the
        // file.
        std::stable_sort(channel.keys.begin(), channel.keys.end(),
                         [](const Keyframe& a, const Keyframe& b) { return a.time < b.time; });
    }

    void parseKeys(Value& value) {
        if (value.getType() != Value::Type::map) return slip("\"keys\" must be an object");
        for (auto& entry : value.asMap()) {
            // "." stands for the layout's root, which `findNode` never returns, since it only
            // looks at children.
            LayoutNode* node = entry.first == "." ? &root : findNode(root, entry.first);
            if (!node) {
                slip("no node named \"" + entry.first + "\"");
                continue;
            }
            for (auto& property : entry.second.asMap()) {
                if (const PropertyRow* row = rowOf(property.first)) {
                    parseTrack(*node, *row, property.second);
                } else {
                    slip("\"" + property.first + "\" of \"" + entry.first + "\" can't be animated");
                }
            }
        }
    }

    void parseTrack(LayoutNode& node, const PropertyRow& row, Value& value) {
        AnimationTrack& track = trackFor(node, row);
        // The reference stays valid through the loop, because `readValue` adds to the track's
        // frame names and not to its keys or to the list of tracks.
        std::vector<AnimationKey>& keys = track.keys[index];
        for (Value& entry : value.asVector()) {
            const ValueVector& list = entry.asVector();
            AnimationKey key;
            // A key is [time, value] or [time, value, ease]. The size is checked first, so that
            // list[1] exists when it is read.
            if (list.size() < 2 || list.size() > 3 || !readValue(list[1], row, track, key.value)) {
                slip("a key of \"" + node.name + "\" " + row.name + " has an unusable value");
                continue;
            }
            key.time = list[0].asFloat();
            if (list.size() == 3) {
                bool known = true;
                // An unknown ease is reported, but the key is kept with what `easeByName`
                // returned.
                key.ease = easeByName(list[2].asString(), &known);
                if (!known) slip("unknown ease \"" + list[2].asString() + "\"");
            }
            // These two can't be blended, as the mean of two frame indices is no frame. Holding
            // overrides an ease in the file, and the player relies on it: it looks up a frame only
            // when a key is reached.
            if (row.property == AnimatedProperty::visible || row.property == AnimatedProperty::frame) {
                key.ease = EaseCurve::hold;
            }
            lastTime = std::max(lastTime, key.time);
            keys.push_back(key);
        }
        std::stable_sort(keys.begin(), keys.end(),
                         [](const AnimationKey& a, const AnimationKey& b) { return a.time < b.time; });
    }

    // Finds or makes the track of a node's property. The reference holds only until the next track
    // is added, which may move the whole list.
    AnimationTrack& trackFor(LayoutNode& node, const PropertyRow& row) {
        int number = &node == &root ? 0 : node.animatedIndex;
        // A node gets its number when it is first animated and keeps it for its other properties
        // and timelines. The root is always 0.
        if (number < 0) number = node.animatedIndex = out->animatedNodes++;
        for (AnimationTrack& track : out->tracks) {
            if (track.node == number && track.property == row.property) return track;
        }
        out->tracks.emplace_back();
        AnimationTrack& track = out->tracks.back();
        track.node = number;
        track.property = row.property;
        // A slot for every timeline, also for those that don't touch this property; theirs stay
        // empty.
        track.keys.resize(count);
        for (const auto& property : node.properties) {
            AnimatedValue base;
            // The base is the value that the file gives the node outside its timelines. Frames are
            // left out because reading one would add its name to the track's list. An unreadable
            // value leaves the base as it was.
            if (property.first == row.name && row.property != AnimatedProperty::frame &&
                readValue(property.second, row, track, base)) {
                track.base = base;
            }
        }
        return track;
    }

    LayoutNode& root;
    std::vector<std::string>& slips;
    // Points into the result that `parse` owns, so it is only good during that call.
    LayoutTimelines* out = nullptr;
    Timeline* timeline = nullptr;
    std::size_t index = 0, count = 0;
    float lastTime = 0;
};

}  // namespace

// `value` isn't const because looking up a missing field adds an empty one to it.
std::unique_ptr<const LayoutTimelines> parseTimelines(Value& value, LayoutNode& root,
                                                      std::vector<std::string>& slips) {
    return TimelineParser(root, slips).parse(value);
}

}  // namespace engine
