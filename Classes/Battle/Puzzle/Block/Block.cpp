/*
 * Keeps a panel's node, its record in data and its Box2D body in step, and hands looks and
 * reactions to the core. init copies the record, builds the body, then lets updateAppearance
 * choose a core; replaceCore swaps cores later and gives the new one the marks kept in the record.
 * A hit comes in through crack, which decides whether ice, a durable layer, a virus or the panel
 * itself takes it. The record is in points and the body in metres, so lengths are divided by
 * kPointsPerMetre on the way to Box2D. Body and core can both be missing, and the methods that use
 * them check first.
 */
#include "Classes/Battle/Puzzle/Block/Block.h"

#include "Classes/Battle/Puzzle/Block/BlockConditions.h"
#include "Classes/Battle/Puzzle/Block/BlockCoreBase.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "platform/engine/base/Make.h"

#include <box2d/box2d.h>

// Friction, Restitution and Density are read when a body is made, so a later change leaves
// existing bodies as they are. BlockScale is read again at each setBlockScale, but the content
// size takes it only in init.
float Block::BlockScale = 1;
float Block::Friction = 0.2f;
float Block::Restitution = 0.42f;
float Block::Density = 0.2f;
float Block::ChainRange = 115;
float Block::ChainLineLength = 170;
float Block::ChainLineWidth = 5;
float Block::BombExplosiveRange = 90;
float Block::FeverRange = 85;

Block* Block::create(BlockManager* manager, const Battle::BlockData& record) {
    return engine::make<Block>(manager, record);
}

Block::~Block() {
    destroyBody();
}

// The order matters: the record has to be copied before initPhysics reads it, the body has to
// exist before setBlockScale can resize it, and core has to be null before a first core is taken.
bool Block::init(BlockManager* newManager, const Battle::BlockData& record) {
    if (!Node::init()) return false;
    coercionDestroyed = false;
    manager = newManager;
    data = record;
    setContentSize(Size(kDiameter * BlockScale, kDiameter * BlockScale));
    setAnchorPoint({0.5f, 0.5f});
    initPhysics();
    core = nullptr;
    resetChain();
    setBlockScale(data.scale);
    updateAppearance();
    return true;
}

void Block::initPhysics() {
    // The copied record may still carry the body pointer of its source, so it is cleared even when
    // there is no world to build in.
    data.body = nullptr;
    if (!data.world) return;
    b2BodyDef definition;
    definition.type = b2_dynamicBody;
    definition.position.Set(data.x / kPointsPerMetre, data.y / kPointsPerMetre);
    definition.angle = data.getAngle();
    // Leads from a body that Box2D reports, for example in a contact or a query, back to its
    // panel.
    definition.userData.pointer = reinterpret_cast<uintptr_t>(this);
    data.body = data.world->CreateBody(&definition);

    b2CircleShape circle;
    // Without data.scale, which setBlockScale applies afterwards: at a BlockScale of 1 this is 80
    // / 2 / 64 = 0.625 metres. CreateFixture copies the shape, so the local circle may go.
    circle.m_radius = kDiameter / 2 * BlockScale / kPointsPerMetre;
    b2FixtureDef fixture;
    fixture.shape = &circle;
    fixture.friction = Friction;
    fixture.restitution = Restitution;
    fixture.restitutionThreshold = kRestitutionThreshold;
    fixture.density = Density;
    // Category 1, and a mask that lets in all sixteen categories, until setCategoryBits or
    // setMaskBits narrows it.
    fixture.filter.categoryBits = 0x0001;
    fixture.filter.maskBits = 0xFFFF;
    data.body->CreateFixture(&fixture);
}

// Takes the panel out of the physics for good unless moveTo gives it a new world. It may be called
// twice, as when a burst is followed by the destructor: the second call finds no world and
// returns.
void Block::destroyBody() {
    if (!data.world || !data.body) return;
    // Box2D wakes the bodies that touch a destroyed one, so rest has to live across the call.
    BlockManager::KeepAsleep rest(manager);
    data.world->DestroyBody(data.body);
    data.world = nullptr;
    data.body = nullptr;
}

void Block::moveTo(b2World* world) {
    // The angle is read from the old body first, because initPhysics drops that pointer and takes
    // the angle from the record. The old body is not destroyed here; it belongs to the old world.
    if (data.body) data.setAngle(data.body->GetAngle());
    data.roundAsStored();
    data.world = world;
    initPhysics();
    setBlockScale(data.scale);
}

void Block::setBlockScale(float scale) {
    setScale(scale);
    data.scale = scale;
    if (!data.body) return;
    // The mass stays that of the first moment.
    data.body->GetFixtureList()->GetShape()->m_radius = kDiameter / 2 * BlockScale * scale / kPointsPerMetre;
}

