/*
 * Sends quest, stage and continue count of the interrupted battle, and puts the corps from the
 * answer into the player's list before the listener hears the server's continue count.
 */
#include "Classes/Keeper/TotalWar/TotalWarBattleResumeKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"

void TotalWarBattleResumeKeeper::requestResume(int questId, int stageId, int continueCount) {
    auto done = [this](const Fields& answer) {
        if (answer.isMap("corps")) {
            TotalWarCorpsListModel* list = My::TotalWarCorpsList();
            list->updateCorps(answer.raw("corps").asMap());
            const int number = answer.part("corps").number("corps_no");
            // The answer names a number, while the list is chosen from by index: with corps 1, 2
            // and 3, number 3 gives index 2. Without a match the index stays.
            for (std::size_t i = 0; i < list->getCorps().size(); ++i) {
                if (list->getCorps()[i]->corpsNo == number) list->currentCorpsIndex = static_cast<int>(i);
            }
        }
        if (delegate) delegate->successResume(answer.number("continue_count"));
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failResume(code);
    };
    ask("totalwar/quest/resume",
        {{"quest_id", questId}, {"stage_id", stageId}, {"continue_count", continueCount}}, done, failed);
}
