/*
 * Applies the properties of a layout file to nodes. The reader calls `makeNode` and then
 * `setProperties`, which hands each name and value to `setProperty`; the basic version looks the
 * name up among the common properties and `setCommon` converts and sets the value. Unknown names
 * and unusable values are logged and reading goes on. LayoutFileLoader differs: its first node
 * merely collects properties, then a nested reader builds the named file and that file's root is
 * returned instead.
 */
#include "platform/engine/layout/NodeLoader.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LayoutDocument.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/node/Layer.h"

#include <cmath>

namespace engine {

namespace {

enum class Common { pos, size, anchor, scale, rotation, skew, tag, visible, opacity, color, cascade };

// The result points into a static table and stays valid; null means the name is not a common one.
const Common* commonProperty(const std::string& name) {
    static const std::unordered_map<std::string, Common> table = {
        {"pos", Common::pos},     {"size", Common::size},         {"anchor", Common::anchor},
        {"scale", Common::scale}, {"rotation", Common::rotation}, {"skew", Common::skew},
        {"tag", Common::tag},     {"visible", Common::visible},   {"opacity", Common::opacity},
        {"color", Common::color}, {"cascade", Common::cascade},
    };
    auto found = table.find(name);
    return found == table.end() ? nullptr : &found->second;
}

bool isNumber(const Value& value) {
    // Relies on the order of the enumerators: whatever stands between `byte` and `doubleFloating`
    // counts as a number.
    return value.getType() >= Value::Type::byte && value.getType() <= Value::Type::doubleFloating;
}

// Lengths may depend on the parent's size, which is only asked for then.
bool readLengths(const Value& value, Node* parent, LayoutReader* reader, Vec2& out) {
    if (value.getType() != Value::Type::vector || value.asVector().size() != 2) return false;
    LayoutLength x, y;
    if (!LayoutLength::read(value.asVector()[0], x) || !LayoutLength::read(value.asVector()[1], y))
        return false;
    bool depends = x.share != 0 || y.share != 0;
    Size whole = depends ? reader->parentSize(parent) : Size();
    // "100%-80" has share 1 and points -80, so a parent 480 wide gives 400. `out` is written only
    // on success.
    out = Vec2(x.resolve(whole.width), y.resolve(whole.height));
    return true;
}

// The count must match exactly. On failure `out` may be partly filled, so callers have to drop it.
bool readNumbers(const Value& value, float* out, std::size_t count) {
    if (value.getType() != Value::Type::vector || value.asVector().size() != count) return false;
    for (std::size_t i = 0; i < count; ++i) {
        const Value& number = value.asVector()[i];
        if (!isNumber(number)) return false;
        out[i] = number.asFloat();
    }
    return true;
}

std::uint8_t toByte(float value) {
    // Clamping comes first so that the cast can't wrap: 300 gives 255, -3 gives 0, and 127.5
    // rounds to 128.
    return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.0f, 255.0f)));
}

// False: the value is of no use.
bool setCommon(Node* node, Node* parent, Common property, const Value& value, LayoutReader* reader) {
    // Pairs and triples are read into these locals first, so a bad one leaves the node as it was.
    float numbers[3] = {};
    Vec2 point;
    switch (property) {
        case Common::pos:
            if (!readLengths(value, parent, reader, point)) return false;
            node->setPosition(point);
            return true;
        case Common::size:
            if (!readLengths(value, parent, reader, point)) return false;
            node->setContentSize(Size(point));
            return true;
        case Common::anchor:
            if (!readNumbers(value, numbers, 2)) return false;
            node->setAnchorPoint(Vec2(numbers[0], numbers[1]));
            return true;
        case Common::scale:
            // One number scales both axes; a pair gives x and y separately.
            if (isNumber(value)) {
                node->setScale(value.asFloat());
                return true;
            }
            if (!readNumbers(value, numbers, 2)) return false;
            node->setScale(numbers[0], numbers[1]);
            return true;
        case Common::rotation:
            // Here and for the tag, a value that isn't a number is still converted and set; the
            // result only leads to a log line.
            node->setRotation(value.asFloat());
            return isNumber(value);
        case Common::skew:
            if (!readNumbers(value, numbers, 2)) return false;
            node->setSkewX(numbers[0]);
            node->setSkewY(numbers[1]);
            return true;
        case Common::tag:
            node->setTag(value.asInt());
            return isNumber(value);
        case Common::visible:
            // Any value is accepted and taken as a boolean, as for `cascade`.
            node->setVisible(value.asBool());
            return true;
        case Common::opacity:
            if (!isNumber(value)) return false;
            node->setOpacity(toByte(value.asFloat()));
            return true;
        case Common::color:
            if (!readNumbers(value, numbers, 3)) return false;
            node->setColor(Color3B(toByte(numbers[0]), toByte(numbers[1]), toByte(numbers[2])));
            return true;
        case Common::cascade:
            node->setCascadeOpacityEnabled(value.asBool());
            node->setCascadeColorEnabled(value.asBool());
            return true;
    }
    return false;
}

}  // namespace

