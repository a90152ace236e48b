/*
 * Turns target words such as "enemy_one" or "not/unit_red" into the nodes a skill acts on.
 * findSkillTargets splits the text at slashes: a single word goes straight to Field, several are
 * combined as sets by findSkillTargetsWithLogic. Field looks up each side at most once per choice
 * and tries the meanings of a word in a fixed order. Random choices advance generators fetched by
 * key, so the number and order of draws are part of the behaviour. The findTarget... methods know
 * just a few words and do without Field.
 */
#include "Classes/Battle/Common/Skill/TargetingStrategy.h"

#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/FieldNode.h"
#include "Classes/Battle/Common/Status/Hindrance/ProvocationStatusNode.h"
#include "Classes/Battle/Common/Status/StatusUtility.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Text/StringUtil.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <optional>
#include <string_view>

namespace Battle {
namespace {

using Nodes = TargetingStrategy::Nodes;
using Characters = std::vector<CharacterNode*>;

template <class List, class Test>
Characters filter(const List& candidates, Test test) {
    Characters found;
    std::copy_if(candidates.begin(), candidates.end(), std::back_inserter(found), test);
    return found;
}

template <class T>
T* drawOne(const std::vector<T*>& candidates) {
    // Nobody to choose from means no draw at all; a single candidate still uses one up.
    if (candidates.empty()) return nullptr;
    return candidates[RandomGenerator::getInstance(RandomKey::Battle)
                          ->getRandomInt(static_cast<int>(candidates.size()))];
}

std::vector<UnitNode*> partyUnits() {
    const PartyNode* party = PartyNode::ofBattle();
    return party ? party->getUnitList() : std::vector<UnitNode*>();
}

// Of a piece that outlives the answer.
std::string_view prefixOf(std::string_view piece) {
    return piece.substr(0, piece.find('_'));
}
// Without an underscore, find gives npos and npos + 1 wraps to 0, so "dragon" is its own prefix
// and suffix. Only the first underscore counts: "unit_index_2" ends in "index_2".
std::string_view suffixOf(std::string_view piece) {
    return piece.substr(piece.find('_') + 1);
}

bool isOneOf(std::string_view word, std::initializer_list<std::string_view> words) {
    return std::find(words.begin(), words.end(), word) != words.end();
}
// Words known as types even when nobody on the field has one. With a side before them they then
// choose nobody, instead of being tried as something else.
bool isTypeWord(std::string_view suffix) {
    return isOneOf(suffix, {"attack", "balance", "technical", "heal", "hp", "coin", "evolution", "exp",
                            "limitbreak", "skilllevel"});
}
bool isTribeWord(std::string_view suffix) {
    return isOneOf(suffix, {"animal", "dragon", "god", "human", "machine", "none", "unknown"});
}
bool isLogicWord(std::string_view piece) {
    return isOneOf(piece, {"and", "or", "not"});
}
bool isOfTribe(const CharacterNode* character, std::string_view tribe) {
    return character->getTribeMainId() == tribe || character->getTribeSubId() == tribe;
}

// Whether a character of the side that the piece begins with answers to its end.
template <class Test>
bool answersTo(const std::string& piece, const Characters& candidates, Test test) {
    const std::string_view suffix = suffixOf(piece);
    const bool anySide = piece.find('_') == std::string::npos;
    const bool enemies = prefixOf(piece) == "enemy";
    return std::any_of(candidates.begin(), candidates.end(), [&](CharacterNode* character) {
        // A piece without an underscore accepts both sides. Otherwise "enemy" wants enemies and
        // each other prefix wants characters that aren't enemies.
        return (anySide || enemies == (quickCast<EnemyNode>(character) != nullptr)) &&
               test(character, suffix);
    });
}

// Who is there to be chosen, at the moment of the choice. Only what the words ask for is looked up.
class Field {
public:
    Field(NodeBase* performer, bool considerProvocation)
        : performer(performer), considerProvocation(considerProvocation) {}

    const Characters& units() const {
        return lookUp(unitList, [] { return partyUnits(); });
    }
    const Characters& enemies() const {  // of the floor, dead ones too
        return lookUp(enemyList, [] { return currentEnemies(); });
    }
    const Characters& alive() const {
        return lookUp(aliveList, [this] {
            // The cast holds because enemies() is filled from currentEnemies alone.
            return filter(enemies(),
                          [](CharacterNode* one) { return static_cast<EnemyNode*>(one)->isAlive(); });
        });
    }

    // The field and the performer are answered here because they are nodes that needn't be
    // characters, which select can't return.
    Nodes find(const std::string& piece) const {
        if (piece == "field") return node(battleField());
        if (piece == "myself") return node(performer);
        const Characters characters = select(piece);
        return {characters.begin(), characters.end()};
    }

