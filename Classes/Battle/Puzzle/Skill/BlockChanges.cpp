// Skills that turn panels into others: parts of PuzzleLayer.
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Skill/SkillNoEffectStringFactory.h"
#include "Classes/Battle/Common/Status/Board/InvalidateChangeBlockStatusNode.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/BlockChange.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "Classes/Battle/Puzzle/Skill/SkillMessage.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ParticleSystem.h"

#include <algorithm>
#include <array>
#include <cstdlib>
#include <limits>

using Battle::BlockData;
using Battle::CharacterNode;
using Battle::PartyNode;
using Battle::UnitNode;
namespace MessageType = Battle::MessageType;

namespace {

// The countdown of time bombs and worms when the skill gives no positive one.
constexpr int kUsualTurns = 3;

bool isAnyOf(BlockType type, std::initializer_list<BlockType> types) {
    return std::find(types.begin(), types.end(), type) != types.end();
}

// Callers use the result as an index or as an offset, so it has to lie between 0 and n - 1.
int drawBoardInt(int n) {
    return RandomGenerator::ofBoard(RandomKey::Board)->getRandomInt(n);
}

// Whose panel it becomes: 0 for nobody's.
int ownerIndex(CharacterNode* invoker) {
    auto* unit = dynamic_cast<UnitNode*>(invoker);
    if (!unit) return 0;
    // An owner set in the unit's model comes before its own place: for unit 2, a value of 4 gives
    // 4 and a value of 0 gives 2. An invoker that is no unit, such as an enemy, gives 0.
    const int panelOwner = unit->GetModel()->GetValue<int>("charge_panel_owner_index");
    return panelOwner >= 1 ? panelOwner : unit->getIndex();
}

// Which of the two bounds counts depends on the new type. Time bombs and worms draw between them,
// the next group takes the minimum as it was sent, and poison takes the maximum.
int countDownFor(const BlockChange& change) {
    const auto [low, high] = std::minmax({change.minCountDown, change.maxCountDown});
    switch (change.newType) {
        case BlockType::TimeBomb:
        case BlockType::FixTimeBomb:
        case BlockType::Worm:
            if (high < 1) return kUsualTurns;
            // Bounds in the wrong order were sorted above, so 5 and 3 draw 3 + (0 to 2), which is
            // 3 to 5. A lower bound below 1 means no range: 0 and 4 give 4. Equal bounds need no
            // draw.
            return low >= 1 && low != high ? low + drawBoardInt(high - low + 1) : high;
        case BlockType::Magnet:
        case BlockType::Paint:
        case BlockType::Damage:
            return change.minCountDown;
        case BlockType::Poison:
            return change.maxCountDown;
        default:
            return 0;
    }
}

}  // namespace

// Tells whether a skill may turn this panel into the new type. changeBlocks() asks anew for each
// of its entries, since the changes of one entry alter the answer for the next.
bool PuzzleLayer::canChangeBlock(Block* block, BlockType newType, const KindList& ignored) {
    const BlockType type = block->getBlockType();
    if (block->getCurrentState() != Block::BlockState::Idle || block->canDestroy()) return false;
    // The colour of an ignored kind is compared for normal panels alone: a Bomb listed with any
    // colour protects Bombs of all colours.
    const bool isIgnored = std::any_of(ignored.begin(), ignored.end(), [&](const auto& kind) {
        return kind.first == type && (type != BlockType::Normal || kind.second == block->getBlockAttribute());
    });
    if (isIgnored) return false;
    if (type == newType && !BlockConditions::ChangeBlockSkill::isChangeableToSomeType(newType)) return false;
    // These three types can't become one another or a bomb of the two kinds listed, but they can
    // still turn into, say, a normal panel.
    return !isAnyOf(type, {BlockType::ColorBreak, BlockType::Magnet, BlockType::Paint}) ||
           !isAnyOf(newType, {BlockType::Bomb, BlockType::CrackBomb, BlockType::ColorBreak, BlockType::Magnet,
                              BlockType::Paint});
}

