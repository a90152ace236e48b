#pragma once

#include "Classes/Keeper/Team/TeamPickerTask.h"

// The start: the server takes the price and opens the battle.
class TeamPickerKeeper::SoloStartTask : public TeamPickerKeeper::RequestTask {
public:
    static SoloStartTask* create(TeamPickerKeeper* keeper);
    void execute() override;

protected:
    void succeeded(const Fields& answer) override;
    void failed(int code) override;

private:
    std::string executeNormal();
    std::string executeTraversal();
    engine::ValueVector getParty(bool isTraversal) const;
    bool readRaid(const Fields& answer);
};
