#pragma once

#include "platform/engine/base/Ref.h"
#include "platform/engine/base/Value.h"

#include <string>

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

// Makes the nodes of one class and sets their properties. One loader serves many nodes, also nested in each other:
// it keeps no state of a node.
class NodeLoader : public Ref {
public:
    virtual Node* makeNode(Node* parent, LayoutReader* reader);  // null: the node is left out
    // Sets one property of the file. False: not known here.
    virtual bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                             LayoutReader* reader);
    virtual void onUnexpected(Node* node, const std::string& name);
    // The custom values of the node whose `nodeLoaded` is being called.
    const ValueMap& customProperties() const { return *currentCustomProperties; }

private:
    friend class LayoutReader;

    const ValueMap* currentCustomProperties = nullptr;
};

class LayerLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
};

class SpriteLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    bool setProperty(Node* node, Node* parent, const std::string& name, const Value& value,
                     LayoutReader* reader) override;
    virtual SpriteFrame* readFrame(Node* node, Node* parent, const std::string& property, const std::string& sheet,
                                   const std::string& file, LayoutReader* reader);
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
    virtual Texture* readTexture(Node* node, Node* parent, const std::string& property, const std::string& file,
                                 LayoutReader* reader);
};

class LayoutFileLoader : public NodeLoader {
public:
    Node* makeNode(Node* parent, LayoutReader* reader) override;
    // The node that takes the embedding one's place; null when the file yields none.
    virtual Node* readLayout(Node* node, Node* parent, const std::string& property, const std::string& file,
                             LayoutReader* reader);
};

}  // namespace engine
