/*
 * Translates between a map of flags and a group of check boxes, and keeps the boxes consistent
 * while they are tapped. The boxes must be in place before setTaps, whose callbacks also point to
 * this object, so it must not move afterwards.
 */
#pragma once

#include "Classes/View/Widget/Button/CheckBox.h"

#include <algorithm>
#include <functional>
#include <map>

// One box for all, and one for each value. All of them are meant where none is chosen.
template <class Key>
struct BoxChoice {
    CheckBox* all = nullptr;
    std::map<Key, CheckBox*> single;

    // The flags come as a copy because looking up a missing key adds it.
    void show(std::map<Key, bool> flags, Key allKey) {
        all->setOn(flags[allKey]);
        for (const auto& [key, box] : single) box->setOn(!all->isOn() && flags[key]);
    }
    void read(std::map<Key, bool>& flags, Key allKey) const {
        flags[allKey] = all->isOn();
        // With the box for all on, every value's flag is set too; show turns that back into the
        // one box alone.
        for (const auto& [key, box] : single) flags[key] = all->isOn() || box->isOn();
    }
    void setTaps(const std::function<void()>& changed) {
        all->setCallback([this, changed](CheckBox*) {
            // Tapping it can't switch it off; only choosing a value does.
            all->setOn(true);
            for (const auto& entry : single) entry.second->setOn(false);
            changed();
        });
        for (const auto& entry : single) {
            entry.second->setCallback([this, changed](CheckBox*) {
                // When the last chosen value is switched off, the box for all comes on again.
                all->setOn(std::none_of(single.begin(), single.end(),
                                        [](const auto& other) { return other.second->isOn(); }));
                changed();
            });
        }
    }
};
