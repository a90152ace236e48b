#include "Classes/Battle/Puzzle/Burst/SonicEffect.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/Battle/Puzzle/Burst/SonicDelegate.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/CCBI/CCParticleSystemQuadForCCB.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::CCBI::CCParticleSystemQuadForCCB;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr float kFadeSeconds = 0.15f;
constexpr float kFadeWay = 80;  // points that the wave runs on while it fades

const char* nameOf(BlockAttribute attribute) {
    switch (attribute) {
        case BlockAttribute::None:
            return "Reso";
        case BlockAttribute::Green:
            return "Wood";
        case BlockAttribute::Blue:
            return "Aqua";
        case BlockAttribute::Yellow:
            return "Elec";
        case BlockAttribute::Heal:
            return "Heart";
        default:
            return "Fire";
    }
}

float degreesTowards(Vec2 way) {
    return engine::radiansToDegrees(std::atan2(way.x, way.y));
}

}  // namespace

void SonicEffect::SonicInfo::init(Block* newBlock) {
    block = newBlock;
    parent = newBlock->chainParent;
    depth = newBlock->chainDepth;
}

SonicEffect* SonicEffect::create() {
    return engine::make<SonicEffect>();
}

SonicEffect::~SonicEffect() = default;

bool SonicEffect::init() {
    setContentSize({});
    return Node::init();
}

void SonicEffect::start(Block* startBlock, const std::vector<Block*>& blocks, SonicDelegate* delegate) {
    chain = std::make_shared<Chain>();
    chain->delegate = delegate;
    for (Block* block : blocks) {
        chain->infos.emplace_back(block);
        if (block != startBlock) chain->waitBlocks.emplace_back(block);
    }
    to.init(startBlock);
    initEffect();
    nextMove();
}

void SonicEffect::cancel() {
    if (chain) chain->delegate = nullptr;
}

void SonicEffect::nextStart(const SonicInfo& toInfo, std::shared_ptr<Chain> shared) {
    chain = std::move(shared);
    to = toInfo;
    initEffect();
    moveTo(to, speed);
}

std::vector<Block*> SonicEffect::getWaitBlocks() const {
    std::vector<Block*> blocks;
    if (!chain) return blocks;
    for (const SonicInfo& info : chain->waitBlocks) blocks.push_back(info.block);
    return blocks;
}

bool SonicEffect::isLastSonic() const {
    return !chain || chain->waitBlocks.empty();
}

void SonicEffect::initEffect() {
    BlockAttribute attribute = to.block->getBlockAttribute();
    if (attribute == BlockAttribute::None && to.block->getBlockType() != BlockType::Jammer && to.parent) {
        attribute = to.parent->getBlockAttribute();
    }
    const std::string name = nameOf(attribute);
    layout = CCBManager::getInstance()->readFile<UILayer>("asset/interface/battle/CCBEFX_PanelSonic.ccbi");
    if (!layout) return;
    addChild(layout);
    const std::string picture = "asset/images/battle/elm_Sonic" + name;
    if (auto* sprite = layout->GetUIComponentAtAll<engine::Sprite>("sonicNG")) {
        sprite->setTexture(picture + "_NG.png");
    }
    if (auto* sprite = layout->GetUIComponentAtAll<engine::Sprite>("sonic")) {
        sprite->setTexture(picture + ".png");
    }
    if (auto* particle = layout->GetUIComponentAtAll<CCParticleSystemQuadForCCB>("particle")) {
        particle->restartWithFile("asset/images/effect/pfx_SonicWave_" + name + ".plist");
    }
}

void SonicEffect::nextMove() {
    if (to.depth > 0) tellReached();

    const SonicInfo here = to;
    bool isFirst = true;
    for (const SonicInfo& child : chain->infos) {
        if (child.depth != here.depth + 1 || child.parent != here.block) continue;
        const Vec2 way = child.block->getPosition() - here.block->getPosition();
        if (isFirst) {
            isFirst = false;
            to = child;
            moveTo(child, speed * way.length() / (Block::kDiameter * Block::BlockScale));
        } else if (Node* parent = getParent()) {
            SonicEffect* branch = create();
            branch->setPosition(here.block->getPosition());
            parent->addChild(branch, kLocalZ);
            branch->nextStart(child, chain);
        }
    }
    if (isFirst) endFade();
}

void SonicEffect::tellReached() {
    auto& waiting = chain->waitBlocks;
    const auto reached = std::find_if(waiting.begin(), waiting.end(),
                                      [this](const SonicInfo& info) { return info.block == to.block; });
    if (reached != waiting.end()) waiting.erase(reached);
    if (chain->delegate && waiting.empty()) chain->delegate->onFinishSonic(this, to.block);
    if (chain->delegate) chain->delegate->onReachBlock(this, to.block);
}

void SonicEffect::moveTo(const SonicInfo& info, float seconds) {
    const Vec2 target = info.block->getPosition();
    setRotation(degreesTowards(target - getPosition()));
    runAction(engine::Sequence::create(engine::MoveTo::create(seconds, target),
                                       engine::CallFunc::create([this] { nextMove(); })));
}

void SonicEffect::endFade() {
    if (layout) {
        layout->stopAllActions();
        if (Node* particle = layout->GetUIComponentAtAll("particle")) particle->setVisible(false);
        for (const char* name : {"sonic", "sonicNG"}) {
            if (Node* sprite = layout->GetUIComponentAtAll(name)) {
                sprite->runAction(engine::FadeTo::create(kFadeSeconds, 0));
            }
        }
    }
    const float heading = engine::degreesToRadians(getRotation());
    const Vec2 further = Vec2(std::sin(heading), std::cos(heading)) * kFadeWay;
    runAction(engine::Sequence::create(engine::MoveBy::create(speed, further),
                                       engine::DelayTime::create(kFadeSeconds),
                                       engine::RemoveSelf::create()));
}
