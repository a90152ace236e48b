// What comes from outside the game.
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Title/TitleView.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

namespace {

void ignore(const char* kind, const std::string& text) {
    engine::log(engine::LogPriority::info, "DefaultTransition", "no screen yet for the %s link \"%s\"", kind,
                text.c_str());
}

}  // namespace

// Stand-in: other links lead nowhere.
void DefaultTransition::transitFromUrl(const std::string& token) {
    ignore("room", token);
}

// It waits until the player has left the title.
void DefaultTransition::transitFromEventPage(const std::string& name) {
    constexpr const char* kRetry = "DefaultTransition::transitFromEventPage";
    auto* director = engine::Director::getInstance();
    auto* scene = dynamic_cast<MainScene*>(director->getRunningScene());
    Node* screen = scene ? scene->getCurrentLayer() : nullptr;
    director->getScheduler()->unschedule(director, kRetry);
    if (screen && !scene->isChanging() && !dynamic_cast<TitleView*>(screen))
        return transitTo(name, false, false, false);
    director->getScheduler()->schedule(
        director, kRetry, [name](float) { transitFromEventPage(name); }, 0, 0, 0.5f);
}

void DefaultTransition::transitFromRaid(const std::string& hostCode, const std::string& discoveryCode) {
    ignore("raid", hostCode + "/" + discoveryCode);
}

void DefaultTransition::transitFromOtherApp(const std::string& type, const std::string& code) {
    ignore("app", type + "/" + code);
}
