// Skills that mark panels, or take marks off them: parts of PuzzleLayer. What the marks do is up to statuses,
// which the skills have attached already.
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Resource/EffectResourceManager.h"
#include "Classes/Battle/Common/Status/Board/EnhanceBlockStatusNode.h"
#include "Classes/Battle/Common/Status/Board/StatusPanelStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"
#include "Classes/Battle/Puzzle/Block/Bomb/BombBlockCore.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "Classes/Battle/Puzzle/Skill/SkillBanner.h"
#include "Classes/Battle/Puzzle/Skill/SkillMessage.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WeakPtr.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <algorithm>

using Battle::BattleManager;
using Battle::EnhanceBlockStatusNode;
using Battle::PartyNode;
using Battle::UnitNode;
using Drelm::Framework::UI::UILayer;
using engine::Sprite;

namespace {

// Effects over panels are added at 1000, or one higher in showEnhancement, and an enhanced panel
// is raised to 700, a lower order than both.
constexpr int kEffectZ = 1000, kMarkedZ = 700;
using Nodes = std::vector<Drelm::Framework::Battle::Node::NodeBase*>;

// May give null, so the callers here check the layer before they place it or fill it.
UILayer* readLayer(const std::string& file) {
    return Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(file.c_str());
}

// A missing layer or component is skipped without a word, so callers can name places that only
// some layouts have. The sprite is made just to get at its frame, whose sheet must be in the frame
// cache by then: fillEnhanceBanner and createPanelChainEffect load theirs first.
void setFrame(UILayer* layer, const std::string& name, const std::string& frame) {
    auto* image = layer ? layer->getOptionalComponent<Sprite>(name) : nullptr;
    if (image) image->setSpriteFrame(Sprite::createWithSpriteFrameName(frame)->getSpriteFrame());
}

// Paint panels need the enemyPaint value as well to pick their picture. The result may be null,
// and darkenOneByOne leaves such a panel out.
Sprite* darkImage(const Block* block) {
    const BlockType type = block->getBlockType();
    return type == BlockType::Paint
               ? BlockResourceManager::getDarkPaintPanelImage(type, block->getBlockAttribute(),
                                                              block->data.enemyPaint)
               : BlockResourceManager::getDarkPanelImage(type, block->getBlockAttribute());
}

}  // namespace

// Takes one of three ways by the message's animation. An empty one darkens the board and ends the
// skill at once, "change_block" turns each panel with an effect of its own, and another name plays
// one effect that darkens at its hit and ends the skill when it is over.
void PuzzleLayer::onDarkPanelSkill(const SkillRequest& request) {
    // Asks for the status when it runs, not when the skill starts, so a status that is gone by the
    // hit of the effect darkens nothing.
    const auto darken = [this] {
        if (puzzleNode->isDarkPanelActive()) applyDarkPanelToBlocks();
    };
    const auto animation = skillValue<std::string>(*request->getFirstMessage(), "animation");
    if (animation.empty()) {
        darken();
        onPuzzleSkillEnd();
    } else if (animation != "change_block") {
        playSkillEffect(animation, darken, [this] { onPuzzleSkillEnd(); });
    } else {
        darkenOneByOne();
    }
}

