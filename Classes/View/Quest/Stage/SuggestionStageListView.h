#pragma once

#include "Classes/View/Quest/Stage/StageListView.h"

// The stages of a quest that is suggested after a battle. A tap leads into the next one at once, with the
// same party.
class SuggestionStageListView : public StageListView {
public:
    // The last two: what was played.
    static SuggestionStageListView* create(StageListKeeper* keeper, int sourceAreaId, int sourceStageId);

    void successGoBattleDirect() override;
    void failGoBattleDirect(int code) override;

protected:
    void go(StageModel* stage) override;

private:
    void start(const RefPtr<StageModel>& stage);

    RefPtr<StageModel> chosen;
    int sourceAreaId = 0, sourceStageId = 0;
};
