// What falls through the fever board: parts of FeverPuzzleLayer.
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Status/Drop/FeverDropBlockStatusNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Fever/FeverBlockManager.h"
#include "Classes/Battle/Puzzle/Fever/FeverPuzzleLayer.h"
#include "Classes/Battle/Puzzle/Fever/FeverRandom.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"

#include <algorithm>
#include <cmath>
#include <set>

using Battle::FeverDropBlockStatusNode;
using Setting = PuzzleParamSetting;

namespace {

constexpr int kSkill = 1, kAbility = 2;
constexpr float kStartY = 600;
// Above the 500 at which panels are added, so a centre is drawn over its ring.
constexpr int kCentreZ = 700;
constexpr float kRadiansPerDegree = 0.017453293f;

}  // namespace

// Turns the rates into shares of their sum: 60, 10 and 30 become 0.6, 0.1 and 0.3. A bomb rate
// counts in the sum once it is in the map. If the sum is not positive the old shares stay.
void FeverPuzzleLayer::updateShares() {
    float total = 0;
    for (auto& [type, rate] : panelRates) total += rate;
    if (total <= 0) return;
    normalShare = panelRates[FeverBlockType::Normal] / total;
    healShare = panelRates[FeverBlockType::Heal] / total;
    skillShare = panelRates[FeverBlockType::Skill] / total;
}

bool FeverPuzzleLayer::isBombDue(float elapsed) const {
    // The time has to be passed, not just reached; nextBombIndex moves on as each timed bomb is
    // made.
    return nextBombIndex < bombTimes.size() && elapsed > bombTimes[nextBombIndex];
}

// Which numbers are drawn, and in which order, doesn't depend on what comes of them.
void FeverPuzzleLayer::generatePanels(int count, float elapsed) {
    // Looked up at every wave until statuses exist, then applied a single time.
    if (!ratesFixed && hasFeverDropStatuses()) applyFeverDropStatuses();
    const float spacing = count == 2   ? Setting::FEVER_PANEL_TO_PANEL_RANGE_TWO
                          : count == 3 ? Setting::FEVER_PANEL_TO_PANEL_RANGE_THREE
                                       : 0;
    Battle::BattleNode* battle = Battle::BattleNode::getInstance();
    const int level = battle ? battle->getFeverLevel() : 0;
    // One slot per wave, so at most one timed bomb falls in it; a second one that is due waits for
    // the next wave.
    const int bombSlot = isBombDue(elapsed) ? feverRandom(count) : 0;
    // Each place starts from where the one before really was.
    float x = getContentSize().width / 2 - static_cast<float>(count - 1) * spacing / 2 - spacing;
    for (int i = 0; i < count; ++i) {
        // Separate declarators are evaluated from left to right. As arguments of one call the
        // draws could come in any order.
        const float spreadX = feverRandom(), spreadY = feverRandom(), roll = feverRandom();
        x += spacing + Setting::FEVER_PANEL_BLURRING_FALL_WIDTH * (spreadX - 0.5f);
        const Vec2 position(x, kStartY + Setting::FEVER_PANEL_BLURRING_FALL_HEIGHT * (spreadY - 0.5f));

        FeverBlockType type = FeverBlockType::None;
        bool hasGroup = false;
        if (i == bombSlot && isBombDue(elapsed)) {
            ++nextBombIndex;
            type = FeverBlockType::Bomb;
        } else if (roll <= normalShare + healShare) {
            // Groups need the room of a two-place wave. With three places this leaves a gap, and x
            // has already moved on for the next place.
            if (count != 2) continue;
            hasGroup = true;
            type = isHealGroup(roll) ? FeverBlockType::Heal : FeverBlockType::Normal;
        } else if (roll <= normalShare + healShare + skillShare) {
            type = FeverBlockType::Skill;
        } else if (roll < normalShare + healShare + skillShare + bombShare) {
            type = FeverBlockType::Bomb;
        }
        // Each step of levels turns one more ring panel into a mini skill, and the centre follows
        // one step after the last. With a step of 5 and a ring of 6 the ring is complete at level
        // 30 and the centre changes at 35.
        const int fullRing = Setting::FEVER_LEVEL_STEP * (Setting::FEVER_NORMAL_GROUP_COUNT + 1);
        Block* centre = getFeverBlockManager()->generateFeverBlock(
            static_cast<int>(position.x), static_cast<int>(position.y), type, hasGroup && level >= fullRing);
        // Without a centre there is no colour to take over, so the ring is left out too.
        if (!centre) continue;
        centre->setLocalZOrder(kCentreZ);
        onPanelMade(centre);
        if (hasGroup) makeGroup(centre, position, type, level);
    }
}