// Narrows by type first and then by colour; with neither given, it takes the whole range or the
// whole board. Whether a panel may change at all is left to canChangeBlock().
static std::vector<Block*> findCandidates(const BlockManager& manager, const BlockChange& change) {
    const auto ofType = [&](BlockType type) {
        return change.isRange ? BlockManager::getBlocksInRange(type, change.range) : manager.getBlocks(type);
    };
    const BlockAttribute color = change.targetAttribute;
    if (change.targetType != BlockType::None) {
        std::vector<Block*> found = ofType(change.targetType), more;
        // Both kinds of time bomb count as the same target.
        if (change.targetType == BlockType::TimeBomb) more = ofType(BlockType::FixTimeBomb);
        if (change.targetType == BlockType::Jammer) more = manager.getBlocks(BlockType::ColorJammer);
        found.insert(found.end(), more.begin(), more.end());
        if (color == BlockAttribute::None) return found;
        found.erase(std::remove_if(found.begin(), found.end(),
                                   [color](Block* block) { return block->getBlockAttribute() != color; }),
                    found.end());
        return found;
    }
    if (color != BlockAttribute::None) {
        return change.isRange ? BlockManager::getBlocksInRange(color, change.range)
                              : manager.getBlocks(color);
    }
    return change.isRange ? change.range : manager.getBlocks([](Block*) { return true; });
}

// Changes the records at once and queues the animations for the look. The callback runs before
// these have played, so it must not rely on the panels being visible again.
void PuzzleLayer::changeBlocks(const BlockChange& change, std::function<void()> done) {
    std::vector<Block*> candidates = findCandidates(*blockManager, change);
    auto entries = change.valuesWithCounts;
    // Without a list, value and count make up its single entry, so one loop serves both forms.
    if (entries.empty()) entries.emplace_back(static_cast<short>(change.value), change.count);

    for (const auto& [value, count] : entries) {
        // Filtering again for each entry drops panels that an earlier one has just given the new
        // type, unless that type may be changed into itself. With entries of value 3 twice and
        // value 5 once, two panels get 3 and one of those left gets 5.
        candidates.erase(std::remove_if(candidates.begin(), candidates.end(),
                                        [&](Block* block) {
                                            return !canChangeBlock(block, change.newType, change.ignored);
                                        }),
                         candidates.end());
        std::vector<Block*> chosen = candidates;
        // A count below 1 takes all candidates, which leaves later entries whatever can still be
        // changed.
        if (count >= 1) chosen = BlockUtility::chooseObjectsRandomly(candidates, count, true);
        // When nothing is left for this entry, the later ones are given up too.
        if (chosen.empty()) break;
        for (Block* block : chosen) {
            const unsigned newValue = static_cast<unsigned>(value);
            // A panel that is already as asked is left alone, without an animation. It still takes
            // up one of the entry's places, because it was chosen before this test.
            if (block->data.getBlockValue() == newValue &&
                block->getBlockAttribute() == change.newAttribute &&
                block->getBlockType() == change.newType) {
                continue;
            }
            // The old picture and size have to be taken before the record is written below.
            RefPtr<Node> before = block->createApplyStatusSprite();
            const float scale = block->data.scale;
            BlockData& record = block->data;
            record.setBlockValue(newValue);
            record.setUnitIndex(ownerIndex(change.invoker));
            record.setCountDown(static_cast<unsigned>(countDownFor(change)));
            // Set for an enemy's paint; for other invokers the flag is left as it was.
            if (change.newType == BlockType::Paint && dynamic_cast<Battle::EnemyNode*>(change.invoker)) {
                record.enemyPaint = true;
            }
            BlockAttribute color = change.newAttribute;
            // The order matters: a random colour is drawn first, None then falls back to the
            // panel's own colour, and a panel without one gets a drawn colour.
            if (color == BlockAttribute::Random) color = blockManager->chooseBlockAttribute();
            if (color == BlockAttribute::None) color = record.getAttribute();
            if (color == BlockAttribute::None) color = blockManager->chooseBlockAttribute();
            record.setAttribute(color);
            record.setType(change.newType);
            block->updateAppearance();
            applyBlockStatusMarks(block);
            // Damage panels show their new look at once, without an effect, so they aren't hidden
            // either.
            if (change.newType == BlockType::Damage) continue;
            auto animation = std::make_unique<BlockChangeAnimation>(this, block);
            animation->setImages(before, block->createApplyStatusSprite());
            animation->setScales(scale, record.scale);
            animation->setSection(change.isRange);
            animation->setVariant(change.variant);
            queueBlockChangeAnimation(block, std::move(animation));
        }
    }
    stepWorldOnce();
    if (done) done();
}

