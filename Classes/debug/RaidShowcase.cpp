// The raid's screens, with bosses of every kind.
#include "Classes/Keeper/Quest/AreaListKeeper.h"
#include "Classes/Keeper/Raid/RaidBossKeeper.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Raid/BattleResultRaidAttackView.h"
#include "Classes/View/Raid/BattleResultRaidEncounteredView.h"
#include "Classes/View/Raid/RaidBossListView.h"
#include "Classes/View/Raid/RaidBossView.h"
#include "Classes/View/Raid/RaidTopView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/SampleTeams.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Team/TeamModel.h"

namespace {

using State = RaidModel::State;

// The common ground of the scenes below. The player's id 2 is the host id that makeBoss() gives to
// boss 0, so that boss is the player's own. Without any raid area the battle simply has none.
BattleInformationModel* prepare() {
    PlayerModel* player = My::player();
    player->setId(2);
    player->setTutorialProgress(0);
    player->setRank(50);
    player->setRaidPoints(12345);
    player->setRaidQuestTickets(2);
    player->setRaidAttackBoosters(1);
    openBattleStore();
    saveSampleTeams();
    BattleInformationModel* battle = BattleInformationModel::create();
    const auto areas = RaidAreaModel::getAreas();
    if (!areas.empty()) battle->setArea(areas.front());
    return battle;
}

// The number must be from 0 to 3, since it is an index into both tables; it also varies the other
// values, so that the four bosses differ. Number 2 is Mossback with unit 15, level 12 + 14 = 26,
// and five participants.
RaidModel* makeBoss(int number, State state) {
    constexpr int kUnits[] = {11, 12, 15, 16};
    const char* kNames[] = {"Old Grumbler", "The Tide", "Mossback", "Spark"};
    RaidModel* boss = RaidModel::create();
    boss->setRaidName(kNames[number]);
    boss->setUnitId(kUnits[number]);
    boss->setLevel(12 + 7 * number);
    boss->setColor(static_cast<UnitColor>(number + 1));
    boss->setMaxHp(1000000);
    // A defeated boss has 0 whatever its number. Otherwise the four have 1000000, 770000, 540000
    // and 310000 left.
    boss->setCurrentHp(state == State::Defeated ? 0 : 1000000 - 230000 * number);
    boss->setHostId(number == 0 ? 2 : 5);
    boss->setHostName("Juniper");
    // Together with the host these flags cover several cases: boss 0 is the player's own, boss 1 a
    // friend's that the player has joined, and bosses 2 and 3 are strangers' that the player
    // hasn't joined.
    boss->setFriend(number == 1);
    boss->setJoin(number < 2);
    boss->setChallenge(number);
    boss->setTurn(10);
    boss->setParticipants(3 + number);
    // Two hours from now, counted when the scene is made, so the boss is still open whenever it is
    // shown.
    boss->setOpenUntil(Quorvane::DateTime::now(true).addSeconds(7200));
    boss->setState(state);
    boss->setRewardFetched(number == 2);
    return boss;
}

// Fills both lists whatever the tab, so one can switch between them in the scene.
engine::Scene* showBosses(RaidBossListView::TabType tab) {
    auto* keeper = engine::pooled(RefPtr<RaidBossListKeeper>::adopt(new RaidBossListKeeper(prepare())));
    // States for the closed list. Bosses 0 and 2 are both defeated, but makeBoss() marks the
    // reward as fetched only for 2, so both cases appear.
    const State kStates[] = {State::Defeated, State::Escaped, State::Defeated, State::Ongoing};
    for (int i = 0; i < 4; ++i) {
        keeper->getActiveBossList().pushBack(makeBoss(i, State::Ongoing));
        keeper->getClosedBossList().pushBack(makeBoss(i, kStates[i]));
    }
    RaidBossListView* list = RaidBossListView::create(keeper, tab);
    // Called by hand, once the lists are full, instead of waiting for an answer.
    list->successBossList();
    return MainScene::scene(list);
}

// These objects are built when the program starts, while the work is in the lambdas, which make
// the data anew for each scene.
ShowcaseScene top("raid", "The top of the raid",
                  [] { return MainScene::scene(RaidTopView::create(AreaListKeeper::create(prepare()))); });
ShowcaseScene bosses("raid-bosses", "Bosses that can be fought",
                     [] { return showBosses(RaidBossListView::TAB_ACTIVE); });
ShowcaseScene past("raid-past", "Bosses that are gone",
                   [] { return showBosses(RaidBossListView::TAB_CLOSED); });
ShowcaseScene one("raid-boss", "A boss, and who fights it", [] {
    BattleInformationModel* battle = prepare();
    RaidStageModel* stage = RaidStageModel::create();
    RaidModel* boss = makeBoss(0, State::Ongoing);
    boss->setBooster(true);
    // The boss goes into the stage and the stage into the battle before the keeper is made from
    // that battle.
    stage->setRaidModel(boss);
    battle->setStage(stage);
    auto* keeper = engine::pooled(RefPtr<RaidBossKeeper>::adopt(new RaidBossKeeper(battle)));
    // Two fighters with a gap between their ranks. The score is divided by the rank in whole
    // numbers: 1234567 for the first and 308641 for the fourth. Both are the same player.
    for (int rank : {1, 4}) {
        RaidParticipationsModel* fighter = RaidParticipationsModel::create();
        fighter->setRank(rank);
        fighter->setScore(1234567 / rank);
        fighter->setAttacks(5);
        fighter->setPlayer(My::player());
        if (!My::teams().empty()) fighter->setTeam(My::teams().front());
        keeper->getParticipationsList().pushBack(fighter);
    }
    RaidBossView* view = RaidBossView::create(keeper);
    // Comes after create(), so that it also removes a delegate set there; the view is then updated
    // by hand.
    keeper->setDelegate(nullptr);  // the server doesn't know the boss
    view->updateView();
    return MainScene::scene(view);
});

// Works for any Screen whose create() takes a BattleResultKeeper. The boss is given to the result
// twice, through the battle's stage and directly, and both must be the same object to agree on its
// state.
template <class Screen>
engine::Scene* showResult(State state) {
    RaidModel* boss = makeBoss(2, state);
    // Replaces unit 15 and level 26, which makeBoss() has set for number 2; its name and health
    // stay.
    boss->setUnitId(29);  // one that fights
    boss->setLevel(10);
    RaidStageModel* stage = RaidStageModel::create();
    stage->setRaidModel(boss);
    BattleInformationModel* battle = prepare();
    battle->setStage(stage);
    battle->setRaidEnemyDamage(123456);
    BattleResultKeeper* result = BattleResultKeeper::create();
    result->setBattleInformationModel(battle);
    result->setRaidModel(boss);
    return MainScene::scene(Screen::create(result));
}

// This scene and the next share a screen and differ only in the state: 540000 health left here, 0
// there.
ShowcaseScene attack("raid-attack", "A boss that has withstood an attack",
                     [] { return showResult<BattleResultRaidAttackView>(State::Ongoing); });
ShowcaseScene beaten("raid-beaten", "The last attack on a boss",
                     [] { return showResult<BattleResultRaidAttackView>(State::Defeated); });
ShowcaseScene found("raid-found", "A boss that a battle has called",
                    [] { return showResult<BattleResultRaidEncounteredView>(State::Ongoing); });

}  // namespace
