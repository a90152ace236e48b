// What a battle's models tell once it is over: who fought, how it went, and what lies on the ground.
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleStatistics.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/models/Battle/BattleResult.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/TraversalAreaModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Quest/Stage/TotalWarStageModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Raid/RaidModel.h"
#include "Classes/models/Ranking/RankingParamsModel.h"
#include "Classes/models/Ranking/ScoreAttackParamsModel.h"
#include "Classes/models/Ranking/StageEvaluationModel.h"
#include "Classes/models/TotalWar/TotalWarModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "platform/engine/base/SortByKey.h"

#include <cmath>
#include <iterator>

using PlayMode = BattleInformationModel::PlayMode;
using Quorvane::DateTime;

namespace {

// A name's place here is the index of its weapon slot in unitOf. The party's writer uses the same
// three keys in the same order, so a change to one list needs the other changed too.
constexpr const char* kWeapons[] = {"weapon1_id", "weapon2_id", "weapon3_id"};

int number(const Battle::Model* model, const char* name) {
    return model->GetValue<int>(name);
}

// Totals of damage, healing and health are read at this width, since sums over a whole battle can
// outgrow an int.
long long bigNumber(const Battle::Model* model, const char* name) {
    return model->GetValue<long long>(name);
}

std::string text(const Battle::Model* model, const char* name) {
    return model->GetValue<std::string>(name);
}

// The tree keeps its dates as text, so they are parsed on the way out.
DateTime date(const Battle::Model* model, const char* name) {
    return DateTime::fromString(text(model, name));
}

// ---- Where ----

// A quest may leave the master data while its battle is interrupted. Then it is what the battle knows of it.
AreaModel* rememberArea(const Battle::Model* source, QuestType type) {
    AreaModel* area = nullptr;
    if (type == QuestType::Traversal) {
        // Only this type takes the schedule's id, without which a remembered traversal area could
        // not say which schedule it belonged to.
        TraversalAreaModel* board = TraversalAreaModel::create();
        board->setScheduleId(number(source, "traversal_schedule_id"));
        area = board;
    } else {
        area = AreaModel::create();
    }
    // The area's type is not set here. readStage sets it afterwards, for found and remembered
    // areas alike.
    area->setAreaId(number(source, "area_id"));
    area->setName(text(source, "area_name"));
    area->setOptions(text(source, "options"));
    area->setTileType(static_cast<QuestTileType>(number(source, "tile_type")));
    return area;
}

// Takes an area that is already settled, so readStage must fill in a missing area before it asks
// for a missing stage.
StageModel* rememberStage(const Battle::Model* source, AreaModel* area) {
    const auto type = static_cast<StageType>(number(source, "stage_type"));
    // The class matters as much as the type set below: readTotalWar casts the stage to
    // TotalWarStageModel and attaches no war to any other.
    StageModel* stage = type == StageType::TotalWar ? TotalWarStageModel::create() : StageModel::create();
    stage->setType(type);
    stage->setArea(area);
    stage->setAreaId(number(source, "area_id"));
    stage->setStageId(number(source, "stage_id"));
    // The two names are joined with nothing between them: "Hard" and "Gate" become "HardGate", so
    // any gap has to be part of the stored text.
    stage->setName(text(source, "difficulty_name") + text(source, "stage_name"));
    stage->setRankExperience(number(source, "rank_exp"));
    return stage;
}

// Settles the area and the stage for all later steps. readScore, readRaid, readTotalWar and
// readDrops ask the battle for them without a check for null, so this has to run first.
void readStage(BattleInformationModel* battle, const Battle::Model* source) {
    const auto type = static_cast<QuestType>(number(source, "quest_type"));
    const int schedule = number(source, "traversal_schedule_id");
    const int quest = number(source, "area_id"), place = number(source, "stage_id");
    const bool isTraversal = type == QuestType::Traversal;
    // Traversal quests are looked up by schedule and quest together, the others by quest alone.
    // Either lookup may give null, which the two lines after them make good.
    AreaModel* area = isTraversal ? TraversalAreaModel::create(schedule, quest) : AreaModel::create(quest);
    StageModel* stage = isTraversal ? TraversalStageModel::create(schedule, quest, place)
                                    : StageModel::createForce(quest, place, nullptr);
    if (!area) area = rememberArea(source, type);
    if (!stage) stage = rememberStage(source, area);
    // Set on a found area as well, so that the type the battle was fought under decides the
    // branches taken later for ranking, raid, total war and drops.
    area->setType(type);
    battle->setArea(area);
    battle->setStage(stage);
    battle->setFloor(number(source, "current_floor"));
    battle->setPlayCount(stage->getPlayCount());
}

// ---- Who ----

UnitModel* unitOf(const Battle::Model* source) {
    // Null when no unit can be made from the id. readParty then leaves the unit out, so callers
    // must check before they use the result.
    UnitModel* unit = UnitModel::createFromId(number(source, "unit_id"), number(source, "level"));
    if (!unit) return nullptr;
    unit->setSeq(number(source, "seq"));
    unit->setHpPlusCount(number(source, "max_hp_plus_count"));
    unit->setAttackPlusCount(number(source, "attack_plus_count"));
    unit->setDefensePlusCount(number(source, "defense_plus_count"));
    unit->setHealPlusCount(number(source, "heal_plus_count"));
    unit->setPlusLimit(number(source, "plus_limit"));
    unit->setBug(number(source, "bug"));
    unit->setPotentialPoint(number(source, "potential_points"));
    unit->setPotentialBug(number(source, "potential_bug"));
    if (SkillModel* skill = unit->getSkill()) skill->setLevel(number(source, "skill_level"));
    const auto& slots = unit->getWeaponSlots();
    // Bounded by both lists: a unit with two slots reads only the first two keys, and a fourth
    // slot would stay untouched.
    for (std::size_t i = 0; i < std::min(slots.size(), std::size(kWeapons)); ++i) {
        slots[i]->setWeapon(WeaponModel::createFromId(number(source, kWeapons[i])));
    }
    return unit;
}

// Its owner comes with his first unit, who leads the others.
void addMember(BattleInformationModel* battle, const Battle::Model* source, UnitModel* unit) {
    // Units without a peer id or with a negative player index still fight, but bring no member
    // into the room.
    const std::string peer = text(source, "owner_peer_id");
    if (peer.empty() || number(source, "owner_player_index") < 0) return;
    // One member for each peer id. With units 0 and 1 from peer "7" and unit 2 from peer "9", unit
    // 0 leads "7", unit 2 leads "9", and unit 1 adds nobody.
    for (const CoopPlayerModel* member : battle->coopPlayers) {
        if (member->getPeerId() == peer) return;
    }
    CoopPlayerModel* member = CoopPlayerModel::create();
    member->setPeerId(peer);
    member->setPlayerId(number(source, "owner_player_id"));
    member->setPlayerName(text(source, "owner_player_name"));
    member->setPlayerIndex(number(source, "owner_player_index"));
    member->setLeader(unit);
    battle->coopPlayers.pushBack(member);
}

// The list is taken by value because it is sorted here, while the caller keeps its own in the
// order of the tree.
void readParty(BattleInformationModel* battle, std::vector<Battle::Model*> units) {
    // Sorting has to come before the loop: addMember makes the first unit it sees of an owner his
    // leader, so the order decides who leads.
    engine::sortByKey(units, [](const Battle::Model* unit) { return number(unit, "original_index"); });
    for (const Battle::Model* source : units) {
        UnitModel* unit = unitOf(source);
        // Such a unit gives neither a fighter nor a member, and the owner's next unit that can be
        // made leads in its place.
        if (!unit) continue;
        CoopUnitModel* fighter = CoopUnitModel::create();
        fighter->setUnitModel(unit);
        fighter->setPeerId(text(source, "owner_peer_id"));
        fighter->setPlayerId(number(source, "owner_player_id"));
        fighter->setPlayerName(text(source, "owner_player_name"));
        fighter->setOriginalIndex(number(source, "original_index"));
        addMember(battle, source, unit);
        battle->coopUnits.pushBack(fighter);
    }
}

// Turns the stored mode into the battle's: 0 is Solo, 1 is Host or Guest, 2 is Host again. Any
// other number falls through to Solo.
void readPlayMode(BattleInformationModel* battle, const Battle::Model& root) {
    constexpr int kAlone = 0, kTogether = 1, kContinuedAlone = 2;
    const int mode = number(&root, "mode");
    if (mode == kTogether) {
        const CoopPlayerModel* host = battle->getHostModel();
        // The player is the host only if the host's id is his own. If no host is known, he counts
        // as a guest.
        const bool isHost = host && host->getPlayerId() == My::player()->getId();
        battle->setPlayMode(isHost ? PlayMode::Host : PlayMode::Guest);
    } else {
        battle->setPlayMode(mode == kContinuedAlone ? PlayMode::Host : PlayMode::Solo);
    }
    // Also true for a battle continued alone, which keeps the invitation mode of the room it began
    // in. A solo battle leaves the field as it was.
    if (mode != kAlone) {
        battle->setInvitationMode(
            static_cast<BattleInformationModel::InvitationMode>(number(&root, "invitation_mode")));
    }
}

// ---- How it went ----

void readStatistic(BattleInformationModel* battle, const Battle::Model* statistic) {
    // This replaces the whole map, so anything else that belongs in it, such as the party, must be
    // added after this call.
    battle->statistics = describeStatistic(statistic);
    for (const Battle::Model* entry : partsOf(statistic, "BattleLogModel")) {
        engine::ValueMap log;
        for (const char* key : {"transaction_id", "action", "category", "detail"})
            log[key] = text(entry, key);
        // These go in as numbers and those above as text, so whoever reads a log entry must ask
        // for the matching type.
        for (const char* key : {"floor", "turn", "seq", "index", "chara_id"}) log[key] = number(entry, key);
        battle->battleLogs.push_back(std::move(log));
    }
}

// The sum of all floors that were cleared.
double readFloorScores(BattleInformationModel* battle, const Battle::Model* statistic, long long maxHealth) {
    double sum = 0;
    for (const Battle::Model* floor : partsOf(statistic, "ScoreModel")) {
        const int turns = number(floor, "floor_clear_turn"), place = number(floor, "floor_no");
        // A floor without a positive clear turn was not cleared: it gets no entry and adds nothing
        // to the sum.
        if (turns <= 0) continue;
        // Keyed by the floor's number as text. The party's maximum health is the same in each
        // entry, while the buffed one is the floor's own.
        battle->scores[std::to_string(place)] =
            engine::ValueMap{{"floor_no", place},
                             {"clear_turn", turns},
                             {"given_damage", bigNumber(floor, "floor_attack_point")},
                             {"received_damage", bigNumber(floor, "floor_damage_point")},
                             {"heal", bigNumber(floor, "floor_recover_point")},
                             {"total_hp", maxHealth},
                             {"buff_total_hp", bigNumber(floor, "floor_buff_max_hp")}};
        // Kept as a double so that rounding happens once, in readScore: two floors of 100.4 make
        // 200.8 and round to 201, where rounding each first would give 200.
        sum += floor->GetValue<double>("floor_score_total");
    }
    return sum;
}

// Needs the result, the area and the stage to be set already. With a sum of 1200.6 and a clear
// bonus of 500, the floor score is 1201, the total score 1701, and the evaluation is made for
// 1700.
void readScore(BattleInformationModel* battle, double score) {
    const int quest = battle->getArea()->getAreaId(), stage = battle->getStage()->getStageId();
    const bool isRanking = battle->getArea()->getType() == QuestType::Ranking;
    // Stored before the bonus is added to the same variable, so it holds the floors alone.
    battle->setFloorScore(std::llround(score));
    // Stays null unless the battle was cleared in a ranking or on a score attack stage. Ranking is
    // asked first and wins if both hold.
    ScoreParamsModel* rules = nullptr;
    if (battle->getResult() == Battle::Cleared && isRanking) {
        rules = RankingParamsModel::create(quest, stage, 1);
    } else if (battle->getResult() == Battle::Cleared &&
               battle->getStage()->getType() == StageType::ScoreAttack) {
        rules = ScoreAttackParamsModel::create(quest, stage, 1);
    }
    if (rules) {
        score += static_cast<double>(rules->getClearBonus());
        battle->setClearBonus(rules->getClearBonus());
    }
    battle->setTotalScore(std::llround(score));
    // The cast cuts the fraction off, unlike the rounding above, so the evaluation can be made for
    // one point less than the total score.
    const auto points = static_cast<long long>(score);
    if (isRanking)
        battle->setEvaluation(StageEvaluationModel::create(quest, points));
    else
        battle->setEvaluation(ScoreAttackEvaluationModel::create(quest, stage, points));
}

// ---- What it has brought, and whom it was against ----

void readRaid(BattleInformationModel* battle, const Battle::Model& root, const Battle::Model* statistic) {
    // Net damage: what the enemy healed is taken off, so 5000 dealt and 800 healed count as 4200.
    battle->setRaidEnemyDamage(bigNumber(statistic, "attack_total") -
                               bigNumber(statistic, "enemy_actual_heal_total"));
    constexpr float kThousandth = 0.001f;
    // The rates are stored as whole thousandths: 1500 becomes 1.5.
    auto rate = [&](const char* name) { return static_cast<float>(number(&root, name)) * kThousandth; };
    battle->setRaidBoosterDamageRate(rate("attack_booster_rate_damage"));
    battle->setRaidBoosterDatachipRate(rate("attack_booster_rate_datachip"));
    battle->setRaidBoosterPointRate(rate("attack_booster_rate_point"));
    // A stage made by rememberStage is never a RaidStageModel. Then the raid's details are left
    // out, but the damage and the rates set above remain.
    auto* stage = dynamic_cast<RaidStageModel*>(battle->getStage());
    if (!stage) return;
    RaidModel* raid = RaidModel::createFromId(number(&root, "raid_id"), stage->getAreaId(),
                                              stage->getStageId(), number(&root, "raid_level"),
                                              static_cast<UnitColor>(number(&root, "raid_color")));
    stage->setRaidModel(raid);
    raid->setRaidDiscoveryId(number(&root, "raid_discovery_id"));
    raid->setHostId(number(&root, "raid_host_id"));
    raid->setHostName(text(&root, "raid_host_name"));
    // The stored count is one behind what the model wants: 0 becomes challenge 1.
    raid->setChallenge(number(&root, "raid_challenge") + 1);
    raid->setBooster(number(&root, "attack_booster") != 0);
    raid->setNextHelpAll(date(&root, "cooperation_all"));
    raid->setNextHelpFriend(date(&root, "cooperation_friend"));
    raid->setNextHelpSns(date(&root, "cooperation_sns"));
    raid->setOpenUntil(date(&root, "open_until_time"));
}

void readTotalWar(BattleInformationModel* battle, const Battle::Model& root) {
    // Set before the stage is looked at, so the damage and the reattack flag are kept even when no
    // war can be attached.
    battle->setTotalWarEnemyDamage(bigNumber(&root, "total_war_total_damage"));
    battle->totalWarReattack = number(&root, "total_war_reattack") != 0;
    auto* stage = dynamic_cast<TotalWarStageModel*>(battle->getStage());
    if (!stage) return;
    const int id = number(&root, "total_war_id");
    TotalWarModel* war = TotalWarModel::createFromId(id, stage->getAreaId(), stage->getStageId());
    if (!war) {  // it is over
        // A war made here knows only its three ids and the discovery id set below.
        war = TotalWarModel::create();
        war->totalWarId = id;
        war->questId = stage->getAreaId();
        war->stageId = stage->getStageId();
    }
    war->discoveryId = bigNumber(&root, "total_war_discovery_id");
    stage->setTotalWarModel(war);
}

// Weapons where weapons are to be had, units elsewhere.
void readDrops(BattleInformationModel* battle, const Battle::Model* area) {
    const QuestType type = battle->getArea()->getType();
    const bool isForWeapons =
        type == QuestType::Accessor || type == QuestType::DailyAccessor || type == QuestType::WeeklyAccessor;
    for (const Battle::Model* drop : partsOf(partOf(area, "DropAggregateModel"), "DropModel")) {
        const int id = number(drop, "egg_id");
        // The id must be positive and the kind must fit the quest, so a unit dropped in a weapon
        // quest is passed over, and the other way round.
        if (id <= 0 || text(drop, "egg_type") != (isForWeapons ? "weapon" : "unit")) continue;
        // Units are all collected, repeats included. Of weapons only the first is kept, with 0
        // meaning that none has been found yet.
        if (!isForWeapons)
            battle->droppedUnitIds.push_back(id);
        else if (battle->dropWeaponId == 0)
            battle->dropWeaponId = id;
    }
}

}  // namespace

