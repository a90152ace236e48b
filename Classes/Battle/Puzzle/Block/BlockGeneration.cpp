// How new panels come to be: parts of BlockManager.
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Common/Status/Drop/ChangePanelMaxStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropFreezeStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/DropVirusStatusNode.h"
#include "Classes/Battle/Common/Status/Drop/InvalidateDropBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Block/TutorialBlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"

#include <algorithm>
#include <limits>

using Battle::BattleNode;
using Battle::BlockData;
using Battle::DropBlockStatusNode;
using Battle::PartyNode;
using Battle::PuzzleNode;
using Battle::UnitNode;

namespace {

constexpr int kBlockMax = 46;
constexpr int kBlocksZ = 500;
constexpr float kDegreesPerRadian = 57.29578f;
constexpr int kSkill = 1, kAbility = 2;

// The draws for panels share this generator, so one draw more, or another order, changes what
// later draws give.
RandomGenerator& boardRandom() {
    return *RandomGenerator::ofBoard(RandomKey::Board);
}

// Cuts and doesn't round: 0.125 gives 12, and a rate below 0.01 gives 0, which can't win.
int percent(float rate) {
    return static_cast<int>(rate * 100);
}

// Weights are percentages: what they lack to 100 is the chance of no prize, the index -1.
int rollPercentages(const std::vector<int>& weights, int& total, int& roll) {
    total = 0;
    for (int weight : weights) total += weight;
    // The roll starts at 1. With weights 20 and 30, rolls 1 to 20 win index 0, 21 to 50 index 1,
    // and 51 to 100 nothing. When the weights exceed 100 there is no blank: 80 and 120 win 40 and
    // 60 percent of the time.
    roll = boardRandom().getRandomInt(std::max(total, 100)) + 1;
    int sum = 0;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        sum += weights[i];
        if (sum >= roll) return static_cast<int>(i);
    }
    return -1;
}

// Draws one of the board's statuses of a kind that act on the panel, or none.
template <class Status>
Status* drawStatus(const BlockData& record) {
    // The two lists run in parallel, so the winning index of the weights also finds the status.
    std::vector<Status*> candidates;
    std::vector<int> weights;
    for (auto* status : PuzzleNode::getInstance()->GetChildren<Status>()) {
        if (!status->isTarget(record.getType(), record.getAttribute())) continue;
        candidates.push_back(status);
        weights.push_back(percent(status->getSelectRate()));
    }
    // Leaves before the roll, so a panel that no status acts on uses up no random number.
    if (candidates.empty()) return nullptr;
    int total = 0, roll = 0;
    int winner = rollPercentages(weights, total, roll);
    return winner < 0 ? nullptr : candidates[static_cast<std::size_t>(winner)];
}

// A drop is cancelled by a status of the same kind. For the kinds in hasColor, that status must
// also name no colour or one that the drop acts on; for others, such as bombs, its colour doesn't
// count.
bool isCancelled(const DropBlockStatusNode& drop,
                 const std::vector<Battle::InvalidateDropBlockStatusNode*>& cancelling) {
    BlockType type = drop.getBlockType();
    bool hasColor = type == BlockType::Normal || type == BlockType::TimeBomb ||
                    type == BlockType::FixTimeBomb || type == BlockType::CrackBomb ||
                    type == BlockType::ColorBreak;
    return std::any_of(cancelling.begin(), cancelling.end(), [&](auto* status) {
        if (status->getBlockType() != type) return false;
        BlockAttribute color = status->getAttribute();
        return !hasColor || color == BlockAttribute::None || drop.isTargetAttribute(color);
    });
}

}  // namespace

// The last number handed out, shared by all managers. init takes it over from the battle and
// placeBlock gives it back.
int BlockManager::serial = 0;

BlockManager* BlockManager::create() {
    if (!My::player()->isTutorialBattleCompleted()) return new TutorialBlockManager;
    return new BlockManager;
}

