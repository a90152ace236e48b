// Whoever has risen in the ranking passes the next player, and sees the old place and the new one.
#include "Classes/View/Ranking/BattleResultRankingView.h"
#include "Classes/View/Ranking/RankerRow.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Ranking/RankingModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/effect/ParticleSystem.h"

#include <string>

using Drelm::Framework::CCBI::CCBManager;
using View = BattleResultRankingView;

namespace {

void stopDust(const Drelm::Framework::UI::UILayer& layer) {
    for (Node* dust : layer.GetUIComponentArray("DustParticle")) {
        // Stopping ends the emission, but particles already out would live on; hiding takes them
        // away at once. A node of that name that is no particle system is just hidden.
        if (auto* particles = dynamic_cast<engine::ParticleSystem*>(dust)) particles->stopSystem();
        dust->setVisible(false);
    }
}

}  // namespace

void View::initOvertakeSetting() {
    constexpr int kHeight = 5;
    const auto& passed = battle()->rankingList;
    if (!passed.empty())
        overtaking = CCBManager::getInstance()->readFile<UILayer>("View/RankingBattle_OverTake.ccbi");
    // With nobody passed, or no layout, the label with the ranks comes at once. The layout is read
    // only for a filled list, which front() below relies on.
    if (!overtaking) return initOvertakeLabelSetting();
    overtaking->setTimelineEndCallback(this, &View::onTimelineCompletedOvertake);
    overtaking->AddDelegate(this);
    addChild(overtaking, kHeight);
    const RankingModel* other = passed.front();
    const bool hasParty = other->getTeam() && other->getTeam()->getLeader();
    UILayer* row = overtaking->GetChildLayer("OtherCell");
    row->setVisible(hasParty);
    overtaking->setShown("Empty", !hasParty);
    if (hasParty) fillRanker(row, *other);
    for (const char* name : {"OtherCell", "PlayerCell"})
        overtaking->GetChildLayer(name)->setShown("ViewParty", false);
    // The row starts with the old rank; the new one is told by the label that follows the
    // timeline.
    showOwnPlace(battle()->getOldRanking());
    overtaking->playTimeline("apper");
}

void View::showOwnPlace(int rank) {
    RankingModel* own = RankingModel::create();
    own->setPlayer(My::player());
    own->setTeam(My::currentTeam());
    if (!result->getHelpers().empty()) own->setHelper(result->getHelpers().front());
    own->setScore(battle()->getTotalScore());
    own->setRank(rank);
    fillRanker(overtaking->GetChildLayer("PlayerCell"), *own);
}

void View::onTimelineCompletedOvertake(const std::string& name) {
    // Only the end of the entrance leads on to the label; other timelines end without effect here.
    if (name != "apper") return;
    overtaking->GetChildLayer("PlayerCell")->playTimeline("Default Timeline");
    initOvertakeLabelSetting();
}

void View::initOvertakeLabelSetting() {
    constexpr int kHeight = 10;
    const int before = battle()->getOldRanking(), now = battle()->getNewRanking();
    const char* kFirst[] = {"1st", "2nd", "3rd"};
    // Also guards the index into kFirst: rank 2 reads "2nd", while 4 or a rank below 1 takes
    // "Normal".
    const bool isFirst = now >= 1 && now <= 3;
    rankLabel = CCBManager::getInstance()->readFile<UILayer>(
        std::string("View/RankingBattle_OverTake_") + (isFirst ? kFirst[now - 1] : "Normal") + ".ccbi");
    // Without a label no timeline can end, so its end is reported by hand and the result still
    // moves on.
    if (!rankLabel) return onTimelineCompletedLabel("Start");
    if (!isFirst) rankLabel->setText("new_ranking", std::to_string(now) + "s");
    // An old rank of 15 reads "15s". Without one, the first three places leave the text empty and
    // the others show "-s".
    rankLabel->setText("old_ranking", before > 0 ? std::to_string(before) + "s" : isFirst ? "" : "-s");
    rankLabel->setTimelineEndCallback(this, &View::onTimelineCompletedLabel);
    rankLabel->setPosition(Vec2(getContentSize()) * 0.5f);
    addChild(rankLabel, kHeight);
}

// "Start" and "Normal" finish the step and play "next" on the result's layout. "Wait" and
// "WaitRoop" just stop the dust, and other names are ignored.
void View::onTimelineCompletedLabel(const std::string& name) {
    const bool isOver = name == "Start" || name == "Normal";
    if (!isOver && name != "Wait" && name != "WaitRoop") return;
    // Null when initOvertakeLabelSetting() came here without a label.
    if (rankLabel) stopDust(*rankLabel);
    if (!isOver) return;
    step = Step::Finished;
    layout->playTimeline("next");
}
