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
        if (!text.empty()) log(LogPriority::warning, "engine", "%s is no movie: %s", fullPath.c_str(), error.c_str());
        return nullptr;
    }
    auto node = new LWFNode;
    if (!node->read(movie, fullPath, textureHandler)) {
        log(LogPriority::warning, "engine", "%s is no movie: it lacks a size, frames or a frame rate", fullPath.c_str());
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
        if (picture.size() != 3) return false;
        std::string named = folder + picture[0].asString();
        std::size_t slash = named.rfind('/') + 1;
        Picture result;
        result.path = textureHandler ? textureHandler(named, named.substr(0, slash), named.substr(slash)) : named;
        result.centre = Vec2(picture[1].asFloat(), picture[2].asFloat());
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

void LWFNode::fitForHeight(float w, float h) { fit(h / movieSize.height, w, h); }
void LWFNode::fitForWidth(float w, float h) { fit(w / movieSize.width, w, h); }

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
    if (!raiseEventsUpTo(isOver ? static_cast<float>(frameCount) : elapsed * frameRate + 0.001f) || !isOver) return;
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
    Renderer& renderer = Renderer::get();
    if (!renderer.isDrawing()) return;
    Color4B color(getDisplayedColor(), getDisplayedOpacity());
    for (Picture& picture : pictures) {
        if (!std::exchange(picture.isLoaded, true)) picture.texture = TextureCache::getInstance()->addImage(picture.path);
        if (!picture.texture) continue;
        Size size = picture.texture->getContentSize() * fitScale;
        Vec2 centre = corner + Vec2(picture.centre.x, -picture.centre.y) * fitScale;
        float left = centre.x - size.width / 2, right = left + size.width;
        float bottom = centre.y - size.height / 2, top = bottom + size.height;
        Quad quad{{{left, bottom}, {0, 1}, color},
                  {{right, bottom}, {1, 1}, color},
                  {{left, top}, {0, 0}, color},
                  {{right, top}, {1, 0}, color}};
        renderer.drawQuads(&quad, 1, picture.texture, BlendFunc::premultiplied, this);
    }
}

}  // namespace engine