void PuzzleLayer::darkenOneByOne() {
    // Collected before the first timeline starts, because the counter below must hold the full
    // number of panels by then. Panels without a sprite or a dark picture take no part.
    std::vector<std::pair<Block*, Sprite*>> entries;
    for (auto& [id, block] : blockManager->allBlocks()) {
        Sprite* image = block->getBlockSprite() ? darkImage(block) : nullptr;
        if (image) entries.emplace_back(block, image);
    }
    // With no panel there is no timeline whose end could end the skill, so it ends here.
    if (entries.empty()) {
        onPuzzleSkillEnd();
        return;
    }
    const bool isDark = puzzleNode->isDarkPanelActive();
    // Shared by the callbacks of all the panels. With three panels it goes from 3 to 2, 1 and 0,
    // and the callback that reaches 0 ends the skill, whichever panel that belongs to.
    const auto waiting = std::make_shared<std::size_t>(entries.size());
    for (auto [block, dark] : entries) {
        UILayer* effect = readLayer("asset/interface/effect/skl_PanelChangeDark.ccbi");
        // The picture keeps its own scale times the panel's: 0.5 on a panel scaled to 1.2 gives
        // 0.6.
        dark->setScale(dark->getScale() * block->getScale());
        if (effect) {
            effect->setPosition(block->getPosition());
            effect->setRotation(block->getRotation());
            effect->setRemoveByComplete(true);
            effect->AddDelegate(this);
            // The panel itself is hidden while the effect runs, so the layout gets a sprite of its
            // present look to turn from and the dark picture to turn to.
            Sprite* before = block->createApplyStatusSprite();
            if (Node* place = effect->GetUIComponentAtAll("beforBlock")) place->addChild(before);
            if (Node* place = effect->GetUIComponentAtAll("afterBlock")) place->addChild(dark);
            addChild(effect, kEffectZ);
        }
        // The look is changed before the panel is hidden, so it is already dark when the callback
        // shows it again. If the status isn't active, the effect still plays but the panel keeps
        // its look.
        if (isDark) block->setDarkOut(true);
        block->setVisible(false);
        // Runs for a null effect too: the callback must come for each entry, or the panel would
        // stay hidden and the counter would never reach 0. The callback keeps the panel alive and
        // the battle in its state, but holds the board only weakly.
        Drelm::Framework::UI::playTimelineThen(
            effect, "ChangeNormal",
            [board = engine::WeakPtr<PuzzleLayer>(this), block = RefPtr<Block>(block), waiting,
             lock = BattleManager::holdState()] {
                block->setVisible(true);
                if (--*waiting == 0 && board.get()) board->onPuzzleSkillEnd();
            });
    }
}

// Shared by the heart and the panel seal. With an effect the marks and the party's message come at
// the hit and the end of the skill later; without one, all of it happens in this call.
void PuzzleLayer::startDisPanelSkill(BlockAttribute attribute, const std::string& animation) {
    // Panels and bombs are sealed by separate statuses, so each is asked for by itself. The
    // attribute is put on the pending list whether or not either of them is active.
    const auto seal = [this, attribute] {
        if (puzzleNode->isDisPanelAttribute(attribute, true)) setDisPanelGrayOut(attribute, true);
        if (puzzleNode->isDisBombAttribute(attribute)) setDisBombMarks(attribute, true);
        pendingDisPanelLifts.push_back(attribute);
    };
    const auto tellParty = [] {
        BattleManager::getInstance()->PostMessage(new Message(Battle::MessageType::PartyStatusChanged));
    };
    if (animation.empty()) {
        // The message to the party goes out after the end of the skill, which may already have
        // started the next one in the line.
        seal();
        onPuzzleSkillEnd();
        tellParty();
        return;
    }
    playSkillEffect(
        animation,
        [seal, tellParty] {
            seal();
            tellParty();
        },
        [this] { onPuzzleSkillEnd(); });
}

void PuzzleLayer::setDisPanelGrayOut(BlockAttribute attribute, bool on) {
    for (Block* block : blockManager->getBlocks(attribute)) {
        if (BlockConditions::DisPanel::isTargetType(block->getBlockType())) block->setGrayOut(on);
    }
}

// Marks the CrackBomb panels of one colour and plays their range effect; other panels of the
// colour are left alone.
void PuzzleLayer::setDisBombMarks(BlockAttribute attribute, bool on) {
    bool hasPlayed = false;
    for (Block* block : blockManager->getBlocks(attribute)) {
        if (block->getBlockType() != BlockType::CrackBomb) continue;
        block->setDisBomb(on);
        // Stays true from the first bomb whose effect plays, so the sound is also asked for at
        // later bombs whose own call returned 0.
        hasPlayed |= block->playChangeBombRangeEffect() != 0;
        if (hasPlayed) Quorvane::AudioManager::getInstance()->playEffectFrameMax("change_block", 1);
        // A sealed bomb shows its own mark and not the grey. startDisPanelSkill therefore greys
        // panels first and marks bombs second: the other way round, a grey set afterwards would
        // stay.
        if (block->data.grayOut) block->setGrayOut(false);
    }
}

void PuzzleLayer::onInvalidateDisPanelSkill(const SkillRequest& request) {
    // The list is copied because end() removes the message from the request, which would upset a
    // loop over the request's own vector. Each pointer stays valid until its own end.
    std::vector<const Message*> messages;
    for (const auto& message : request->getMessages()) messages.push_back(message.get());
    for (const Message* message : messages) {
        // Holds the request, and so its messages, until the effect is over. With two messages of
        // which the first isn't active, the first is removed at once and the skill ends with the
        // second one's effect.
        const auto end = [this, request, message] { endSkillMessage(request, message); };
        if (skillValue<bool>(*message, "is_active")) {
            showInvalidateDisPanelEffect(skillValue<BlockAttribute>(*message, "target_attribute"), end);
        } else {
            end();
        }
    }
}