// Reads the tree in an order the steps rely on: the stage first, then the result, the party, the
// statistics and the score, and last what depends on the type of quest.
BattleInformationModel* BattleMediator::createBattleInformationModel(const BattleModel& root) {
    const Battle::Model *area = partOf(&root, "AreaModel"), *party = partOf(&root, "PartyModel"),
                        *statistic = partOf(&root, "StatisticModel");
    BattleInformationModel* battle = BattleInformationModel::create();
    // All three parts are needed, so a tree that lacks one gives null and callers must be ready
    // for it.
    if (!area || !party || !statistic) return nullptr;
    readStage(battle, area);
    // Must be set before readScore, which grants a clear bonus only for a cleared battle.
    battle->setResult(number(&root, "result"));
    battle->setStartTime(date(&root, "start_time"));
    battle->setSelectedColorForHelper(static_cast<UnitColor>(number(&root, "selected_color_for_helper")));
    battle->setRentalId(number(&root, "rental_id"));
    battle->setTeamSeq(My::player()->getCurrentTeamSeq());

    const std::vector<Battle::Model*> units = partsOf(party, "UnitModel");
    engine::ValueVector members;
    // Every unit of the tree is described, in the tree's order, even one that readParty later
    // leaves out.
    for (const Battle::Model* unit : units) members.push_back(describeUnit(unit));
    readParty(battle, units);
    readPlayMode(battle, root);
    readStatistic(battle, statistic);
    // Has to follow readStatistic, which would otherwise overwrite it with its new map.
    battle->statistics["party"] = std::move(members);
    // The inner call runs first: it fills the floors' entries and hands its sum to readScore.
    readScore(battle, readFloorScores(battle, statistic, bigNumber(party, "max_hp")));
    if (battle->getArea()->getType() == QuestType::Raid) readRaid(battle, root, statistic);
    if (battle->getArea()->getType() == QuestType::TotalWar) readTotalWar(battle, root);
    readDrops(battle, area);
    return battle;
}