// Has to come before any panel is placed: placeBlock puts panels into this layer and world.
// Without a battle the counter goes on from where it was.
void BlockManager::init(PuzzleLayer* layer, b2World* newWorld) {
    puzzleLayer = layer;
    world = newWorld;
    generationInterval = 1;
    generationTimer = 0;
    if (BattleNode* battle = BattleNode::getInstance()) serial = battle->getBlockSerial();
    initParameters();
}

// These are static members of Block and so hold for all panels at once. generateBlocksWithinArea
// spaces its rows by BlockScale.
void BlockManager::initParameters() {
    const Settings& tuning = *Settings::GetInstance();
    Block::BlockScale = tuning.Get("block_scale", 1.0f);
    Block::Friction = tuning.Get("block_friction", 0.2f);
    Block::Restitution = tuning.Get("block_restitution", 0.42f);
    Block::Density = tuning.Get("block_density", 0.2f);
    Block::ChainRange = tuning.Get("chain_range", 115.0f);
    Block::BombExplosiveRange = tuning.Get("bomb_range", 90.0f);
    Block::FeverRange = tuning.Get("fever_range", 85.0f);
    Block::ChainLineLength = tuning.Get("chain_line_length", 170.0f);
    Block::ChainLineWidth = tuning.Get("chain_line_width", 5.0f);
}

int BlockManager::getBlockMax() {
    int most = kBlockMax;
    Battle::hasActiveStatus<Battle::ChangePanelMaxStatusNode>(PartyNode::currentUnit(),
                                                              [&](const auto& status) {
                                                                  most += status.getAppearanceRatio();
                                                                  // The visitor is there for its side effect: by
                                                                  // returning false it accepts no status, so the
                                                                  // search goes on and the ratios add up.
                                                                  return false;
                                                              });
    // Statuses can lower the limit too: 46 with -50 gives 0, not -4.
    return std::max(most, 0);
}

// Adds to the queue that updateGeneration empties. Records that still wait stay in front, but go
// at the new pace: 3 seconds for 6 records make an interval of 0.5, whatever was queued before.
void BlockManager::startGenerateBlock(float duration, const std::vector<BlockData>& records) {
    reserve.insert(reserve.end(), records.begin(), records.end());
    // An empty list would divide by zero.
    generationInterval = records.empty() ? 0 : duration / static_cast<float>(records.size());
    generationTimer = 0;
}

// The queue itself is left alone. With an interval of 0, the next updateGeneration releases all
// that still wait.
void BlockManager::stopGenerateBlock() {
    generationInterval = 0;
    generationTimer = 0;
}

void BlockManager::updateGeneration(float seconds) {
    generationTimer += seconds;
    // A long frame can release several panels: with an interval of 0.5 and 1.2 seconds on the
    // timer, two fall and 0.2 is carried over, so the pace doesn't depend on the frame rate.
    while (!reserve.empty() && generationInterval <= generationTimer) {
        generationTimer -= generationInterval;
        // A copy, because the queue's entry is removed before generateBlock changes the record.
        BlockData record = reserve.front();
        reserve.pop_front();
        Block* block = generateBlock(record);
        if (!block) continue;
        setFallingVelocity(block->data.body);
        block->playChangeBombRangeEffect();
    }
    // Time spent with an empty queue isn't saved up for later panels.
    if (reserve.empty()) generationTimer = 0;
}

// Places them at once, past the queue. The list is a copy, so the caller doesn't see the numbers
// and positions that change on the way.
void BlockManager::generateBlocks(std::vector<BlockData> records) {
    for (BlockData& record : records) generateBlock(record);
}

