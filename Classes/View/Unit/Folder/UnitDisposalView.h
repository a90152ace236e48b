#pragma once

#include "Classes/Keeper/Unit/UnitDisposalKeeper.h"
#include "Classes/View/Unit/List/UnitGrid.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/base/Make.h"

#include <memory>
#include <string>
#include <vector>

// Sells units: a tap chooses one, a button many at once. Who is needed elsewhere, or a favourite, stays.
//
// The files: UnitDisposalView.cpp the screen, UnitDisposalChoice.cpp who can be chosen, and many at once;
// ConfirmDialog.cpp and CollectivelySelectDialog.cpp its questions.
class UnitDisposalView : public Quorvane::ViewBase,
                         public UnitDisposalKeeper::Delegate,
                         public UnitGrid::Screen {
public:
    class ConfirmDialog;             // ConfirmDialog.h
    class CollectivelySelectDialog;  // CollectivelySelectDialog.h

    static UnitDisposalView* create(UnitDisposalKeeper* keeper) {
        return engine::make<UnitDisposalView>(keeper);
    }
    bool init(UnitDisposalKeeper* keeper);
    std::string getViewId() const override { return "UnitDisposalView"; }
    void onEnter() override;

    UnitGrid::Entries makeEntries() override;
    ThumbnailViewModel::IndicateStatuses statusOf(SortOrder order) override;
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override;

    void disposal();  // asks, then sells
    void clear();
    // All of these costs who are as they came, the dearest first.
    void collectivelySelect(const std::vector<int>& costs, bool bugMaxOnly);

    void successDisposal() override;
    void failDisposal(int code) override;
    void failFatally(int code) override;

private:
    static constexpr std::size_t kMost = 99;

    void moveCounts();
    void mark(const UnitGrid::Entries& entries) const;
    void keepWhoCanBeSold(const UnitGrid::Entries& entries);
    void number(const UnitGrid::Entries& entries) const;
    Vector<ThumbnailViewModel*> getChosen() const;
    void updateTotal();
    void chooseMany();

    RefPtr<UnitDisposalKeeper> keeper;
    Drelm::Framework::UI::UILayer* layout = nullptr;
    UnitGrid* grid = nullptr;
    std::vector<int> chosen;  // folder numbers, in the order of choice
    std::shared_ptr<void> loading;
};