// `build` sets the pointer for the node it is working on and restores it afterwards, so the
// reference is good only during that time. With nothing set the result is an empty map.
const ValueMap& NodeLoader::customProperties() const {
    static const ValueMap* none = new ValueMap;
    return currentCustomProperties ? *currentCustomProperties : *none;
}

Node* NodeLoader::makeNode(Node*, LayoutReader*) {
    return Node::create();
}

Node* NodeLoader::setProperties(Node* node, Node* parent, const LayoutProperties& properties,
                                LayoutReader* reader) {
    for (const auto& property : properties) {
        if (!setProperty(node, parent, property.first, property.second, reader))
            onUnexpected(node, property.first);
    }
    return node;
}

// The result says whether the name is known, not whether the value was usable. A bad value is
// logged here and still gives true, or the caller would also report the property as unknown.
bool NodeLoader::setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                             LayoutReader* reader) {
    const Common* property = commonProperty(name);
    if (!property) return false;
    if (!setCommon(node, parent, *property, value, reader)) {
        LayoutReader::reportSlip("\"" + name + "\" has an unusable value");
    }
    return true;
}

void NodeLoader::onUnexpected(Node*, const std::string& name) {
    LayoutReader::reportSlip("unknown property \"" + name + "\"");
}

Node* LayerLoader::makeNode(Node*, LayoutReader*) {
    return Layer::create();
}
Node* ColorLayerLoader::makeNode(Node*, LayoutReader*) {
    return ColorLayer::create(Color4B::white);
}

// This node stands in until the file is read. It starts with the parent's size, which becomes the
// nested layout's container size unless a `size` property changes it.
Node* LayoutFileLoader::makeNode(Node* parent, LayoutReader* reader) {
    Node* node = Node::create();
    node->setContentSize(reader->parentSize(parent));
    return node;
}

Node* LayoutFileLoader::setProperties(Node* node, Node* parent, const LayoutProperties& properties,
                                      LayoutReader* reader) {
    const std::string* file = nullptr;
    std::string name;
    for (const auto& property : properties) {
        // Only noted here and read after the loop, because a `size` that follows must still count.
        // If `file` occurs twice, the last one wins.
        if (property.first == "file") {
            name = property.second.asString();
            // Points to the property's name, not its value, and being non-null also records that a
            // file was given.
            file = &property.first;
        } else if (!setProperty(node, parent, property.first, property.second, reader)) {
            onUnexpected(node, property.first);
        }
    }
    Node* root = file ? readLayout(node, parent, *file, name, reader) : nullptr;
    // Also reached when the `file` property is absent. The null makes `build` drop this node and
    // its children.
    if (!root) {
        LayoutReader::reportSlip("no layout in \"" + name + "\"");
        return nullptr;
    }
    // Name, tag and position come from the embedding node. Its size is not copied: it served only
    // as the container.
    root->setName(node->getName());
    root->setTag(node->getTag());
    root->setPosition(node->getPosition());
    // The file's own root keeps what is the same: some classes hand their opacity on to their children.
    if (root->getScaleX() != node->getScaleX() || root->getScaleY() != node->getScaleY()) {
        root->setScale(node->getScaleX(), node->getScaleY());
    }
    if (root->getRotation() != node->getRotation()) root->setRotation(node->getRotation());
    if (root->isVisible() != node->isVisible()) root->setVisible(node->isVisible());
    if (root->getOpacity() != node->getOpacity()) root->setOpacity(node->getOpacity());
    for (const auto& property : properties) {
        // These four are applied again only when the embedding file names them; otherwise the
        // nested root keeps its own.
        for (const char* also : {"anchor", "skew", "color", "cascade"}) {
            if (property.first == also) setProperty(root, parent, property.first, property.second, reader);
        }
    }
    return root;
}

Node* LayoutFileLoader::readLayout(Node* node, Node*, const std::string&, const std::string& file,
                                   LayoutReader* reader) {
    std::string path = Files::fullPath(reader->rootPath + file);
    std::string text = Files::readText(path);
    if (text.empty()) return nullptr;
    // The new reader copies the hooks and root path but has a manager of its own, so the timelines
    // of the two files stay apart.
    auto nested = RefPtr<LayoutReader>::adopt(new LayoutReader(reader));
    // Needed before reading, as the nested root is built without a parent and resolves its shares
    // against this.
    nested->animationManager()->setContainerSize(node->getContentSize());
    // Sharing the map gathers the managers of nested layouts with the outer ones. The path also
    // lets the reader notice a file that embeds itself.
    Node* root = nested->readData(text, reader->animationManagers(), path);
    AnimationManager* manager = nested->animationManager();
    // `build` doesn't start the timeline of a file's root, so it is done here; -1 means that none
    // plays by itself.
    if (root && manager->autoPlayId() != -1) manager->run(manager->autoPlayId());
    return root;
}

}  // namespace engine
