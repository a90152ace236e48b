#pragma once

#include <functional>
#include <string>

namespace engine {
class Scene;
}

namespace Quorvane {

// What the framework asks of the game, which it must not include. The game fills it in at launch; until then
// every answer is harmless. Main thread.
struct GameHooks {
    // The signed-in player's id, 0 without one.
    std::function<int()> playerId = [] { return 0; };
    // Shows a text with an OK button that answers taps and the back key whatever else blocks them.
    std::function<void(const std::string& text, const std::function<void()>& onOK)> showNotice =
        [](const std::string&, const std::function<void()>& onOK) { onOK(); };
    // The answer to a request that takes or gives something got lost: lets the player decide. `again` asks
    // for it once more, called once at most. Until its last copy is gone, no other request leaves. False:
    // nobody can be asked.
    std::function<bool(const std::function<void()>& again)> askAgain = [](const std::function<void()>&) {
        return false;
    };
    // After all pictures were dropped.
    std::function<void()> reloadBattleResources = [] {};
    // A new scene with which the game begins again, null without one.
    std::function<engine::Scene*()> createTitleScene = [] { return nullptr; };
    // Whether the stage of the battle that goes on has an option of that name.
    std::function<bool(const std::string& option)> hasStageOption = [](const std::string&) { return false; };
    // The file of the music that the calendar asks for now, "" when it asks for none.
    std::function<std::string()> scheduledMusic = [] { return std::string(); };

    static GameHooks& shared();
};

}  // namespace Quorvane