// Only makes the record; the panel exists once generateBlock gets it. A given kind is taken as it
// is, with no drop, ice or virus from statuses; None lets the statuses decide.
BlockData BlockManager::generateRandomBlockData(BlockType type) {
    countupSerial();
    BlockData record;
    record.setSerialId(serial);
    // From 170 to 469.
    record.x = static_cast<float>(boardRandom().getRandom() % 300 + 170);
    record.y = 1000;  // above the board: it falls in
    record.setAttribute(chooseBlockAttribute());
    if (type != BlockType::None) {
        record.setType(type);
        return record;
    }
    // The order matters: drops are chosen by the colour drawn above, and ice and virus by the kind
    // and colour that the drop leaves.
    modifyDataToBlockType(record);
    modifyDataToBlockFreeze(record);
    modifyDataToBlockVirus(record);
    return record;
}

std::vector<BlockData> BlockManager::generateRandomBlockDataList(int count, BlockType type) {
    std::vector<BlockData> records;
    for (int i = 0; i < count; ++i) records.push_back(generateRandomBlockData(type));
    return records;
}

// Draws a colour in proportion to its ratio; index 0 is passed over. With ratios 1, 1 and 2 the
// sum is 4, and a draw of 60 gives 2.4, which lies in the third span, 2 to 4.
BlockAttribute BlockManager::chooseBlockAttribute() {
    std::vector<float> ratios = PuzzleCondition::getInstance().getBlockGenRatios();
    std::vector<BlockAttribute> candidates;
    float sum = 0;
    BattleNode* battle = BattleNode::getInstance();
    for (std::size_t i = 1; i < ratios.size(); ++i) {
        auto color = static_cast<BlockAttribute>(i);
        // A colour that is left out doesn't count in the sum either, so the others share its
        // chance.
        if (battle && !battle->isBlockAvailable(color)) continue;
        candidates.push_back(color);
        sum += ratios[i];
    }
    float drawn = static_cast<float>(boardRandom().getRandomInt(100) / 100.0 * sum);
    if (candidates.empty()) return BlockAttribute::None;
    float from = 0;
    for (BlockAttribute color : candidates) {
        float to = from + ratios[static_cast<std::size_t>(color)];
        if (from <= drawn && drawn < to) return color;
        from = to;
    }
    // Reached when no span holds the drawn value, as when all ratios are 0; then each candidate
    // has the same chance.
    int index = boardRandom().getRandomInt(static_cast<int>(candidates.size()));
    return candidates[static_cast<std::size_t>(index)];
}

// Puts skill and ability drops into one lottery. Each early return before it leaves a normal panel
// with the drawn colour.
void BlockManager::modifyDataToBlockType(BlockData& record) {
    record.setType(BlockType::Normal);
    PuzzleNode* board = PuzzleNode::getInstance();
    auto drops = board->GetChildren<DropBlockStatusNode>();
    if (drops.empty()) return;
    auto cancelling = board->GetChildren<Battle::InvalidateDropBlockStatusNode>();

    std::vector<std::pair<int, DropBlockStatusNode*>> candidates;
    std::vector<DropBlockStatusNode*> bySkill;
    for (auto* drop : drops) {
        if (drop->getSkillKindType() != kSkill || !drop->isTargetAttribute(record.getAttribute())) continue;
        // Cancelling is checked for skills only. A cancelled skill isn't in bySkill either, so it
        // doesn't push out an ability that drops the same.
        if (isCancelled(*drop, cancelling)) continue;
        candidates.emplace_back(percent(drop->getSelectRate()), drop);
        bySkill.push_back(drop);
    }
    // An ability gives way to a skill that drops the same.
    for (auto* drop : drops) {
        if (drop->getSkillKindType() != kAbility || !drop->isConditionActive()) continue;
        if (!drop->isTargetAttribute(record.getAttribute())) continue;
        bool isReplaced = std::any_of(bySkill.begin(), bySkill.end(), [drop](auto* skill) {
            return skill->getBlockType() == drop->getBlockType() && skill->getColor() == drop->getColor();
        });
        if (!isReplaced) candidates.emplace_back(percent(drop->getSelectRate()), drop);
    }
    if (candidates.empty()) return;

    auto result = lottery(candidates);
    if (!result.status) return;
    DropBlockStatusNode& drop = *result.status;
    record.setType(drop.getBlockType());
    // Clamped first, since the setters mask: a countdown of 20 would otherwise be stored as 4
    // instead of 15.
    record.setBlockValue(static_cast<unsigned int>(std::clamp(drop.getBlockValue(), 0.0f, 127.0f)));
    record.setCountDown(static_cast<unsigned int>(std::clamp(drop.getCountDown(), 0, 15)));
    if (record.getType() == BlockType::Bomb) {
        PartyNode* party = PartyNode::ofBattle();
        UnitNode* owner = party ? party->getUnitAtIndex(getCpDropTarget(result)) : nullptr;
        // When the lottery's target finds no unit, the current one owns the bomb. With neither, it
        // stays a bomb with the drawn colour and unit index 0.
        if (!owner) owner = PartyNode::currentUnit();
        if (!owner) return;
        record.setUnitIndex(owner->getIndex());
        record.setAttribute(owner->getAttribute());
    } else if (record.getType() == BlockType::Jammer) {
        record.setAttribute(BlockAttribute::None);
    } else if (drop.getBlockAttribute() != BlockAttribute::None) {
        // A drop without a colour of its own keeps the one drawn before.
        record.setAttribute(drop.getBlockAttribute());
    }
}

