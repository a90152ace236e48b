#include "Classes/View/Gacha/DrawNews.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/UnitNews.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"

namespace {

bool isGuideMissionDone() {
    const MissionModel* guide = My::challengingGuideMission();
    return guide->getMissionId() > 0 && guide->getProgress() >= guide->getProgressMax() &&
           guide->getAchievementCriterionType() == AchievementCriterionType::RareGachaCompleted;
}

}  // namespace

void showDrawNewsThen(Node* screen, std::function<void()> done) {
    showUnitNewsThen(screen, [done = std::move(done)] {
        if (!isGuideMissionDone()) return done();
        My::challengingGuideMission()->setMissionId(-1);
        DefaultTransition::transitTo(TransitViews::GuideMission, DefaultTransition::kAlone);
    });
}