// Sets the grey both ways, so it seals bombs and also frees those whose seal is gone. The test is
// made per bomb, from its unit's index and its value.
void PuzzleLayer::applyCrashPanelSeals() {
    for (Block* block : blockManager->getBlocks(BlockType::Bomb)) {
        block->setGrayOut(BombBlockCore::isSealed(block->data.getUnitIndex(),
                                                  static_cast<float>(block->data.getBlockValue())));
    }
}

// Fills one place of the banner with a unit's picture and a bomb in its colour. The caller must
// have checked the party and the stage; a missing unit or panel leaves the place as the layout has
// it.
static void fillCrashPanelPortrait(int unitIndex, BlockAttribute attribute, UILayer* stage,
                                   const std::string& slotName) {
    const UnitNode* unit = PartyNode::ofBattle()->getUnitAtIndex(unitIndex);
    UILayer* slot = stage->GetChildLayer(slotName);
    UILayer* panel = slot ? slot->GetChildLayer("target_CPanel") : nullptr;
    if (!unit || !panel) return;
    auto* pictures = EffectResourceManager::getInstance();
    if (auto* portrait = panel->GetUIComponent<Sprite>("thumb")) {
        // A skin's picture goes before the unit's own; an id below 1 means that no skin is worn.
        portrait->setTexture(unit->getSkinId() >= 1 ? pictures->addSkinTumbTexture(unit->getSkinId())
                                                    : pictures->addUnitTumbTexture(unit->getUnitId()));
    }
    const std::string under = BlockResourceManager::getBombBlockTextureName(attribute, "under");
    setFrame(panel, "bgi_PuzzleBomb_under", under);
    setFrame(panel, "bgi_PuzzleBomb_top01", BlockResourceManager::getBombBlockTextureName(attribute, "top"));
    setFrame(panel, "bgi_PuzzleBomb_top02", under);
}

// Shows the whole party, each member as locked or unlocked, and ends the skill with the banner.
// The bombs on the board don't wait for it: they are greyed or freed in this call.
void PuzzleLayer::onInvalidateCrashPanelSkill(const SkillRequest& request) {
    const auto targets = skillValue<Nodes>(*request->getFirstMessage(), "target");
    PartyNode* party = PartyNode::ofBattle();
    const int count = party ? static_cast<int>(party->getUnitList().size()) : 0;
    UILayer* banner = SkillBanner::add("asset/interface/effect/skl_Dis_CPanel.ccbi", false);
    UILayer* stage = banner ? banner->GetChildLayer("itemStage") : nullptr;
    if (stage && party && party->getCurrent()) {
        // Unit indices start at 1, and the first place belongs to the current unit. In a party of
        // four with unit 3 in front, the places show 3, 4, 1 and 2: 3 % 4 + 1 is 4, and 4 % 4 + 1
        // is 1.
        int index = party->getCurrent()->getIndex();
        for (int slot = 1; slot <= count; ++slot) {
            const std::string name = "target_" + std::to_string(slot);
            const bool isLocked = std::any_of(targets.begin(), targets.end(), [index](auto* target) {
                auto* unit = dynamic_cast<UnitNode*>(target);
                return unit && unit->getIndex() == index;
            });
            const UnitNode* unit = party->getUnitAtIndex(index);
            const BlockAttribute color = unit ? unit->getAttribute() : BlockAttribute::Red;
            // Only Green to Yellow are taken as they are; Red itself, another attribute or a
            // missing unit gives the red bomb.
            const bool hasFrame = color >= BlockAttribute::Green && color <= BlockAttribute::Yellow;
            fillCrashPanelPortrait(index, hasFrame ? color : BlockAttribute::Red, stage, name);
            if (UILayer* layer = stage->GetChildLayer(name))
                layer->playTimeline(isLocked ? "Lock" : "UnLock");
            index = index % count + 1;
        }
    }
    // The timeline belongs to the stage inside the banner, so its end doesn't remove the outer
    // layer; the callback does that. Without a stage the callback still comes and the skill ends.
    SkillBanner::play(stage, "Member_" + std::to_string(count),
                      [board = engine::WeakPtr<PuzzleLayer>(this), banner = RefPtr<UILayer>(banner)] {
                          if (banner) banner->removeFromParent();
                          if (board.get()) board->onPuzzleSkillEnd();
                      });
    applyCrashPanelSeals();
}