BlockManager::TProbabilityStatus<DropBlockStatusNode> BlockManager::lottery(
    std::vector<std::pair<int, DropBlockStatusNode*>> candidates) {
    TProbabilityStatus<DropBlockStatusNode> result;
    std::vector<int> weights;
    for (auto& [weight, status] : candidates) weights.push_back(weight);
    int winner = rollPercentages(weights, result.total, result.roll);
    if (winner < 0) return result;
    result.status = candidates[static_cast<std::size_t>(winner)].second;
    // A positive count goes down with each win. At 0 the select rate becomes 0, so the status has
    // no weight in later lotteries. A negative count is never used up.
    int left = result.status->getMaxCount();
    if (left > 0) result.status->setMaxCount(--left);
    if (left == 0) result.status->setSelectRate(0);
    return result;
}

// Positions run from 1 to the party's size. A target of 0 means the current unit and -1 a random
// one; the result is 0 if there are no units.
int BlockManager::getCpDropTarget(const TProbabilityStatus<DropBlockStatusNode>& result) {
    PartyNode* party = PartyNode::ofBattle();
    int count = party ? static_cast<int>(party->getUnitList().size()) : 0;
    if (count == 0) return 0;
    int target = result.status->getCpDropTarget();
    if (target == 0) {
        UnitNode* unit = party->getCurrent();
        target = unit ? unit->getIndex() : 0;
    } else if (target == -1) {
        // Drawn from the battle's generator, so it leaves the board's sequence alone.
        target = RandomGenerator::ofBoard(RandomKey::Battle)->getRandomInt(count) + 1;
    }
    if (int added = result.status->getAddIndex(); added != 0) {
        // The remainder keeps its sign, so one correction either way is enough. With 4 units and
        // target 3, adding 6 gives 5 and wraps to 1; adding -3 gives 0 and wraps to 4.
        target += added % count;
        if (target > count) target -= count;
        if (target <= 0) target += count;
    }
    return target;
}

void BlockManager::modifyDataToBlockFreeze(BlockData& record) {
    if (auto* status = drawStatus<Battle::DropFreezeStatusNode>(record)) {
        // The setter turns any count above 0 into a single layer.
        record.setFrozenCount(static_cast<unsigned int>(status->getFrozenCount()));
    }
}

void BlockManager::modifyDataToBlockVirus(BlockData& record) {
    auto* status = drawStatus<Battle::DropVirusStatusNode>(record);
    if (!status || status->getVirusCount() == 0) return;
    record.setVirus(static_cast<unsigned int>(status->getVirusCount()));
    // The status has one value, which goes into either the rate or the fixed amount; the other
    // stays 0. The fixed amount loses its fraction.
    record.virusValueRate = status->isValueFix() ? 0 : status->getValue();
    record.virusValueFix = status->isValueFix() ? static_cast<int>(status->getValue()) : 0;
}

