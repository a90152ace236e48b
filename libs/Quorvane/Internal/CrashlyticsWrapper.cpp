/*
 * Forwards the player's id, log lines and custom keys to the crash-report kit, each with one call
 * to a Java helper and no state here.
 */
#include "libs/Quorvane/Internal/CrashlyticsWrapper.h"

#include "libs/Quorvane/Internal/JavaCall.h"

#include <string>

using Quorvane::Internal::callJava;

namespace Quorvane {
namespace {

constexpr const char* kHelper = "CrashlyticsHelper";

}  // namespace

void CrashlyticsWrapper::initialize() {
    callJava<void>(kHelper, "initialize", {"initialize", "void initializeJni()"});
}

void CrashlyticsWrapper::setPlayerId(int id) {
    callJava<void>(kHelper, "setPlayerId", {"setPlayerId", "void setPlayerIdJni(int)"}, id);
}

// The line must not be null, since a std::string is made from it.
void CrashlyticsWrapper::log(const char* line) {
    callJava<void>(kHelper, "log", {"log", "void logJni(const char*)"}, std::string(line));
}

// Neither key nor value may be null, for the same reason.
void CrashlyticsWrapper::setCustomKey(const char* key, const char* value) {
    callJava<void>(kHelper, "setCustomKey",
                   {"setCustomKey", "void setCustomKeyJni(const char*, const char*)"}, std::string(key),
                   std::string(value));
}

}  // namespace Quorvane
