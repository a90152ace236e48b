#pragma once

#include <functional>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// A layout in the middle of the stage that tells what a skill does. It goes when it has played.
namespace SkillBanner {

using UILayer = Drelm::Framework::UI::UILayer;

// `inWorld`: the stage's middle is converted to the world's points. Null without the file or a battle.
UILayer* add(const char* layout, bool inWorld);
void show(UILayer* banner, bool inWorld);

// The battle stays in its state until the end, which comes in any case: also for null.
void play(UILayer* banner, const std::string& timeline, std::function<void()> done);

}  // namespace SkillBanner
