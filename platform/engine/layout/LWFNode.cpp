#include "platform/engine/layout/LWFNode.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/TextureCache.h"

namespace engine {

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
        std::string named = folder + picture[0].asString();
        std::size_t slash = named.rfind('/') + 1;
        Picture result;
        result.path =
            textureHandler ? textureHandler(named, named.substr(0, slash), named.substr(slash)) : named;
        result.centre = Vec2(picture[1].asFloat(), picture[2].asFloat());
        if (picture.size() == 4 && !readWays(picture[3], result)) return false;
        pictures.push_back(std::move(result));
    }
    for (const Value& entry : lookup(fields, "events").asVector()) {
        const ValueVector& event = entry.asVector();
        if (event.size() != 2) return false;
        events.push_back({event[0].asInt(), event[1].asString()});
    }
    std::stable_sort(events.begin(), events.end(),
                     [](const TimedEvent& a, const TimedEvent& b) { return a.frame < b.frame; });
    return true;
}

bool LWFNode::readWays(const Value& value, Picture& picture) {
    static const std::array<const char*, 5> names = {"x", "y", "scale", "rotation", "opacity"};
    for (const auto& entry : value.asMap()) {
        auto name = std::find(names.begin(), names.end(), entry.first);
        if (name == names.end()) return false;
        std::vector<Vec2>& way = picture.ways[static_cast<std::size_t>(name - names.begin())];
        for (const Value& key : entry.second.asVector()) {
            if (key.asVector().size() != 2) return false;
            way.emplace_back(key.asVector()[0].asFloat(), key.asVector()[1].asFloat());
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

void LWFNode::fit(float factor, float w, float h) {
    fitScale = factor;
    corner = Vec2((w - movieSize.width * factor) / 2, (h + movieSize.height * factor) / 2);
}

void LWFNode::addEventHandler(const std::string& event, std::function<void()> handler) {
    if (handler) handlers.emplace_back(event, std::move(handler));
}

void LWFNode::stop() {
    isPlaying = false;
    ++changes;
}

void LWFNode::rewindAll() {
    elapsed = 0;
    nextEvent = 0;
    isPlaying = isFirstUpdate = true;
    ++changes;
}

float LWFNode::getFirstEventTime(const std::string& event) const {
    for (const TimedEvent& entry : events) {
        if (entry.name == event) return static_cast<float>(entry.frame) / frameRate;
    }
    return -1;
}

void LWFNode::onEnter() {
    Node::onEnter();
    scheduleUpdate();  // anew: a clean-up may have ended it
}

void LWFNode::update(float seconds) {
    if (!isPlaying) return;
    RefPtr<Node> held = this;
    // The first frame is shown before any time counts.
    if (!std::exchange(isFirstUpdate, false)) elapsed += seconds;
    float length = static_cast<float>(frameCount) / frameRate;
    bool isOver = elapsed >= length - 0.0001f;
    if (!raiseEventsUpTo(isOver ? static_cast<float>(frameCount) : elapsed * frameRate + 0.001f) || !isOver)
        return;
    if (loops) {
        // At most one round a frame, however long the frame was.
        elapsed = std::fmod(std::max(0.0f, elapsed - length), length);
        nextEvent = 0;
        raiseEventsUpTo(elapsed * frameRate + 0.001f);
        return;
    }
    isPlaying = false;
    raise("END");
}

bool LWFNode::raiseEventsUpTo(float frame) {
    while (nextEvent < events.size() && static_cast<float>(events[nextEvent].frame) <= frame) {
        if (!raise(events[nextEvent++].name)) return false;
    }
    return true;
}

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

void LWFNode::draw() {
    if (!Renderer::get().isDrawing()) return;
    float frame = std::min(elapsed * frameRate, static_cast<float>(frameCount - 1));
    for (Picture& picture : pictures) {
        if (!std::exchange(picture.isLoaded, true))
            picture.texture = TextureCache::getInstance()->addImage(picture.path);
        if (picture.texture) drawPicture(picture, frame);
    }
}

void LWFNode::drawPicture(const Picture& picture, float frame) {
    auto valueOf = [&](Way way, float still) {
        const std::vector<Vec2>& keys = picture.ways[way];
        if (keys.empty()) return still;
        auto next = std::find_if(keys.begin(), keys.end(), [&](Vec2 key) { return key.x > frame; });
        if (next == keys.begin()) return next->y;
        Vec2 last = *(next - 1);
        return next == keys.end() ? last.y
                                  : last.y + (next->y - last.y) * (frame - last.x) / (next->x - last.x);
    };
    float opacity = std::clamp(valueOf(wayOpacity, 255), 0.0f, 255.0f) / 255;
    if (opacity == 0) return;
    Color4B color(getDisplayedColor(),
                  static_cast<std::uint8_t>(std::lround(getDisplayedOpacity() * opacity)));
    float scale = fitScale * valueOf(wayScale, 1), turn = -degreesToRadians(valueOf(wayRotation, 0));
    Vec2 centre = corner + Vec2(valueOf(wayX, picture.centre.x), -valueOf(wayY, picture.centre.y)) * fitScale;
    Vec2 half = Vec2(picture.texture->getContentSize()) * (scale / 2);
    Vec2 right = Vec2(std::cos(turn), std::sin(turn)) * half.x,
         up = Vec2(-std::sin(turn), std::cos(turn)) * half.y;
    Quad quad{{centre - right - up, {0, 1}, color},
              {centre + right - up, {1, 1}, color},
              {centre - right + up, {0, 0}, color},
              {centre + right + up, {1, 0}, color}};
    Renderer::get().drawQuads(&quad, 1, picture.texture, BlendFunc::premultiplied, this);
}

}  // namespace engine
