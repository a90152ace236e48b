#pragma once

#include "platform/engine/Names.h"

namespace Battle {

// What statuses can hide. Null where a scene has no such part.
struct HideableObjects {
    Node* areaLayer = nullptr;  // enemies and floors
    Node* partyLayer = nullptr;
    Node* transition = nullptr;  // the disk in the ground layer
    Node* attributeChart = nullptr;
    Node* headerLayer = nullptr;
    Node* settingsLayer = nullptr;
};

// Base of every battle scene; there is one at a time.
class BattleSceneBase {
public:
    BattleSceneBase();
    virtual ~BattleSceneBase();

    static BattleSceneBase* getInstance();

    virtual HideableObjects getHideableObjects() const { return {}; }
};

}  // namespace Battle
