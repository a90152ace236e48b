// The loaders of nodes that show something.
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/layout/NodeLoader.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/Menu.h"

namespace engine {

namespace {

// "file.png" or ["sheet.plist", "frame name"].
SpriteFrame* frameFor(SpriteLoader& loader, Node* node, Node* parent, const std::string& property,
                      const Value& value, LayoutReader* reader) {
    // Both forms end in the loader's virtual `readFrame`, so a loader that overrides it sees every
    // name. A plain file comes with an empty sheet.
    if (value.getType() == Value::Type::vector && value.asVector().size() == 2) {
        const ValueVector& pair = value.asVector();
        return loader.readFrame(node, parent, property, pair[0].asString(), pair[1].asString(), reader);
    }
    return loader.readFrame(node, parent, property, "", value.asString(), reader);
}

}  // namespace

Node* SpriteLoader::makeNode(Node*, LayoutReader*) {
    return Sprite::create();
}

// The result tells whether the property fits the node, not whether a picture was found. A missing
// picture leaves the sprite as it is and still returns true, since `readFrame` has reported it.
bool SpriteLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                               LayoutReader* reader) {
    if (name != "frame") return NodeLoader::setProperty(node, parent, name, value, reader);
    SpriteFrame* frame = frameFor(*this, node, parent, name, value, reader);
    // The cast is checked because a derived loader may make a node of another class. `readFrame`
    // has been called by then, so an override is asked in that case too.
    auto sprite = dynamic_cast<Sprite*>(node);
    if (frame && sprite) sprite->setSpriteFrame(frame);
    return sprite != nullptr;
}

SpriteFrame* SpriteLoader::readFrame(Node*, Node*, const std::string&, const std::string& sheet,
                                     const std::string& file, LayoutReader* reader) {
    // An empty name means no picture and is not reported as a mistake.
    if (file.empty()) return nullptr;
    SpriteFrame* frame = nullptr;
    if (!sheet.empty()) {
        // The parts are joined without a separator, so the root path must end in one unless it is
        // empty.
        std::string path = reader->rootPath + sheet;
        // `insert` says whether the path is new, so a reader loads each sheet once, however many
        // nodes use it.
        if (reader->loadedSheets.insert(path).second)
            SpriteFrameCache::getInstance()->addSpriteFramesWithFile(path);
        // The cache is asked by the frame's name alone, without the sheet, so frame names should
        // differ between sheets.
        frame = SpriteFrameCache::getInstance()->getSpriteFrameByName(file);
        if (!frame) LayoutReader::reportSlip("no frame \"" + file + "\" in " + sheet);
        return frame;
    }
    Texture* texture = TextureCache::getInstance()->addImage(reader->rootPath + file);
    if (!texture) {
        LayoutReader::reportSlip("no picture \"" + file + "\"");
        return nullptr;
    }
    // A single picture becomes a frame that covers its whole texture. A new frame is made on each
    // call, while the texture comes from the cache.
    return SpriteFrame::createWithTexture(texture, Rect(Vec2(), texture->getContentSize()));
}

Node* NineSliceLoader::makeNode(Node*, LayoutReader*) {
    return NineSlice::create();
}

// Handles "frame" itself and passes other names straight to `NodeLoader`, because the method of
// `SpriteLoader` would look for a `Sprite` and this loader makes a `NineSlice`.
bool NineSliceLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                                  LayoutReader* reader) {
    auto slice = dynamic_cast<NineSlice*>(node);
    if (name == "frame") {
        SpriteFrame* frame = frameFor(*this, node, parent, name, value, reader);
        if (frame && slice) slice->setSpriteFrame(frame);
        return slice != nullptr;
    }
    if (name == "insets" && slice) {
        const ValueVector& sides = value.asVector();
        // A wrong count is reported here and still returns true, so that the property isn't
        // reported again as unknown. None of the insets is changed then.
        if (sides.size() != 4) {
            LayoutReader::reportSlip("\"insets\" must be [left, top, right, bottom]");
            return true;
        }
        slice->setInsetLeft(sides[0].asFloat());
        slice->setInsetTop(sides[1].asFloat());
        slice->setInsetRight(sides[2].asFloat());
        slice->setInsetBottom(sides[3].asFloat());
        return true;
    }
    return NodeLoader::setProperty(node, parent, name, value, reader);
}

Node* MenuItemImageLoader::makeNode(Node*, LayoutReader*) {
    return MenuItemImage::create();
}

bool MenuItemImageLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                                      LayoutReader* reader) {
    using Setter = void (MenuItemImage::*)(Node*);
    // Picks the setter by name, so that the three pictures share the code below. "frame" is not
    // among them and goes to `NodeLoader` like any other name.
    Setter setter = name == "normal"     ? &MenuItemImage::setNormalImage
                    : name == "selected" ? &MenuItemImage::setSelectedImage
                    : name == "disabled" ? &MenuItemImage::setDisabledImage
                                         : nullptr;
    if (!setter) return NodeLoader::setProperty(node, parent, name, value, reader);
    SpriteFrame* frame = frameFor(*this, node, parent, name, value, reader);
    auto item = dynamic_cast<MenuItemImage*>(node);
    // Each state gets a sprite of its own, even when two of them name the same picture, since a
    // node can have only one parent.
    if (frame && item) (item->*setter)(Sprite::createWithSpriteFrame(frame));
    return item != nullptr;
}

