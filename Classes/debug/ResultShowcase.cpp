// What a battle has brought: everything at once, or next to nothing.
#include "Classes/Keeper/Result/BattleResultKeeper.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Result/BattleResultAutoPlaySummaryView.h"
#include "Classes/View/Result/BattleResultBugBonusView.h"
#include "Classes/View/Result/BattleResultFriendView.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/debug/BattleEntry.h"
#include "Classes/debug/ShowcaseScene.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "libs/Quorvane/Network/CCJSONConverter.h"

namespace {

// The player climbs from rank 3 to 4 here, so exp falls from 180 to 60 although it was earned. The
// bonus lists under "2" and the player_id in bug_units match the id 2 that win() gives the player,
// so change them together. Two units share character 5 and are told apart by their folder_unit_no,
// 902 and 903.
constexpr const char* kMuch = R"({
    "player": {"before": {"rank": 3, "exp": 180}, "after": {"rank": 4, "exp": 60, "bits": 129600, "links": 340}},
    "acquired_bits": 3400, "links_increment": 15,
    "units": [{"character_id": 2, "level": 1, "folder_unit_no": 901},
              {"character_id": 5, "level": 3, "folder_unit_no": 902},
              {"character_id": 5, "level": 1, "folder_unit_no": 903}],
    "drop_items": [{"item_id": 1, "item_count": 2}, {"item_id": 3, "item_count": 1}],
    "accessor": {"accessor_id": 2, "unit_accessor_id": 41, "probability_in_percent": 20},
    "clear_bonus": {"2": [{"type": "polygon", "value": 1}, {"type": "bit", "value": 500}]},
    "clear_bonus_units": [], "clear_bonus_reinforced_material": {},
    "no_continue_bonus": {"2": [{"type": "link", "value": 20}]},
    "no_continue_bonus_units": [], "no_continue_bonus_reinforced_material": {},
    "bug_bonus": {"2": [{"type": "unit", "value": 3, "count": 1}]},
    "bug_units": [{"player_id": 2, "character_id": 3, "level": 2, "folder_unit_no": 904}],
    "bug_reinforced_material": {},
    "auto_stack_units": {"bonuses": {"clear_bonus_auto_stack_units": [], "bug_bonus_auto_stack_units": [],
                                     "no_continue_bonus_auto_stack_units": []}},
    "treasure": {}, "unlock_contents": {"unlocked": [{"release_function": "unit_enhance"}]}})";
// The rank stays at 3 and exp rises by 12, from 20 to 32. Units, drops and bonuses are left out
// altogether instead of being sent as empty lists, so this answer also shows how the screen copes
// with absent keys. The next_quest entry is what leads on to the event.
constexpr const char* kLittle = R"({
    "player": {"before": {"rank": 3, "exp": 20}, "after": {"rank": 3, "exp": 32, "bits": 1200, "links": 5}},
    "acquired_bits": 40, "next_quest": [{"quest_id": 3, "stage_id": 1}]})";

// The points of an event fill one gauge and begin the next.
constexpr const char* kPoints = R"({
    "player": {"before": {"rank": 3, "exp": 20}, "after": {"rank": 3, "exp": 32, "bits": 1200, "links": 5}},
    "defrag_ops_points": [{"defrag_ops_schedule_id": 1,
        "before_point": 80, "before_achievement_gauge": 0, "after_point": 300, "after_achievement_gauge": 2,
        "condition_points": [{"condition": "quest_id", "point": 120}, {"condition": "character_cost", "point": 100}],
        "rewards": [{"type": "bit", "value": 1000, "gauge": 1, "defrag_ops_reward_id": 1},
                    {"type": "unit", "value": 12, "count": 1, "gauge": 2, "defrag_ops_reward_id": 2}],
        "next_reward": {"type": "polygon", "value": 1},
        "short_goal_rewords": [{"type": "item", "value": 4, "count": 2, "gauge": 2}]}]})";

// The three helpers differ on purpose: the first has plus values and an accessor, the second is
// marked as_friend, and the third has the bare minimum. Their ids 7, 8 and 9 keep clear of the
// player's own id 2. There is no "player" entry in this answer.
constexpr const char* kHelpers = R"({"links_increment": 20, "exist_first_meeting_gift": true, "helpers": [
    {"player_id": 7, "player_name": "Captain Moth", "player_rank": 12, "last_login_at": "2024-03-05 11:00:00",
     "helper_units": {"free": {"character_id": 1, "character_level": 20, "hp_plus": 12, "attack_plus": 3,
                               "accessors": [{"accessor_id": 3, "slot": 1}]}}},
    {"player_id": 8, "player_name": "Sister Sedge", "player_rank": 3, "as_friend": true,
     "last_login_at": "2024-01-01 11:00:00", "helper_units": {"free": {"character_id": 4, "character_level": 9}}},
    {"player_id": 9, "player_name": "Old Tam", "player_rank": 2, "last_login_at": "2024-03-01 11:00:00",
     "helper_units": {"free": {"character_id": 13, "character_level": 5}}}]})";

