/*
 * Writes an Effect as text, in one of two forms that Effect::write chooses by the file name. A
 * layout keeps seconds and places around the middle with y running up, and holds nodes apart from
 * their timeline. A movie counts in frames of 60 a second and in places from its upper left
 * corner, and each picture carries its own keys. Both go through track() and number(), so numbers
 * are rounded alike.
 */
#include "tools/effects/Effect.h"

#include <algorithm>
#include <cmath>
#include <sstream>

namespace effects {
namespace {

constexpr const char* kSheet = "asset/images/effect/pieces.plist";

// Pieces of one kind are drawn at once.
std::vector<Piece> sorted(std::vector<Piece> pieces) {
    // Light goes behind all others in the list and so is drawn above them. Being stable, the sort
    // keeps the given order within each kind. It works on a copy; the effect stays as it was.
    std::stable_sort(pieces.begin(), pieces.end(),
                     [](const Piece& a, const Piece& b) { return !a.isLight && b.isLight; });
    return pieces;
}

float rounded(float value, float step) {
    return std::round(value / step) * step;
}

std::string easeOf(const Key& key) {
    // "linear" is the default and is left out of the file.
    return std::string(key.ease) == "linear" ? "" : std::string(", \"") + key.ease + "\"";
}

// The keys of one number of each; `time` in seconds, or in frames.
template <class Value>
std::string track(const std::vector<Key>& keys, float timeStep, Value value) {
    std::ostringstream text;
    text << "[";
    for (const Key& key : keys) {
        // The first key is known by its address, not its value, so equal keys do no harm. Times
        // keep two decimals even in frames: 0.07 s becomes 4.2.
        text << (&key == &keys.front() ? "" : ", ") << "[" << rounded(key.time * timeStep, 0.01f) << ", "
             << value(key) << easeOf(key) << "]";
    }
    text << "]";
    return text.str();
}

std::string number(float value) {
    std::ostringstream text;
    text << rounded(value, 0.01f);
    return text.str();
}

std::string writeLayout(const Effect& effect) {
    std::ostringstream nodes, keys, events, sounds;
    const std::vector<Piece> pieces = sorted(effect.pieces);
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const Piece& piece = pieces[i];
        // The name ties a node to its keys below, so both must use this one string. It comes from
        // the place after sorting, which makes it unique.
        const std::string name =
            effect.isTinted && piece.isLight ? "color_" + std::to_string(i + 1) : "p" + std::to_string(i);
        nodes << (i ? ",\n" : "\n") << R"({"class": ")" << (piece.isLight ? "CCAddSprite" : "Sprite")
              << R"(", "name": ")" << name << R"(", "frame": [")" << kSheet << R"(", "fx_)" << piece.frame
              << R"(.png"], "color": [)" << piece.color.r << ", " << piece.color.g << ", " << piece.color.b
              << R"(], "opacity": 0)";
        // A value with a single key is fixed and stands in the node; with several it goes to the
        // timeline instead. Opacity always goes there, and the node itself starts at 0.
        if (piece.pos.size() == 1)
            nodes << R"(, "pos": [)" << number(piece.pos[0].x) << ", " << number(piece.pos[0].y) << "]";
        if (piece.scale.size() == 1)
            nodes << R"(, "scale": [)" << number(piece.scale[0].x) << ", " << number(piece.scale[0].y) << "]";
        if (piece.rotation.size() == 1) nodes << R"(, "rotation": )" << number(piece.rotation[0].x);
        nodes << "}";
        const auto one = [](const Key& key) { return number(key.x); };
        const auto both = [](const Key& key) { return "[" + number(key.x) + ", " + number(key.y) + "]"; };
        keys << (i ? ",\n" : "\n") << "\"" << name << R"(": {"opacity": )" << track(piece.opacity, 1, one);
        if (piece.pos.size() > 1) keys << R"(, "pos": )" << track(piece.pos, 1, both);
        if (piece.scale.size() > 1) keys << R"(, "scale": )" << track(piece.scale, 1, both);
        if (piece.rotation.size() > 1) keys << R"(, "rotation": )" << track(piece.rotation, 1, one);
        keys << "}";
    }
    // Each event can end with a comma because "END" always follows, at the full length.
    for (const Cue& event : effect.events)
        events << "[" << number(event.time) << ", \"" << event.name << "\"], ";
    for (const Cue& sound : effect.sounds) {
        sounds << (&sound == &effect.sounds.front() ? "" : ", ") << "[" << number(sound.time) << ", \""
               << sound.name << "\"]";
    }
    std::ostringstream text;
    text << R"({"class": "UILayer", "size": [0, 0], "children": [)" << nodes.str()
         << R"(], "timelines": [{"name": "Default Timeline", "auto": true, "length": )"
         << number(effect.length) << R"(, "events": [)" << events.str() << "[" << number(effect.length)
         << R"(, "END"]], "sounds": [)" << sounds.str() << R"(], "keys": {)" << keys.str() << "}}]}\n";
    return text.str();
}

