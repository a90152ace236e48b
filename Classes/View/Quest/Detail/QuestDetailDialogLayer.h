#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

class AreaModel;
class BattleInformationModel;
class StageModel;
class TraversalKeeper;

// What awaits the player in a quest or one of its stages.
// Stand-in: only its name shows.
class QuestDetailDialogLayer : public DialogLayer {
public:
    // The dialog leaves and comes back with the owner.
    static QuestDetailDialogLayer* showDialog(AreaModel* area, Node* owner) {
        return showStandInDialog<QuestDetailDialogLayer>("QuestDetailDialogLayer");
    }
    static QuestDetailDialogLayer* showDialog(StageModel* stage, Node* owner) {
        return showStandInDialog<QuestDetailDialogLayer>("QuestDetailDialogLayer");
    }
};

// The same on a traversal's board, with a button that leads into the stage.
class TraversalQuestDetailDialogLayer : public QuestDetailDialogLayer {
public:
    static TraversalQuestDetailDialogLayer* showDialog(BattleInformationModel* battle,
                                                       TraversalKeeper* keeper, Node* owner) {
        return showStandInDialog<TraversalQuestDetailDialogLayer>("TraversalQuestDetailDialogLayer");
    }
};
