#pragma once

#include "Classes/Keeper/Team/TeamPickerKeeper.h"
#include "libs/Quorvane/Thread/Task.h"

namespace Quorvane {
class TransferDataModel;
}
class RaidModel;

// One request of the team picker; the next waits for its end. No answer counts any more once the picker has
// gone.
class TeamPickerKeeper::RequestTask : public Quorvane::Task {
public:
    bool init(TeamPickerKeeper* picker);

protected:
    // Adds the player's id. With a token it asks for the answer to that earlier request. Returns its own.
    std::string ask(const std::string& path, ValueMap parameters, const std::string& token = "");
    virtual void succeeded(const Fields& answer) = 0;
    virtual void failed(int code);
    void dropped(int code);  // ends the task, and all that wait for it

    BattleInformationModel* information() const { return keeper->information; }
    bool isTraversal() const;
    RaidModel* getRaid() const;  // whose boss the stage is; null for other stages
    // Which raid's boss is fought, if any.
    void addRaid(ValueMap& parameters) const;

    TeamPickerKeeper* keeper = nullptr;

private:
    void answered(Quorvane::TransferDataModel* answer);
};