void FeverPuzzleLayer::makeGroup(Block* centre, Vec2 position, FeverBlockType type, int level) {
    const BlockAttribute color = centre->getBlockAttribute();
    // Integer division: 6 panels stand 60 degrees apart, while 7 would stand 51 apart with a wider
    // last gap.
    const int step = 360 / Setting::FEVER_NORMAL_GROUP_COUNT;  // whole degrees
    for (int i = 0; i < Setting::FEVER_NORMAL_GROUP_COUNT; ++i) {
        Battle::BlockData record = makeRingRecord(type);
        const float angle = static_cast<float>(i * step) * kRadiansPerDegree;
        // Place and colour from the random record are replaced here, so the ring surrounds its
        // centre and shares its colour.
        record.x = position.x + Setting::FEVER_NORMAL_GROUP_RANGE * std::cos(angle);
        record.y = position.y + Setting::FEVER_NORMAL_GROUP_RANGE * std::sin(angle);
        record.setAttribute(color);
        // At level 12 with a step of 5 the first two panels are mini skills. Heal rings have none.
        const bool isMini = color != BlockAttribute::Heal && i < level / Setting::FEVER_LEVEL_STEP;
        record.setBlockValue(isMini ? static_cast<unsigned int>(FeverBlockType::MiniSkill) : 0);
        if (Block* panel = getFeverBlockManager()->generateBlock(record)) onPanelMade(panel);
    }
}

Battle::BlockData FeverPuzzleLayer::makeRingRecord(FeverBlockType type) {
    return getFeverBlockManager()->generateRandomBlockData(BlockType::Fever, type);
}

bool FeverPuzzleLayer::hasFeverDropStatuses() const {
    return !puzzleNode->GetChildren<FeverDropBlockStatusNode>().empty();
}

// Statuses of skills replace the rates. Without any, those of abilities that are active now do, together.
void FeverPuzzleLayer::applyFeverDropStatuses() {
    // Set even if no status turns out to apply, so an ability that becomes active later changes
    // nothing.
    ratesFixed = true;
    const auto statuses = puzzleNode->GetChildren<FeverDropBlockStatusNode>();
    const bool hasSkill = std::any_of(statuses.begin(), statuses.end(),
                                      [](auto* status) { return status->getSkillKindType() == kSkill; });
    std::set<FeverBlockType> replaced;
    bool changed = false;
    for (auto* status : statuses) {
        const int kind = status->getSkillKindType();
        if (hasSkill ? kind != kSkill : kind != kAbility || !status->isConditionActive()) continue;
        const FeverBlockType type = status->getFeverBlockType(status->getBlockType());
        float& rate = panelRates[type];
        // The first ability for a kind replaces the base rate and further ones add to it: a base
        // of 50 with abilities of 20 and 10 ends at 30. Among skills the last one for a kind
        // counts.
        const bool adds = kind == kAbility && !replaced.insert(type).second;
        rate = status->getBlockRate() + (adds ? rate : 0);
        changed = true;
    }
    if (!changed) return;
    updateShares();
    // Kept as the plain rate, while the other shares were divided by a sum that includes it.
    bombShare = panelRates[FeverBlockType::Bomb];
}