// Serves three kinds of message: a change of panels, the transformation of a unit, and otherwise a
// change of the crash panels' owners and values. Each way leads to onPuzzleSkillEnd(), at once or
// after a named effect.
void PuzzleLayer::onChangeBlockSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    auto* invoker = skillValue<CharacterNode*>(message, "invoker");
    if (message.GetType() == MessageType::ChangeBlock) {
        changeByMessage(request);
    } else if (message.GetType() == MessageType::Transform) {
        refreshBoardMarks();
        redrawCrashPanelsOfUnit(
            invoker, skillValue<int>(message, "before_unit_id"),
            static_cast<BlockAttribute>(skillValue<int>(message, "before_unit_attribute")));
        onPuzzleSkillEnd();
    } else {
        // May run after this method has returned, so it holds its own copy of the request and
        // reads the message from that, not through the local reference.
        const auto change = [this, request, invoker] {
            const Message& asked = *request->getFirstMessage();
            refreshBoardMarks();
            changeCrashPanelUnits(invoker, skillValue<int>(asked, "index"), skillValue<int>(asked, "val"),
                                  skillValue<int>(asked, "condition_logic") == 1,
                                  skillValue<int>(asked, "count"), [this] { onPuzzleSkillEnd(); });
        };
        const auto animation = skillValue<std::string>(message, "animation");
        if (animation.empty() || animation == "change_block") {
            change();
        } else {
            playSkillEffect(animation, change, [] {});
        }
    }
}

// Copies the message into a BlockChange, stops if a status of the invoker forbids the change, and
// otherwise applies it at once or by way of a named effect.
void PuzzleLayer::changeByMessage(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    BlockChange change;
    change.newType = skillValue<BlockType>(message, "new_block_type");
    change.newAttribute = skillValue<BlockAttribute>(message, "new_attribute");
    change.targetType = skillValue<BlockType>(message, "target_type");
    change.targetAttribute = skillValue<BlockAttribute>(message, "target_attribute");
    change.ignored = skillValue<KindList>(message, "ignore_block_list");
    change.count = skillValue<int>(message, "count");
    change.value = skillValue<short>(message, "val");
    change.valuesWithCounts = skillValue<std::vector<std::pair<short, int>>>(message, "valWithCountList");
    change.minCountDown = skillValue<int>(message, "min_time_count");
    change.maxCountDown = skillValue<int>(message, "max_time_count");
    change.invoker = skillValue<CharacterNode*>(message, "invoker");

    if (Battle::hasActiveStatus<Battle::InvalidateChangeBlockStatusNode>(
            change.invoker, [&change](const auto& status) {
                return status.isTargetBlock(change.newType, change.newAttribute);
            })) {
        const auto* scene = Battle::BattleSceneBase::getInstance();
        auto* texts = scene ? scene->getAnimationLayer() : nullptr;
        // Without the parameter no text is shown; an empty one brings the standard text. The skill
        // ends in either case.
        if (texts && message.GetParamaer("no_effect_msg")) {
            std::string text = skillValue<std::string>(message, "no_effect_msg");
            const bool isStandard = text.empty();
            if (isStandard) {
                text = SkillNoEffectStringFactory::getNoEffectChangeBlockMsg("no_effect_msg_change_block");
            }
            texts->showSkillMessageAnimation(
                text, [] {}, isStandard);
        }
        onPuzzleSkillEnd();
        return;
    }

    const auto animation = skillValue<std::string>(message, "animation");
    const bool isWhite = animation == "change_range_block_whiteNirra";
    const bool isBlack = animation == "change_range_block_blackNirra";
    // Picks the range effect in BlockChangeAnimation, which looks at it just for changes of a
    // whole range.
    change.variant = isWhite ? 1 : isBlack ? 2 : 0;
    change.isRange = skillValue<int>(message, "block_change") == 1;
    auto apply = [this, change, request]() mutable {
        // Not before: panels may go while the effect plays.
        if (change.isRange) change.range = collectBlocksInSkillRange(*request->getFirstMessage());
        refreshBoardMarks();
        changeBlocks(change, [this] { onPuzzleSkillEnd(); });
    };
    // These names stand for the effects that the panels play themselves, so there is nothing to
    // wait for. Any other name is an effect that comes before the change.
    if (animation.empty() || animation == "change_block" || animation == "change_range_block" || isWhite ||
        isBlack) {
        apply();
    } else {
        playSkillEffect(animation, apply, [] {});
    }
}

