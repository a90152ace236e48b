#include "Classes/Keeper/TotalWar/TotalWarBattleResumeKeeper.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"

void TotalWarBattleResumeKeeper::requestResume(int questId, int stageId, int continueCount) {
    auto done = [this](const Fields& answer) {
        if (answer.isMap("corps")) My::TotalWarCorpsList()->updateCorps(answer.raw("corps").asMap());
        if (delegate) delegate->successResume(answer.number("continue_count"));
    };
    auto failed = [this](int code) {
        if (delegate) delegate->failResume(code);
    };
    send("totalwar/quest/resume",
         {{"quest_id", questId}, {"stage_id", stageId}, {"continue_count", continueCount}}, done, failed);
}
