#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
class Scene;
}

// Scenes made to be looked at, opened with `tessarune --scene NAME`. Each registers itself where it is built:
//
//     static ShowcaseScene gauges("gauges", "Every gauge, filling up", [] { return makeGaugeScene(); });
class ShowcaseScene {
public:
    ShowcaseScene(std::string name, std::string description, std::function<engine::Scene*()> make);
    ShowcaseScene(const ShowcaseScene&) = delete;
    ShowcaseScene& operator=(const ShowcaseScene&) = delete;

    const std::string name, description;  // the description is one line
    const std::function<engine::Scene*()> make;

    // By name.
    static std::vector<const ShowcaseScene*> all();
    // Null when there is none of that name.
    static const ShowcaseScene* find(const std::string& name);
};
