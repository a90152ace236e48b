// Skills that act on the board ask for it in messages; here they wait for their turn. Parts of PuzzleLayer.
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/StatusMessage.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/Puzzle/Skill/BlockChangeAnimation.h"
#include "Classes/Battle/Puzzle/Skill/PuzzleSkillInfo.h"
#include "Classes/Battle/Puzzle/Skill/SkillMessage.h"
#include "Classes/Battle/View/Effect/BattleEffectLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WeakPtr.h"

#include <algorithm>
#include <iterator>

namespace MessageType = Battle::MessageType;

// Ties a message type to the method that carries it out, and says how such a request joins the
// line and when it may leave it.
struct PuzzleLayer::SkillKind {
    int messageType;
    void (PuzzleLayer::*handler)(const SkillRequest& request);
    bool isMerged = false;  // with the last one in the line, when that is of the same kind
    // Doesn't wait until earlier changes of panels have been shown.
    enum { Waits, NeverWaits, WaitsWithEffect } changes = Waits;
};

// Null for a type without a row, whose messages then never enter the line. Types may share a
// handler and still differ in waiting: ChangeBlock and Transform both use onChangeBlockSkill, but
// only ChangeBlock looks at its animation first.
const PuzzleLayer::SkillKind* PuzzleLayer::findSkillKind(int messageType) {
    using Board = PuzzleLayer;
    // Static, because the result points into the table and is used after the return.
    static constexpr SkillKind kKinds[] = {
        {MessageType::BlockBreakDamage, &Board::onBlockBreakDamageSkill},
        {MessageType::ChangeBlock, &Board::onChangeBlockSkill, false, SkillKind::WaitsWithEffect},
        {MessageType::DisHeart, &Board::onDisHeartSkill},
        {MessageType::DisPanel, &Board::onDisPanelSkill},
        {MessageType::DarkPanel, &Board::onDarkPanelSkill},
        {MessageType::PanelScaling, &Board::onPanelScalingSkill, false, SkillKind::NeverWaits},
        {MessageType::PanelFrozen, &Board::onPanelFrozenSkill, true},
        {MessageType::Cure, &Board::onCureBadStatusSkill},
        {MessageType::CureBlock, &Board::onCureBadBlockSkill, true},
        {MessageType::RemoveEnhancement, &Board::onRemoveEnhancementSkill},
        {MessageType::BombPanelScaling, &Board::onBombPanelScalingSkill, false, SkillKind::NeverWaits},
        {MessageType::ChangeBombRangeEffect, &Board::onChangeBombRangeSkill},
        {MessageType::InvalidateDisPanel, &Board::onInvalidateDisPanelSkill, true},
        {MessageType::PanelBreak, &Board::onPanelBreakSkill},
        {MessageType::InvalidateCrashPanel, &Board::onInvalidateCrashPanelSkill},
        {MessageType::AbilityLock, &Board::onAbilityLockSkill},
        {MessageType::BlockBreak, &Board::onBlockBreakSkill},
        {MessageType::ChangeCrashPanel, &Board::onChangeBlockSkill},
        {MessageType::ChangeMagnet, &Board::onChangeMagnetSkill, true},
        {MessageType::ExchangeBlock, &Board::onExchangeBlockSkill},
        {MessageType::EnhanceBlock, &Board::onEnhanceBlockSkill},
        {MessageType::MulticolorChain, &Board::onMultiColorChainSkill},
        {MessageType::Releaser, &Board::onReleaserSkill},
        {MessageType::PuzzleSituation, &Board::onBlockBreakSkill},
        {MessageType::BlockBreakOnly, &Board::onBlockBreakOnlySkill},
        {MessageType::Transform, &Board::onChangeBlockSkill},
        {MessageType::DimensionShield, &Board::onDimensionShieldSkill, true},
        {MessageType::VirusPanel, &Board::onPanelVirusSkill, true},
        {MessageType::StatusPanel, &Board::onStatusPanelSkill},
        {MessageType::ChangePanelMax, &Board::onChangePanelMaxSkill},
    };
    const auto* found =
        std::find_if(std::begin(kKinds), std::end(kKinds),
                     [messageType](const SkillKind& kind) { return kind.messageType == messageType; });
    return found == std::end(kKinds) ? nullptr : found;
}

// Laser and charge messages are dealt with at once and have no row in the table. The others are
// queued, and the first of them takes the lock and starts the line.
void PuzzleLayer::onInvokePuzzleSkill(Message* message) {
    const int type = message->GetType();
    if (type == MessageType::InvokeLaser) {
        laserIgnoreList = skillValue<KindList>(*message, "ignore_block_list");
        return;
    }
    if (type == MessageType::ChargePanel) playChargePanelEffect(*message);
    if (type == MessageType::ChargePanel || type == MessageType::ChargePanelCount) updateChargePanels();
    const SkillKind* kind = findSkillKind(type);
    if (!kind) return;

    const SkillRequest last = skillQueue.empty() ? nullptr : skillQueue.back();
    // addMessage refuses another type, so only neighbours of one type merge. A request that is
    // already running has left the line and takes no more messages from here.
    if (!last || !kind->isMerged || !last->addMessage(*message)) {
        // New magnets appear after everything else but these.
        const bool isBeforeLast =
            last && last->getMessageType() == MessageType::ChangeMagnet && !kind->isMerged;
        // With a magnet request last, a DarkPanel goes in before it, while a PanelFrozen, which is
        // a merging kind, goes behind it.
        skillQueue.insert(isBeforeLast ? std::prev(skillQueue.end()) : skillQueue.end(),
                          createPuzzleSkillInfo(*message));
    }
    // A held lock means that a dispatch is already planned or a skill is on its way, and its end
    // will go on with the line.
    if (skillLock) return;
    skillLock = Battle::BattleManager::holdState();
    // Put off even with 0 seconds, so that messages sent right after this one can still merge or
    // find their place before the first skill starts.
    runLater(0, [this] { dispatchPuzzleSkills(); });
}