// A static body is moved by neither gravity nor hits, but others still collide with it. Box2D
// clears its speed as it turns static, so a released panel starts from rest.
void Block::setGravityFreeze(bool frozen) {
    if (data.body) data.body->SetType(frozen ? b2_staticBody : b2_dynamicBody);
}

void Block::setMaskBits(std::uint16_t bits) {
    for (b2Fixture* fixture = data.body ? data.body->GetFixtureList() : nullptr; fixture;
         fixture = fixture->GetNext()) {
        // A fixture's filter can't be changed in place: the copy goes back through SetFilterData,
        // which also makes Box2D check existing contacts again.
        b2Filter filter = fixture->GetFilterData();
        filter.maskBits = bits;
        fixture->SetFilterData(filter);
    }
}

void Block::setCategoryBits(std::uint16_t bits) {
    for (b2Fixture* fixture = data.body ? data.body->GetFixtureList() : nullptr; fixture;
         fixture = fixture->GetNext()) {
        b2Filter filter = fixture->GetFilterData();
        filter.categoryBits = bits;
        fixture->SetFilterData(filter);
    }
}

// Moves the node and the record but not the body, which keeps its own place in the world.
void Block::setPosition(Vec2 position) {
    Node::setPosition(position);
    data.x = position.x;
    data.y = position.y;
}

void Block::update(float seconds) {
    if (core) core->blockUpdate(seconds);
}

void Block::resetChain() {
    chainParent = nullptr;
    chainDepth = -1;
    crackedBy = BlockType::None;
}

// Swaps the core for the one that make builds for this panel. The record must already hold the new
// type, as the old core is told it as the next one. If make gives null, the panel stays without a
// core and null is returned.
BlockCoreBase* Block::replaceCore(BlockCoreBase* (*make)(Block*)) {
    bool awake = data.body && data.body->IsAwake();
    {
        BlockManager::KeepAsleep rest(manager);
        if (core) {
            core->onChangedNextBlock(data.getType());
            // Has to come before removeChild, which could otherwise delete a core whose own method
            // is still running.
            core->retire();
            removeChild(core);
            core = nullptr;
        }
        core = make(this);
        if (core) {
            core->setPosition(getContentSize().width / 2, getContentSize().height / 2);
            addChild(core);
            // The new core knows nothing of the marks yet. They go straight to it, since the
            // record already has them; onChangeBlockEnd, in BlockCoreBase, adds ice and virus.
            core->setGrayOut(data.grayOut);
            core->setDarkOut(data.darkOut);
            core->setEnhanced(data.enhanced);
            core->setDisBomb(data.disBomb);
            core->setStatusEnhanced(data.statusEnhanced, nullptr);
            core->onUpdateBlockStatus();
            core->onChangeBlockEnd();
        }
    }
    // Stands outside the inner block so that rest has ended first; then the body sleeps or moves
    // on as it did before the swap.
    if (data.body) data.body->SetAwake(awake);
    return core;
}

// A panel without a core reports Idle here, yet canDestroy lets it be removed.
Block::BlockState Block::getCurrentState() const {
    return core ? core->getCurrentState() : BlockState::Idle;
}

// One hit. Ice takes it first and shields what is below, except that a durable panel also loses a
// layer if ice can be broken by touch or burst. A thawed durable panel of value 3 goes to 2, the
// next hit makes it 1, and the one after that makes it 0 and reaches the core's crack.
void Block::crack() {
    if (!core) return;
    bool frozen = isFrozenStatus();
    if (frozen) {
        data.setFrozenCount(0);
        core->onCrackFrozen();
    }
    if (isDurableStatus()) {
        if (!frozen || BlockConditions::Touch::isTouchBreakableFreezePanel() ||
            BlockConditions::Burst::isBurstBreakableFreezePanel()) {
            data.setBlockValue(data.getBlockValue() - 1);
            core->onCrackDurable();
        }
    } else if (!frozen) {
        core->setDarkOut(false);
        if (getBlockType() == BlockType::Durable && data.getBlockValue() == 1) data.setBlockValue(0);
        // The virus takes the hit in place of the panel, so the core's crack isn't called.
        if (isVirusStatus()) {
            core->onCrackVirus(false);
        } else {
            core->crack();
        }
    }

    // The reactions above run the core's code, which may have changed the core, so it is checked
    // again.
    if (!core) return;
    if (!data.laserBreak) {
        core->playCrackSound();
    } else if (getBlockType() == BlockType::Durable) {
        // A durable panel can be hit again, so the mark is dropped and its next crack sounds.
        // Other kinds keep the mark and stay silent.
        data.laserBreak = false;
    }
}

