#pragma once

#include "platform/engine/base/Geometry.h"
#include "platform/engine/base/Map.h"
#include "platform/engine/base/Ref.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/layout/LayoutHooks.h"

#include <memory>
#include <set>
#include <string>

namespace engine {

class AnimationManager;
class NodeLoader;
struct LayoutNode;

// The loaders by class name, process-wide; the layer's own ones are there from the start.
class LoaderTable : public Ref {
public:
    static LoaderTable* getInstance();
    void registerLoader(const char* className,
                        NodeLoader* loader);  // takes a reference, replaces an earlier one
    void unregisterLoader(const char* className);
    NodeLoader* getLoader(const std::string& className) const;

private:
    LoaderTable();

    Map<std::string, NodeLoader*> loaders;
};

using ManagerMap = Map<Node*, AnimationManager*>;  // a layout's root to its manager

// Builds a node tree from a layout file; one reader a file. Reads nest: widgets read layouts of their own
// while they are made.
class LayoutReader : public Ref {
public:
    explicit LayoutReader(LoaderTable* table, LayoutMemberAssigner* assigner = nullptr,
                          LayoutSelectorResolver* resolver = nullptr, LayoutNodeListener* listener = nullptr);
    explicit LayoutReader(LayoutReader* parent);  // copies table, hooks, owner and root path
    LayoutReader();
    ~LayoutReader() override;

    // Missing or malformed: null and one log line with the path and the position of the error.
    Node* readFile(std::string name, Size parentSize);
    // A nested file, sized by its manager's container size. The caller starts its timeline. The path only
    // serves log lines.
    Node* readData(const std::string& text, ManagerMap* shared, const std::string& path = "");

    // One set before reading is the one that is filled.
    AnimationManager* animationManager() const;
    void setAnimationManager(AnimationManager* manager);
    ManagerMap* animationManagers() const;

    std::string rootPath;
    Ref* owner = nullptr;
    std::set<std::string> loadedSheets;

    // For loaders: what a share of the parent's size refers to. Without a parent, the container's.
    Size parentSize(const Node* parent) const;
    // Logs what a layout gets wrong, with the file and the node that is being read.
    static void reportSlip(const std::string& text);

private:
    struct State;
    struct Scope;

    Node* read(const std::string& text, const std::string& path);
    Node* build(const LayoutNode& source, Node* parent, const Scope& scope);
    void readFrames(int animatedIndex, Node* node, Node* parent, NodeLoader* loader, const Scope& scope);

    std::unique_ptr<State> state;
};

}  // namespace engine