// The board is a grid. Each position is a cell, and a rectangle goes to the right and down from it.
std::vector<Block*> PuzzleLayer::collectBlocksInSkillRange(const Message& message) const {
    // The area is 640 wide and 444.5 high. With 8 cells a side, each is 80 by 55.5625, and
    // position 10 is column 2, row 1: its left edge is at 160 and its top at 483 - 55.5625 =
    // 427.4375.
    constexpr float kTop = 483, kBelow = 38.5f, kRadius = 40;
    const int cells = skillValue<int>(message, "square_count");
    // Also guards the divisions by the number of cells below.
    if (cells < 1) return {};
    const bool areCircles = skillValue<int>(message, "base_type") == 1;
    std::array<Names, 4> lists;
    std::size_t count = std::numeric_limits<std::size_t>::max();  // entries that are complete
    constexpr const char* kNames[] = {"position_list", "value_h_list", "value_w_list", "value_rad_list"};
    for (std::size_t i = 0; i < lists.size(); ++i) {
        lists[i] = skillValue<Names>(message, kNames[i]);
        // The shortest list decides, so an entry that lacks one of its four values is left out and
        // no index runs past an end.
        count = std::min(count, lists[i].size());
    }
    const float width = 640.0f / static_cast<float>(cells),
                height = (kTop - kBelow) / static_cast<float>(cells);

    std::vector<Block*> found;
    for (std::size_t entry = 0; entry < count; ++entry) {
        // A negative position counts as the first cell, and so does text that is no number, since
        // atoi gives 0 for it.
        const int position = std::max(0, std::atoi(lists[0][entry].c_str()));
        const int column = position % cells, row = position / cells;
        const int rows = std::atoi(lists[1][entry].c_str()), columns = std::atoi(lists[2][entry].c_str());
        // Sent in units of 40, so "1.5" means 60. Rectangles don't use it, yet their entries need
        // it to count as complete.
        const float radius = static_cast<float>(std::atof(lists[3][entry].c_str())) * kRadius;
        const float left = static_cast<float>(column) * width, top = kTop - static_cast<float>(row) * height;
        // One circle stands in the middle of each cell of the rectangle, and being inside one of
        // them is enough. For position 10 of 8 cells a side, the first centre is at 200 and
        // 399.65625.
        const auto isInCircles = [&](Vec2 point) {
            for (int i = 0; i < columns; ++i) {
                for (int j = 0; j < rows; ++j) {
                    Vec2 centre(left + (static_cast<float>(i) + 0.5f) * width,
                                top - (static_cast<float>(j) + 0.5f) * height);
                    // The lowest corners of the board are rounded.
                    const bool isAtSide = (i == 0 || i == cells - 1) && (column == 0 || column == cells - 1);
                    if (position <= cells * (cells - 1) && isAtSide) centre.y += kBelow;
                    if ((point - centre).lengthSquared() < radius * radius) return true;
                }
            }
            return false;
        };
        const auto isInRectangle = [&](Vec2 point) {
            // A panel counts by its centre, and one exactly on an edge is outside. From position
            // 10, two columns cover x between 160 and 320.
            return point.x > left && point.x < left + static_cast<float>(columns) * width && point.y < top &&
                   point.y > top - static_cast<float>(rows) * height;
        };
        for (auto& [id, block] : blockManager->allBlocks()) {
            const Vec2 point = block->getPosition();
            // Entries may overlap, so a panel already found is not added again.
            if ((areCircles ? isInCircles(point) : isInRectangle(point)) &&
                std::find(found.begin(), found.end(), block) == found.end()) {
                found.push_back(block);
            }
        }
    }
    return found;
}