void Block::burst() {
    if (!core) return;
    // Only the core's picture is cleared; the marks in the record stay.
    core->setGrayOut(false);
    core->setDisBomb(false);
    core->burst();
}

bool Block::canDestroy() const {
    return !core || coercionDestroyed || core->getCurrentState() == BlockState::Destroyed;
}

// A value of 1 is no longer durable in this sense: the last hit takes the ordinary way through
// crack.
bool Block::isDurableStatus() const {
    return getBlockType() == BlockType::Durable && data.getBlockValue() > 1;
}
bool Block::isDurableBreakableStatus() const {
    return getBlockType() == BlockType::Durable && data.getBlockValue() != 0;
}

bool Block::isVisibleOnPuzzleBoard() const {
    // The board's height goes by how many panels it holds: 46 or fewer give 483 points, 47 to 70
    // give 783, more give 983. Without a manager the smallest height counts. The panel's centre is
    // what is compared.
    int most = manager ? manager->getBlockMax() : 0;
    float height = most <= 46 ? 483 : most <= 70 ? 783 : 983;
    return data.y < height;
}

// In this and the next four setters the core is called before the record changes, so during that
// call data still holds the old mark.
void Block::setGrayOut(bool on) {
    if (core) core->setGrayOut(on);
    data.grayOut = on;
}
void Block::setDisBomb(bool on) {
    if (core) core->setDisBomb(on);
    data.disBomb = on;
}
void Block::setDarkOut(bool on) {
    if (core) core->setDarkOut(on);
    data.darkOut = on;
}
void Block::setEnhanced(bool on) {
    if (core) core->setEnhanced(on);
    data.enhanced = on;
}
void Block::setStatusEnhanced(bool on, Battle::StatusPanelStatusNode* status) {
    if (core) core->setStatusEnhanced(on, status);
    data.statusEnhanced = on;
}
// Here the record comes first, because isFrozenStatus reads the count from it. A count of 0 thaws
// the panel.
void Block::setFrozenStatus(int count) {
    data.setFrozenCount(static_cast<unsigned int>(count));
    if (core) core->setBlockFrozen(isFrozenStatus());
}
// The values are stored before the core is told, so it can already read them from data.
void Block::setVirusStatus(bool on, float rate, int fix) {
    data.setVirus(on);
    data.virusValueFix = fix;
    data.virusValueRate = rate;
    if (core) core->setBlockVirus(on);
}

// clang-format off
void Block::vanish() { if (core) core->vanish(); }
void Block::startCrackPreview() { if (core) core->startCrackPreview(); }
void Block::endCrackPreview() { if (core) core->endCrackPreview(); }
void Block::startGimmickAction(int kind) { if (core) core->startGimmickAction(kind); }
void Block::onPuzzleEnd() { if (core) core->onPuzzleEnd(); }
int Block::onInvokeMagnet() { return core ? core->onInvokeMagnet() : 0; }
void Block::onInvokeWorm() { if (core) core->onInvokeWorm(); }
// Without a core, done is dropped and never called.
void Block::playTimeLine(const std::string& name, std::function<void()> done) { if (core) core->playTimeLine(name, std::move(done)); }
void Block::onChangeBlockAnimationEnd() { if (core) core->onChangeBlockAnimationEnd(); }
void Block::onCheckCrackable() { if (core) core->onCheckCrackable(); }
void Block::onUpdateBlockStatus() { if (core) core->onUpdateBlockStatus(); }
int Block::playChangeBombRangeEffect() { return core ? core->playChangeBombRangeEffect() : 0; }
void Block::onEmitLaserEffect() { if (core) core->onEmitLaserEffect(); }
void Block::onAllEndLaserEffect() { if (core) core->onAllEndLaserEffect(); }
void Block::showUnDispanelEffect() { if (core) core->showUnDispanelEffect(); }
void Block::onCrackFrozen() { if (core) core->onCrackFrozen(); }
void Block::onCrackVirus(bool cure) { if (core) core->onCrackVirus(cure); }
engine::Sprite* Block::getBlockSprite() { return core ? core->getBlockSprite() : nullptr; }
engine::Sprite* Block::createApplyStatusSprite() { return core ? core->createApplyStatusSprite() : nullptr; }
bool Block::isValidMagnet() { return core && core->isValidMagnet(); }
bool Block::isGimmick() { return core && core->isGimmick(); }
bool Block::canGimmickAction(int kind) { return core && core->canGimmickAction(kind); }
bool Block::isPlayingGimmick() const { return core && core->isPlayingGimmick(); }
// clang-format on
