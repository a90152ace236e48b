#pragma once

#include "platform/engine/Names.h"

#include <functional>
#include <memory>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

class MissionModel;
class Thumbnail;

// For several rewards at once.
std::string pictureOfAll(MissionModel* mission);

// Shows what a mission gives: its reward, with how many, or of several the picture that stands for them all.
// All three nodes may be null.
void showMissionReward(MissionModel* mission, Thumbnail* thumbnail, engine::Sprite* icon,
                       engine::Label* count = nullptr);
// On the nodes of those names.
void showMissionReward(MissionModel* mission, Drelm::Framework::UI::UILayer* layout,
                       const std::string& thumbnail, const std::string& icon, const std::string& count = "");
