#pragma once

#include "Classes/models/Coop/BattleInformationModel.h"
#include "libs/Quorvane/Model/KeeperBase.h"

#include <functional>
#include <vector>

namespace Battle {

// Reports a battle's outcome with the bare figures alone. BattleResultKeeper tells the server all of it, so
// nobody uses this one yet.
class JsonNetworkMediator : public Quorvane::KeeperBase {
public:
    using PlayMode = BattleInformationModel::PlayMode;
    using Success = std::function<void(const Fields& answer)>;
    using Failure = std::function<void(int code)>;
    struct Place {
        int questId, stageId, hostId;  // the host only counts in a common battle
    };

    virtual void setCompleteCallback(Success success, Failure failure) { complete = {success, failure}; }
    virtual void setFailureCallback(Success success, Failure failure) { defeat = {success, failure}; }
    virtual void setGiveupCallback(Success success, Failure failure) { giveup = {success, failure}; }

    void sendComplete(const std::vector<int>& helperIds, const Place& place, PlayMode mode,
                      engine::ValueMap statistics);
    void sendFailure(int battleCount, const Place& place, PlayMode mode, engine::ValueMap statistics);
    void sendGiveup(int battleCount, const Place& place, PlayMode mode, engine::ValueMap statistics);

private:
    struct Callbacks {
        Success success;
        Failure failure;
    };
    void report(const std::string& outcome, engine::ValueMap parameters, const Place& place, PlayMode mode,
                engine::ValueMap statistics, const Callbacks& callbacks);

    Callbacks complete, defeat, giveup;
};

}  // namespace Battle
