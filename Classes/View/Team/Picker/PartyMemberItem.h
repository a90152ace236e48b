#pragma once

#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Unit/UnitModel.h"

// One place of a party: its unit, and what a tap on it leads to. What it looks like is up to who fills it.
class TeamPickerView::PartyMemberItem : public engine::Layer {
public:
    enum Position { Leader, Second, Third, Helper };

    static PartyMemberItem* create();
    bool init() override;

    // `chosen`: with a frame around it. Without a unit only the place's name changes.
    void setUnit(UnitModel* unit, int position, BattleInformationModel* battle, bool chosen);
    void setOwner(TeamPickerView* screen) { owner = screen; }  // who outlives it; null outside of the picker
    void setEnabled(bool on) { enabled = on; }                 // to taps
    void setFixedPriority(int priority);                       // of the thumbnail's touches

    void setUnitVisible(bool on);
    void setSlotNoneVisible(bool on);   // "no helper"
    void setThumbnailVisible(bool on);  // off: an empty frame
    void setDisabled(const std::string& reason);
    void setRestricted(bool on, const std::string& reason);

    void onTapped(int tag);
    void onPressed(int tag);

private:
    void chooseHelper();
    void tellWhyNot(StageModel* stage);

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<UnitModel> unit;
    RefPtr<BattleInformationModel> battleInfo;
    TeamPickerView* owner = nullptr;
    int position = Leader;
    bool enabled = true;
};
