// The loaders make the nodes of a layout file and set their properties; README.md lists both.
#pragma once

#include "platform/engine/base/Ref.h"
#include "platform/engine/base/Value.h"

#include <string>
#include <utility>
#include <vector>

namespace engine {

class LayoutReader;
class Node;
class SpriteFrame;
class Texture;

// The class names that the game replaces with its own loaders before each read.
namespace layoutClass {
constexpr const char* layout = "Layout";
constexpr const char* label = "Label";
constexpr const char* sprite = "Sprite";
constexpr const char* bitmapLabel = "BitmapLabel";
constexpr const char* nineSlice = "NineSlice";
constexpr const char* menuItemImage = "MenuItemImage";
constexpr const char* particleSystem = "ParticleSystem";
}  // namespace layoutClass

// What the file says about a node, in the order in which it is set.
using LayoutProperties = std::vector<std::pair<std::string, Value>>;

// Makes the nodes of one class and sets their properties. One loader serves many nodes, also nested in each
// other: it keeps no state of a node.
class NodeLoader : public Ref {
public:
    virtual Node* makeNode(Node* parent, LayoutReader* reader);  // null: the node is left out
    // Only what the file has is set, and always through the virtual setters. Returns the node to show:
    // another one, or none, where the file names a nested layout.
    virtual Node* setProperties(Node* node, Node* parent, const LayoutProperties& properties,
                                LayoutReader* reader);
    // Sets one property. False: not known here.
    virtual bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                             LayoutReader* reader);
    virtual void onUnexpected(Node* node, const std::string& name);
    // The custom values of the node that is being made, or whose `nodeLoaded` is being called.
    const ValueMap& customProperties() const;

private:
    friend class LayoutReader;

    const ValueMap* currentCustomProperties = nullptr;
};

class LayerLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
};

class ColorLayerLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
};

class SpriteLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
    // Also asked for the frames of timelines. Null: no frame.
    virtual SpriteFrame* readFrame(Node* node, Node* parent, const std::string& property,
                                   const std::string& sheet, const std::string& file, LayoutReader* reader);
};

class NineSliceLoader : public SpriteLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
};

class MenuItemImageLoader : public SpriteLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
};

class LabelLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    Node* setProperties(Node* node, Node* parent, const LayoutProperties& properties,
                        LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
    virtual void onText(Node* node, Node* parent, const std::string& property, const std::string& text,
                        LayoutReader* reader);
    // Called for every label, with "" when the file names no font.
    virtual void onFontName(Node* node, Node* parent, const std::string& property, const std::string& name,
                            LayoutReader* reader);
};

class BitmapLabelLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
    virtual void onFontFile(Node* node, Node* parent, const std::string& property, const std::string& file,
                            LayoutReader* reader);
};

class ParticleSystemLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
    virtual Texture* readTexture(Node* node, Node* parent, const std::string& property,
                                 const std::string& file, LayoutReader* reader);
};

// Embeds another file. Its root takes the embedding node's place, with that one's name, tag, position, scale,
// rotation, visibility and opacity, and whatever else the embedding node sets.
class LayoutFileLoader : public NodeLoader {
public:
    // As large as its parent, unless the file gives it a size.
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    Node* setProperties(Node* node, Node* parent, const LayoutProperties& properties,
                        LayoutReader* reader) override;
    // The node that takes the embedding one's place; null when the file yields none.
    virtual Node* readLayout(Node* node, Node* parent, const std::string& property, const std::string& file,
                             LayoutReader* reader);
};

}  // namespace engine
