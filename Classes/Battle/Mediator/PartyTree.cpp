// The party of a battle: its units with all that they can do.
#include "Classes/Battle/Common/Skill/SkillModelBase.h"
#include "Classes/Battle/Common/Unit/UnitWriter.h"
#include "Classes/Battle/Mediator/BattleMediator.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Battle/Mediator/UnionFighter.h"
#include "Classes/models/Coop/BattleInformationModel.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/RaidAreaModel.h"
#include "Classes/models/Quest/Area/TotalWarAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "Classes/models/Unit/BugmaxEffectModel.h"
#include "Classes/models/Unit/Skill/CrashSkillModel.h"
#include "Classes/models/Unit/Skill/LeaderSkillModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"

#include <algorithm>

using Battle::UnitWriter;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

// What counts for all units alike.
struct PartyRules {
    // Given to each unit in the party, whoever owns it.
    Vector<BugmaxEffectModel*> effects;
    std::set<int> barredWeapons;  // categories
    // Null outside raids, which is how describeUnit knows to leave the raid's limits out.
    RaidAreaModel* raid = nullptr;
    // Compared by address with each unit, so they must point to the very objects held by the
    // fighters, not to copies.
    UnitModel *leader = nullptr, *helper = nullptr;
    int tapCount = 0;
};

// The number is the owner's index in battle->coopPlayers, and addFighterModel looks him up by it.
// The peer id is the player's id as text, so addMember must build it the same way.
void addFighter(BattleInformationModel* battle, const PlayerModel* player, int number, UnitModel* unit) {
    CoopUnitModel* fighter = CoopUnitModel::create();
    fighter->setPlayerId(player->getId());
    fighter->setPeerId(std::to_string(player->getId()));
    fighter->setPlayerName(player->getName());
    fighter->setPlayerRank(player->getRank());
    fighter->setPlayerNumber(number);
    fighter->setUnitModel(unit);
    battle->coopUnits.pushBack(fighter);
}

// Hands back the new member so that the caller can add what only it knows, such as the bugmax
// count.
CoopPlayerModel* addMember(BattleInformationModel* battle, const PlayerModel* player) {
    CoopPlayerModel* member = CoopPlayerModel::create();
    member->setPlayerId(player->getId());
    member->setPeerId(std::to_string(player->getId()));
    member->setPlayerName(player->getName());
    member->setPlayerRank(player->getRank());
    battle->coopPlayers.pushBack(member);
    return member;
}

// Alone, a player is a room of one, with the helper's owner beside him.
void gatherSoloParty(BattleInformationModel* battle) {
    // Both lists are rebuilt from nothing. Leftovers would shift the indexes 0 and 1 that tie the
    // fighters below to their owners.
    battle->coopPlayers.clear();
    battle->coopUnits.clear();
    const PlayerModel* player = My::player();
    addMember(battle, player)->setBugmaxCount(player->getBugmaxUnitsCount());
    for (int place = 0; place < 3; ++place) {
        // Empty places are skipped, so the fighters close up: with units in places 0 and 2 only,
        // the helper becomes the third fighter, not the fourth.
        if (UnitModel* unit = battle->getTeam()->getUnit(place)) addFighter(battle, player, 0, unit);
    }
    FriendModel* helper = battle->getHelper();
    // Without a helper's unit his owner stays out too, and the room has one member.
    if (!helper || !helper->getHelper()) return;
    // He must be the second member added, since his unit is given number 1.
    addMember(battle, helper->getPlayer());
    addFighter(battle, helper->getPlayer(), 1, helper->getHelper());
}

