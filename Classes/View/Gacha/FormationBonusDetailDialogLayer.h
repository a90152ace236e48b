#pragma once

#include "Classes/Keeper/Gacha/GachaKeeper.h"
#include "Classes/View/Quest/Detail/QuestDetailDialogLayer.h"

// What more some units of a gacha bring home now: who they are, what comes, and in which quests.
class FormationBonusDetailDialogLayer : public QuestDetailDialogLayer {
public:
    class PickUpUnitDetailItem;
    class BonusDetailItem;
    class QuestDetailItem;

    // Once the server has told. A refusal says why in its place.
    static void showDialog(GachaModel* gacha, Node* owner);
    static FormationBonusDetailDialogLayer* create(const GachaKeeper::FormationBonusModel& bonus);

protected:
    const char* layoutFile() const override { return "View/Gacha_formationBonus_Dialog.ccbi"; }
};
