/*
 * Shows one charge panel, gives it a body in the physics world and leads it through a chain.
 * Turns, charge and colour belong to the status node; the panel reads them and passes chain counts
 * back to it. During a chain it goes from idle to cracked to burst, until resetState makes it
 * ready again. Named timelines drive the look, and the callback at the end of each chooses the
 * next one from the charge reached. init must have run before anything else is called, because the
 * other methods use its nodes without checking them.
 */
#include "Classes/Battle/Puzzle/Board/ChargePanel.h"

#include "Classes/Battle/Common/Status/Board/ChargePanelStatusNode.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"
#include "platform/engine/text/Label.h"

#include <box2d/box2d.h>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

ChargePanel* ChargePanel::create(Battle::ChargePanelStatusNode* status, b2World* world) {
    return engine::make<ChargePanel>(status, world);
}

bool ChargePanel::init(Battle::ChargePanelStatusNode* status, b2World* world) {
    if (!Node::init()) return false;
    statusNode = status;
    generateNumber = status->getGenerateNumber();
    const auto* scene = Battle::BattleSceneBase::getInstance();
    const PuzzleLayer* board = scene ? scene->getPuzzleLayer() : nullptr;
    manager = board ? board->getBlockManager() : nullptr;

    status->setPanelPosition(status->getRequestedPosition());
    setPosition(status->getPanelPosition());

    panelLayer = status->getPanelNode();
    const Size size = status->getPanelSize();
    panelLayer->setPosition(Vec2(size) * 0.5f);
    addChild(panelLayer);
    // The size has to be set before initPhysics, which takes the radius of the body from it, just
    // as the position above becomes that of the body.
    setContentSize(size);
    setAnchorPoint({0.5f, 0.5f});
    panelLayer->playTimeline("upper");
    panelLayer->setTimelineEndCallback([this](const std::string& ended) { endTimelineCallback(ended); });
    electrificationNode = part("electrification");
    electrificationNode->setVisible(false);

    initLabel();
    initPhysics(world);
    initChargeGauge();
    // This must follow initChargeGauge, as it moves the gauge made there.
    updateView();
    return true;
}

// Callers can use the result without a check, because a missing part is replaced by an empty node.
// That node isn't registered under the name, so another call with the same name adds another one.
Node* ChargePanel::part(const char* name) const {
    Node* found = panelLayer->GetUIComponentAtAll(name);
    if (found) return found;
    auto* standIn = Node::create();
    panelLayer->addChild(standIn);
    return standIn;
}

void ChargePanel::initLabel() {
    turnWhiteNode = part("turn_white");
    turnRedNode = part("turn_red");
    infinityNode = part("infinity");
    whiteLabel = panelLayer->GetUIComponentAtAll<engine::Label>("label_white");
    redLabel = panelLayer->GetUIComponentAtAll<engine::Label>("label_red");

    // A negative number means no limit: -1 shows the infinity sign, 1 the red number, and 0 or 3
    // the white one.
    const int turns = statusNode->getTurn();
    infinityNode->setVisible(turns < 0);
    turnRedNode->setVisible(turns == 1);
    turnWhiteNode->setVisible(turns >= 0 && turns != 1);
    // Both labels get the number, so the red one is already right when it takes over.
    for (engine::Label* label : {whiteLabel, redLabel}) {
        if (label && turns >= 0) label->setString(std::to_string(turns));
    }
}

void ChargePanel::initPhysics(b2World* world) {
    b2BodyDef definition;
    // A static body isn't moved by gravity or by the blocks that rest on it; fall() makes it
    // dynamic.
    definition.type = b2_staticBody;
    definition.position.Set(getPositionX() / kPointsPerMetre, getPositionY() / kPointsPerMetre);
    // Stored as a Block pointer, so it must be read back as one and cast down from there.
    definition.userData.pointer = reinterpret_cast<std::uintptr_t>(static_cast<Block*>(this));
    // The world is remembered because a body can only be destroyed by the one that made it. moveTo
    // comes here again without destroying the old body, which goes with its world.
    panelWorld = world;
    panelBody = world->CreateBody(&definition);

    b2CircleShape circle;
    circle.m_radius = static_cast<float>(getContentSize().width * 0.5 / kPointsPerMetre);
    b2FixtureDef fixture;
    fixture.shape = &circle;
    fixture.friction = 0.2f;
    fixture.restitution = 0.55f;
    fixture.restitutionThreshold = kRestitutionThreshold;
    // This has no effect while the body is static, but gives it its mass once it falls.
    fixture.density = 0.7f;
    panelBody->CreateFixture(&fixture);
}

void ChargePanel::destroyPanelBody() {
    if (panelBody) panelWorld->DestroyBody(panelBody);
    // A second call, or fall() afterwards, then does nothing.
    panelBody = nullptr;
}

void ChargePanel::fall() {
    if (!panelBody) return;
    // The type has to change first, since Box2D ignores a velocity set on a static body. The speed
    // follows the game's time scale: at 2 the panel starts with 0.36 metres per second downwards.
    panelBody->SetType(b2_dynamicBody);
    panelBody->SetAwake(true);
    panelBody->SetLinearVelocity(
        {0, -0.18f * engine::Director::getInstance()->getScheduler()->getTimeScale()});
}