// Panels of the colours, in the banner's places for so many.
static void fillEnhanceBanner(UILayer* banner, const std::vector<std::string>& colors, bool areBombs) {
    struct Look {
        const char *sheet, *frame;
    };
    // Found by the attribute's number less 1, so the rows must keep the enum's order from Red to
    // Heal.
    static constexpr Look kLooks[] = {
        {"asset/images/effect/skl_ds_Fire.plist", "skl_ds_Grow_Fire.png"},
        {"asset/images/effect/skl_ds_Wood.plist", "skl_ds_Grow_Wood.png"},
        {"asset/images/effect/skl_ds_Aqua.plist", "skl_ds_Grow_Aqua.png"},
        {"asset/images/effect/skl_ds_Elec.plist", "skl_ds_Grow_Elec.png"},
        {"asset/images/effect/skl_ds_Heart.plist", "skl_ds_Grow_Heart.png"},
    };
    for (std::size_t i = 1; i <= colors.size(); ++i) {
        const BlockAttribute color = BlockUtility::getBlockAttribute(colors[i - 1]);
        // A skipped colour still uses up its number, so the colours after it keep their places.
        if (color < BlockAttribute::Red || color > BlockAttribute::Heal) continue;
        const Look& look = kLooks[static_cast<std::size_t>(color) - 1];
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(look.sheet);
        const std::string frame =
            areBombs ? BlockResourceManager::getRemainBurstBlockTextureName(color) : look.frame;
        // The third colour, for example, goes to panelImage03 and panelImage03_2, and to the same
        // places with _b. With six colours the fifth also replaces the fourth in panelImage04_2,
        // and the sixth then replaces the fifth in panelImage05, so the colours must be gone
        // through in order.
        for (const std::string place : {"panelImage0", "panelImage_b0"}) {
            setFrame(banner, place + std::to_string(i), frame);
            if (i <= 4) setFrame(banner, place + std::to_string(i) + "_2", frame);
            if (colors.size() == 6 && i == 5) setFrame(banner, place + "4_2", frame);
            if (colors.size() == 6 && i == 6) setFrame(banner, place + "5", frame);
        }
    }
}

// Shows the banner for the message's colours, then marks the panels that the current unit's
// statuses enhance. The skill ends without waiting for the banner or the panel effects; the banner
// holds the battle's state by itself.
void PuzzleLayer::onEnhanceBlockSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    if (!puzzleNode->hasActiveEnhanceBlockStatus()) {
        onPuzzleSkillEnd();
        return;
    }
    const auto colors = skillValue<Names>(message, "color"), types = skillValue<Names>(message, "block_type");
    const auto targets = skillValue<Nodes>(message, "targets");
    const bool isDown = skillValue<float>(message, "val") < 1;
    const bool areBombs = std::any_of(types.begin(), types.end(), [](const std::string& name) {
        return BlockUtility::getBlockType(name) == BlockType::CrackBomb;
    });
    UILayer* banner = SkillBanner::add(isDown ? "asset/interface/effect/skl_PanelDamageDown.ccbi"
                                              : "asset/interface/effect/skl_PanelDamageUP.ccbi",
                                       false);
    if (banner) fillEnhanceBanner(banner, colors, areBombs);
    // The timeline is named by direction and number of colours: three colours with a value of 1.5
    // play "up_3", with 0.8 "down_3".
    SkillBanner::play(banner, (isDown ? "down_" : "up_") + std::to_string(colors.size()), [] {});

    UnitNode* unit = PartyNode::currentUnit();
    const bool isTarget = std::find(targets.begin(), targets.end(), unit) != targets.end();
    for (auto* status : Battle::activeStatuses<EnhanceBlockStatusNode>(isTarget ? unit : nullptr)) {
        // Type and colour are matched separately, so two types and three colours in the message
        // cover all six pairs. The value shown comes from the status and not from the message.
        const bool isMeant =
            std::any_of(types.begin(), types.end(),
                        [status](const std::string& name) {
                            return BlockUtility::getBlockType(name, "") == status->getTargetType();
                        }) &&
            std::any_of(colors.begin(), colors.end(), [status](const std::string& name) {
                return BlockUtility::getBlockAttribute(name) == status->getBlockAttribute();
            });
        if (!isMeant) continue;
        for (Block* block : blockManager->getBlocks(status->getBlockAttribute())) {
            if (block->getBlockType() == status->getTargetType()) {
                showEnhancement(block, status->getEnhanceBlockValue());
            }
        }
    }
    onPuzzleSkillEnd();
}

