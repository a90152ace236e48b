#pragma once

#include "Classes/Keeper/Coop/CoopRoomListKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "platform/engine/action/Action.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/widget/TableView.h"

#include <memory>

class AnimationDialogLayer;
class DialogLayer;
class ResponsiveTableView;
namespace Drelm::Framework::UI {
class UILayer;
}

// The rooms that a guest can enter. The player is connected as long as he is here or in one of them.
class CoopRoomListView : public Quorvane::ViewBase,
                         public CoopRoomListKeeper::Delegate,
                         public Quorvane::HierarchicalScene::Delegate,
                         engine::TableViewDataSource,
                         engine::TableViewDelegate {
public:
    static CoopRoomListView* create(CoopRoomListKeeper* keeper) {
        return engine::make<CoopRoomListView>(keeper);
    }
    bool init(CoopRoomListKeeper* keeper);

    std::string getViewId() const override { return "CoopRoomListView"; }
    void onEnter() override;
    void update(float seconds) override;  // shows how far the connection is
    void nodeActivated(bool returned) override;
    void nodeDeactivated(bool pushedOver) override;
    void removeFromStack(Node* removed, Node* next, engine::Action* proceed, engine::Action* cancel) override;

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void showOnInit() override;
    void onConnected() override;
    void succesSearchRooms() override;
    void roomListUpdated() override;
    void disconnected() override;
    void failSearchRooms() override;
    void accidentallyDisconnected(long code) override;
    void failRetrieveLocation(Quorvane::GetLocationError error, const char* message) override;

    void showConnecting(const char* key);  // null: no more
    AnimationDialogLayer* makeRoomConnectionDialog(const std::string& text);
    void showSearching(bool on);
    void setSearchButtonEnabled(bool on);
    void startSearch();
    void scrollToTop();
    void chooseQuest();
    void showQuestButton();
    void leave();
    // One message at a time; the first counts.
    void tellThen(const std::string& text, void (CoopRoomListView::*then)());
    void fail(const std::string& text);

    Size cellSizeForTable(engine::TableView*) override { return Size(580, 224); }
    long numberOfCellsInTableView(engine::TableView*) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView*, engine::TableViewCell* cell) override;
    static void fillRoom(UILayer* row, CoopPlayerModel* room);
    bool refuseUnits(CoopPlayerModel* room);
    void enter(CoopPlayerModel* room);

    RefPtr<CoopRoomListKeeper> keeper;
    UILayer *layout = nullptr, *searching = nullptr;
    ResponsiveTableView* table = nullptr;
    int shownState = -1;
    bool wasHere = false, isSearching = false;
    AnimationDialogLayer* connecting = nullptr;
    engine::WeakPtr<Node> told;              // one message at a time
    RefPtr<engine::Action> proceed, cancel;  // wait for the connection's end
    std::shared_ptr<void> loading;
};