void ChargePanel::initChargeGauge() {
    Node* frame = part("gauge_unit_all");
    // The pictures of both sides are hidden. The gauge draws its own copy of the full one, and the
    // others only supply positions.
    for (const char* name : {"unit_gauge", "enemy_gauge", "unit_gauge_full", "enemy_gauge_full",
                             "unit_gauge_frame", "enemy_gauge_frame"}) {
        part(name)->setVisible(false);
    }
    const bool isEnemy = statusNode->isEnemyPanel();
    const auto* picture =
        panelLayer->GetUIComponentAtAll<engine::Sprite>(isEnemy ? "enemy_gauge_full" : "unit_gauge_full");
    // Without a picture the gauge is made from an empty sprite, so that updateChargeGauge always
    // has one to move.
    auto* bar =
        picture ? engine::Sprite::createWithSpriteFrame(picture->getSpriteFrame()) : engine::Sprite::create();
    gaugeTimer = engine::ProgressTimer::create(bar);
    gaugeTimer->setType(engine::ProgressTimer::Type::bar);
    // The bar changes in height only and grows from its lower edge.
    gaugeTimer->setBarChangeRate({0, 1});
    gaugeTimer->setMidpoint({0, 0});
    gaugeTimer->setAnchorPoint({0.5f, 0.5f});
    gaugeTimer->setPercentage(0);
    gaugeTimer->setPosition(part("unit_gauge")->getPosition());
    gaugeTimer->setScale(0.8f * panelLayer->getScale());
    frame->addChild(gaugeTimer);

    thunderLayer = panelLayer->GetChildLayer("thunder");
    if (thunderLayer) thunderLayer->setVisible(false);
    itemLayer = CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_chargepanel_panel_item2.ccbi");
    if (!itemLayer) itemLayer = UILayer::create();
    if (thunderLayer) itemLayer->setPosition(thunderLayer->getPosition());
    itemLayer->playTimeline("Charge_off");
    frame->addChild(itemLayer);

    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(
        "asset/images/effect/chargePanel/charge_panel.plist");
    itemSprite = engine::Sprite::createWithSpriteFrameName(isEnemy ? "bgi_charge_panel_enemy_item1.png"
                                                                   : "bgi_charge_panel_item1.png");
    itemSprite->setPosition(part("unit_gauge_frame")->getPosition());
    frame->addChild(itemSprite);
}

BlockAttribute ChargePanel::getBlockAttribute() const {
    return statusNode->getAttribute();
}

// The item flashes in both cases; only the electrification depends on the argument.
void ChargePanel::showCharging(bool on) {
    electrificationNode->setVisible(on);
    itemLayer->playTimeline(statusNode->isEnemyPanel() ? "Flash_enemy" : "Flash");
}

// The preview leaves the state alone, so burst() has no effect on a panel that was merely
// previewed.
void ChargePanel::startCrackPreview() {
    panelLayer->playTimeline("hitt");
    showCharging(false);
}

void ChargePanel::crack() {
    panelLayer->playTimeline("chain");
    showCharging(true);
    updateState();
}

void ChargePanel::burst() {
    if (currentState == BlockState::Cracked) updateState();
}

// One step per call: idle, cracked, burst end. The last state stays until resetState, and burst()
// on an idle panel doesn't get here.
void ChargePanel::updateState() {
    if (currentState == BlockState::Idle) {
        currentState = BlockState::Cracked;
    } else if (currentState == BlockState::Cracked) {
        currentState = BlockState::BurstEnd;
    }
}

void ChargePanel::resetState() {
    currentState = BlockState::Idle;
    resetChain();
}

void ChargePanel::chain(int count) {
    // Only the status is told; the gauge follows with the next updateView or updateChargeGauge.
    statusNode->addChainCount(count);
}

void ChargePanel::updateChargeGauge(float rate) {
    // A new value may come while the bar is still moving, and two actions would pull it to
    // different ends. The bar counts in percent, so a rate of 0.5 moves it to 50.
    gaugeTimer->stopAllActions();
    gaugeTimer->runAction(engine::ProgressTo::create(0.2f, rate * 100));
    // Set at once and not when the bar arrives, because endTimelineCallback decides by it.
    amountCharged = rate;
}

void ChargePanel::updateView() {
    updateChargeGauge(statusNode->getChargedRate());
    showTurnCount(statusNode->getTurn());
}

void ChargePanel::showTurnCount(int turns) {
    // Only the change from white to red is made here; initLabel has chosen the rest. At 0 the last
    // number stays while the cleaning timeline plays, and a negative number changes nothing.
    if (turns == 1) {
        turnWhiteNode->setVisible(false);
        turnRedNode->setVisible(true);
    }
    for (engine::Label* label : {whiteLabel, redLabel}) {
        if (label && turns >= 1) label->setString(std::to_string(turns));
    }
    updateTimeline(turns);
}

void ChargePanel::updateTimeline(int turns) {
    panelCleaning(turns == 0);
}

void ChargePanel::panelCleaning(bool play) {
    if (play) panelLayer->playTimeline("cleaning");
}

void ChargePanel::fullCharged(float rate, bool bomb) {
    // The bomb comes before the rate, so a full panel that goes off doesn't start the repeating
    // timeline.
    if (bomb) {
        panelLayer->playTimeline("full bom");
    } else if (rate >= 1) {
        panelLayer->playTimeline("full repeat");
    }
}

// Chooses what follows a timeline. At a charge of 0.6, the end of "chain" returns the panel to
// "normal" and switches off item and electrification; at 1 or more it goes on to "full repeat". A
// full panel keeps its look after "upper" and "hitt", and other names have no successor.
void ChargePanel::endTimelineCallback(const std::string& name) {
    if (name == "full bom") {
        panelLayer->playTimeline("normal");
        electrificationNode->setVisible(false);
    } else if (name == "upper" || name == "hitt" || name == "chain") {
        if (amountCharged < 1) {
            panelLayer->playTimeline("normal");
            itemLayer->playTimeline("Charge_off");
            electrificationNode->setVisible(false);
        } else if (name == "chain") {
            panelLayer->playTimeline("full repeat");
        }
    }
}
