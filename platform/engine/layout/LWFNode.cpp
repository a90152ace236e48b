/*
 * Turns a JSON movie into pictures with keyed values and a sorted list of events, then plays it as
 * a node. Once create has had the data accepted by read, update moves the clock and raises events,
 * while draw works out each picture's state from that clock and loads images on first use. Both
 * meet in elapsed, which counts seconds, whereas keys and events count frames. Handlers run in the
 * middle of update and may stop, rewind or remove the node, so raise reports back whether the rest
 * of the update still applies.
 */
#include "platform/engine/layout/LWFNode.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"

namespace engine {

// A missing or empty file gives null without a log entry; content that cannot be used is logged.
// The node joins the autorelease pool only after read accepts it, hence the release by hand on
// failure.
LWFNode* LWFNode::create(const std::string& path, TextureHandler textureHandler) {
    std::string fullPath = Files::fullPath(path);
    std::string text = Files::readText(fullPath), error;
    Value movie;
    if (text.empty() || !parseJson(text, movie, JsonNumbers::wholeAsInteger, &error)) {
        if (!text.empty())
            log(LogPriority::warning, "engine", "%s is no movie: %s", fullPath.c_str(), error.c_str());
        return nullptr;
    }
    auto node = new LWFNode;
    if (!node->read(movie, fullPath, textureHandler)) {
        log(LogPriority::warning, "engine", "%s is no movie: it lacks a size, frames or a frame rate",
            fullPath.c_str());
        node->release();
        return nullptr;
    }
    node->autorelease();
    return node;
}

// Size, rate and frame count must be above zero, because fitting and timing divide by them. On
// false the members may be half filled, so the caller has to drop the node.
bool LWFNode::read(const Value& movie, const std::string& path, const TextureHandler& textureHandler) {
    const ValueMap& fields = movie.asMap();
    const ValueVector& size = lookup(fields, "size").asVector();
    if (size.size() != 2) return false;
    movieSize = Size(size[0].asFloat(), size[1].asFloat());
    frameRate = lookup(fields, "fps").asFloat();
    frameCount = lookup(fields, "frames").asInt();
    const Value& loop = lookup(fields, "loop");
    loops = !loop.isNull() && loop.asBool();
    if (movieSize.width <= 0 || movieSize.height <= 0 || frameRate <= 0 || frameCount <= 0) return false;

    std::string folder = path.substr(0, path.rfind('/') + 1);
    for (const Value& entry : lookup(fields, "pictures").asVector()) {
        const ValueVector& picture = entry.asVector();
        if (picture.size() != 3 && picture.size() != 4) return false;
        Picture result;
        if (const ValueVector& sheet = picture[0].asVector(); sheet.size() == 2) {
            result.path = sheet[0].asString();
            result.frame = sheet[1].asString();
        } else {
            // The picture's name may hold a folder of its own: "fx/" and "a/b.png" give the
            // handler "fx/a/b.png", "fx/a/" and "b.png". Frames of a sheet take the other branch
            // and are not offered to the handler.
            std::string named = folder + picture[0].asString();
            std::size_t slash = named.rfind('/') + 1;
            result.path =
                textureHandler ? textureHandler(named, named.substr(0, slash), named.substr(slash)) : named;
        }
        result.centre = Vec2(picture[1].asFloat(), picture[2].asFloat());
        if (picture.size() == 4 && !readWays(picture[3], result)) return false;
        pictures.push_back(std::move(result));
    }
    for (const Value& entry : lookup(fields, "events").asVector()) {
        const ValueVector& event = entry.asVector();
        if (event.size() != 2) return false;
        events.push_back({event[0].asInt(), event[1].asString()});
    }
    // raiseEventsUpTo stops at the first event that is still ahead, so it needs this order. The
    // stable sort keeps events of the same frame in file order.
    std::stable_sort(events.begin(), events.end(),
                     [](const TimedEvent& a, const TimedEvent& b) { return a.frame < b.frame; });
    return true;
}

// The names stand in the order of the enum Way, since a name's position becomes the index into
// picture.ways; change both together. A key is [frame, value] or [frame, value, ease]. An unknown
// property or ease refuses the whole movie.
bool LWFNode::readWays(const Value& value, Picture& picture) {
    static const std::array<const char*, 7> names = {"x",       "y",      "scale", "rotation",
                                                     "opacity", "scaleX", "scaleY"};
    for (const auto& entry : value.asMap()) {
        if (entry.first == "color") {
            const ValueVector& color = entry.second.asVector();
            if (color.size() != 3) return false;
            auto part = [&](std::size_t i) { return static_cast<std::uint8_t>(color[i].asInt()); };
            picture.color = Color3B(part(0), part(1), part(2));
            continue;
        }
        if (entry.first == "additive") {
            picture.isAdditive = entry.second.asBool();
            continue;
        }
        auto name = std::find(names.begin(), names.end(), entry.first);
        if (name == names.end()) return false;
        std::vector<Key>& way = picture.ways[static_cast<std::size_t>(name - names.begin())];
        for (const Value& entryKey : entry.second.asVector()) {
            const ValueVector& key = entryKey.asVector();
            if (key.size() != 2 && key.size() != 3) return false;
            bool isKnown = true;
            way.push_back({key[0].asFloat(), key[1].asFloat(),
                           key.size() == 3 ? easeByName(key[2].asString(), &isKnown) : EaseCurve::linear});
            if (!isKnown) return false;
        }
    }
    return true;
}

void LWFNode::fitForHeight(float w, float h) {
    fit(h / movieSize.height, w, h);
}
void LWFNode::fitForWidth(float w, float h) {
    fit(w / movieSize.width, w, h);
}

// The node's y runs up, so the upper edge lies half the scaled height above the middle. A 100 x
// 100 movie fitted by height into 400 x 200 gets factor 2 and its corner at (100, 200).
void LWFNode::fit(float factor, float w, float h) {
    fitScale = factor;
    corner = Vec2((w - movieSize.width * factor) / 2, (h + movieSize.height * factor) / 2);
}

void LWFNode::addEventHandler(const std::string& event, std::function<void()> handler) {
    if (handler) handlers.emplace_back(event, std::move(handler));
}

// Keeps elapsed, so the present picture stays. Raising changes tells a raise in progress to give
// up.
void LWFNode::stop() {
    isPlaying = false;
    ++changes;
}

// Setting isFirstUpdate makes the next update add no time, so events of frame 0 are raised before
// the movie moves on.
void LWFNode::rewindAll() {
    elapsed = 0;
    nextEvent = 0;
    isPlaying = isFirstUpdate = true;
    ++changes;
}

// The first match is the earliest, as events are sorted. Frame 15 at 30 frames a second gives 0.5.
float LWFNode::getFirstEventTime(const std::string& event) const {
    for (const TimedEvent& entry : events) {
        if (entry.name == event) return static_cast<float>(entry.frame) / frameRate;
    }
    return -1;
}

std::vector<std::string> LWFNode::getEventNames() const {
    std::vector<std::string> names;
    for (const TimedEvent& event : events) {
        if (std::find(names.begin(), names.end(), event.name) == names.end()) names.push_back(event.name);
    }
    return names;
}

void LWFNode::onEnter() {
    Node::onEnter();
    scheduleUpdate();  // anew: a clean-up may have ended it
}

void LWFNode::update(float seconds) {
    if (!isPlaying) return;
    // A handler may remove the node and drop its last reference; this one keeps the members valid
    // until update returns.
    RefPtr<Node> held = this;
    // The first frame is shown before any time counts.
    if (!std::exchange(isFirstUpdate, false)) elapsed += seconds;
    float length = static_cast<float>(frameCount) / frameRate;
    // The small tolerances absorb rounding, so that an end or event due now does not slip to the
    // next update. At the end the limit is frameCount itself, which also raises events placed on
    // the final frames.
    bool isOver = elapsed >= length - 0.0001f;
    if (!raiseEventsUpTo(isOver ? static_cast<float>(frameCount) : elapsed * frameRate + 0.001f) || !isOver)
        return;
    if (loops) {
        // At most one round a frame, however long the frame was.
        elapsed = std::fmod(std::max(0.0f, elapsed - length), length);
        // Events up to the leftover time follow at once. With a length of 1 s and 2.3 s elapsed,
        // 0.3 s remain, which is frame 9 at 30 frames a second.
        nextEvent = 0;
        raiseEventsUpTo(elapsed * frameRate + 0.001f);
        return;
    }
    // Cleared before "END" is raised, so that a handler calling rewindAll keeps the movie playing.
    isPlaying = false;
    raise("END");
}

bool LWFNode::raiseEventsUpTo(float frame) {
    while (nextEvent < events.size() && static_cast<float>(events[nextEvent].frame) <= frame) {
        // nextEvent moves on before the handlers run; otherwise the increment would spoil the 0
        // that a rewinding handler sets.
        if (!raise(events[nextEvent++].name)) return false;
    }
    return true;
}

// Compares changes before and after each handler. On a difference, or once the node has left the
// running scene, the remaining handlers of this event are skipped too.
bool LWFNode::raise(const std::string& event) {
    unsigned before = changes;
    std::string name = event;
    auto present = handlers;  // handlers may add others
    for (auto& entry : present) {
        if (entry.first != name) continue;
        entry.second();
        if (changes != before || !isRunning()) return false;
    }
    return true;
}

void LWFNode::load(Picture& picture) {
    if (picture.frame.empty()) {
        if (Texture* texture = TextureCache::getInstance()->addImage(picture.path)) {
            picture.image =
                SpriteFrame::createWithTexture(texture, Rect({0, 0}, Size(texture->getContentSize())));
        }
        return;
    }
    SpriteFrameCache::getInstance()->addSpriteFramesWithFile(picture.path);
    picture.image = SpriteFrameCache::getInstance()->getSpriteFrameByName(picture.frame);
}

void LWFNode::draw() {
    if (!Renderer::get().isDrawing()) return;
    // The clock may pass the last frame, so a movie of 30 frames rests on frame 29.
    float frame = std::min(elapsed * frameRate, static_cast<float>(frameCount - 1));
    for (Picture& picture : pictures) {
        // Marked as loaded before the attempt, so a picture that fails is left out from then on
        // instead of being tried again at every draw.
        if (!std::exchange(picture.isLoaded, true)) load(picture);
        if (picture.image) drawPicture(picture, frame);
    }
}

void LWFNode::drawPicture(const Picture& picture, float frame) {
    // Holds the first value before the first key and the last value after the last. Between keys 0
    // and 10 with values 0 and 100, frame 4 gives 40 when linear. The keys around the frame cannot
    // share a frame number, so the division is never by zero.
    auto valueOf = [&](Way way, float still) {
        const std::vector<Key>& keys = picture.ways[way];
        if (keys.empty()) return still;
        auto next = std::find_if(keys.begin(), keys.end(), [&](const Key& key) { return key.frame > frame; });
        if (next == keys.begin()) return next->value;
        const Key& last = *(next - 1);
        if (next == keys.end()) return last.value;
        const float share = (frame - last.frame) / (next->frame - last.frame);
        return last.value + (next->value - last.value) * ease(last.ease, share);
    };
    float opacity = std::clamp(valueOf(wayOpacity, 255), 0.0f, 255.0f) / 255;
    if (opacity == 0) return;
    const Color3B shade = getDisplayedColor();
    auto mix = [](int a, int b) { return static_cast<std::uint8_t>(a * b / 255); };
    const Color3B tint(mix(picture.color.r, shade.r), mix(picture.color.g, shade.g),
                       mix(picture.color.b, shade.b));
    Color4B color(tint, static_cast<std::uint8_t>(std::lround(getDisplayedOpacity() * opacity)));
    // The minus signs here and on y below turn the movie's downward y into the node's upward one,
    // so positive degrees turn clockwise.
    float scale = fitScale * valueOf(wayScale, 1), turn = -degreesToRadians(valueOf(wayRotation, 0));
    Vec2 centre = corner + Vec2(valueOf(wayX, picture.centre.x), -valueOf(wayY, picture.centre.y)) * fitScale;
    const Rect& part = picture.image->getRect();
    Vec2 half = Vec2(part.size) * (scale / 2);
    // Half the picture's width and height as turned vectors; the corners are the centre plus or
    // minus both. A negative scaleX or scaleY mirrors the picture.
    Vec2 right = Vec2(std::cos(turn), std::sin(turn)) * (half.x * valueOf(wayScaleX, 1)),
         up = Vec2(-std::sin(turn), std::cos(turn)) * (half.y * valueOf(wayScaleY, 1));
    Texture* texture = picture.image->getTexture();
    auto at = [&](float x, float y) {
        return texture->coordinate(part, picture.image->isRotated(),
                                   {part.size.width * x, part.size.height * y});
    };
    Quad quad{{centre - right - up, at(0, 1), color},
              {centre + right - up, at(1, 1), color},
              {centre - right + up, at(0, 0), color},
              {centre + right + up, at(1, 0), color}};
    Renderer::get().drawQuads(&quad, 1, texture,
                              picture.isAdditive ? BlendFunc::additive : BlendFunc::premultiplied, this);
}

}  // namespace engine
