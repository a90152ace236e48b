#include "Classes/View/Router/DefaultTransition.h"

#include "platform/engine/base/Log.h"

namespace {

void ignoreLink(const char* kind, const std::string& text) {
    engine::log(engine::LogPriority::info, "DefaultTransition", "no screen yet for the %s link \"%s\"", kind,
                text.c_str());
}

}  // namespace

void DefaultTransition::transitFromUrl(const std::string& token) {
    ignoreLink("room", token);
}

void DefaultTransition::transitFromEventPage(const std::string& name) {
    ignoreLink("event", name);
}

void DefaultTransition::transitFromRaid(const std::string& hostCode, const std::string& discoveryCode) {
    ignoreLink("raid", hostCode + "/" + discoveryCode);
}

void DefaultTransition::transitFromOtherApp(const std::string& type, const std::string& code) {
    ignoreLink("app", type + "/" + code);
}
