#pragma once

#include "platform/engine/base/SettingsStore.h"

// The player's choice whether to get a kind of notice. On until switched off.
class NotificationSwitch {
public:
    explicit constexpr NotificationSwitch(const char* key) : key(key) {}

    bool isOn() const { return engine::SettingsStore::getBool(key, true); }
    // Written with what else changes in this frame: a dialog sets several.
    void set(bool on) const { engine::SettingsStore::setBool(key, on); }

private:
    const char* key;
};
