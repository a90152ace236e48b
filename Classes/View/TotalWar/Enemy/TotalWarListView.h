#pragma once

#include "Classes/Keeper/TotalWar/TotalWarListKeeper.h"
#include "Classes/View/Quest/Stage/EventStageListView.h"
#include "Classes/models/Quest/Area/AreaModel.h"

class TotalWarModel;

// The enemies of the total war, on the wheel of their quest's stages. One whom no corps of the player's can
// challenge is locked. Each visit asks how the fights stand.
class TotalWarListView : public EventStageListView, public TotalWarListKeeper::TotalWarDelegate {
public:
    // `returnFromBattle`: an enemy's screen lies above, and the list waits with its question until that is
    // gone.
    static TotalWarListView* create(StageListKeeper* keeper, bool returnFromBattle);

    std::string getViewId() const override { return "TotalWarListView"; }
    void onEnter() override;
    void onExit() override;
    void nodeActivated(bool returned) override;

    void successList() override;
    void failList(int code) override;

    // By the row's index; 0 where there is no enemy.
    long long getChallengeHpCriteria(int index) const;
    int getDefeatGift(int index) const;  // an item's id

protected:
    void resetContents() override;
    engine::TableViewCell* tableCellAtIndexForNormalCell(engine::TableView* table, long index) override;
    void tableCellTouched(engine::TableView* table, engine::TableViewCell* cell) override;

private:
    TotalWarModel* enemyAt(long index) const;
    void requestList();

    RefPtr<AreaModel> area;
    std::map<int, std::string> giftPictures;  // by item
    bool returnFromBattle = false;
};
