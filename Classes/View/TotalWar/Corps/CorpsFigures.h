#pragma once

#include "platform/engine/Names.h"

#include <cstdint>
#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}

// What a union unit is worth in battle, or several together.
struct CorpsFigures {
    std::int64_t hp = 0, attack = 0, heal = 0, defense = 0;

    // Of a union unit or a team.
    template <class T>
    static CorpsFigures of(T& model) {
        return {model.getTotalHP(), model.getTotalAttack(), model.getTotalHeal(), model.getTotalDefense()};
    }
    CorpsFigures& operator+=(const CorpsFigures& other);

    // Into the labels "lblHP", "lblAttack", "lblHeal" and "lblDefense", with `prefix` in place of "lbl".
    // Those that are missing are left out.
    void show(Drelm::Framework::UI::UILayer* layout, const std::string& prefix) const;
    // Into the labels tagged 0 to 3 in this place.
    void show(Node* place) const;
};
