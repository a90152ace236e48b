#pragma once

#include "Classes/View/Unit/List/UnitGrid.h"
#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "Classes/models/TotalWar/UsedIdInfo.h"
#include "Classes/models/Unit/List/ThumbnailStatusOf.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <functional>
#include <map>
#include <memory>

class StageModel;
class TotalWarUnionUnitInfo;
enum class TotalWarOptionType;

// Chooses who shall stand in a place of a union unit: the player's units, those that have nothing for this
// place at the end. Whoever opened it puts the choice there.
class TotalWarUnionUnitSelectView : public Quorvane::ViewBase, public UnitGrid::Screen {
public:
    // Hears once of a choice: the place, the unit, 0 for nobody, and where in the corps that stood.
    using Decided = std::function<void(TotalWarUnionSlotType slot, int unitSeq, UsedIdInfo* before)>;

    // The index counts the team's union units. The stage for which the corps is formed may be null.
    static TotalWarUnionUnitSelectView* create(int unionIndex, TotalWarUnionSlotType slot,
                                               TotalWarCorpsModel* corps, TotalWarTeamModel* team,
                                               StageModel* stage, const Decided& decided) {
        return engine::make<TotalWarUnionUnitSelectView>(unionIndex, slot, corps, team, stage, decided);
    }
    TotalWarUnionUnitSelectView();
    ~TotalWarUnionUnitSelectView() override;
    bool init(int unionIndex, TotalWarUnionSlotType slot, TotalWarCorpsModel* corps, TotalWarTeamModel* team,
              StageModel* stage, const Decided& decided);
    std::string getViewId() const override { return "TotalWarUnionUnitSelectView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    void sort(UnitGrid::Entries& shown, SortOrder order, bool ascending) override;
    ThumbnailViewModel::SubIndicateStatuses subStatusOf(
        ThumbnailViewModel::SubIndicateStatuses chosen) override {
        return withBugs(chosen);
    }
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* cell) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* cell) override;

private:
    using Slot = TotalWarUnionSlotType;

    TotalWarUnionUnitModel* getUnionUnit() const { return team->getUnionUnitFromIndex(unionIndex); }
    bool isFit(UnitModel* unit) const;
    void mark(const UnitGrid::Entries& entries) const;

    void showOccupant();
    void choose(int unitSeq);
    void chooseNobody();
    void setDecideButtonEnabled(bool enabled);
    void setWarningMessage(const std::string& text);  // "": none
    void reset(Slot slot);
    void decide();
    void chooseOption(TotalWarOptionType option);
    void empty();

    RefPtr<TotalWarCorpsModel> corps;
    RefPtr<TotalWarTeamModel> team;
    RefPtr<StageModel> stage;
    int unionIndex = 0;
    Slot slot = Slot::MAIN;
    Decided decided;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    UnitGrid* grid = nullptr;
    std::unique_ptr<TotalWarUnionUnitInfo> occupant, candidate;
    std::vector<UsedIdInfo> usedPlaces;
    std::map<int, UsedIdInfo> usedUnits;  // by folder number: the first place of each
    int selectedSeq = 0;
    bool isNobodyChosen = false;  // the place is to be empty
};
