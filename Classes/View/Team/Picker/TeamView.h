#pragma once

#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Team/TeamModel.h"

#include <vector>

// A page of the team picker: one team as it would go into the battle, with the helper.
class TeamPickerView::TeamView : public engine::Layer, public Drelm::Framework::UI::IUIInputDelegate {
public:
    static TeamView* create(TeamPickerView* owner);
    bool init(TeamPickerView* owner);
    void onEnter() override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void set(TeamModel* model);
    void updateView();
    void setEnabled(bool on);      // to taps; places without a unit never are
    void setPageVisible(bool on);  // the counter; nobody calls it yet

private:
    void showRestriction(PartyMemberItem* slot, UnitModel* unit, bool isTwice) const;
    void showEventPoints(const std::vector<UnitModel*>& units);  // by place
    void chooseTeam();
    void rename();
    void takeName(const std::string& name);

    TeamPickerView* owner = nullptr;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<TeamModel> team;
    std::vector<PartyMemberItem*> filled;  // places with a unit; they belong to the layout
    // That the quest counts for when the page was made. The layout is chosen by it, so it stays.
    RefPtr<DefragEventModel> event;
};
