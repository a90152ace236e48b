/*
 * Runs a chain of thinkers for automatic play, resets the state of the automatic loop and keeps
 * the player's choices for it in the settings. Thinkers are linked in the order they are added,
 * and a round of thinking starts at the first. The choices are read from the store at each call,
 * so no copy here can go stale.
 */
#include "Classes/models/AutoPlay/AutoPlayModel.h"

#include "Classes/models/AutoPlay/Thinker.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "platform/engine/base/SettingsStore.h"

using engine::SettingsStore;

namespace {

// These names are the keys of the saved settings; with a changed one, an earlier choice would no
// longer be found and would read as off.
constexpr const char* kDrink50 = "AUTOMATICALLY_LOOP_HEAL_DRINK50_SETTING";
constexpr const char* kDrink100 = "AUTOMATICALLY_LOOP_HEAL_DRINK100_SETTING";
constexpr const char* kPolygon = "AUTOMATICALLY_LOOP_HEAL_POLYGON_SETTING";
constexpr const char* kContinue = "AUTOMATICALLY_LOOP_CONTINUE_SETTING";
constexpr const char* kHelper = "AUTOMATICALLY_LOOP_HELPER_MYSELF_FIX_SETTING";

void save(const char* key, bool on) {
    SettingsStore::setBool(key, on);
    // Written out at once, so the choice doesn't wait for a later flush.
    SettingsStore::flush();
}

bool load(const char* key) {
    // A choice that was never saved counts as off.
    return SettingsStore::getBool(key, false);
}

}  // namespace

// Defined here, where Thinker.h makes the type of the thinkers complete.
AutoPlayModel::AutoPlayModel() = default;
AutoPlayModel::~AutoPlayModel() = default;

void AutoPlayModel::addThinker(thinker::Base* thinker) {
    // The link is set before the new one is appended, while back() is still its predecessor.
    if (!thinkers.empty()) thinkers.back()->next = thinker;
    thinkers.emplace_back(thinker);
}

void AutoPlayModel::deleteThinker() {
    thinkers.clear();
}

bool AutoPlayModel::think() {
    if (thinkers.empty()) return false;
    thinking = true;
    // Only the first is asked from here; the others can be reached through next. The flag is on
    // just for the length of this call.
    const bool isDecided = thinkers.front()->think();
    thinking = false;
    return isDecided;
}

void AutoPlayModel::resetAutomaticallyLoop() {
    m_automaticallyLoop = false;
    m_autoLoopTotalCount = m_autoLoopCount = m_areaId = m_stageId = -1;
    // The end of the loop also lets the device sleep again.
    Quorvane::Internal::DeviceWrapper::setSleepEnabled(true);
}

void AutoPlayModel::saveUsingEnrgyDrink50(bool on) {
    save(kDrink50, on);
}
bool AutoPlayModel::loadUsingEnrgyDrink50() {
    return load(kDrink50);
}
void AutoPlayModel::saveUsingEnrgyDrink100(bool on) {
    save(kDrink100, on);
}
bool AutoPlayModel::loadUsingEnrgyDrink100() {
    return load(kDrink100);
}
void AutoPlayModel::saveUsingPolygon(bool on) {
    save(kPolygon, on);
}
bool AutoPlayModel::loadUsingPolygon() {
    return load(kPolygon);
}
bool AutoPlayModel::isAutoHeal() {
    // One of the three is enough, whichever it is.
    return loadUsingEnrgyDrink50() || loadUsingEnrgyDrink100() || loadUsingPolygon();
}
void AutoPlayModel::saveAutoContinue(bool on) {
    save(kContinue, on);
}
bool AutoPlayModel::loadAutoContinue() {
    return load(kContinue);
}
void AutoPlayModel::saveHelperMyselfFix(bool on) {
    save(kHelper, on);
}
bool AutoPlayModel::loadHelperMyselfFix() {
    return load(kHelper);
}
