#pragma once

#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "libs/Quorvane/View/ViewBase.h"
#include "libs/framework/UI/IUIInputDelegate.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/widget/TableView.h"

#include <memory>
#include <string>
#include <vector>

class ResponsiveTableView;
namespace Quorvane {
class ScrollBar;
}

// The missions of one page, their rewards, and the way to where each is done. Guide and panel missions have
// screens of their own, which share the controller, the tapped mission and what follows a receipt.
class MissionView : public Quorvane::ViewBase,
                    public MissionKeeper::Delegate,
                    protected engine::TableViewDataSource,
                    protected engine::TableViewDelegate,
                    public Drelm::Framework::UI::IUIInputDelegate,
                    public Quorvane::HierarchicalScene::Delegate {
public:
    class MissionDetailDialog;

    static MissionView* create(MissionModel::Category* category);
    virtual bool init(MissionModel::Category* category);
    std::string getViewId() const override { return "MissionView"; }
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void successInquireMissions() override;
    void failInquireMissions(int code) override;
    void successReceive() override;
    void failReceive(int code) override;
    void successCollectivelyReceive() override;
    void failCollectivelyReceive(int code) override;
    void failCompleteReview(int code) override;
    void failCompleteFollowTwitter(int code) override;
    void failCompleteInstallInformationApp(int code) override;
    void failCompleteUnconditional(int code) override;
    void successCompleteOtherApplicationsMission() override;
    void failCompleteOtherApplicationsMission(int code) override;

    // What waits comes first, then what is new; of the same kind by priority. What has a next mission isn't
    // listed once it has been received.
    static void sort(Vector<MissionModel*>& missions);

protected:
    bool begin();  // with the controller
    void showLoading();
    void showOnlyFooter(const char* tips);
    // Of the tapped mission's rewards.
    void showReceiptNews();

    Size tableCellSizeForIndex(engine::TableView* table, long index) override;
    long numberOfCellsInTableView(engine::TableView* table) override;
    engine::TableViewCell* tableCellAtIndex(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

    RefPtr<MissionKeeper> keeper;
    RefPtr<MissionModel> currentMission;  // last tapped
    std::shared_ptr<void> loading, touches;

private:
    void updateContents();
    void fillRow(Drelm::Framework::UI::UILayer* row, MissionModel* mission) const;
    Drelm::Framework::UI::UILayer* rowOf(long index) const;  // null when it isn't on show
    void completeOtherApplicationsMissionIfNecessary();

    bool canCollectivelyReceive();
    void confirmReceivingAll();
    void showCollectivelyReceiveAnime();
    void endCollectiveReceipt();

    RefPtr<MissionModel::Category> category;
    Vector<MissionModel*> missions,
        receivedMissions;  // the rows; those whose turn to be shown as received comes
    RefPtr<Drelm::Framework::UI::UILayer> receiveAllButton;
    bool hasReceivedUnit = false;
    ResponsiveTableView* table = nullptr;
    Quorvane::ScrollBar* scrollBar = nullptr;
};