// Reads the players and the fighters, so both lists must be complete before the call.
PartyRules rulesOf(BattleInformationModel* battle) {
    constexpr std::size_t kHelperPlace = 3;
    PartyRules rules;
    int bugmaxCount = 0;
    for (const CoopPlayerModel* member : battle->coopPlayers) {
        // The highest count in the room sets the effects for everyone, not the sum: players with 4
        // and 9 get what 9 allows.
        bugmaxCount = std::max(bugmaxCount, member->getBugmaxCount());
    }
    rules.effects = BugmaxEffectModel::getAvailableEffects(bugmaxCount);
    rules.barredWeapons = battle->getStage()->getRestrictedWeaponCategories();
    if (battle->getArea()->getType() == QuestType::Raid)
        rules.raid = dynamic_cast<RaidAreaModel*>(battle->getArea());
    rules.tapCount = battle->getStage()->getTapCount();
    const auto& fighters = battle->coopUnits;
    // The first fighter leads. In a solo party whose first place is empty, that is the unit from
    // the next filled place.
    if (!fighters.empty()) rules.leader = fighters.front()->getUnitModel();
    // Alone, the helper is taken from the battle itself, because skipped places make his position
    // uncertain. In a room he is the fourth fighter, and with three or fewer there is none.
    if (battle->getPlayMode() == PlayMode::Solo) {
        rules.helper = battle->getHelper() ? battle->getHelper()->getHelper() : nullptr;
    } else if (fighters.size() > kHelperPlace) {
        rules.helper = fighters[kHelperPlace]->getUnitModel();
    }
    return rules;
}

// These keys are what readParty and its addMember read back once the battle is over, so both sides
// must agree on the names.
void describeOwner(Battle::Model* unit, const CoopUnitModel* fighter, const CoopPlayerModel* member) {
    unit->SetValue("owner_peer_id", fighter->getPeerId());
    unit->SetValue("owner_player_id", member->getPlayerId());
    unit->SetValue("owner_player_name", fighter->getPlayerName());
    unit->SetValue("owner_player_index", member->getPlayerIndex());
    unit->SetValue("original_index", fighter->getOriginalIndex());
}

void describeUnit(Battle::Model* unit, UnitModel* source, const PartyRules& rules) {
    UnitWriter::writeFigures(*unit, *source);
    unit->SetValue("seq", source->getSeq());
    unit->SetValue("isExAwake", source->isEXAwake() ? 1 : 0);
    unit->SetValue("potential_points", source->getPotentialPoint());
    unit->SetValue("potential_bug", source->getPotentialBug());
    unit->SetValue("bug", source->getBug());
    // The stage gives one count for all, and each unit starts with it in full.
    unit->SetValue("current_tap_count", rules.tapCount);
    unit->SetValue("max_tap_count", rules.tapCount);
    unit->SetValue("is_helper", source == rules.helper ? 1 : 0);
    const char* slots[] = {"weapon1_id", "weapon2_id", "weapon3_id"};
    const Vector<WeaponModel*> weapons = source->getWeapons();
    // Stops at the shorter of the two lists, so keys without a weapon are not written here.
    for (std::size_t i = 0; i < std::min(weapons.size(), std::size(slots)); ++i) {
        unit->SetValue(slots[i], weapons[i]->getWeaponId());
    }
    if (!rules.raid) return;
    unit->SetValue("limit_attack_point", rules.raid->getBuffLimitAttack());
    unit->SetValue("limit_defense_point", rules.raid->getBuffLimitDefense());
    unit->SetValue("limit_heal_point", rules.raid->getBuffLimitHeal());
    unit->SetValue("buff_offvalue_attack_command", rules.raid->getBuffOffvalueAttackCommand());
}