    Characters select(const std::string& piece) const {
        const std::string_view side = prefixOf(piece), word = suffixOf(piece);
        if (word.empty()) return {};  // a missing word isn't a missing tribe
        const bool hasSide = piece.find('_') != std::string::npos;
        const bool ofUnits = hasSide && side == "unit", ofEnemies = hasSide && side == "enemy";
        if (ofUnits || ofEnemies) {
            // "unit_all" takes the whole party list, while "enemy_all" leaves out the dead.
            if (word == "all") return ofUnits ? units() : alive();
            if (word == "one") return one(ofUnits ? unitOne() : enemyOne());
            if (isOneOf(word, {"red", "blue", "green", "yellow"})) {
                const int color = TargetingStrategy::toColor(std::string(word));
                return filter(ofUnits ? units() : alive(), [=](CharacterNode* one) {
                    return static_cast<int>(one->getAttribute()) == color;
                });
            }
        }
        // Enemies that are down still make a word known, though they aren't chosen.
        auto isType = [&](CharacterNode* one) { return one->getType() == word; };
        auto isTribe = [&](CharacterNode* one) { return isOfTribe(one, word); };
        const bool maybeEnemies = ofEnemies || !hasSide, maybeUnits = !ofEnemies;
        // From here the order decides: type before tribe, and enemies before units within each. A
        // bare "dragon" therefore picks from one side only. If a dead enemy has that type, the
        // search stops here and returns the living enemies of the type, perhaps none, without
        // looking at the units.
        if ((ofEnemies && isTypeWord(word)) ||
            (maybeEnemies && TargetingStrategy::hasTargetType(piece, enemies())))
            return filter(alive(), isType);
        if ((ofUnits && isTypeWord(word)) || (maybeUnits && TargetingStrategy::hasTargetType(piece, units())))
            return filter(units(), isType);
        if ((ofEnemies && isTribeWord(word)) ||
            (maybeEnemies && TargetingStrategy::hasTargetTribe(piece, enemies())))
            return filter(alive(), isTribe);
        if ((ofUnits && isTribeWord(word)) ||
            (maybeUnits && TargetingStrategy::hasTargetTribe(piece, units())))
            return filter(units(), isTribe);
        if (piece == "unit_left") return one(neighbor(-1));
        if (piece == "unit_right") return one(neighbor(1));
        if (piece == "unit_both") {
            Characters both = one(neighbor(-1));
            if (CharacterNode* right = neighbor(1)) both.push_back(right);
            return both;
        }
        const std::vector<std::string> parts = Quorvane::StringUtil::split(piece, "_");
        // Has to come before the test for three parts, since "unit_cost_10" has three as well and
        // would be taken for a special target.
        if (piece.find("unit_cost") != std::string::npos) return byCost(piece, parts);
        if (parts.size() == 3 && (ofUnits || ofEnemies)) {
            // Enemies are passed with the dead among them, so an id or a place can name one that
            // is down.
            return TargetingStrategy::getSpecialTargets(parts[1], parts[2], ofUnits ? units() : enemies());
        }
        return {};
    }

private:
    template <class Find>
    static const Characters& lookUp(std::optional<Characters>& list, Find find) {
        // Filled at the first question and never again, so the references handed out stay valid as
        // long as the Field, and all pieces of one target see the same lists.
        if (!list) {
            const auto found = find();
            list.emplace(found.begin(), found.end());
        }
        return *list;
    }
    static Nodes node(NodeBase* chosen) { return chosen ? Nodes{chosen} : Nodes(); }
    static Characters one(CharacterNode* character) {
        return character ? Characters{character} : Characters();
    }
    CharacterNode* unitOne() const {
        return TargetingStrategy::getUnitOneTarget(partyUnits(), considerProvocation);
    }
    CharacterNode* enemyOne() const {
        // The enemy chosen by hand counts only for a unit's skill; other performers get a random
        // living enemy.
        EnemyNode* chosen = dynamic_cast<UnitNode*>(performer) ? chosenEnemy() : nullptr;
        return drawOne(chosen ? Characters{chosen} : alive());  // the draw counts even without a choice
    }
    // Whoever isn't in the party stands before its first unit.
    CharacterNode* neighbor(int step) const {
        const int count = static_cast<int>(units().size());
        if (count == 0) return nullptr;
        const auto found = std::find(units().begin(), units().end(), performer);
        const int place = found != units().end() ? static_cast<int>(found - units().begin())
                          : step < 0             ? 0
                                                 : -1;
        // Adding count keeps the sum from going negative. In a party of four, the left neighbour
        // of place 0 is (0 - 1 + 4) % 4 = 3. For an outsider, left starts from 0 and gives the
        // last unit, right starts from -1 and gives the first.
        return units()[static_cast<std::size_t>((place + step + count) % count)];
    }
    Characters byCost(const std::string& piece, const std::vector<std::string>& parts) const {
        if (parts.size() < 3) return {};
        // The number must be the third part: "unit_cost_10_under" takes costs up to and including
        // 10, "unit_cost_10_over" from 10 up, and "unit_cost_10" exactly 10.
        const int bound = std::atoi(parts[2].c_str());
        const bool under = piece.find("under") != std::string::npos;
        const bool over = !under && piece.find("over") != std::string::npos;
        return filter(units(), [=](CharacterNode* unit) {
            const int cost = static_cast<UnitNode*>(unit)->getCost();
            return under ? cost <= bound : over ? cost >= bound : cost == bound;
        });
    }

