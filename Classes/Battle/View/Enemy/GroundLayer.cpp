/*
 * Draws the stage behind the enemies and moves it from floor to floor. A clipped picture fills the
 * stage, a layout with named timelines plays the transitions, and a dark layer lies over both
 * during attacks. The battle's states start all this; in return the battle moves on through
 * showEnemies, which a timeline's event, its end or a missing layout can reach. A boss floor takes
 * a detour: the alert timeline ends with a posted message, and another message starts the second
 * half. A status of the party can replace the background at any time.
 */
#include "Classes/Battle/View/Enemy/GroundLayer.h"

#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Skill/SkillMessage.h"
#include "Classes/Battle/Common/Status/Look/SetBackgroundStatusNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Turn/TurnMessage.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/View/Scene/BattleMusic.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/Battle/Message.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::Action;
using engine::CallFunc;
using engine::Color4B;
using engine::ColorLayer;
using engine::DelayTime;
using engine::FadeIn;
using engine::FadeOut;
using engine::FadeTo;
using engine::Label;
using engine::MoveBy;
using engine::ScaleTo;
using engine::Sequence;
using engine::Spawn;
using Quorvane::AudioManager;
using Quorvane::QuorSprite;

namespace Battle {
namespace {

constexpr float kBelowStage = 483 + 70;  // the board, and the band under it
// The old music's fade is shorter than the wait for the boss's, so the two are not meant to
// overlap.
constexpr float kMusicFadeSeconds = 0.4f, kBossMusicDelay = 1.3f;
constexpr std::uint8_t kGrayOpacity = 100;

SetBackgroundStatusNode* backgroundStatus() {
    // Only the first such status counts. Null when there is no party or it has none, and then the
    // area's own background is used.
    PartyNode* party = PartyNode::ofBattle();
    auto found =
        party ? party->GetChildren<SetBackgroundStatusNode>() : std::vector<SetBackgroundStatusNode*>();
    return found.empty() ? nullptr : found.front();
}

}  // namespace

GroundLayer::GroundLayer() = default;
GroundLayer::~GroundLayer() = default;

Size GroundLayer::getStageSize() const {
    Size window = engine::Director::getInstance()->getWinSize();
    // In a window 640 wide and 1136 high the stage is 640 by 583.
    return {window.width, window.height - kBelowStage};
}

float GroundLayer::getStageSpriteScale(Size picture) const {
    // A sprite has no size before it gets its texture; dividing by that would give no usable
    // scale.
    if (picture.width <= 0 || picture.height <= 0) return 1;
    Size stage = getStageSize();
    // The larger ratio covers the stage without gaps and lets the rest stick out to be clipped. A
    // picture of 640 by 400 on a stage of 640 by 583 gets max(1, 1.46) = 1.46 and is about 933
    // wide.
    return std::max(stage.width / picture.width, stage.height / picture.height);
}

void GroundLayer::coverStage(QuorSprite* picture) {
    // clipNode stands in the middle of the stage, so a picture with its anchor in the centre and
    // its position at 0, 0 is centred.
    picture->setAnchorPoint({0.5f, 0.5f});
    picture->setScale(getStageSpriteScale(picture->getContentSize()));
}

bool GroundLayer::init() {
    if (!Layer::init()) return false;
    areaNode = BattleNode::getInstance()->getAreaNode();
    Size stage = getStageSize();
    auto* stencil = ColorLayer::create(Color4B(255, 255, 255, 255), stage.width, stage.height);
    stencil->setAnchorPoint({0.5f, 0.5f});
    // The stencil is centred on the clipping node in the same way as the pictures inside it.
    stencil->ignoreAnchorPointForPosition(false);
    clipNode = engine::ClippingNode::create(stencil);
    clipNode->setPosition(stage.width / 2, stage.height / 2);
    addChild(clipNode);

    SetBackgroundStatusNode* status = backgroundStatus();
    stageSprite = QuorSprite::create();
    clipNode->addChild(stageSprite);
    // A status comes before the area's background; with neither the path is empty and no texture
    // is set.
    std::string path = status ? status->getBgPath() : areaNode ? areaNode->getBackground() : "";
    if (!path.empty()) {
        // The scale depends on the picture's size, so it is set when the texture is there. By then
        // the seasonal background may have been made, and it takes the same scale.
        auto cover = [this] {
            coverStage(stageSprite);
            if (seasonalBackground) seasonalBackground->setScale(stageSprite->getScale());
        };
        stageSprite->setTexture(path, cover, false);
    }
    if (!status && areaNode && areaNode->hasOption("april2023")) {
        seasonalBackground =
            CCBManager::getInstance()->readFile<UILayer>("asset/interface/battleBG/Background1272.ccbi");
        if (seasonalBackground) {
            // The plain sprite is only hidden, since it still provides the scale, and a later
            // status shows it again. While it is hidden, walkOn does nothing.
            stageSprite->setVisible(false);
            seasonalBackground->setScale(getStageSpriteScale(stageSprite->getContentSize()));
            clipNode->addChild(seasonalBackground);
        }
    }

    // The layout may be missing. The methods that use it check for that and let the battle go on
    // without a transition.
    transitionLayer =
        CCBManager::getInstance()->readFile<UILayer>("asset/interface/battle/CCBBBG_0901_Transition.ccbi");
    if (transitionLayer) {
        transitionLayer->setTimelineEndCallback([this](const std::string& name) { endTransition(name); });
        transitionLayer->setVisible(false);
        transitionLayer->AddDelegate(this);
        transitionLayer->setPosition(getContentSize().width / 2, 0);
        addChild(transitionLayer, 100);
        int floors = areaNode ? static_cast<int>(areaNode->getFloors().size()) : 0;
        // The number of floors stays the same for the whole area and is set once; updateLabel sets
        // the others on each floor.
        for (const char* label : {"m_pStageNum001", "m_pStageNum002"}) setNumber(label, floors);
        for (const char* label : {"m_pOldNum001", "m_pCurrentNum001", "m_pCurrentNum002"})
            setNumber(label, 0);
    }
    // Above the transition layout, 200 against 100, so that this darkens too.
    grayOutLayer = ColorLayer::create(Color4B(0, 0, 0, kGrayOpacity), stage.width, stage.height);
    grayOutLayer->setVisible(false);
    addChild(grayOutLayer, 200);
    registerBattleState();
    return true;
}

void GroundLayer::registerBattleState() {
    BattleManager* battle = BattleManager::getInstance();
    battle->GetState(StateId::Progression)
        ->SetDelegator(State::PhaseBegin, this, &GroundLayer::beginProgressionStart);
    State* boss = battle->GetState(StateId::BossFloorStart);
    boss->SetDelegator(State::PhaseBegin, this, &GroundLayer::onBattleStartBoss);
    boss->SetDelegatorF(State::PhaseUpdate, this, &GroundLayer::updateBattleStartBoss);
    boss->SetDelegatorM(State::PhaseMessage, this, &GroundLayer::endBattleStartBossAlert);
    // The dark layer belongs to these four states: it comes with their beginning and goes with
    // their end.
    for (int id : {StateId::PartyAttack, StateId::FeverAttack, StateId::Skill, StateId::EnemySkill}) {
        battle->GetState(id)->SetDelegator(State::PhaseBegin, this, &GroundLayer::startGrayOutGround);
        battle->GetState(id)->SetDelegator(State::PhaseEnd, this, &GroundLayer::endGrayOutGround);
    }
    // A status can change the background in the middle of whatever state is running.
    battle->GetState(StateId::Any)->SetDelegatorM(State::PhaseMessage, this, &GroundLayer::updateStageSprite);
}

// ---- Where things stand ----

namespace {

void place(UILayer* layer, const char* name, Vec2 position) {
    Node* node = layer ? layer->GetUIComponent(name) : nullptr;
    if (node) node->setPosition(position);
}

}  // namespace

void GroundLayer::setBattleFieldDiskPos(Vec2 position) {
    Node* camera = transitionLayer ? transitionLayer->GetUIComponent("cameraNode") : nullptr;
    // The camera node's height is taken off: for a wanted height of 300 and a camera at 40 the
    // disk is set to 260.
    place(transitionLayer, "battleField", {position.x, position.y - (camera ? camera->getPositionY() : 0)});
}

void GroundLayer::setTelopPos(Vec2 position) {
    place(transitionLayer, "groundTelop", position);
}

void GroundLayer::setParticlesPos(Vec2 position) {
    place(transitionLayer, "particleNode", position);
}

Node* GroundLayer::getBattleFieldDisk() const {
    return transitionLayer ? transitionLayer->GetUIComponent("battleField") : nullptr;
}

Node* GroundLayer::getDiskImage() const {
    return transitionLayer ? transitionLayer->GetUIComponent("disk_1") : nullptr;
}

void GroundLayer::setNumber(const char* label, int number) {
    if (!transitionLayer) return;
    if (auto* text = transitionLayer->GetUIComponentAtAll<Label>(label))
        text->setString(std::to_string(number));
}

void GroundLayer::updateLabel() {
    FloorNode* floor = areaNode ? areaNode->getCurrentFloor() : nullptr;
    int index = floor ? floor->getIndex() : 0;
    setNumber("m_pCurrentNum001", index);
    setNumber("m_pCurrentNum002", index);
    // On floor 3 the layout counts from 2 to 3, on the first from 0 to 1.
    setNumber("m_pOldNum001", index - 1);
}

// ---- From floor to floor ----

void GroundLayer::beginProgressionStart() {
    // The numbers must be right before the timeline shows them.
    updateLabel();
    playFloorTransition();
}

// The picture grows past the viewer, and leaves the same one behind: a walk without an end.
void GroundLayer::walkOn() {
    constexpr float kSeconds = 0.9f, kStep = 0.15f, kStepHeight = 9, kZoom = 2.2f;
    constexpr float kVanishingPoint = 0.14f;  // above the middle, as a share of the stage's height
    // There is nothing to copy without a texture, and a hidden sprite means that the seasonal
    // background is shown instead.
    if (!stageSprite->getTexture() || !stageSprite->isVisible()) return;
    // Only this copy moves. stageSprite stays where it is and appears as the copy fades.
    auto* passing =
        engine::Sprite::createWithTexture(stageSprite->getTexture(), stageSprite->getTextureRect());
    passing->setScale(stageSprite->getScale());
    // Keeps the vanishing point still while the copy grows: a point at height h moves up to 2.2 *
    // h, and this shift of -1.2 * h brings it back. On a stage 583 high that is about 98 down.
    // Both actions need the same duration and curve, or the point would drift on the way.
    const Vec2 way(0, (1 - kZoom) * kVanishingPoint * getStageSize().height);
    passing->runAction(Spawn::create(
        engine::EasedAction::create(ScaleTo::create(kSeconds, kZoom * passing->getScale()),
                                    engine::EaseCurve::sineIn),
        engine::EasedAction::create(MoveBy::create(kSeconds, way), engine::EaseCurve::sineIn),
        Sequence::create(DelayTime::create(kSeconds * 0.4f), FadeOut::create(kSeconds * 0.6f))));
    // The up and down of the steps is on a parent node, apart from the copy's own movement.
    Node* walker = Node::create();
    walker->addChild(passing);
    clipNode->addChild(walker);
    auto step = [](float height) {
        return engine::EasedAction::create(MoveBy::create(kStep, {0, height}), engine::EaseCurve::sineInOut);
    };
    // Six steps of 0.15 seconds last as long as the zoom's 0.9 and end at the height where they
    // began. The walker then removes itself together with the copy, so their number must fit
    // kSeconds.
    walker->runAction(Sequence::create(step(kStepHeight), step(-kStepHeight), step(kStepHeight),
                                       step(-kStepHeight), step(kStepHeight), step(-kStepHeight),
                                       engine::RemoveSelf::create()));
}

void GroundLayer::playFloorTransition() {
    // Set before anything that can reach showEnemies, which would otherwise do nothing and leave
    // the battle waiting.
    areEnemiesAwaited = true;
    walkOn();
    FloorNode* floor = areaNode ? areaNode->getCurrentFloor() : nullptr;
    const char* timeline = floor && floor->getIndex() > 1 ? "NEXT" : "FIRSTMOVE";
    if (!transitionLayer || !transitionLayer->hasTimeline(timeline)) return showEnemies();
    transitionLayer->setVisible(true);
    transitionLayer->playTimeline(timeline);
}

void GroundLayer::OnEventCallback(Node*, const std::string& name) {
    if (name == "SHOW_ENEMIES") showEnemies();
}

void GroundLayer::showEnemies() {
    // Both the timeline's event and its end come here. The flag is cleared with the first call, so
    // the battle moves on by one state and not by two.
    if (std::exchange(areEnemiesAwaited, false)) BattleManager::getInstance()->goToNextState();
}

void GroundLayer::endTransition(const std::string& timeline) {
    if (timeline == "NEXT_BOSS_START") {
        stopMusic();
        // The enemies stay away for now: the second half waits for BossStartAnimationEnd in
        // endBattleStartBossAlert.
        BattleManager::getInstance()->PostMessage(new Message(MessageType::StartAnimationEnd));
    } else if (timeline == "FIRSTMOVE" || timeline == "NEXT" || timeline == "NEXT_BOSS_END") {
        showEnemies();  // a layout without the event must not stop the battle
        // The layout goes on moving between transitions. The end of LOOP itself matches no branch
        // here.
        transitionLayer->playTimeline("LOOP");
    }
}

void GroundLayer::stopMusic() {
    fading = false;
    AudioManager::getInstance()->stopBackgroundMusic();
    // Put back for the next music, which would be silent with the fader at 0. This comes after the
    // stop, or the old music would be heard at full volume again.
    AudioManager::getInstance()->setBackgroundMusicFader(1);
}

void GroundLayer::onBattleStartBoss() {
    updateLabel();
    // Only marks the start; updateBattleStartBoss does the fading, frame by frame.
    fading = true;
    fadeElapsed = 0;
    // Without an alert the boss floor uses the transition of the other floors, and the boss's
    // music follows on a timer.
    if (areaNode && areaNode->hasOption("no_alert")) {
        playFloorTransition();
        Node* timer = Node::create();
        addChild(timer);
        timer->runAction(Sequence::create(DelayTime::create(kBossMusicDelay),
                                          CallFunc::create([] { BattleMusic::playBoss(); }),
                                          engine::RemoveSelf::create()));
        return;
    }
    // The flag is set already here but used only in the second half, after the alert and the
    // message that follows it.
    areEnemiesAwaited = true;
    walkOn();
    if (transitionLayer && transitionLayer->hasTimeline("NEXT_BOSS_START")) {
        transitionLayer->setVisible(true);
        transitionLayer->playTimeline("NEXT_BOSS_START");
    } else {
        // Acts as if the timeline had just ended, so the message is posted even without a layout.
        endTransition("NEXT_BOSS_START");
    }
}

void GroundLayer::updateBattleStartBoss(float seconds) {
    // stopMusic clears the flag. If the alert ends before the fade does, this no longer touches
    // whatever music plays next.
    if (!fading) return;
    fadeElapsed += seconds;
    if (fadeElapsed < kMusicFadeSeconds) {
        // After 0.1 of the 0.4 seconds the fader is at 0.75.
        AudioManager::getInstance()->setBackgroundMusicFader(1 - fadeElapsed / kMusicFadeSeconds);
    } else {
        stopMusic();
    }
}

void GroundLayer::endBattleStartBossAlert(Message* message) {
    if (message->GetType() != MessageType::BossStartAnimationEnd) return;
    if (transitionLayer && transitionLayer->hasTimeline("NEXT_BOSS_END")) {
        transitionLayer->playTimeline("NEXT_BOSS_END");
    } else {
        // No second half to play, so the battle moves on directly.
        showEnemies();
    }
}

// ---- The stage darkens for attacks ----

void GroundLayer::startGrayOutGround() {
    bool isAnimating = grayOutLayer->getNumberOfRunningActions() > 0;
    // Show comes before the fade below, and with an old opacity the stage would turn dark in one
    // jump.
    grayOutLayer->setOpacity(0);
    if (notGrayOut && isAnimating) return;
    // A brightening from the attack before may still be running and would hide the layer at its
    // end.
    grayOutLayer->stopAllActions();
    grayOutLayer->runAction(Sequence::create(DelayTime::create(notGrayOut ? 0.1f : 0.2f),
                                             engine::Show::create(), FadeTo::create(0.2f, kGrayOpacity)));
}

void GroundLayer::endGrayOutGround() {
    notGrayOut = false;
    // The attack ended while the layer was still changing. It is cleared at once, as a fade from
    // full darkness would make the stage darker first.
    if (grayOutLayer->getNumberOfRunningActions() > 0) {
        grayOutLayer->stopAllActions();
        grayOutLayer->setOpacity(0);
        grayOutLayer->setVisible(false);
        return;
    }
    // The darkness stays for another 0.3 seconds, then fades for 0.4 and is hidden.
    grayOutLayer->setOpacity(kGrayOpacity);
    grayOutLayer->runAction(
        Sequence::create(DelayTime::create(0.3f), FadeTo::create(0.4f, 0), engine::Hide::create()));
}

// ---- Statuses change the background ----

void GroundLayer::removeIncomingSprite() {
    if (!incomingSprite) return;
    incomingSprite->stopAllActions();
    incomingSprite->removeFromParent();
    // switchStageSprite checks for null, so a texture that arrives after this starts no switch.
    incomingSprite = nullptr;
}

void GroundLayer::updateStageSprite(Message* message) {
    if (message->GetType() != MessageType::ChangeBackground) return;
    float scale = getStageSpriteScale(stageSprite->getContentSize());
    // Ends a switch that is still running and puts the picture back to its resting state. The
    // action that would have cleaned up at its end is dropped too, which is why the incoming
    // sprite is removed by hand.
    stageSprite->stopAllActions();
    stageSprite->setScale(scale);
    stageSprite->setPosition(0, 0);
    stageSprite->setOpacity(255);
    removeIncomingSprite();

    SetBackgroundStatusNode* status = backgroundStatus();
    auto cover = [this] { coverStage(stageSprite); };
    if (!status) {
        // The status is gone: the area's own picture returns at once, whatever the mode was
        // before.
        if (areaNode) stageSprite->setTexture(areaNode->getBackground(), cover, false);
        return;
    }
    if (seasonalBackground) {  // it would hide the new one
        stageSprite->setVisible(true);
        seasonalBackground->removeFromParent();
        seasonalBackground = nullptr;
    }
    std::string path = status->getBgPath();
    int mode = status->getSwitchingMode();
    if (mode == SetBackgroundStatusNode::AtOnce) {
        stageSprite->setTexture(path, cover, true);
        return;
    }
    float seconds = status->getSwitchingDuration();
    incomingSprite = QuorSprite::create();
    // The switch begins only when the new picture is loaded; until then the old one stays fully
    // visible. The lambda keeps copies of the mode, duration, scale and path for that time.
    incomingSprite->setTexture(
        path, [=] { switchStageSprite(mode, seconds, scale, path); }, false);
}

void GroundLayer::switchStageSprite(int mode, float seconds, float scale, const std::string& path) {
    using Status = SetBackgroundStatusNode;
    // A mode outside this range leaves the old picture on the stage. The test relies on the slides
    // and zooms lying between CrossFade and ZoomOut.
    if (!incomingSprite || mode < Status::CrossFade || mode > Status::ZoomOut) return;
    coverStage(incomingSprite);
    clipNode->addChild(incomingSprite);
    float covering = incomingSprite->getScale(), width = getStageSize().width;
    // Used by the slides alone. On a stage 640 wide SlideLeft gives -640: the new picture starts
    // at 640 and moves to 0, while the old one goes from 0 to -640 beside it.
    Vec2 way(mode == Status::SlideLeft ? -width : width, 0);
    bool isSlide = mode == Status::SlideLeft || mode == Status::SlideRight;
    Action *comes = nullptr, *goes = nullptr;
    if (isSlide) {
        incomingSprite->setPosition(way * -1);
        comes = MoveBy::create(seconds, way);
        goes = MoveBy::create(seconds, way);
    } else {
        incomingSprite->setOpacity(0);
        comes = FadeIn::create(seconds);
        goes = FadeOut::create(seconds);
        if (mode == Status::ZoomIn) {
            // The new picture shrinks from ten times its covering size as it fades in, while the
            // old one fades out in place.
            incomingSprite->setScale(10 * covering);
            comes = Spawn::create(ScaleTo::create(seconds, scale), FadeIn::create(seconds));
        } else if (mode == Status::ZoomOut) {
            // The reverse: the old picture grows to scale 10 and fades, and the new one fades in
            // at its final size.
            goes = Spawn::create(ScaleTo::create(seconds, 10), FadeOut::create(seconds));
        }
    }
    incomingSprite->runAction(comes);
    // stageSprite takes over the new picture, since walkOn and the next switch start from it. The
    // incoming sprite goes last, so that the stage is covered throughout. The path is captured as
    // a copy because the parameter is gone by the time this runs.
    stageSprite->runAction(Sequence::create(goes, CallFunc::create([this, covering, path] {
                                                stageSprite->setPosition(0, 0);
                                                stageSprite->setOpacity(255);
                                                stageSprite->setTexture(path);
                                                stageSprite->setScale(covering);
                                                removeIncomingSprite();
                                            })));
}

}  // namespace Battle
