// How an enemy decides what it does.
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Status/Hindrance/HackingStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/HungupStatusNode.h"
#include "Classes/Battle/Common/Status/Hindrance/SleepStatusNode.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/framework/Battle/DefaultManager.h"
#include "libs/framework/Battle/Message.h"

#include <cstdlib>

namespace Battle {
namespace {

using Skill = EnemySkillNodeBase;
using SkillList = EnemyNode::SkillList;

// The sort is stable, so skills of equal priority keep the order of the form's children, and "the
// first" in the functions below is well defined. The list comes in by value, which leaves the
// caller's order alone.
SkillList byPriority(SkillList skills) {
    std::stable_sort(skills.begin(), skills.end(),
                     [](Skill* a, Skill* b) { return a->getInvokePriority() > b->getInvokePriority(); });
    return skills;
}

enum class Match { None, UnitId, BaseUnitId };
// A match by unit id ends the search at once, while one by base unit id is only remembered, since
// a later unit may still match exactly. With id 10 and units 11 (base 10) and 10 (base 10), the
// first gives BaseUnitId and the second turns the answer into UnitId. Without a party the answer
// is None.
Match matchWithParty(int id) {
    Match match = Match::None;
    const PartyNode* party = PartyNode::ofBattle();
    for (UnitNode* unit : party ? party->getUnitList() : std::vector<UnitNode*>()) {
        if (unit->getUnitId() == id) return Match::UnitId;
        if (unit->getBaseUnitId() == id) match = Match::BaseUnitId;
    }
    return match;
}

// Of skills in the order of their priorities: the first that is meant for any party, or the first that is
// aimed at one of its units, if that one stands strictly higher.
Skill* pickTarget(const SkillList& sorted, int (Skill::*targetId)() const, int lastPlainId) {
    // The list must be sorted already, because each role keeps the first skill that fits it.
    Skill *plain = nullptr, *aimed = nullptr, *aimedAtBase = nullptr;
    auto keepFirst = [](Skill*& role, Skill* skill) {
        if (!role) role = skill;
    };
    for (Skill* skill : sorted) {
        const int id = (skill->*targetId)();
        // Ids up to lastPlainId name no unit. The callers pass 0, so both -1 and 0 count as plain.
        // A skill aimed at a unit that the party lacks fills no role and drops out.
        if (id <= lastPlainId) {
            keepFirst(plain, skill);
        } else if (Match match = matchWithParty(id); match != Match::None) {
            keepFirst(match == Match::UnitId ? aimed : aimedAtBase, skill);
        }
    }
    // An exact match beats one by base unit id whatever their priorities are: exact at 3 is taken
    // before base at 8. The base match only fills in when there is no exact one.
    if (!aimed) aimed = aimedAtBase;
    // With just one of the two roles filled, that skill wins without a comparison; with neither,
    // the result is null. On equal priorities, say 5 and 5, the plain skill wins.
    if (!aimed || !plain) return aimed ? aimed : plain;
    return aimed->getInvokePriority() > plain->getInvokePriority() ? aimed : plain;
}

// Previews leave the battle's chance alone.
int draw(int range, bool preview) {
    // The range must be above 0, as it is a divisor here; the callers pass 100 or more.
    return preview ? std::rand() % range
                   : RandomGenerator::getInstance(RandomKey::Battle)->getRandomInt(range);
}

// Fractions are cut at every step.
int addRate(int sum, const Skill* skill) {
    // Two rates of 33.5 add up to 66, not 67: 0 + 33.5 is cut to 33, and 33 + 33.5 to 66.
    return static_cast<int>(static_cast<float>(sum) + skill->getInvokeRate());
}

// One draw for all; rates that add up to less than 100 leave room for none.
Skill* drawWeighted(const SkillList& skills, bool preview) {
    int total = 0;
    for (Skill* skill : skills) total = addRate(total, skill);
    // Rates of 30 and 20 are drawn from a range of 100, so a draw of 50 or more picks nobody.
    // Rates of 80 and 120 are drawn from 200, which turns them into shares of the whole.
    const int drawn = draw(std::max(total, 100), preview);
    int sum = 0;
    for (Skill* skill : skills) {
        // Each skill owns the stretch that starts at the sum of the rates before it. With 30 and
        // 20, draws of 0 to 29 take the first skill and 30 to 49 the second.
        if (drawn >= sum && static_cast<float>(drawn) < static_cast<float>(sum) + skill->getInvokeRate())
            return skill;
        // This has to be cut in the same way as the total above, or the stretches would no longer
        // fit the range drawn from.
        sum = addRate(sum, skill);
    }
    return nullptr;
}

// Each skill gets a draw of its own and the first hit ends the walk, so skills further back only
// get a chance when those before them have failed. The number of draws taken from the generator
// depends on where the hit falls.
Skill* drawIndependently(const SkillList& skills, bool preview) {
    for (Skill* skill : skills) {
        if (static_cast<float>(draw(100, preview)) <= skill->getInvokeRate()) return skill;
    }
    return nullptr;
}

// The kind of panel that a skill waits for
struct PanelTest {
    // The freeze condition is only recorded here. matches() doesn't look at it, so whoever uses
    // the test must apply onlyFrozen separately.
    explicit PanelTest(const Skill* skill)
        : color(skill->getInvokePanelAttribute()),
          type(skill->getInvokePanelType()),
          onlyFrozen(skill->getInvokePanelStatus() == "freeze") {}
    // None in the skill's colour or type stands for "no matter which", so a test with None in both
    // accepts every panel.
    bool matches(BlockAttribute otherColor, BlockType otherType) const {
        return (color == BlockAttribute::None || color == otherColor) &&
               (type == BlockType::None || type == otherType);
    }
    BlockAttribute color;
    BlockType type;
    bool onlyFrozen;
};

// Without a board or its block manager the list is empty, and the checks that count panels then
// work with zero.
std::vector<Block*> panelsOnBoard() {
    PuzzleLayer* board = PuzzleLayer::getCurrent();
    if (!board || !board->getBlockManager()) return {};
    return board->getBlockManager()->getBlocks([](Block*) { return true; });
}

// Special skills answer the first turn or a neighbour's death and have their own ways of being
// chosen. Only -1 means that an id is not set; 0 already makes a skill special, as it stands for
// any target.
bool isUsedUpOrSpecial(const Skill* skill) {
    return skill->isUsedUp() || skill->getInvokeFirstTargetId() != -1 ||
           skill->getInvokeNeighborDeadId() != -1;
}

}  // namespace

// Only the current form's skills take part in a choice, in the order of its children. An enemy
// without a current form has none.
SkillList EnemyNode::formSkills() const {
    const EnemyStateDataNode* form = getCurrentStateData();
    return form ? form->GetChildren<EnemySkillNodeBase>() : SkillList();
}

void EnemyNode::decide(EnemySkillNodeBase* skill, int messageType, EnemyActionState state) {
    // The skill is stored before the message is posted, so that a receiver that goes from
    // SkillUser to this enemy finds the new decision and not the last one.
    decidedSkill = skill;
    auto* message = new Message(messageType);
    message->SetValue(MessageParameter::SkillUser, this);
    GetManager()->PostMessage(message);
    setActionState(state);
}

// --- Triggers

bool EnemyNode::checkInvokeSkillHpRate(EnemySkillNodeBase* skill) {
    // A bound of -1 is open, and both bounds are inclusive. With 2000 points at most, a lower rate
    // of 20 and an upper rate of 50, the skill is allowed from 400 to 1000 points.
    const int lower = skill->getInvokeLowerHpRate(), upper = skill->getInvokeUpperHpRate();
    const auto points = static_cast<double>(getHp()), most = static_cast<double>(getMaxHp());
    const bool isHighEnough = points >= most * (lower * 0.01), isLowEnough = points <= most * (upper * 0.01);
    if (upper == -1 && lower >= 0) return isHighEnough;
    if (lower == -1 && upper >= 0) return isLowEnough;
    // Here either both bounds are set and both must hold, or no usable bound is left and the skill
    // passes.
    return upper < 0 || lower < 0 || (isHighEnough && isLowEnough);
}

// A skill without this trigger passes. One that has it needs the statistic to exist and to show at
// least one skill in this turn.
bool EnemyNode::checkInvokeUnitSkillTrigger(EnemySkillNodeBase* skill) const {
    const StatisticNode* statistic = StatisticNode::getInstance();
    return !skill->isInvokeUnitSkillTrigger() || (statistic && statistic->getSkillInTurn() > 0);
}

bool EnemyNode::checkInvokePanelBreakCount(EnemySkillNodeBase* skill) const {
    const PanelTest test(skill);
    // For a freeze skill the list itself makes the selection, so the panels need no further check
    // for ice, unlike those still on the board.
    const auto& panels = test.onlyFrozen ? frozenCracks : breakBlocks;
    return std::count_if(panels.begin(), panels.end(), [&](const MinimumBlockInfo& panel) {
               return test.matches(panel.attribute, panel.type);
           }) >= skill->getInvokePanelCount();
}

bool EnemyNode::checkInvokePanelRemainCount(EnemySkillNodeBase* skill) const {
    const PanelTest test(skill);
    const auto panels = panelsOnBoard();
    // Frozen panels are told apart one by one here, since the board mixes them with the rest. With
    // no board the count is 0, which only satisfies a skill that asks for 0 or fewer.
    return std::count_if(panels.begin(), panels.end(), [&](Block* panel) {
               return test.matches(panel->getBlockAttribute(), panel->getBlockType()) &&
                      (!test.onlyFrozen || panel->isFrozenStatus());
           }) >= skill->getInvokePanelCount();
}

bool EnemyNode::checkInvokeLockPanelCount(EnemySkillNodeBase* skill) const {
    const int lower = skill->getInvokeLowerLockPanelCount(), upper = skill->getInvokeUpperLockPanelCount();
    const auto panels = panelsOnBoard();
    // One durable panel whose value lies within the bounds is enough; the bounds apply to its
    // value and not to the number of panels. A negative upper bound is open: with 3 and -1, a
    // value of 3 or 7 passes and 2 fails.
    return std::any_of(panels.begin(), panels.end(), [=](Block* panel) {
        if (panel->getBlockType() != BlockType::Durable) return false;
        const int value = static_cast<int>(panel->data.getBlockValue());
        return lower <= value && (upper < 0 || value <= upper);
    });
}

// The health and unit skill checks pass by themselves when a skill doesn't ask for them. The panel
// checks don't, so each is guarded by its own flag. canInvokeSkill is asked last, and only when
// everything else holds.
bool EnemyNode::canBeCandidate(EnemySkillNodeBase* skill) {
    return !isUsedUpOrSpecial(skill) && checkInvokeSkillHpRate(skill) && checkInvokeUnitSkillTrigger(skill) &&
           (!skill->isInvokePanelBreakCount() || checkInvokePanelBreakCount(skill)) &&
           (!skill->isInvokePanelRemainCount() || checkInvokePanelRemainCount(skill)) &&
           (!skill->isInvokeLockPanelTrigger() || checkInvokeLockPanelCount(skill)) &&
           skill->canInvokeSkill(this);
}

// --- Choosing

SkillList EnemyNode::excludeUnusableAntiSkill(SkillList candidates) const {
    candidates = byPriority(std::move(candidates));
    // At most one skill with a positive target id survives. If a plain skill is picked instead,
    // every aimed one goes, while plain skills stay in either case. The result is left sorted by
    // priority.
    Skill* chosen = pickTarget(candidates, &Skill::getInvokeAntiTargetId, 0);
    candidates.erase(
        std::remove_if(candidates.begin(), candidates.end(),
                       [=](Skill* skill) { return skill->getInvokeAntiTargetId() > 0 && skill != chosen; }),
        candidates.end());
    return candidates;
}

// Sorting puts equal priorities side by side, so comparing with the last list is enough: 5, 5, 2,
// -1 become three lists. A new list gets its first skill at once, which keeps front() valid. The
// sort is needed because not every caller passes a sorted list.
std::vector<SkillList> EnemyNode::getSkillPriorityLists(SkillList candidates) const {
    std::vector<SkillList> lists;
    for (Skill* skill : byPriority(std::move(candidates))) {
        if (lists.empty() || lists.back().front()->getInvokePriority() != skill->getInvokePriority())
            lists.emplace_back();
        lists.back().push_back(skill);
    }
    return lists;
}

EnemySkillNodeBase* EnemyNode::selectInvokeSkill(const SkillList& candidates, bool preview) {
    if (candidates.empty()) return nullptr;
    // A lower priority only gets its draw when the higher one chose nobody, which can happen when
    // its rates add up to less than 100.
    for (const SkillList& skills : getSkillPriorityLists(candidates)) {
        // Priority -1 marks skills that are drawn one by one. They come after all skills of
        // priority 0 and above.
        const bool isIndependent = skills.front()->getInvokePriority() == -1;
        Skill* chosen = isIndependent ? drawIndependently(skills, preview) : drawWeighted(skills, preview);
        if (chosen) return chosen;
    }
    return nullptr;
}

EnemySkillNodeBase* EnemyNode::selectInvokeSkill(bool preview) {
    previewsSkill = preview;
    SkillList candidates;
    for (Skill* skill : formSkills()) {
        // Skills with an interval of turns are left out here; selectEveryTurnCountSkill handles
        // them.
        if (skill->getInvokeEveryTimeCount() < 1 && canBeCandidate(skill)) candidates.push_back(skill);
    }
    return selectInvokeSkill(excludeUnusableAntiSkill(std::move(candidates)), preview);
}

EnemySkillNodeBase* EnemyNode::selectEveryTurnCountSkill(int turnOffset, bool preview) {
    previewsSkill = preview;
    // The offset lets a caller ask about a later action without changing the count of acted turns.
    const int turn = getActedTurn() + turnOffset;
    SkillList candidates;
    for (Skill* skill : formSkills()) {
        const int count = skill->getInvokeEveryTimeCount();
        // A count of 3 fits turns 3, 6 and 9. Testing the count first keeps the remainder from
        // dividing by 0, and turn 0 is shut out because it would fit every count.
        if (count >= 1 && turn >= 1 && turn % count == 0 && canBeCandidate(skill))
            candidates.push_back(skill);
    }
    return selectInvokeSkill(excludeUnusableAntiSkill(std::move(candidates)), preview);
}

// Collects every skill that may come instead of drawing one, so no chance is used. The panel and
// unit skill triggers are not consulted, and health only on request.
SkillList EnemyNode::selectNoticeTriggerSkill(bool checkHpRate) {
    previewsSkill = true;
    SkillList noticed;
    for (Skill* skill : formSkills()) {
        if (isUsedUpOrSpecial(skill) || (checkHpRate && !checkInvokeSkillHpRate(skill))) continue;
        if (skill->canInvokeSkill(this)) noticed.push_back(skill);
    }
    return excludeUnusableAntiSkill(std::move(noticed));
}

bool EnemyNode::hasEveryTurnCountSkill() const {
    const SkillList skills = formSkills();
    return std::any_of(skills.begin(), skills.end(),
                       [](Skill* skill) { return skill->getInvokeEveryTimeCount() > 0; });
}

// --- Deciding

void EnemyNode::decideInvokeSkill() {
    // Cleared first, so that an enemy that is dead, blocked or without luck in the draw doesn't
    // keep its last skill. In those cases no message is posted and the action state stays as it
    // was.
    decidedSkill = nullptr;
    Skill* skill = isAlive() && canUseSkill() ? selectInvokeSkill(false) : nullptr;
    if (skill) decide(skill, MessageType::EnemyInvokeSkill, SkillDecided);
}

// False tells the caller to go on with decideInvokeSkill. An early return leaves decidedSkill
// untouched, and that following call clears it.
bool EnemyNode::decideEveryTurnCountSkill() {
    if (!isAlive() || !canUseSkill()) return false;
    decidedSkill = selectEveryTurnCountSkill(0, false);
    if (decidedSkill) decide(decidedSkill, MessageType::EnemyInvokeSkill, SkillDecided);
    return decidedSkill;
}

// A form's first turn comes once, whether a skill was used in it or not.
void EnemyNode::spendFirstTime(EnemySkillNodeBase* chosen) {
    for (Skill* skill : formSkills()) {
        // First-turn skills that were passed over lose one of their limited uses, down to 0 at
        // least; the chosen one is not charged here. With no skill chosen, all of them pay. The
        // flag must still be set when this is tested, so it is cleared afterwards.
        if (skill != chosen && skill->isInvokeFirstTime() && skill->isInvokeTimesLimited()) {
            skill->GetModel()->SetValue("invoke_times", std::max(skill->getInvokeTimes() - 1, 0));
        }
        skill->GetModel()->SetValue("invoke_first_time", 0);
    }
}

// Asking has a lasting effect: the form's first turn is spent even when the answer is false, so a
// second call finds no first-turn skill. Ask once per form.
bool EnemyNode::canInvokeFirstSkill() {
    previewsSkill = false;
    SkillList skills = byPriority(formSkills());
    skills.erase(std::remove_if(skills.begin(), skills.end(),
                                [this](Skill* skill) {
                                    return !skill->isInvokeFirstTime() || !skill->canInvokeSkill(this);
                                }),
                 skills.end());
    decidedSkill = pickTarget(skills, &Skill::getInvokeFirstTargetId, 0);
    spendFirstTime(decidedSkill);
    return decidedSkill;
}

// Changes nothing and can be asked repeatedly, unlike canInvokeFirstSkill. At gauge index 0 the
// answer is no, whatever the skills are.
bool EnemyNode::isInvokeChangeFormSkill() const {
    if (getCurrentGaugeIndex() == 0) return false;
    const SkillList skills = formSkills();
    return std::any_of(skills.begin(), skills.end(), [](Skill* skill) {
        const int id = skill->getInvokeFirstTargetId();
        return skill->isInvokeFirstTime() && (id <= 0 || matchWithParty(id) != Match::None);
    });
}

void EnemyNode::decideInvokeChangeFormSkill() {
    SkillList skills = byPriority(formSkills());
    skills.erase(std::remove_if(skills.begin(), skills.end(),
                                [](Skill* skill) { return !skill->isInvokeFirstTime(); }),
                 skills.end());
    Skill* chosen = pickTarget(skills, &Skill::getInvokeFirstTargetId, 0);
    // With nothing to use, the enemy goes straight to waiting; no message is posted and the first
    // turn is not spent.
    if (!chosen) return setWaitState();
    spendFirstTime(chosen);
    decide(chosen, MessageType::EnemyInvokeChangeForm, ChangeFormSkillDecided);
}

// The answer says whether there were candidates, not whether the draw chose one: decidedSkill can
// be null after true. On an early false it has already been cleared.
bool EnemyNode::canInvokeNeighborDeadSkill(int deadUnitId) {
    previewsSkill = false;
    decidedSkill = nullptr;
    if (isCurrentStateHpEmpty() || justChangedForm || hasActiveStatus<HungupStatusNode>(this) ||
        hasActiveStatus<SleepStatusNode>(this) || hasActiveStatus<HackingStatusNode>(this)) {
        return false;
    }
    SkillList candidates;
    for (Skill* skill : formSkills()) {
        const int id = skill->getInvokeNeighborDeadId();
        // An id of 0 answers any neighbour's death, other ids only that of the unit they name.
        if ((id == 0 || id == deadUnitId) && !skill->isUsedUp() && skill->canInvokeSkill(this))
            candidates.push_back(skill);
    }
    decidedSkill = selectInvokeSkill(candidates, false);
    return !candidates.empty();
}

// No chance is involved: the skills marked for the enemy's own death go through pickTarget, and
// the best one is stored for the caller.
bool EnemyNode::canInvokeOwnDeadSkill() {
    SkillList skills = byPriority(formSkills());
    skills.erase(std::remove_if(skills.begin(), skills.end(),
                                [](Skill* skill) { return !skill->isInvokeOwnDeadTime(); }),
                 skills.end());
    decidedSkill = pickTarget(skills, &Skill::getInvokeOwnDeadTargetId, 0);
    return decidedSkill;
}

}  // namespace Battle