// The data changes at once, the look only when the effect has played. A value below 1 counts as a
// weakening, as it does for the banner.
void PuzzleLayer::showEnhancement(Block* block, float value) {
    block->data.enhanced = true;
    block->data.enhanceValue = value;
    UILayer* effect = readLayer(value < 1 ? "asset/interface/effect/skl_Panel_pwdw_01.ccbi"
                                          : "asset/interface/effect/skl_Panel_pwup_01.ccbi");
    if (effect) {
        effect->setPosition(block->getPosition());
        effect->setScale(block->getScale());
        effect->setRotation(block->getRotation());
        effect->setRemoveByComplete(true);
        addChild(effect, kEffectZ + 1);
    }
    Drelm::Framework::UI::playTimelineThen(effect, "Default Timeline", [block = RefPtr<Block>(block)] {
        // The panel may have left the board while the effect ran; the reference keeps the object
        // alive, but there is nothing left to mark.
        if (!block->isOnBoard()) return;
        // Reads the flag again instead of passing true, so an enhancement that was taken away
        // meanwhile doesn't come back.
        block->setEnhanced(block->data.enhanced);
        block->setLocalZOrder(kMarkedZ);
    });
}

// The new marks wait for the end of the banner, where refreshAndEndSkill sets them and ends the
// skill.
void PuzzleLayer::onStatusPanelSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    if (!puzzleNode->hasActiveStatusPanel()) {
        onPuzzleSkillEnd();
        return;
    }
    const bool isDown = Battle::StatusPanelStatusNode::getStatusType(skillValue<float>(message, "val")) != 0;
    const auto status = skillValue<std::string>(message, "status");
    // Makes the second half of the timeline's name: "defense" plays "up_def" or "down_def". An
    // unknown status gives an empty name.
    const char* what = status == "attack"    ? "atk"
                       : status == "defense" ? "def"
                       : status == "heal"    ? "rep"
                                             : nullptr;
    UILayer* banner = SkillBanner::add(isDown ? "asset/interface/effect/skl_status_panel_anime_down.ccbi"
                                              : "asset/interface/effect/skl_status_panel_anime.ccbi",
                                       true);
    SkillBanner::play(banner, what ? std::string(isDown ? "down_" : "up_") + what : "",
                      [board = engine::WeakPtr<PuzzleLayer>(this)] {
                          if (board.get()) board->refreshAndEndSkill();
                      });
}

// Null for an animation that it doesn't know.
static UILayer* createPanelChainEffect(BlockAttribute option, BlockAttribute color, BlockType type,
                                       const std::string& animation) {
    // "chain_all" shows one picture in both places; "chain_oneway" shows the option's colour on
    // the left and the chained colour or type on the right.
    const bool isAll = animation == "chain_all";
    if (!isAll && animation != "chain_oneway") return nullptr;
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
        "asset/images/effect/panelchain/panelchain.plist");
    UILayer* effect = readLayer(isAll ? "asset/interface/effect/skl_panelchain_all.ccbi"
                                      : "asset/interface/effect/skl_panelchain_oneway.ccbi");
    // The caller gives either a colour or a type and leaves the other at None; the type decides
    // which one is used.
    const std::string frame = type == BlockType::None ? BlockResourceManager::getChainBlockTextureName(color)
                                                      : BlockResourceManager::getChainBlockTextureName(type);
    if (!effect) return nullptr;
    for (const std::string number : {"01", "02"}) {
        setFrame(effect, (isAll ? "panel" : "panel_right") + number, frame);
        if (!isAll) {
            setFrame(effect, "panel_left" + number, BlockResourceManager::getChainBlockTextureName(option));
        }
    }
    return effect;
}