// The unit's own and its weapons', and those that the player has earned; how many they are.
int addAbilities(Battle::Model* unit, const engine::Vector<AbilityModel*>& own, const PartyRules& rules) {
    int index = 0;
    for (AbilityModel* ability : own) {
        // Skipped before the index is raised, so the numbers stay without gaps: of five abilities
        // with one barred, the rest get 0 to 3, and the first effect gets 4.
        if (ability->weaponMarker && rules.barredWeapons.count(ability->weaponCategoryId)) continue;
        unit->AddChild(UnitWriter::makeAbility(*ability, index++));
    }
    // These come after the unit's own and carry on the same count. An effect without an ability
    // uses up no number.
    for (BugmaxEffectModel* effect : rules.effects) {
        AbilityModel* ability = effect->getAbility();
        if (!ability) continue;
        Battle::Model* model = UnitWriter::makeAbility(*ability, index++);
        model->SetValue("bugmax_effect_id", effect->getEffectId());
        model->SetValue("bugmax_effect_level", effect->getLevel());
        // Marks the ability as one that a lock on abilities doesn't stop. The line below ties it
        // to no weapon, as it comes from the player's effects.
        model->SetValue("ignore_ability_lock", 1);
        model->SetValue("weapon_id", 0);
        unit->AddChild(model);
    }
    // The count is also the next free index, which addPotentials takes over.
    return index;
}

// Its potentials, and what it does as a leader; numbered on from the others.
void addPotentials(Battle::Model* unit, UnitModel* source, const PartyRules& rules, int index) {
    for (PotentialAbilityModel* potential : source->getValidPotentials()) {
        // Passive potentials get no part here and use up no number.
        if (!potential->isPassive()) unit->AddChild(UnitWriter::makePotential(*potential, index++));
    }
    // Only the leader and the helper bring their leader skill. For the others it stays null and
    // the method ends below.
    LeaderSkillModel* skill =
        source == rules.leader || source == rules.helper ? source->getLeaderSkill() : nullptr;
    // A skill without abilities is treated like none: its name, comment and active flag are left
    // out as well.
    if (!skill || skill->getLeaderSkillAbilities().empty()) return;
    unit->SetValue("leader_skill_name", skill->getLeaderSkillName());
    unit->SetValue("leader_skill_comment", skill->getLeaderSkillComment());
    unit->SetValue("is_leader_skill_active", 1);
    for (const std::string& text : skill->getLeaderSkillAbilities()) {
        // With three abilities and one potential before them, which took 0 to 3, two leader texts
        // get 4 and 5.
        unit->AddChild(UnitWriter::makeLeaderSkillAbility(text, index++));
    }
}

Battle::Model* addFighterModel(Battle::Model* party, BattleInformationModel* battle, CoopUnitModel* fighter,
                               const PartyRules& rules) {
    Battle::Model* unit = addPart(party, "UnitModel");
    // The count is taken after the unit has joined the party, so the first unit has index 1, not
    // 0.
    unit->SetValue("index", static_cast<int>(party->children().size()));
    // The fighter's player number must be a valid index into coopPlayers, as nothing checks it
    // here.
    describeOwner(unit, fighter, battle->coopPlayers[static_cast<std::size_t>(fighter->getPlayerNumber())]);
    describeUnit(unit, fighter->getUnitModel(), rules);
    return unit;
}

}  // namespace

// Builds the tree of an ordinary party. Alone, the lists of players and fighters are made here. In
// a room they must already be filled when this is called, for they are used as they stand.
BattleMediator::BattleModel* BattleMediator::createPartyModel(BattleInformationModel* battle) {
    if (battle->getPlayMode() == PlayMode::Solo) gatherSoloParty(battle);
    const PartyRules rules = rulesOf(battle);
    Battle::Model* party = makePart("PartyModel");
    long long health = 0;
    for (CoopUnitModel* fighter : battle->coopUnits) {
        UnitModel* source = fighter->getUnitModel();
        Battle::Model* unit = addFighterModel(party, battle, fighter, rules);
        // The inner call runs first: it adds the abilities, and its result is where the potentials
        // start to count.
        addPotentials(unit, source, rules, addAbilities(unit, source->getValidAbilities(), rules));
        for (Battle::SkillModelBase* skill : UnitWriter::makeSkills(*unit, *source)) unit->AddChild(skill);
        if (CrashSkillModel* skill = source->getCrashSkill())
            unit->AddChild(UnitWriter::makeCrashSkill(*skill));
        health += source->getHpTotal();
    }
    // The party shares one pool of health and starts with it full: units of 3000, 4500 and 2500
    // give 10000 in both fields.
    party->SetValue("max_hp", health);
    party->SetValue("hp", health);
    return party;
}