// Gives crash panels a new owner, a new value or both, in random order, until enough have changed.
// The callback follows at once, without waiting for the animations.
void PuzzleLayer::changeCrashPanelUnits(CharacterNode* invoker, int unitChoice, int value, bool keepValue,
                                        int count, const std::function<void()>& done) {
    constexpr int kInvoker = 1, kAnyone = 2;
    constexpr int kLeastValue = 6;
    PartyNode* party = PartyNode::ofBattle();
    std::vector<Block*> panels = blockManager->getBlocks(BlockType::Bomb), shuffled;
    // Shuffled so that a limited count falls on random panels, not on the first of the board.
    while (!panels.empty()) {
        const auto next = panels.begin() + drawBoardInt(static_cast<int>(panels.size()));
        shuffled.push_back(*next);
        panels.erase(next);
    }
    // No count means no limit: the board's maximum number of panels stands in for it.
    if (count < 1) count = blockManager->getBlockMax();
    const std::vector<UnitNode*> units = party ? party->getUnitList() : std::vector<UnitNode*>();
    for (Block* block : shuffled) {
        if (count <= 0) break;
        // The party's current unit is the owner unless the choice says otherwise. With kAnyone
        // each panel draws its own, so one skill can spread the panels over several units.
        CharacterNode* owner = party ? party->getCurrent() : nullptr;
        if (unitChoice == kInvoker) owner = invoker;
        if (unitChoice == kAnyone && !units.empty()) {
            owner = units[static_cast<std::size_t>(drawBoardInt(static_cast<int>(units.size())))];
        }
        const int formerIndex = block->data.getUnitIndex();
        const int index = owner ? owner->getIndex() : 0;
        // Indices start at 1, and one outside the party is refused. Without a party the list is
        // empty, so the owner stays as it is.
        const bool isNewOwner = index >= 1 && index <= static_cast<int>(units.size()) && index != formerIndex;
        const int formerValue = static_cast<int>(block->data.getBlockValue());
        const int newValue = keepValue ? formerValue : value;
        // Nothing would change, so the panel is passed over and doesn't use up the count.
        if (!isNewOwner && newValue == formerValue) continue;
        showBlockChange(block, [&](BlockData& record) {
            if (isNewOwner) record.setUnitIndex(index);
            // Values below 6 are not written: a 10 replaces the old value, while a 4 leaves it in
            // place.
            if (newValue >= kLeastValue && !keepValue) record.setBlockValue(static_cast<unsigned>(newValue));
        });
        --count;
    }
    done();
}

// Shows the unit's crash panels turning from its former look to the present one. The record isn't
// changed, so showBlockChange() can't serve here: the old picture has to be drawn from the former
// id and colour.
void PuzzleLayer::redrawCrashPanelsOfUnit(CharacterNode* invoker, int formerUnitId,
                                          BlockAttribute formerAttribute) {
    for (Block* block : blockManager->getBlocks(BlockType::Bomb)) {
        if (!invoker || block->data.getUnitIndex() != invoker->getIndex()) continue;
        auto* core = dynamic_cast<BombBlockCore*>(block->getCore());
        if (!core) continue;
        RefPtr<Node> before = core->createApplyStatusSprite(formerUnitId, formerAttribute, 0);
        const float scale = block->data.scale;
        block->updateAppearance();
        auto animation = std::make_unique<BlockChangeAnimation>(this, block);
        animation->setImages(before, block->createApplyStatusSprite());
        animation->setScales(scale, block->data.scale);
        queueBlockChangeAnimation(block, std::move(animation));
    }
}

void PuzzleLayer::onCureBadBlockSkill(const SkillRequest& request) {
    std::vector<const Message*> messages;
    for (const auto& message : request->getMessages()) messages.push_back(message.get());
    // Goes over its own list of pointers, not the request's, because endSkillMessage() is called
    // from inside the loop. The board is searched anew for each message, after the changes of the
    // one before.
    for (const Message* message : messages) {
        const BlockType type = BlockUtility::getBlockType(skillValue<std::string>(*message, "target"));
        // A target that names no type stands for all panels in a bad state.
        std::vector<Block*> blocks =
            type == BlockType::None ? blockManager->getBadStatusBlocks() : blockManager->getBlocks(type);
        const int count = skillValue<int>(*message, "cure_count");
        if (count > 0) blocks = BlockUtility::chooseObjectsRandomly(std::move(blocks), count, true);
        // The callback runs before cureBadBlocks() returns, even when there is no panel to cure,
        // so each message is ended once and the captured references are still good.
        cureBadBlocks(blocks, [&] { endSkillMessage(request, message); });
    }
}