bool isFile(const std::string& frame) {
    // The length is checked first, or size() - 4 would wrap around for short names.
    return frame.size() > 4 && frame.compare(frame.size() - 4, 4, ".png") == 0;
}

std::string writeMovie(const Effect& effect) {
    constexpr float kFrames = 60, kMiddle = 320;
    const float middleY = static_cast<float>(effect.height) / 2;
    std::ostringstream pictures, events;
    // Layered effects keep the order in which their pieces were added; the others get their light
    // on top.
    const std::vector<Piece> pieces = effect.isLayered ? effect.pieces : sorted(effect.pieces);
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const Piece& piece = pieces[i];
        pictures << (i ? ",\n" : "\n");
        if (isFile(piece.frame))
            pictures << "[\"" << piece.frame << "\", ";
        else
            pictures << R"([[")" << kSheet << R"(", "fx_)" << piece.frame << R"(.png"], )";
        pictures << kMiddle << ", " << middleY << R"(, {"color": [)" << piece.color.r << ", " << piece.color.g
                 << ", " << piece.color.b << "]";
        if (piece.isLight) pictures << R"(, "additive": true)";
        // Writes a track only if it has keys, even a single one.
        const auto add = [&](const char* name, const std::vector<Key>& keys, auto value) {
            if (!keys.empty()) pictures << ", \"" << name << "\": " << track(keys, kFrames, value);
        };
        add("opacity", piece.opacity, [](const Key& key) { return number(key.x); });
        add("x", piece.pos, [](const Key& key) { return number(kMiddle + key.x); });
        // y runs down in a movie, so it is turned around: at height 1136 a y of 900 becomes 568 -
        // 900 = -332, above the upper edge.
        add("y", piece.pos, [=](const Key& key) { return number(middleY - key.y); });
        add("scaleX", piece.scale, [](const Key& key) { return number(key.x); });
        add("scaleY", piece.scale, [](const Key& key) { return number(key.y); });
        add("rotation", piece.rotation, [](const Key& key) { return number(key.x); });
        pictures << "}]";
    }
    // Shared by events and sounds, which end up in one list; sounds are told apart by their
    // prefix.
    const char* comma = "";
    const auto addEvent = [&](const Cue& event, const char* prefix) {
        // Events need whole frames, unlike keys: 1.48 s is 88.8 and becomes 89.
        events << comma << "[" << std::lround(event.time * kFrames) << ", \"" << prefix << event.name
               << "\"]";
        comma = ", ";
    };
    for (const Cue& event : effect.events) addEvent(event, "");
    for (const Cue& sound : effect.sounds) addEvent(sound, "sound:");
    std::ostringstream text;
    text << R"({"size": [640, )" << effect.height << R"(], "fps": )" << kFrames << R"(, "frames": )"
         << std::lround(effect.length * kFrames) << (effect.loops ? R"(, "loop": true)" : "")
         << R"(, "events": [)" << events.str() << R"(], "pictures": [)" << pictures.str() << "]}\n";
    return text.str();
}

}  // namespace

std::string Effect::write(const std::string& fileName) const {
    // Every name that doesn't end in ".lwf" gets a layout.
    return fileName.size() > 4 && fileName.substr(fileName.size() - 4) == ".lwf" ? writeMovie(*this)
                                                                                 : writeLayout(*this);
}

}  // namespace effects
