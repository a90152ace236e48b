// The copy of a party: into which team?
#include "Classes/View/Team/Picker/ClearPartyDialogLayer.h"
#include "Classes/View/Team/Picker/PartyMemberItem.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/UI/UILayer.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using CopyDialog = ClearPartyDialogLayer::CopyTeamSelectDialogLayer;

CopyDialog::CopyTeamSelectDialogLayer() = default;
CopyDialog::~CopyTeamSelectDialogLayer() = default;

CopyDialog* CopyDialog::show(Party* party, const Vector<TeamModel*>& teams, long current,
                             const Copied& copied, Node* owner) {
    auto* dialog = engine::make<CopyTeamSelectDialogLayer>(party, teams, current, copied);
    if (dialog) dialog->DialogLayerBase::show(nullptr, owner);
    return dialog;
}

// Fails only when the layout can't be opened. Party, list and callback are stored before anything
// is drawn, since showParty() and answer() read the party from the member.
bool CopyDialog::init(Party* given, const Vector<TeamModel*>& list, long current, const Copied& function) {
    if (!open("View/Quest_clearparty_overwrite_Dialog.ccbi")) return false;
    party = given;
    teams = list;
    copied = function;
    // Needs `current` to be a place in the list, so the list must hold at least one team.
    currentSeq = teams[static_cast<std::size_t>(current)]->getSeq();
    layout->whenTapped("btn_cancel", [this] { answer(-1); });
    layout->whenTapped("btn_ok", [this] { answer(chosen); });
    for (int i = 0; i < kMostTeams; ++i) {
        const std::string name = "party" + std::to_string(i + 1);
        Node* button = layout->GetUIComponent(name);
        // Buttons without a team are hidden and get no cell. So cells[i] always belongs to
        // teams[i], which choose() and answer() rely on.
        if (i >= static_cast<int>(teams.size())) {
            layout->setShown(name, false);
            continue;
        }
        UILayer* cell = createCell(teams[static_cast<std::size_t>(i)]);
        cell->setPosition(Vec2(button->getContentSize()) * 0.5f);
        // Fits the cell to its button: one 146 wide gives 146 / 292, half size.
        cell->setScale(button->getContentSize().width / 292);
        button->addChild(cell);
        layout->whenTapped(name, [this, i] { choose(i); });
        cells.push_back(cell);
    }
    // Comes after the loop, because choose() marks the cells that exist by then.
    choose(static_cast<int>(current));
    showParty();
    return true;
}

// Who of them the player has.
void CopyDialog::showParty() {
    for (int place = 0; place < 4; ++place) {
        auto* slot =
            layout->GetUIComponent<TeamPickerView::PartyMemberItem>("Slot_" + std::to_string(place + 1));
        UnitModel* unit = party->getUnit(static_cast<std::size_t>(place));
        const auto& folder = My::folder();
        // Compares ids, not pointers: another copy of the same unit counts as owned.
        const bool isOwned = unit && std::any_of(folder.begin(), folder.end(), [unit](const UnitModel* own) {
                                 return own->getId() == unit->getId();
                             });
        slot->setUnitVisible(true);
        slot->setSlotNoneVisible(false);
        slot->setThumbnailVisible(unit != nullptr);
        slot->setEnabled(unit != nullptr);
        // Has to follow setThumbnailVisible(), which also turns on the selection frame and the
        // potential icon; setUnit() then sets both as the unit needs. For a null unit it changes
        // only the place's name.
        slot->setUnit(unit, place, nullptr, false);
        slot->setRestricted(unit && !isOwned,
                            Quorvane::Localized::textOf("ClearPartyDialogLayer", "NOT_POSSESSED"));
    }
}

void CopyDialog::choose(int index) {
    chosen = index;
    for (std::size_t i = 0; i < cells.size(); ++i) {
        cells[i]->playTimeline(static_cast<int>(i) == chosen ? "select" : "def");
    }
}

// Index -1 means cancelled. There are always four ids, with -1 at an empty place, so that their
// order still tells leader, second, third and helper.
void CopyDialog::answer(int index) {
    std::vector<int> unitIds;
    for (std::size_t place = 0; place < 4; ++place) {
        const UnitModel* unit = party->getUnit(place);
        unitIds.push_back(unit ? unit->getId() : -1);
    }
    // Captures copies instead of `this`, so the callback needs nothing from the dialog when it
    // runs.
    leave([copied = copied, index, unitIds] {
        if (index >= 0 && copied) copied(index, unitIds);
    });
}