    NodeBase* performer;
    bool considerProvocation;
    mutable std::optional<Characters> unitList, enemyList, aliveList;
};

int indexOf(const NodeBase* node) {
    auto* character = quickCast<const CharacterNode>(node);
    return character ? character->getIndex() : std::numeric_limits<int>::max();  // the field comes last
}

// In the order of their places, nobody twice.
Nodes unite(Nodes found, const Nodes& more) {
    found.insert(found.end(), more.begin(), more.end());
    // The sort is stable, so among equal places those already found stay ahead of the added ones.
    std::stable_sort(found.begin(), found.end(),
                     [](const NodeBase* a, const NodeBase* b) { return indexOf(a) < indexOf(b); });
    Nodes once;
    for (NodeBase* node : found) {
        if (std::find(once.begin(), once.end(), node) == once.end()) once.push_back(node);
    }
    return once;
}

// Those of `candidates` that are, or aren't, in `others`.
template <class List>
Nodes keep(const List& candidates, const Nodes& others, bool contained) {
    Nodes found;
    std::copy_if(candidates.begin(), candidates.end(), std::back_inserter(found), [&](const NodeBase* node) {
        return (std::find(others.begin(), others.end(), node) != others.end()) == contained;
    });
    return found;
}

}  // namespace

Nodes TargetingStrategy::findSkillTargets(NodeBase* performer, const std::string& target,
                                          bool considerProvocation, bool addDefeatedWhenEmpty,
                                          bool alwaysAddDefeated) {
    Nodes found;
    // A lone logic word takes the other branch too, with no pieces. A bare "not" then excludes
    // nobody and gives the whole party.
    if (target.find('/') == std::string::npos && !isLogicWord(target)) {
        found = Field(performer, considerProvocation).find(target);
    } else {
        std::string logic = "or";
        std::vector<std::string> pieces;
        for (const std::string& piece : Quorvane::StringUtil::split(target, "/")) {
            // The logic word may stand anywhere between the slashes, and the last one holds for
            // all pieces. Without one, the pieces are united.
            if (isLogicWord(piece)) {
                logic = piece;
            } else {
                pieces.push_back(piece);
            }
        }
        found = findSkillTargetsWithLogic(performer, pieces, logic, considerProvocation);
    }
    // alwaysAddDefeated has an effect only together with addDefeatedWhenEmpty, and neither has one
    // unless a unit performs. Defeated enemies are put at the end, after the living targets.
    if (addDefeatedWhenEmpty && (found.empty() || alwaysAddDefeated) && dynamic_cast<UnitNode*>(performer)) {
        std::vector<EnemyNode*> defeated;
        for (EnemyNode* enemy : currentEnemies()) {
            if (!enemy->isAlive() && !enemy->isSoulEnemyLayer()) defeated.push_back(enemy);
        }
        for (EnemyNode* enemy : StatusUtility::selectTargetFromString(target, defeated))
            found.push_back(enemy);
    }
    return found;
}

// Joins the pieces from left to right. "or" and "not" gather a union, "and" keeps what each
// further piece shares with the result so far, and "not" finally takes the union away from one
// whole side. For "not/unit_red/unit_blue", red and blue units are united and the rest of the
// party is returned.
Nodes TargetingStrategy::findSkillTargetsWithLogic(NodeBase* performer,
                                                   const std::vector<std::string>& pieces,
                                                   const std::string& logic, bool considerProvocation) {
    const Field field(performer, considerProvocation);
    bool amongUnits = true;  // whose complement "not" asks for: the last word says it
    Nodes found;
    for (std::size_t i = 0; i < pieces.size(); ++i) {
        Nodes selected = field.find(pieces[i]);
        // A piece without a side, such as "dragon", sets this to false, so its complement is
        // sought among living enemies. "myself" stands for the performer's own side.
        amongUnits = pieces[i] == "myself" ? dynamic_cast<UnitNode*>(performer) != nullptr
                                           : prefixOf(pieces[i]) == "unit";
        if (i == 0) {
            found = std::move(selected);
        } else {
            // The order of "and" is that of the newer selection; a union is sorted by place.
            found = logic == "and" ? keep(selected, found, true) : unite(std::move(found), selected);
        }
    }
    return logic == "not" ? keep(amongUnits ? field.units() : field.alive(), found, false) : found;
}

std::vector<UnitNode*> TargetingStrategy::findTargetUnitNodes(const std::string& target,
                                                              bool considerProvocation) {
    std::vector<UnitNode*> units = partyUnits();
    if (target == "unit_all") return units;
    UnitNode* unit = target == "unit_one" ? getUnitOneTarget(units, considerProvocation) : nullptr;
    // An empty party gives a null unit, which becomes an empty list here. So do words other than
    // the two above.
    return unit ? std::vector<UnitNode*>{unit} : std::vector<UnitNode*>();
}

std::vector<EnemyNode*> TargetingStrategy::findTargetEnemyNodes(const std::string& target, bool) {
    const std::vector<EnemyNode*> enemies = currentEnemies();
    if (target == "enemy_all") return StatusUtility::selectTargetFromString(target, enemies);
    if (target != "enemy_one") return {};
    // The chosen enemy goes before any other rule, and defeated ones are offered only once nobody
    // is alive.
    if (EnemyNode* chosen = chosenEnemy()) return {chosen};
    std::vector<EnemyNode*> alive, defeated;
    for (EnemyNode* enemy : enemies) {
        if (enemy->isAlive()) {
            alive.push_back(enemy);
        } else if (!enemy->isSoulEnemyLayer()) {
            defeated.push_back(enemy);
        }
    }
    return StatusUtility::selectTargetFromString(target, alive.empty() ? defeated : alive);
}

UnitNode* TargetingStrategy::getUnitOneTarget(const std::vector<UnitNode*>& units, bool considerProvocation) {
    std::vector<UnitNode*> provoking;
    for (UnitNode* unit : units) {
        const auto statuses = considerProvocation ? activeStatuses<ProvocationStatusNode>(unit)
                                                  : std::vector<ProvocationStatusNode*>();
        if (statuses.empty()) continue;
        // Each unit with an active provocation draws once, in party order, from the Board
        // generator. With a rate of 30, draws 0 to 29 succeed. Only the first status counts, and
        // without considerProvocation no such draw is made.
        const int draw = RandomGenerator::getInstance(RandomKey::Board)->getRandomInt(100);
        if (draw < static_cast<int>(statuses.front()->getRate())) provoking.push_back(unit);
    }
    // If several provocations succeed, one of them is drawn; if none does, the whole party is in
    // the draw again. This one uses the Battle generator.
    return drawOne(provoking.empty() ? units : provoking);
}

std::vector<CharacterNode*> TargetingStrategy::getSpecialTargets(
    const std::string& key, const std::string& value, const std::vector<CharacterNode*>& candidates) {
    const int number = std::atoi(value.c_str()), count = static_cast<int>(candidates.size());
    // A place beyond the list or below zero means the last: among three candidates, 5 and -1 both
    // become 3. Ids are compared with the number as written.
    const int place = number > count || number < 0 ? count : number;
    return filter(candidates, [&](CharacterNode* one) {
        if (key == "baseid") return one->getBaseUnitId() == number;
        if (key == "id") return one->getUnitId() == number;
        if (key == "index") return one->getIndex() == place;
        auto* unit = dynamic_cast<UnitNode*>(one);
        // Enemies never match "viewindex", and an unknown key matches nobody.
        return key == "viewindex" && unit && unit->viewIndex == place;
    });
}

bool TargetingStrategy::hasTargetType(const std::string& piece,
                                      const std::vector<CharacterNode*>& candidates) {
    // The list may mix both sides, since answersTo sorts out the one the piece names.
    return answersTo(piece, candidates,
                     [](CharacterNode* one, std::string_view word) { return one->getType() == word; });
}

bool TargetingStrategy::hasTargetTribe(const std::string& piece,
                                       const std::vector<CharacterNode*>& candidates) {
    return answersTo(piece, candidates, isOfTribe);
}

int TargetingStrategy::toColor(const std::string& text) {
    static constexpr std::pair<const char*, int> kColors[] = {
        {"red", 1}, {"blue", 3}, {"green", 2}, {"yellow", 4}};
    for (auto [word, color] : kColors) {
        // The word may stand anywhere in the text, so "enemy_green" gives 2 just as "green" does.
        // select compares the result with getAttribute, so these numbers must agree with the
        // attribute's values. A text without a colour gives 0.
        if (text.find(word) != std::string::npos) return color;
    }
    return 0;
}

}  // namespace Battle
