#pragma once

#include "platform/engine/node/Layer.h"

namespace Battle {

class UnitNode;
enum class BattleChatMessages : int;

// One unit's panel. A tap on it asks for its skill.
class UnitLayer : public engine::Layer {
public:
    static UnitLayer* create(UnitNode* unit);

    UnitNode* getUnitNode() const { return unitNode; }
    int getIndex() const;  // in the party, from 1

    virtual void updateSkillOkLabel() {}
    virtual void showMessage(BattleChatMessages message) {}

    bool onTouchBegan(engine::Touch* touch, engine::Event* event) override;
    void onTouchEnded(engine::Touch* touch, engine::Event* event) override;

private:
    bool isInside(engine::Touch* touch) const;

    UnitNode* unitNode = nullptr;
};

}  // namespace Battle
