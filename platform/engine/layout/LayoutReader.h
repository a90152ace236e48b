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

// The loaders by class name, process-wide; the layer's own ones are there from the start.
class LoaderTable : public Ref {
public:
    static LoaderTable* getInstance();
    void registerLoader(const char* className, NodeLoader* loader);  // takes a reference, replaces an earlier one
    void unregisterLoader(const char* className);
    NodeLoader* getLoader(const std::string& className) const;

private:
    LoaderTable();

    Map<std::string, NodeLoader*> loaders;
};

using ManagerMap = Map<Node*, AnimationManager*>;  // a layout's root to its manager

// Builds a node tree from a layout file.
class LayoutReader : public Ref {
public:
    explicit LayoutReader(LoaderTable* table, LayoutMemberAssigner* assigner = nullptr,
                          LayoutSelectorResolver* resolver = nullptr, LayoutNodeListener* listener = nullptr);
    explicit LayoutReader(LayoutReader* parent);  // copies table, hooks, owner and root path
    LayoutReader();
    ~LayoutReader() override;

    // Missing or malformed: null and one log line with the path and the position of the error.
    Node* readFile(std::string name, Size parentSize);
    // A nested file, sized by its manager's container size.
    Node* readData(const std::string& text, ManagerMap* shared);

    AnimationManager* animationManager() const;
    void setAnimationManager(AnimationManager* manager);
    ManagerMap* animationManagers() const;

    std::string rootPath;
    Ref* owner = nullptr;
    std::set<std::string> loadedSheets;

private:
    struct State;
    std::unique_ptr<State> state;
};

}  // namespace engine