void PuzzleLayer::cureBadBlocks(const std::vector<Block*>& blocks, const std::function<void()>& done) {
    constexpr int kEffectZ = 1000;
    for (Block* block : blocks) {
        // Drawn for each panel by itself, so cured panels may differ in colour. If None comes
        // back, the panel keeps its own.
        const BlockAttribute color = blockManager->chooseBlockAttribute();
        showBlockChange(block, [color](BlockData& record) {
            if (color != BlockAttribute::None) record.setAttribute(color);
            record.setType(BlockType::Normal);
        });
        auto* sparks = engine::ParticleSystem::create("Battle/TestAnimation02.plist");
        sparks->setPosition(block->getPosition());
        sparks->setAutoRemoveOnFinish(true);
        addChild(sparks, kEffectZ);
    }
    if (done) done();
}

// Adds the growth, which may be negative, to the panels' values and turns those that end below the
// threshold into normal ones.
void PuzzleLayer::scalePanels(const Message& message, BlockType type, int threshold) {
    const int growth = skillValue<int>(message, "create");
    std::vector<Block*> panels = blockManager->getBlocks(type);
    // Decides who is served when the count is limited: the lowest values when growing, the highest
    // when shrinking. With values 7, 12, 9, a growth of -4, a count of 2 and a threshold of 6, the
    // 12 becomes 8, the 9 becomes 5 and turns normal, and the 7 is untouched.
    std::stable_sort(panels.begin(), panels.end(), [growth](const Block* a, const Block* b) {
        const unsigned left = a->data.getBlockValue(), right = b->data.getBlockValue();
        return growth > 0 ? left < right : left > right;
    });
    const int count = skillValue<int>(message, "count");
    if (count >= 1 && static_cast<std::size_t>(count) < panels.size()) {
        panels.resize(static_cast<std::size_t>(count));
    }
    // At least 1, since std::clamp needs an upper bound that isn't below the lower one.
    const int most = std::max(1, blockManager->getBlockMax());
    for (Block* block : panels) {
        const int value = std::clamp(static_cast<int>(block->data.getBlockValue()) + growth, 1, most);
        showBlockChange(block, [=](BlockData& record) {
            record.setBlockValue(static_cast<unsigned>(value));
            record.setType(value >= threshold ? type : BlockType::Normal);
        });
    }
    onPuzzleSkillEnd();
}

void PuzzleLayer::onPanelScalingSkill(const SkillRequest& request) {
    scalePanels(*request->getFirstMessage(), BlockType::Bomb, 6);
}

void PuzzleLayer::onBombPanelScalingSkill(const SkillRequest& request) {
    scalePanels(*request->getFirstMessage(), BlockType::CrackBomb, 12);
}

// Turns each kind in the list into the one after it, and the last into the first: with A, B, C,
// the panels of A become B, those of B become C and those of C become A.
void PuzzleLayer::onExchangeBlockSkill(const SkillRequest& request) {
    struct Kind {
        BlockType type;
        BlockAttribute color;
        std::vector<Block*> blocks;
    };
    const Message& message = *request->getFirstMessage();
    auto* unit = dynamic_cast<UnitNode*>(skillValue<CharacterNode*>(message, "invoker"));
    std::vector<Kind> kinds;
    // All are found before any changes, so that none changes twice.
    for (const std::string& name : skillValue<Names>(message, "block_list")) {
        Kind kind{BlockUtility::getBlockType(name, name), BlockUtility::getBlockAttribute(name), {}};
        if (kind.type == BlockType::None) continue;  // no panel can become that
        for (Block* block : blockManager->getBlocks(kind.type)) {
            // A name without a colour takes the panels of its type in all colours.
            if (kind.color == BlockAttribute::None || block->getBlockAttribute() == kind.color) {
                kind.blocks.push_back(block);
            }
        }
        kinds.push_back(std::move(kind));
    }
    // The list is complete by now and isn't resized any more, so the reference to the next kind
    // stays valid.
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        const Kind& next = kinds[(i + 1) % kinds.size()];
        for (Block* block : kinds[i].blocks) {
            showBlockChange(block, [&](BlockData& record) {
                // The panels pass to the invoking unit, or to nobody if the invoker is no unit,
                // and lose their old value and countdown.
                record.setUnitIndex(unit ? unit->getIndex() : 0);
                record.setBlockValue(0);
                record.setCountDown(0);
                record.setAttribute(next.color);
                record.setType(next.type);
            });
        }
    }
    onPuzzleSkillEnd();
}
