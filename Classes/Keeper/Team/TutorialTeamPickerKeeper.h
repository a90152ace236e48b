#pragma once

#include "Classes/Keeper/Team/SoloPrepareTask.h"

class ItemModel;

// The team picker of the lesson about key quests. It lends the player the key.
class TutorialTeamPickerKeeper : public TeamPickerKeeper {
public:
    class TutorialSoloPrepareTask;

    static TutorialTeamPickerKeeper* create(BattleInformationModel* information);

    ItemModel* getItemForTutorial();  // null when the lesson lends nothing
    void prepare1st();                // lends it
    void cleanup();                   // takes back all that was lent
};

class TutorialTeamPickerKeeper::TutorialSoloPrepareTask : public TeamPickerKeeper::SoloPrepareTask {
public:
    static TutorialSoloPrepareTask* create(TeamPickerKeeper* keeper);

protected:
    void executeNormal() override;
};
