#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

// The stages of the chosen quest, and whether the player may enter one.
class StageListKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void successSelect() {}
        virtual void failSelect(int code) {}
        virtual void successGoBattleDirect() {}
        virtual void failGoBattleDirect(int code) {}
    };

    static StageListKeeper* create(BattleInformationModel* information);
    bool init(BattleInformationModel* information);

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    void init();
    BattleInformationModel::PlayMode getSelectedPlayMode() const { return information->getPlayMode(); }
    AreaModel* getSelectedArea() const { return information->getArea(); }
    Vector<StageModel*>& getStages();
    int canSelect(StageModel* stage);  // 0, else the code of the text that says why not
    // In a raid the server is asked for the boss first.
    void select(StageModel* stage);
    // Into a battle at once, with a party that the server chooses. The last two say what was played before.
    void goBattleDirect(int questId, int stageId, int previousQuestId, int previousStageId);

private:
    void scan(StageModel* stage);
    void successScan(const Fields& answer);
    void report(int code);

    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
