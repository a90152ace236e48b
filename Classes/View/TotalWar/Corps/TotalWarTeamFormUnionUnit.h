#pragma once

#include "Classes/View/TotalWar/Union/SlotText.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Node.h"

#include <map>

namespace Drelm::Framework::UI {
class UILayer;
}

// A union unit on a page of the team form: who leads it, what it is worth, and what one of its places lends
// it.
class TotalWarTeamFormUnionUnit : public Node {
public:
    static TotalWarTeamFormUnionUnit* create(TotalWarUnionUnitModel* unionUnit, int fault) {
        return engine::make<TotalWarTeamFormUnionUnit>(unionUnit, fault);
    }
    // `fault`: what its `isValid` says.
    bool init(TotalWarUnionUnitModel* unionUnit, int fault);
    void onEnter() override;
    void onExit() override;

    void showStatusAndSkill(TotalWarUnionSlotType slot);  // any but the main unit

private:
    void showMain(int fault);
    void showWeapons();
    void updateSkillContents();

    RefPtr<TotalWarUnionUnitModel> unionUnit;
    TotalWarUnionSlotType shownSlot = TotalWarUnionSlotType::SKILL;
    std::map<TotalWarUnionSlotType, SlotText> texts;  // of the places that were asked for
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