// They have no leader, no helper and no potentials.
BattleMediator::BattleModel* BattleMediator::createTotalWarPartyModel(BattleInformationModel* battle,
                                                                      int teamIndex) {
    // Clearing matters twice here: the single member must be number 0, and the fighters must line
    // up with the local list below.
    battle->coopPlayers.clear();
    battle->coopUnits.clear();
    const PlayerModel* player = My::player();
    addMember(battle, player)->setBugmaxCount(player->getBugmaxUnitsCount());
    std::vector<UnionFighter> fighters;
    TotalWarCorpsListModel* corps = My::TotalWarCorpsList();
    const TotalWarCorpsModel* chosen = corps->getCorpsFromIndex(corps->currentCorpsIndex);
    // A missing corps or team gives an empty list, so the result is a party without units and with
    // no health, not null.
    const TotalWarTeamModel* team = chosen ? chosen->getTeamsFromIndex(teamIndex) : nullptr;
    for (TotalWarUnionUnitModel* source : team ? team->getUnionUnits() : Vector<TotalWarUnionUnitModel*>()) {
        UnionFighter fighter(*source);
        // Skipped before either list grows, so fighters[i] and battle->coopUnits[i] always belong
        // together. The second loop relies on that.
        if (!fighter.unit) continue;
        addFighter(battle, player, 0, fighter.unit);
        fighters.push_back(std::move(fighter));
    }

    PartyRules rules = rulesOf(battle);
    // rulesOf has just made the first fighter the leader, so this must follow it.
    rules.leader = rules.helper = nullptr;
    const auto* war = dynamic_cast<TotalWarAreaModel*>(battle->getArea());
    Battle::Model* party = makePart("PartyModel");
    long long health = 0;
    for (std::size_t i = 0; i < fighters.size(); ++i) {
        const UnionFighter& fighter = fighters[i];
        Battle::Model* unit = addFighterModel(party, battle, battle->coopUnits[i], rules);
        // Must come after addFighterModel, whose describeUnit has written the main unit's own
        // potential values, and sets them back to zero.
        for (const char* name :
             {"attack_plus", "attack_plus_count", "defense_plus", "defense_plus_count", "heal_plus",
              "heal_plus_count", "max_hp_buff_by_potential", "attack_buff_by_potential",
              "defense_buff_by_potential", "heal_buff_by_potential", "potential_points", "potential_bug"})
            unit->SetValue(name, 0);
        if (war) unit->SetValue("buff_offvalue_attack_command", war->m_limitSkill);
        // The returned count is not needed, as no potentials or leader skill follow.
        addAbilities(unit, fighter.abilities, rules);
        // The choices and stages come from the unit that gave the skill, if one did, and otherwise
        // from the main unit.
        const auto skills =
            UnitWriter::makeSkills(*unit, fighter.unit->getSkill(), fighter.choices, fighter.stages);
        for (Battle::SkillModelBase* skill : skills) unit->AddChild(skill);
        // Only the first model gets the name, and there may be none at all.
        if (!skills.empty()) skills.front()->SetValue("skill_name", fighter.skillName);
        if (CrashSkillModel* skill = fighter.unit->getCrashSkill()) {
            Battle::SkillModelBase* model = UnitWriter::makeCrashSkill(*skill);
            model->SetValue("skill_name", fighter.crashSkillName);
            unit->AddChild(model);
        }
        health += fighter.unit->getHp() + fighter.unit->getHpPlusValue();
    }
    party->SetValue("max_hp", health);
    party->SetValue("hp", health);
    return party;
}
