#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/DelegatePtr.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <string>

// The list of quests, as the server has it. Set the delegate, then `init`, then ask.
//
// Stand-in: asks no server; the lists stay as they are.
class QuestKeeper : public Quorvane::KeeperBase {
public:
    struct Delegate {
        virtual ~Delegate() = default;
        virtual void showOnInit() {}
        virtual void questListUpdated() {}
        virtual void failRetrieveQuestList(int code) {}
    };

    Delegate* getDelegate() const { return delegate; }
    void setDelegate(Delegate* screen) { delegate = screen; }
    BattleInformationModel* getBattleInformationModel() const { return information; }

    bool init();                    // with a new battle information
    int canExplore() { return 0; }  // 2003: too many units
    void select(BattleInformationModel::PlayMode mode);
    void requestQuestList();

    // The next `requestQuestList` asks the server again, however recent the list is.
    static void clearCache() {}
    static std::string getRewardUrl(int questId) { return ""; }  // "" for none

private:
    Quorvane::DelegatePtr<Delegate> delegate;
    RefPtr<BattleInformationModel> information;
};
