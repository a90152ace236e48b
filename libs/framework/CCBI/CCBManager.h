#pragma once

#include "platform/engine/Names.h"

#include <list>
#include <string>

namespace engine {
class NodeLoader;
}

namespace Drelm::Framework::CCBI {

// Turns layout files into layers, and knows the node classes that they may name. Main thread.
class CCBManager : public Ref {
public:
    static CCBManager* getInstance();

    // readFile<UI::UILayer>("View/Title.ccbi"): with a root of another class the result is a layer around it,
    // which has no timelines. Null when the file is missing or broken; the log says why.
    template <class Layer>
    Layer* readFile(std::string name);

    // A later loader of the same name replaces the earlier one. Screens register some for one read only.
    virtual void addLoader(const std::string& name, engine::NodeLoader* loader);
    virtual void deleteLoader(const std::string& name);
    virtual void deleteLoaders();

    // For layouts that were downloaded: one that ended the process while it was read isn't read again.
    //
    //     if (manager->didFailLoad(path)) path = ownLayout;
    //     else { manager->tryLoad(path); layer = manager->readFile<UILayer>(path);
    //     manager->successLoad(path); }
    void tryLoad(const std::string& path);
    void successLoad(const std::string& path);
    bool didFailLoad(const std::string& path) const;

private:
    std::list<std::string> names;
};

}  // namespace Drelm::Framework::CCBI

namespace Drelm::Framework::UI {
class UILayer;
}

template <>
Drelm::Framework::UI::UILayer* Drelm::Framework::CCBI::CCBManager::readFile(std::string name);
