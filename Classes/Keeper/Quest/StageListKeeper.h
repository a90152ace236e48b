#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"

// The stages of the chosen quest, and whether the player may enter one.
//
// Stand-in: a raid's boss isn't looked for, and no battle begins directly.
class StageListKeeper : public Ref {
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
    void select(StageModel* stage);
    // Into a battle at once, with a party that the server chooses. The last two say what was played before.
    void goBattleDirect(int questId, int stageId, int previousQuestId, int previousStageId);

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