void PuzzleLayer::onMultiColorChainSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    refreshBoardMarks();
    const auto animation = skillValue<std::string>(message, "animation");
    const BlockAttribute option = BlockUtility::getBlockAttribute(skillValue<std::string>(message, "option"));
    // The layers wait here without a parent, so these references keep them alive until
    // playChainEffects shows them.
    std::deque<RefPtr<UILayer>> effects;
    const auto add = [&](BlockAttribute color, BlockType type) {
        // A name that resolves to None gets no effect. If nothing is left, or the animation is
        // unknown, playChainEffects gets an empty line and ends the skill at once.
        if (color == BlockAttribute::None && type == BlockType::None) return;
        if (UILayer* effect = createPanelChainEffect(option, color, type, animation)) {
            effects.emplace_back(effect);
        }
    };
    for (const std::string& name : skillValue<Names>(message, "color")) {
        add(BlockUtility::getBlockAttribute(name), BlockType::None);
    }
    for (const std::string& name : skillValue<Names>(message, "block_type")) {
        add(BlockAttribute::None, BlockUtility::getBlockType(name));
    }
    playChainEffects(std::move(effects));
}

// One after the other
void PuzzleLayer::playChainEffects(std::deque<RefPtr<UILayer>> effects) {
    // Each call plays the first effect and hands the rest to the next call when it ends. Two
    // effects make three calls, with 2, 1 and 0 left, and the last one ends the skill.
    if (effects.empty()) {
        onPuzzleSkillEnd();
        return;
    }
    // Taken as a reference of its own before the pop, which might otherwise drop the last one
    // before the banner has a parent.
    const RefPtr<UILayer> next = effects.front();
    effects.pop_front();
    SkillBanner::show(next, false);
    SkillBanner::play(next, "Default Timeline", [board = engine::WeakPtr<PuzzleLayer>(this), effects] {
        if (board.get()) board->playChainEffects(effects);
    });
}

void PuzzleLayer::onCureBadStatusSkill(const SkillRequest& request) {
    // Only the virus has data on the panels to clear; for another status it is enough to refresh
    // the marks.
    if (skillValue<std::string>(*request->getFirstMessage(), "bad_status") == "virus") {
        for (auto& [id, block] : blockManager->allBlocks()) {
            if (!block->isVirusStatus()) continue;
            // The count and both values go together, and before the two calls below, so that these
            // find the panel already cured.
            block->data.setVirus(0);
            block->data.virusValueRate = 0;
            block->data.virusValueFix = 0;
            block->onCrackVirus(true);
            block->onUpdateBlockStatus();
        }
    }
    refreshAndEndSkill();
}

void PuzzleLayer::onReleaserSkill(const SkillRequest&) {
    for (auto& [id, block] : blockManager->allBlocks()) {
        if (!block->isFrozenStatus()) continue;
        // Cleared first, so the crack and the update of the look find a panel that is no longer
        // frozen.
        block->data.setFrozenCount(0);
        block->onCrackFrozen();
        block->onUpdateBlockStatus();
    }
    onPuzzleSkillEnd();
}

void PuzzleLayer::onChangePanelMaxSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    const bool isMore = skillValue<float>(message, "val") > 0;
    const auto targets = skillValue<Nodes>(message, "targets");
    const bool isNow = std::find(targets.begin(), targets.end(), PartyNode::currentUnit()) != targets.end();
    // What the new maximum leaves open after the panels on the board and those in reserve: 50 less
    // 3 less 42 gives 5. Zero or less, as after a reduction, generates nothing, and no panel is
    // removed here.
    const int missing = blockManager->getBlockMax() - blockManager->getReserveCount() -
                        static_cast<int>(blockManager->allBlocks().size());
    if (isNow && missing > 0) {
        blockManager->startGenerateBlock(1.5f,
                                         blockManager->generateRandomBlockDataList(missing, BlockType::None));
        stepWorldOnce();
    }
    UILayer* banner = SkillBanner::add(isMore ? "asset/interface/effect/skl_PuzzleLayer_ExpansionON.ccbi"
                                              : "asset/interface/effect/skl_PuzzleLayer_ExpansionOFF.ccbi",
                                       true);
    SkillBanner::play(
        banner, "Default Timeline", [board = engine::WeakPtr<PuzzleLayer>(this), isNow, isMore] {
            auto* scene = Battle::BattleSceneBase::getInstance();
            using Expansion = Battle::PuzzleLayerExpansionState;
            // The scene is asked for when the banner ends, not kept from the start. The board's
            // size changes only if the current unit was a target as the skill began; for others
            // the banner alone is played.
            if (isNow && scene) {
                scene->setPuzzleLayerExpansionState(isMore ? Expansion::ExpandAtOnce : Expansion::Collapsing);
                scene->setPuzzleLayerExpansionVisible(isMore);
            }
            if (board.get()) board->onPuzzleSkillEnd();
        });
}