void BlockManager::countupSerial() {
    // Starts again at 0, as going past the largest int would be undefined. Records hold only nine
    // bits of it, so their numbers repeat much sooner: 512 is stored as 0.
    serial = serial == std::numeric_limits<int>::max() ? 0 : serial + 1;
}

BlockData BlockManager::makeRecord(int x, int y, BlockType type, BlockAttribute attribute) {
    countupSerial();
    BlockData record;
    record.setSerialId(serial);
    record.setType(type);
    record.x = static_cast<float>(x);
    record.y = static_cast<float>(y);
    record.setAttribute(attribute);
    return record;
}

// The returned copy is taken after placing, so it has the final number and position.
BlockData BlockManager::generateBlock(int x, int y, BlockType type) {
    BlockData record = makeRecord(x, y, type, chooseBlockAttribute());
    generateBlock(record);
    return record;
}

Block* BlockManager::generateBlock(BlockData& record) {
    // Numbers come round again: those still in use are skipped, until there have been too many.
    for (int tries = getBlockMax(); Block* holder = findBlockById(record.getSerialId()); --tries) {
        // With a limit of 46, up to 45 new numbers are tried. If the last is taken as well, the
        // panel that holds it is removed and the new one gets its number.
        if (tries <= 1) {
            removeBlock(holder);
            break;
        }
        countupSerial();
        record.setSerialId(serial);
    }
    // Comes before placeBlock, which builds the block from this record.
    BlockUtility::setBlockStatusFlags(record);
    return placeBlock(record);
}

Block* BlockManager::createBlock(const BlockData& record) {
    return Block::create(this, record);
}

Block* BlockManager::placeBlock(BlockData& record) {
    // May move the record, so it comes before the block is made and its position is read.
    BlockUtility::moveOntoBoard(record);
    record.world = world;
    Block* block = createBlock(record);
    if (!block) return nullptr;
    block->setPosition(record.x, record.y);
    // The body's angle is in radians and anticlockwise, the node's in degrees and clockwise: 1.57
    // becomes about -90.
    block->setRotation(-record.getAngle() * kDegreesPerRadian);
    puzzleLayer->addChild(block, kBlocksZ);
    // An entry with the same number would be overwritten; generateBlock has made sure that there
    // is none.
    blocks[record.getSerialId()] = block;
    // A record can bring a higher number than the counter, as a stored one may. The counter
    // catches up, and the battle keeps it for the next init.
    serial = std::max(serial, record.getSerialId());
    if (BattleNode* battle = BattleNode::getInstance()) battle->setBlockSerial(serial);
    return block;
}

void BlockManager::generateBlocksWithinArea(Rect area, int count) {
    generateBlocksWithinArea(area, count, BlockType::Normal);
}

// Fills rows from the left, each above the last, with a colour drawn for each panel. If a panel
// measured 90 and the area were 600 wide, 5 would fit a row with a margin of 75, and index 7 would
// land at x 255, y 199.
void BlockManager::generateBlocksWithinArea(Rect area, int count, BlockType type) {
    float size = Block::kDiameter * Block::BlockScale;
    int diameter = static_cast<int>(size);
    // At least one, even in a narrow area, because the loop divides by it.
    int perRow = std::max(1, static_cast<int>(area.size.width - static_cast<float>(diameter)) / diameter);
    float margin = (area.size.width - static_cast<float>(perRow) * size) * 0.5f;
    for (int i = 0; i < count; ++i) {
        float x = static_cast<float>(i % perRow) * size + margin;
        float y = static_cast<float>(i / perRow) * size * 1.1f + 100;
        generateBlock(static_cast<int>(x), static_cast<int>(y), type);
    }
}