PuzzleLayer::SkillRequest PuzzleLayer::createPuzzleSkillInfo(const Message& message) {
    return std::make_shared<PuzzleSkillInfo>(message);
}

// Starts the first request if nothing is in its way. The kind isn't checked for null, because only
// types from the table are queued.
void PuzzleLayer::dispatchPuzzleSkills() {
    if (skillRunning || skillQueue.empty()) return;
    const auto* scene = Battle::BattleSceneBase::getInstance();
    const SkillRequest request = skillQueue.front();
    const SkillKind* kind = findSkillKind(request->getMessageType());
    bool waitsForChanges = kind->changes == SkillKind::Waits;
    // A change of panels waits for earlier ones only when it brings an effect of its own; with no
    // animation or with "change_block" it may start while they are still being shown.
    if (kind->changes == SkillKind::WaitsWithEffect) {
        const auto animation = skillValue<std::string>(*request->getFirstMessage(), "animation");
        waitsForChanges = !animation.empty() && animation != "change_block";
    }
    // A running effect holds back every kind, even NeverWaits; unfinished panel animations hold
    // back only those that wait for them.
    skillDeferred = (scene && scene->getEffectLayer() && scene->getEffectLayer()->isEffectRunning()) ||
                    (waitsForChanges && !blockAnimations.empty());
    if (skillDeferred || !canDispatchPuzzleSkill()) return;
    // Both steps must come before the handler. It may end the skill inside its call, and
    // onPuzzleSkillEnd then starts whatever is first in the line: this same request, if it were
    // still there.
    skillQueue.pop_front();
    skillRunning = true;
    if (canInvokePuzzleSkill(request)) {
        (this->*kind->handler)(request);
    } else {
        skillQueue.push_front(request);
    }
}

// Every handler has to lead here once, at once or from a callback: without it the line stands
// still, and a second call could start a skill beside a running one. The lock is kept between
// skills and let go only when the line is empty.
void PuzzleLayer::onPuzzleSkillEnd() {
    skillRunning = false;
    if (skillQueue.empty()) {
        skillLock = nullptr;
    } else {
        dispatchPuzzleSkills();
    }
}

// Removing the message destroys the request's copy, so the pointer must not be used afterwards.
void PuzzleLayer::endSkillMessage(const SkillRequest& request, const Message* message) {
    request->removeMessage(message);
    if (request->getMessages().empty()) onPuzzleSkillEnd();
}

void PuzzleLayer::runLater(float seconds, std::function<void()> function) {
    runAction(engine::Sequence::create(engine::DelayTime::create(seconds),
                                       engine::CallFunc::create(std::move(function))));
}

void PuzzleLayer::playSkillEffect(const std::string& name, std::function<void()> onHit,
                                  std::function<void()> onEnd) {
    // The effect may outlive the board, and may end without its hit.
    const auto hit = std::make_shared<std::function<void()>>(std::move(onHit));
    // The function is swapped for null on the first call, so a later hit does nothing.
    const auto hitOnce = [board = engine::WeakPtr<PuzzleLayer>(this), hit] {
        if (auto function = std::exchange(*hit, nullptr); function && board.get()) function();
    };
    // Makes up for a hit that never came, so that onHit has always run before onEnd while the
    // board exists.
    const auto end = [board = engine::WeakPtr<PuzzleLayer>(this), hitOnce, onEnd = std::move(onEnd)] {
        hitOnce();
        if (board.get()) onEnd();
    };
    const auto* scene = Battle::BattleSceneBase::getInstance();
    if (scene && scene->getEffectLayer()) {
        scene->getEffectLayer()->showBlockChangeEffect(name, hitOnce, end);
    } else {
        // Without an effect layer both steps run now, hit first, and the skill ends inside this
        // call.
        end();
    }
}

void PuzzleLayer::refreshAndEndSkill() {
    // Before the end, which may start the next skill at once; that one then finds the marks up to
    // date.
    refreshBoardMarks();
    onPuzzleSkillEnd();
}

void PuzzleLayer::onChangeBombRangeSkill(const SkillRequest&) {
    refreshBoardMarks();
    int played = 0;
    // Adds up what the panels report, so that one sound serves the whole board and none is played
    // when nothing changed.
    for (auto& [id, block] : blockManager->allBlocks()) played += block->playChangeBombRangeEffect();
    if (played > 0) Quorvane::AudioManager::getInstance()->playEffectFrameMax("change_block", 1);
    onPuzzleSkillEnd();
}

void PuzzleLayer::onDisHeartSkill(const SkillRequest& request) {
    // A heart seal is a panel seal with the colour fixed to Heal.
    startDisPanelSkill(BlockAttribute::Heal,
                       skillValue<std::string>(*request->getFirstMessage(), "animation"));
}

void PuzzleLayer::onDisPanelSkill(const SkillRequest& request) {
    const Message& message = *request->getFirstMessage();
    // The colour comes as a number here, not as a name like in the enhancement and chain skills.
    startDisPanelSkill(static_cast<BlockAttribute>(skillValue<int>(message, "attribute")),
                       skillValue<std::string>(message, "animation"));
}

void PuzzleLayer::onDimensionShieldSkill(const SkillRequest& request) {
    // Messages of this kind are merged, and the first one's animation stands for all of them.
    showInvokeDimensionShieldAnimation(skillValue<std::string>(*request->getFirstMessage(), "animation"));
}
