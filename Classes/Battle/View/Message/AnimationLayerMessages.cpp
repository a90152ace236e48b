// What enemies call out, and short notices over the board.
#include "Classes/Battle/Common/Damage/Surroundings.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/MessageLogManager.h"
#include "Classes/Battle/Common/Skill/EnemySkillNodeBase.h"
#include "Classes/Battle/Common/Skill/Script/EnemyCutinSkillNode.h"
#include "Classes/Battle/Common/Skill/Script/EnemyMessageSkillNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/Battle/View/Enemy/AreaLayer.h"
#include "Classes/Battle/View/Enemy/EnemyLayer.h"
#include "Classes/Battle/View/Enemy/FloorLayer.h"
#include "Classes/Battle/View/Enemy/GroundLayer.h"
#include "Classes/Battle/View/Message/AnimationLayer.h"
#include "Classes/Battle/View/Message/MessageLogLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using engine::CallFunc;
using engine::DelayTime;
using engine::Sequence;

namespace Battle {
namespace {

// Seconds. The first two stand in where a skill gives no time of its own; the last is the cap
// under auto skip and auto play.
constexpr float kNameTime = 1.2f, kDescriptionTime = 1.8f, kSkippedTime = 0.3f;

// The window grows with its text.
void fitWindow(AnimationLayer::UILayer* layout, const std::string& text) {
    auto* label = layout ? layout->GetUIComponentAtAll<engine::Label>("description") : nullptr;
    if (!label) return;
    // The text goes in before measuring, because the sizes below are read from the label.
    label->setString(text);
    // Adds a margin of 30 by 40, but never goes below 300 by 100: a label of 400 by 50 gets a
    // window of 430 by 100.
    const Size size(std::max(label->getContentSize().width + 30, 300.0f),
                    std::max(label->getContentSize().height + 40, 100.0f));
    if (Node* window = layout->GetUIComponentAtAll("window")) window->setContentSize(size);
    if (Node* caption = layout->GetUIComponentAtAll("caption")) {
        // A window of 300 by 100 puts the caption at (-132.7, 30). As the window grows, x falls
        // and y rises by half the gain, so the caption keeps its distance from the edges.
        caption->setPosition(17.3f - size.width / 2, size.height / 2 - 20);
    }
}

// A negative time means that none was given. Zero is a real answer, "do not show", and is kept: -1
// with 1.2 gives 1.2, 0 with 1.2 gives 0.
float timeOr(float seconds, float usual) {
    return seconds >= 0 ? seconds : usual;
}

GroundLayer* ground() {
    auto* scene = BattleSceneBase::getInstance();
    return scene && scene->getBattleLayer() ? scene->getBattleLayer()->getGroundLayer() : nullptr;
}

FloorLayer* floorLayer() {
    auto* scene = BattleSceneBase::getInstance();
    return scene && scene->getBattleLayer() ? scene->getBattleLayer()->getAreaLayer()->getFloorLayer()
                                            : nullptr;
}

}  // namespace

// Pairs an enemy with its view by index on the floor. Null when there is no scene, no battle layer
// or no enemy, so callers must check.
EnemyLayer* AnimationLayer::findEnemyLayer(CharacterNode* enemy) const {
    FloorLayer* floor = floorLayer();
    return floor && enemy ? floor->getEnemyLayerAtIndex(enemy->getIndex()) : nullptr;
}

// Every text is stored first and the visible log refreshed once afterwards; without a scene the
// texts are still recorded.
void AnimationLayer::addToLog(const std::vector<std::string>& texts) {
    for (const std::string& text : texts) MessageLogManager::getInstance()->addMessageLog(text);
    auto* scene = BattleSceneBase::getInstance();
    if (MessageLogLayer* log = scene ? scene->getMessageLogLayer() : nullptr) log->updateLogMessages();
}

// Waits on a node of its own, so that skipEnemySkillMessageAnimation() can end the wait by
// removing that node. Then skipped runs instead of atEnd.
void AnimationLayer::holdMessage(float seconds, Done atEnd, Done skipped) {
    messageTimerNode = Node::create();
    addChild(messageTimerNode);
    skipMessageCallback = std::move(skipped);
    messageTimerNode->runAction(Sequence::create(DelayTime::create(seconds), CallFunc::create([this, atEnd] {
                                                     // Both members are cleared before atEnd() runs,
                                                     // since it may move the battle on and start another
                                                     // hold, whose node and callback would otherwise be
                                                     // wiped here.
                                                     messageTimerNode = nullptr;
                                                     skipMessageCallback = nullptr;  // it may hold the battle
                                                     atEnd();
                                                 }),
                                                 engine::RemoveSelf::create()));
}

// ---- A skill's name ----

void AnimationLayer::onInvokeEnemySkillAnimation() {
    // With nobody queued there is no name to wait for, so updateState() is called directly, just
    // as it is after a name.
    if (skillUserQueue.empty()) return updateState();
    CharacterNode* enemy = skillUserQueue.front();
    skillUserQueue.pop_front();
    showEnemySkillAnimation(
        enemy, [this](EnemyLayer* layer, bool close) { endInvokeEnemySkillAnimation(layer, close); });
}

// Takes the floor's attacker and leaves skillUserQueue alone; otherwise it shows and ends the name
// as onInvokeEnemySkillAnimation() does.
void AnimationLayer::onInvokeChangeFormSkillAnimation() {
    FloorNode* floor = currentFloor();
    if (!floor || !floor->getAttacker()) return updateState();
    showEnemySkillAnimation(floor->getAttacker(), [this](EnemyLayer* layer, bool close) {
        endInvokeEnemySkillAnimation(layer, close);
    });
}

void AnimationLayer::endInvokeEnemySkillAnimation(EnemyLayer* enemy, bool close) {
    // close is false when no name was opened, as after a cut-in or a name time of zero.
    if (close && enemy) enemy->closeSkillName();
    updateState();
}

// Settles the skill's two times, prepares its description, then shows either a cut-in or the name.
// done comes at once without a skill, otherwise when the wait ends or is cut short.
void AnimationLayer::showEnemySkillAnimation(CharacterNode* character, NameEnd done) {
    auto* enemy = dynamic_cast<EnemyNode*>(character);
    EnemySkillNodeBase* skill = enemy ? enemy->getDecidedSkill() : nullptr;
    EnemyLayer* layer = findEnemyLayer(enemy);
    // Also covers a character that is not an EnemyNode, as enemy is null then. Times and
    // description stay as they were.
    if (!skill) return done(layer, false);
    skillNameTime = timeOr(skill->getSkillNameTime(), kNameTime);
    skillDescriptionTime = timeOr(skill->getSkillDescriptionTime(), kDescriptionTime);
    // These effects overrule the skill's own times, and with several the last one wins. They are
    // handed the usual times, not those just read from the skill.
    for (auto* effect : skill->GetChildren<EnemyMessageSkillNode>()) {
        skillNameTime = effect->getSkillNameTime(kNameTime);
        skillDescriptionTime = effect->getSkillDescriptionTime(kDescriptionTime);
        effect->setEnemyDeadType(enemy);
    }
    if ((skillNameTime <= 0 || skillDescriptionTime <= 0) && ground()) ground()->setIsNotGrayOut(true);
    // Only fills in the window; showEnemySkillDescription() opens it later. With a time of zero an
    // older text may stay in the label, but that method then returns before showing it.
    if (skillDescriptionTime > 0) setEnemySkillDescription(enemy->getSkillComment());

    const auto cutins = skill->GetChildren<EnemyCutinSkillNode>();
    if (!cutins.empty()) {
        constexpr float kCutinTime = 2;
        // With several cut-ins the last one counts. It replaces the name, so done gets false:
        // there is no name to close.
        showEnemySkillCutin(cutins.back()->getEnemyCutinId(), enemy->getSkillName(), enemy->getSkillComment(),
                            enemy->getSkillTitle());
        skillNameTime = kNameTime;
        // This timer is not kept in messageTimerNode, so a skip does not find it and the two
        // seconds run out in full. They also pass when the cut-in has no layer to play on.
        Node* timer = Node::create();
        addChild(timer);
        timer->runAction(Sequence::create(DelayTime::create(kCutinTime),
                                          CallFunc::create([done, layer] { done(layer, false); }),
                                          engine::RemoveSelf::create()));
        return;
    }

    auto end = [done, layer](bool close) { return [done, layer, close] { done(layer, close); }; };
    float hold = 0;
    if (skillNameTime > 0 && layer) {
        layer->showSkillName();
        const bool isShort = autoSkipMessage || AutoPlayLayer::getInstance()->isAuto();
        // The cap only shortens: 1.2 becomes 0.3, while a name time of 0.2 stays 0.2.
        hold = isShort ? std::min(skillNameTime, kSkippedTime) : skillNameTime;
    }
    // A hold of 0 still goes through the timer, so that done is reached the same way with or
    // without a name. At its natural end the name is closed only if it was opened.
    holdMessage(hold, end(hold > 0), end(true));
    // The skill's name time holds for one showing. skillDescriptionTime is left alone, because
    // showEnemySkillDescription() still needs it and resets it itself.
    skillNameTime = kNameTime;
}

void AnimationLayer::showEnemySkillCutin(int cutinId, const std::string& name, const std::string& comment,
                                         const std::string& title) {
    if (!raidEnemyCutinLayer) return;
    // With a title, the title is the heading and the skill's name the line, and the comment is
    // left out. Without one, the name is the heading and the comment the line.
    const std::string &line = title.empty() ? comment : name, &heading = title.empty() ? name : title;
    raidEnemyCutinLayer->setVisible(true);
    auto write = [this](const char* place, const std::string& text) {
        if (auto* label = raidEnemyCutinLayer->GetUIComponentAtAll<engine::Label>(place)) {
            label->setString(text);
        }
    };
    write("serif_ttf", line);
    write("serif_ttf_shadow", line);
    write("skill_title_label", heading);
    for (const char* place : {"character", "character_shadow"}) {
        auto* picture = raidEnemyCutinLayer->GetUIComponentAtAll<engine::Sprite>(place);
        if (picture) picture->setTexture(ImageStore::getEnemyCutinImage(cutinId));
    }
    raidEnemyCutinLayer->playTimeline("Default Timeline");
    addToLog({line, heading});
}

// ---- What it does ----

void AnimationLayer::setEnemySkillDescription(const std::string& text) {
    fitWindow(enemySkillMessageLayer, text);
}

void AnimationLayer::onEnemySkillEnd() {
    // One hold for all copies of the callback: that which would have cut the description short stays behind.
    auto hold = std::make_shared<std::shared_ptr<void>>(BattleManager::holdState());
    // If there is nothing to show, this callback runs before the call returns and the battle is
    // released at once.
    showEnemySkillDescription([hold] { hold->reset(); });
}

void AnimationLayer::showEnemySkillDescription(Done done) {
    // Takes the time and restores the usual one in a single step, so that the early return below
    // cannot leave one skill's time to the next.
    float seconds = std::exchange(skillDescriptionTime, kDescriptionTime);
    auto* label = enemySkillMessageLayer
                      ? enemySkillMessageLayer->GetUIComponentAtAll<engine::Label>("description")
                      : nullptr;
    // done must be called here too, since the caller may be holding the battle until it comes.
    if (seconds <= 0 || !label || label->getString().empty()) return done();
    if (autoSkipMessage || AutoPlayLayer::getInstance()->isAuto()) seconds = std::min(seconds, kSkippedTime);
    enemySkillMessageLayer->playTimeline("open");
    auto close = [this, done] {
        enemySkillMessageLayer->playTimeline("close");
        done();
    };
    // The same callback serves both ends: the window has to play its closing whether time ran out
    // or the player skipped.
    holdMessage(seconds, close, close);
    addToLog({label->getString()});
    if (Node* skip = enemySkillMessageLayer->GetUIComponentAtAll("skip_icon")) {
        Node* window = enemySkillMessageLayer->GetUIComponentAtAll("window");
        const Size size = enemySkillMessageLayer->getContentSize(),
                   shown = window ? window->getContentSize() : Size();
        skip->setVisible(!BattleNode::getInstance()->isCooperative());
        // Puts the icon at the window's lower right corner, taking the window as centred: a layer
        // of 640 by 960 with a window of 430 by 100 gives (535, 430).
        skip->setPosition((size.width + shown.width) / 2, (size.height - shown.height) / 2);
    }
}

bool AnimationLayer::skipEnemySkillMessageAnimation() {
    if (messageTimerNode) {
        messageTimerNode->removeFromParent();
        messageTimerNode = nullptr;
        // The callback is taken out of the member before it runs, because it may start a new hold
        // that sets the member again.
        if (Done skipped = std::exchange(skipMessageCallback, nullptr)) skipped();
        return true;
    }
    FloorLayer* floor = floorLayer();
    if (!floor) return false;
    const std::vector<EnemyLayer*> enemies = floor->getEnemyLayers();
    // Stops at the first enemy layer that had something to cut short, so one call skips at most
    // one of them.
    return std::any_of(enemies.begin(), enemies.end(),
                       [](EnemyLayer* enemy) { return enemy->skipEnemySkillMessageAnimation(); });
}

// ---- Short notices ----

void AnimationLayer::showSkillMessageAnimation(const std::string& text, Done done, bool onlyWhenIdle) {
    // A notice dropped here never calls done, so nothing may depend on that callback when
    // onlyWhenIdle is set.
    if (onlyWhenIdle && !skillMessageQueue.empty()) return;
    skillMessageQueue.push_back({text, std::move(done)});
    // The notice on the screen stays in the queue until it ends, so a size of 1 means that nothing
    // else was running. A copy is passed because the call may end at once and pop the front.
    if (skillMessageQueue.size() == 1)
        startSkillMessageAnimation(SkillMessageData(skillMessageQueue.front()));
}

void AnimationLayer::startSkillMessageAnimation(const SkillMessageData& data) {
    skillMessageHold = BattleManager::holdState();
    auto end = [this, data] {
        // Runs before the pop, so a notice added by the callback finds the queue occupied and is
        // only appended. With A on the screen and B added by A's callback, A is popped and B
        // started below.
        if (data.endCallback) data.endCallback();
        skillMessageHold.reset();
        skillMessageQueue.pop_front();
        if (!skillMessageQueue.empty()) {
            const SkillMessageData next = skillMessageQueue.front();
            startSkillMessageAnimation(next);
        }
    };
    constexpr const char* kShown = "open_close";
    // Without the layer or its timeline a notice counts as shown: its callback runs and the queue
    // moves on.
    if (!skillInvokeMessageLayer || !skillInvokeMessageLayer->hasTimeline(kShown)) return end();
    fitWindow(skillInvokeMessageLayer, data.messageText);
    skillInvokeMessageLayer->setTimelineEndCallback([end](const std::string& name) {
        if (name != kShown) return;
        const Done last = end;  // a copy: it may set the next callback
        last();
    });
    skillInvokeMessageLayer->playTimeline(kShown);
}

}  // namespace Battle
