#pragma once

#include "Classes/Keeper/Team/TeamPickerTask.h"

// The scan: what awaits the player on the stage, and for how much energy.
class TeamPickerKeeper::SoloPrepareTask : public TeamPickerKeeper::RequestTask {
public:
    static SoloPrepareTask* create(TeamPickerKeeper* keeper);
    void execute() override;

protected:
    virtual void executeNormal();
    void executeTraversal();
    void succeeded(const Fields& answer) override;
    void failed(int code) override;

    ValueMap getParameters() const;
};
