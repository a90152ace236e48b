#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"
#include "platform/engine/base/Make.h"

// The best players of a quest and those around the player, among all and in his group.
class RankingTableKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void successInquire() {}
        virtual void failInquire(int code) {}
    };

    static RankingTableKeeper* create() { return engine::make<RankingTableKeeper>(); }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }
    void setBattleInformationModel(BattleInformationModel* value) { information = value; }

    void inquire(int questId);
    Vector<RankingModel*>& getGroupRankingTopRankers() { return groupTop; }
    Vector<RankingModel*>& getGroupRankingMyself() { return groupMyself; }
    Vector<RankingModel*>& getTotalRankingTopRankers() { return totalTop; }
    Vector<RankingModel*>& getTotalRankingMyself() { return totalMyself; }

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
    Vector<RankingModel*> groupTop, groupMyself, totalTop, totalMyself;
};
