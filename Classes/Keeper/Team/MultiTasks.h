#pragma once

#include "Classes/Keeper/Team/TeamPickerTask.h"

// How many players the lobby of common battles takes.
class TeamPickerKeeper::MultiPhotonTask : public TeamPickerKeeper::RequestTask {
public:
    static MultiPhotonTask* create(TeamPickerKeeper* keeper);
    void execute() override;

protected:
    void succeeded(const Fields& answer) override;
    void failed(int code) override;
};

// The text with which the player invites others.
class TeamPickerKeeper::MultiInviteTask : public TeamPickerKeeper::RequestTask {
public:
    static MultiInviteTask* create(TeamPickerKeeper* keeper);
    void execute() override;

protected:
    void succeeded(const Fields& answer) override;
    void failed(int code) override;
};
