#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/models/TotalWar/TotalWarUnionUnitModel.h"

#include <functional>
#include <map>

// The places of a union unit at a glance, without that for weapons, to choose one. A tap marks it, the button
// reports it; left in another way the dialog reports nothing.
class TotalWarShowContentSwitchDialog : public DialogLayer {
public:
    using Slot = TotalWarUnionSlotType;
    using Chosen = std::function<void(Slot)>;

    // Without a union unit all places are empty.
    static TotalWarShowContentSwitchDialog* showDialog(TotalWarUnionUnitModel* unionUnit, Slot current,
                                                       const Chosen& chosen);
    bool init(TotalWarUnionUnitModel* unionUnit, Slot current, const Chosen& chosen);
    void OnTouchEnded(Touch* touch, Node* node) override;

    void setSelectedSlot(Slot slot);

private:
    Node* createContents();
    void setUp(TotalWarUnionUnitModel* unionUnit);

    std::map<Slot, Drelm::Framework::UI::UILayer*> rows;
    RefPtr<Node> outline;
    Slot selected = Slot::SKILL;
};
