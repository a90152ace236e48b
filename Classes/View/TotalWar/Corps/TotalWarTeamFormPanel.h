#pragma once

#include "Classes/View/Widget/Button/SlotDrag.h"
#include "Classes/models/TotalWar/TotalWarTeamModel.h"

#include <vector>

class ResponsiveUINodeButton;
class TotalWarTeamFormView;
namespace Drelm::Framework::UI {
class UILayer;
}

// A page of the team form: one team with its union units. A tap opens one; held and dragged, it changes
// places with another.
class TotalWarTeamFormPanel : public Node, SlotDrag::Page {
public:
    static TotalWarTeamFormPanel* create(TotalWarTeamFormView* view) {
        return engine::make<TotalWarTeamFormPanel>(view);
    }
    bool init(TotalWarTeamFormView* view);

    void setUp(int teamIndex, TotalWarTeamModel* team);
    void resetStatus();                                       // from the team
    void showStatusAndSkillInfo(TotalWarUnionSlotType slot);  // what it lends to the union units

private:
    void open(int unionIndex);
    bool isAt(int slot, const Vec2& point, bool isDrop) const override;
    void slotLifted() override;
    void swap(int from, int to) override;

    TotalWarTeamFormView* view = nullptr;  // its pages are on it
    Drelm::Framework::UI::UILayer* layout = nullptr;
    std::vector<ResponsiveUINodeButton*> slots;
    RefPtr<TotalWarTeamModel> team;
    int teamIndex = 0;
};
