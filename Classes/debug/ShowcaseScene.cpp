/*
 * Keeps a registry of showcase scenes by name. Constructing a ShowcaseScene enters it, all() lists
 * the entries sorted by name, and find() looks one up or returns null.
 */
#include "Classes/debug/ShowcaseScene.h"

#include <map>

namespace {

// Made on first use: the scenes register themselves in any order.
std::map<std::string, const ShowcaseScene*>& registered() {
    // Never deleted, so the registry stays usable while static objects are being destroyed.
    static auto* scenes = new std::map<std::string, const ShowcaseScene*>;
    return *scenes;
}

}  // namespace

ShowcaseScene::ShowcaseScene(std::string name, std::string description, std::function<engine::Scene*()> make)
    : name(std::move(name)), description(std::move(description)), make(std::move(make)) {
    // this-> is needed, since the parameter of the same name has been moved from. A second scene
    // with the same name takes the place of the first. The pointer is not owned, so a scene has to
    // live as long as the registry is used.
    registered()[this->name] = this;
}

std::vector<const ShowcaseScene*> ShowcaseScene::all() {
    std::vector<const ShowcaseScene*> scenes;
    for (const auto& entry : registered()) scenes.push_back(entry.second);
    return scenes;
}

const ShowcaseScene* ShowcaseScene::find(const std::string& name) {
    auto found = registered().find(name);
    return found == registered().end() ? nullptr : found->second;
}
