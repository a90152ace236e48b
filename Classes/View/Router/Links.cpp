// What comes from outside the game.
#include "Classes/View/Router/DefaultTransition.h"
#include "platform/engine/base/Log.h"

namespace {

void ignore(const char* kind, const std::string& text) {
    engine::log(engine::LogPriority::info, "DefaultTransition", "no screen yet for the %s link \"%s\"", kind,
                text.c_str());
}

}  // namespace

// Stand-in: links lead nowhere.
void DefaultTransition::transitFromUrl(const std::string& token) {
    ignore("room", token);
}

void DefaultTransition::transitFromEventPage(const std::string& name) {
    ignore("event", name);
}

void DefaultTransition::transitFromRaid(const std::string& hostCode, const std::string& discoveryCode) {
    ignore("raid", hostCode + "/" + discoveryCode);
}

void DefaultTransition::transitFromOtherApp(const std::string& type, const std::string& code) {
    ignore("app", type + "/" + code);
}
