/*
 * Shows a rectangle of a texture, or a plain one, as a single quad. The creators run one of the
 * init operations through make(), and those lead to the three-argument initWithTexture, which sets
 * the texture and then the rectangle. The setters only store what to show; draw() builds the quad
 * from it each time, so a change appears with the next drawing.
 */
#include "platform/engine/drawing/Sprite.h"

#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/Renderer.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"

namespace engine {

namespace {

// The frame still belongs to the cache, so a caller that keeps it needs a reference of its own. An
// empty name yields null without a warning when nothing is stored under it.
SpriteFrame* findFrame(const std::string& name) {
    SpriteFrame* frame = SpriteFrameCache::getInstance()->getSpriteFrameByName(name);
    if (!frame && !name.empty()) log(LogPriority::warning, "Sprite", "no sprite frame: %s", name.c_str());
    return frame;
}

Rect wholeOf(Texture* texture) {
    return texture ? Rect({}, texture->getContentSize()) : Rect();
}

// Runs one of the `init…` operations on a fresh sprite, which stays empty when that fails.
template <class Init>
Sprite* make(Init init) {
    Sprite* sprite = new Sprite;
    // Autoreleased before the init runs, so a failure needs no clean-up. The fallback to init()
    // means that callers get a sprite in either case.
    sprite->autorelease();
    if (!init(sprite)) sprite->init();
    return sprite;
}

}  // namespace

Sprite::Sprite() {
    // Set on construction, so it already holds when an init operation runs.
    setAnchorPoint({0.5f, 0.5f});
}

Sprite* Sprite::create() {
    return make([](Sprite* sprite) { return sprite->init(); });
}

Sprite* Sprite::create(const std::string& file) {
    return make([&](Sprite* sprite) { return sprite->initWithFile(file); });
}

Sprite* Sprite::create(const std::string& file, const Rect& rect) {
    return make([&](Sprite* sprite) { return sprite->initWithFile(file, rect); });
}

Sprite* Sprite::createWithSpriteFrame(SpriteFrame* frame) {
    return make([&](Sprite* sprite) { return sprite->initWithSpriteFrame(frame); });
}

Sprite* Sprite::createWithSpriteFrameName(const std::string& name) {
    return make([&](Sprite* sprite) { return sprite->initWithSpriteFrameName(name); });
}

Sprite* Sprite::createWithTexture(Texture* texture) {
    return make([&](Sprite* sprite) { return sprite->initWithTexture(texture); });
}

Sprite* Sprite::createWithTexture(Texture* texture, const Rect& rect, bool rotated) {
    return make([&](Sprite* sprite) { return sprite->initWithTexture(texture, rect, rotated); });
}

bool Sprite::init() {
    // Only this overload accepts a null texture; the one with a single argument refuses it.
    return initWithTexture(nullptr, Rect(), false);
}

bool Sprite::initWithFile(const std::string& file) {
    Texture* picture = TextureCache::getInstance()->addImage(file);
    // A missing file ends here, before Node::init() has run.
    return picture && initWithTexture(picture, wholeOf(picture), false);
}

bool Sprite::initWithFile(const std::string& file, const Rect& part) {
    Texture* picture = TextureCache::getInstance()->addImage(file);
    return picture && initWithTexture(picture, part, false);
}

bool Sprite::initWithTexture(Texture* picture) {
    return picture && initWithTexture(picture, wholeOf(picture), false);
}

// Every other way leads through here: subclasses override this one.
bool Sprite::initWithTexture(Texture* picture, const Rect& part, bool turned) {
    if (!Node::init()) return false;
    setTexture(picture);
    // The part counts as untrimmed, so its own size becomes the content size.
    setTextureRect(part, turned, part.size);
    return true;
}

bool Sprite::initWithSpriteFrame(SpriteFrame* frame) {
    if (!frame || !initWithTexture(frame->getTexture(), frame->getRect(), frame->isRotated())) return false;
    // Puts right what the call above could not know: a 40 by 30 part of a 50 by 50 picture first
    // gets a content size of 40 by 30, and now 50 by 50 along with its offset.
    setSpriteFrame(frame);
    return true;
}

bool Sprite::initWithSpriteFrameName(const std::string& name) {
    return initWithSpriteFrame(findFrame(name));
}

void Sprite::setTexture(const std::string& path) {
    Texture* picture = TextureCache::getInstance()->addImage(path);
    // A missing file is not refused: the sprite loses its texture and takes the default rectangle.
    setTexture(picture);
    setTextureRect(wholeOf(picture));
}

void Sprite::setTexture(Texture* picture) {
    texture = picture;
}

void Sprite::setTextureRect(const Rect& part, bool turned, const Size& untrimmed) {
    rect = part;
    rotated = turned;
    // draw() places the part by this size and not by the content size, so a content size set later
    // does not stretch the picture.
    untrimmedSize = untrimmed;
    setContentSize(untrimmed);
}

void Sprite::setSpriteFrame(SpriteFrame* frame) {
    if (!frame) return;
    // The setters below can be overridden and might drop the last other reference, while the
    // rectangle and size handed to them live inside the frame.
    RefPtr<SpriteFrame> keep = frame;
    offset = frame->getOffset();
    // Skipped for an equal texture, so stepping through the frames of one sheet only changes the
    // rectangle.
    if (frame->getTexture() != texture) setTexture(frame->getTexture());
    setTextureRect(frame->getRect(), frame->isRotated(), frame->getOriginalSize());
}

void Sprite::setSpriteFrame(const std::string& name) {
    setSpriteFrame(findFrame(name));
}

SpriteFrame* Sprite::getSpriteFrame() const {
    // Makes a new autoreleased frame at each call, so comparing its pointer with the frame that
    // was set fails. The name is not carried over.
    return SpriteFrame::createWithTexture(texture, rect, rotated, offset, untrimmedSize);
}

void Sprite::draw() {
    Renderer& renderer = Renderer::get();
    float width = rect.size.width, height = rect.size.height;
    if (!renderer.isDrawing() || width <= 0 || height <= 0) return;

    // A trimmed picture keeps its place within the untrimmed one.
    float left = (untrimmedSize.width - width) / 2 + (flippedX ? -offset.x : offset.x);
    // With a height of 60 out of 100 and an offset of 5, the part starts at 20 + 5 = 25 and leaves
    // 15 above. Flipped it starts at 20 - 5 = 15, so the margins change places too.
    float bottom = (untrimmedSize.height - height) / 2 + (flippedY ? -offset.y : offset.y);
    Color4B color(getDisplayedColor(), getDisplayedOpacity());
    auto corner = [&](bool right, bool top) {
        // Flipping swaps only the point taken from the picture; the corner itself stays where it
        // is. The picture's y runs downwards, so an unflipped top corner reads 0 and a bottom one
        // reads the height.
        Vec2 picture(right != flippedX ? width : 0, top != flippedY ? 0 : height);
        return Vertex{{left + (right ? width : 0), bottom + (top ? height : 0)},
                      texture ? texture->coordinate(rect, rotated, picture) : Vec2(),
                      color};
    };
    // The order is that of Quad: lower left, lower right, upper left, upper right.
    Quad quad{corner(false, false), corner(true, false), corner(false, true), corner(true, true)};
    renderer.drawQuads(&quad, 1, texture, blend, this);
}

}  // namespace engine