// Where a label's lines break, and how they stand in their box.
static bool setBox(Label& label, const std::string& name, const Value& value) {
    // A "dims" that isn't a pair matches no branch and returns false, so the caller treats it as a
    // name that isn't known here.
    if (name == "dims" && value.asVector().size() == 2) {
        label.setDimensions(value.asVector()[0].asFloat(), value.asVector()[1].asFloat());
    } else if (name == "align") {
        // The setter takes both directions at once, so the other one is read back and passed on
        // unchanged. Clamping keeps the cast within 0 to 2: a 7 counts as 2.
        label.setAlignment(static_cast<HAlign>(std::clamp(value.asInt(), 0, 2)),
                           label.getVerticalAlignment());
    } else if (name == "valign") {
        label.setAlignment(label.getHorizontalAlignment(),
                           static_cast<VAlign>(std::clamp(value.asInt(), 0, 2)));
    } else {
        return false;
    }
    return true;
}

Node* LabelLoader::makeNode(Node*, LayoutReader*) {
    return Label::create();
}

Node* LabelLoader::setProperties(Node* node, Node* parent, const LayoutProperties& properties,
                                 LayoutReader* reader) {
    // A file without a font still leads to one call of `onFontName`, with an empty name. An
    // override can choose its own font there, before any other property is set.
    bool hasFont = std::any_of(properties.begin(), properties.end(),
                               [](const auto& property) { return property.first == "fontName"; });
    if (!hasFont) onFontName(node, parent, "fontName", "", reader);
    // The text comes last, so that it is only measured in its own font and size.
    for (bool isText : {false, true}) {
        // The first pass sets everything but the text and the second only the text. A file with
        // "string" before "fontSize" thus still sets the size first; otherwise the file's order is
        // kept.
        for (const auto& property : properties) {
            if ((property.first == "string") != isText) continue;
            if (!setProperty(node, parent, property.first, property.second, reader))
                onUnexpected(node, property.first);
        }
    }
    return node;
}

bool LabelLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                              LayoutReader* reader) {
    // The text and font name go to their hooks even if the node is no `Label`, so an override can
    // serve other nodes. For the rest, `setBox` both sets the property and tells whether it knew
    // the name; what it doesn't know goes to `NodeLoader`.
    auto label = dynamic_cast<Label*>(node);
    if (name == "string") {
        onText(node, parent, name, value.asString(), reader);
    } else if (name == "fontName") {
        onFontName(node, parent, name, value.asString(), reader);
    } else if (name == "fontSize" && label) {
        label->setSystemFontSize(value.asFloat());
    } else if (!label || !setBox(*label, name, value)) {
        return NodeLoader::setProperty(node, parent, name, value, reader);
    }
    return true;
}

void LabelLoader::onText(Node* node, Node*, const std::string&, const std::string& text, LayoutReader*) {
    if (auto label = dynamic_cast<Label*>(node)) label->setString(text);
}

// An empty name leaves the label's font as it is.
void LabelLoader::onFontName(Node* node, Node*, const std::string&, const std::string& name, LayoutReader*) {
    auto label = dynamic_cast<Label*>(node);
    if (label && !name.empty()) label->setSystemFontName(name);
}

// The node is a plain `Label`, as with `LabelLoader`; it takes its bitmap font when "fntFile" is
// set.
Node* BitmapLabelLoader::makeNode(Node*, LayoutReader*) {
    return Label::create();
}

bool BitmapLabelLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                                    LayoutReader* reader) {
    // Counts as known whatever `onFontFile` does with it, so a font that can't be loaded is
    // reported once, by that hook.
    if (name == "fntFile") {
        onFontFile(node, parent, name, value.asString(), reader);
        return true;
    }
    auto label = dynamic_cast<Label*>(node);
    // `setBox` goes first and returns false for "string", which is then handled below. Unlike
    // `LabelLoader`, this loader doesn't hold the text back until the other properties are set.
    if (label && setBox(*label, name, value)) return true;
    if (name != "string" || !label) return NodeLoader::setProperty(node, parent, name, value, reader);
    label->setString(value.asString());
    return true;
}

void BitmapLabelLoader::onFontFile(Node* node, Node*, const std::string&, const std::string& file,
                                   LayoutReader* reader) {
    auto label = dynamic_cast<Label*>(node);
    // The path is relative to the reader's root, while the message names the file as the layout
    // does.
    if (label && !label->setBMFontFilePath(reader->rootPath + file))
        LayoutReader::reportSlip("no font \"" + file + "\"");
}

Node* ParticleSystemLoader::makeNode(Node*, LayoutReader*) {
    return ParticleSystem::create();
}

// Follows the pattern of the sprite's frame: the hook is asked first, a null texture leaves the
// present one in place, and false is returned only if the node is no `ParticleSystem`.
bool ParticleSystemLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                                       LayoutReader* reader) {
    if (name != "texture") return NodeLoader::setProperty(node, parent, name, value, reader);
    Texture* texture = readTexture(node, parent, name, value.asString(), reader);
    auto particles = dynamic_cast<ParticleSystem*>(node);
    if (texture && particles) particles->setTexture(texture);
    return particles != nullptr;
}

Texture* ParticleSystemLoader::readTexture(Node*, Node*, const std::string&, const std::string& file,
                                           LayoutReader* reader) {
    // An empty name is taken as no texture, without a message; only a named picture that can't be
    // loaded is reported.
    if (file.empty()) return nullptr;
    Texture* texture = TextureCache::getInstance()->addImage(reader->rootPath + file);
    if (!texture) LayoutReader::reportSlip("no picture \"" + file + "\"");
    return texture;
}

}  // namespace engine