// Builds the state a won battle would leave behind, then feeds the keeper the given JSON as if a
// server had answered. It writes to the store and replaces the player's teams, so each call starts
// from the same player, leader and team, whatever scene was looked at before.
BattleResultKeeper* win(const char* answer) {
    // The store has to be open before the player is touched and before the first save() below.
    openBattleStore();
    PlayerModel* player = My::player();
    player->setId(2);
    player->setName("Mira");
    player->setTutorialProgress(0);
    UnitModel* leader = UnitModel::createFromId(1);
    leader->setBug(60);
    leader->setPotentialBug(20);
    // The leader gets its seq and is saved before the team that refers to it is saved.
    leader->setSeq(1);
    leader->save();
    TeamModel* team = TeamModel::create();
    team->setLeader(leader);
    team->save();
    // Replaces the whole list, so teams left by another scene are gone and this one is the sole
    // choice.
    My::teams() = {team};
    BattleInformationModel* battle = BattleInformationModel::create();
    battle->setArea(AreaModel::create(1));
    battle->setStage(StageModel::create(1, 1, nullptr));
    using Type = StageModel::TreasureType;
    battle->getStage()->setTreasures({{Type::Unit, 4}, {Type::Polygon, 5}, {Type::Bit, 1000}});
    CoopPlayerModel* self = CoopPlayerModel::create();
    // The coop entry carries the same id and name as My::player(), so the id 2 in the answers
    // means the same person in both places.
    self->setPlayerId(player->getId());
    self->setPlayerName(player->getName());
    self->setLeader(leader);
    battle->coopPlayers.pushBack(self);
    // This compares addresses, not text. It works because the callers pass the constants
    // themselves; a copy of the same JSON would count as a different answer. With kPoints the
    // battle has no dropped units, with the other answers it has unit 11.
    if (answer != kPoints) battle->droppedUnitIds = {11};
    BattleResultKeeper* keeper = BattleResultKeeper::create();
    // The battle goes in before the answer, so that whatever successComplete() sets off finds it
    // in place.
    keeper->setBattleInformationModel(battle);
    keeper->successComplete(Quorvane::Fields(CCJSONConverter::dictionaryFrom(answer)));
    return keeper;
}

// Screen needs a static create() that takes the keeper. The battle is won anew at each call, so
// opening a scene a second time does not depend on what the first visit changed.
template <class Screen>
engine::Scene* show(const char* answer) {
    return MainScene::scene(Screen::create(win(answer)));
}

// Wins kMuch twice while the loop is switched on. The keeper of the first win is dropped, so
// whatever the summary shows of that battle has to be kept outside the keepers. The second win
// happens inside show(), and its keeper goes to the view.
engine::Scene* showTotal() {
    AutoPlayModel::setAutomaticallyLoop(true);
    win(kMuch);
    engine::Scene* scene = show<BattleResultAutoPlaySummaryView>(kMuch);
    // The reset comes after the view is made, since both wins and the creation of the view belong
    // to the loop. Without it the next scene would start with the loop still on.
    AutoPlayModel::resetAutomaticallyLoop();
    return scene;
}

// The weapons are saved after win(), which opens the store, and before the view is created, so a
// view that looks into the store finds them.
engine::Scene* showWeapons() {
    BattleResultKeeper* keeper = win(kMuch);
    for (int id : {3, 4}) {
        WeaponModel* weapon = WeaponModel::createFromId(id);
        // The owned weapon's id is kept apart from the id of its kind: kinds 3 and 4 become 103
        // and 104.
        weapon->setUnitWeaponId(100 + id);
        weapon->save();
    }
    return MainScene::scene(BattleResultWeaponView::create(keeper));
}

// Constructing the object registers the scene under its name. The lambda does not run until the
// scene is opened, so nothing touches the store at program start.
ShowcaseScene result("result", "A won battle that brings everything",
                     [] { return show<BattleResultSummaryView>(kMuch); });
ShowcaseScene resultLittle("result-little", "A won battle that brings a few bits, and leads on to an event",
                           [] { return show<BattleResultSummaryView>(kLittle); });
// The same answer as for "result", given to another view.
ShowcaseScene resultBonus("result-bonus", "The roll for a battle's bonuses",
                          [] { return show<BattleResultBugBonusView>(kMuch); });
ShowcaseScene resultPoints("result-points", "A won battle whose points fill an event's gauges",
                           [] { return show<BattleResultSummaryView>(kPoints); });
// Passed as a function of its own because the loop has to be switched on and off around show().
ShowcaseScene resultTotal("result-total", "What two battles of a loop have brought", showTotal);
ShowcaseScene resultFriends("result-friends", "Who has helped, and could become a friend",
                            [] { return show<BattleResultFriendView>(kHelpers); });
ShowcaseScene resultWeapons("result-weapons", "Three weapons wait for somebody who carries them",
                            showWeapons);

}  // namespace
