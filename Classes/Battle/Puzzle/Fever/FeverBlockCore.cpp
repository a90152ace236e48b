#include "Classes/Battle/Puzzle/Fever/FeverBlockCore.h"

#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/Puzzle/Fever/FeverRandom.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"

using engine::Sprite;

namespace {

constexpr int kGrayOut = 50;  // tag and place in the drawing order
constexpr std::uint16_t kWalls = 0x0002;

bool isCollaboration() {
    Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    return party && party->getFeverType() == 1;
}

Battle::UnitNode* drawUnit() {
    Battle::PartyNode* party = Battle::PartyNode::ofBattle();
    const auto units = party ? party->getMineUnitList() : std::vector<Battle::UnitNode*>();
    return units.empty() ? nullptr
                         : units[static_cast<std::size_t>(feverRandom(static_cast<int>(units.size())))];
}

}  // namespace

bool FeverBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    Battle::BlockData& data = block->data;
    const Battle::UnitNode* unit = drawUnit();
    if (unit) data.setUnitIndex(unit->getIndex());
    feverBlockType = static_cast<FeverBlockType>(data.getBlockValue());
    switch (feverBlockType) {
        case FeverBlockType::Skill:
        case FeverBlockType::MiniSkill:
            if (unit) data.setAttribute(unit->getAttribute());
            showLayer(BlockResourceManager::getBombBlockLayer(data.getUnitIndex(), data.getAttribute()));
            if (feverLayer) feverLayer->playTimeline("panelshine");
            // Only what is seen: it is no easier to hit.
            if (feverBlockType == FeverBlockType::Skill) {
                block->setScale(PuzzleParamSetting::FEVER_CRASH_PANEL_SIZE / Block::kDiameter);
            }
            break;
        case FeverBlockType::Bomb:
            if (unit) data.setAttribute(unit->getAttribute());
            if (isCollaboration()) {
                showPicture(BlockResourceManager::getNirraFeverBombBlockSpriteFrameName());
            } else {
                showLayer(Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
                    "asset/interface/ui/duv_Bomb_Fever.ccbi"));
            }
            break;
        default: {
            if (data.getAttribute() == BlockAttribute::None) {
                data.setAttribute(block->getManager()->chooseBlockAttribute());
            }
            const BlockAttribute color = data.getAttribute();
            feverBlockType = color == BlockAttribute::Heal ? FeverBlockType::Heal : FeverBlockType::Normal;
            showPicture(isCollaboration() ? BlockResourceManager::getNirraFeverBlockSpriteFrameName(color)
                                          : BlockResourceManager::getNormalBlockSpriteFrameName(color));
        }
    }
    data.setBlockValue(static_cast<unsigned int>(feverBlockType));
    block->setCategoryBits(0);
    block->setMaskBits(kWalls);
    return true;
}

void FeverBlockCore::showPicture(const std::string& frame) {
    blockSprite = Sprite::createWithSpriteFrameName(frame);
    addChild(blockSprite);
}

void FeverBlockCore::showLayer(UILayer* layer) {
    feverLayer = layer;
    if (layer) addChild(layer);
}

void FeverBlockCore::updateState() {
    if (!changeState(BlockState::Idle, BlockState::Bursting)) {
        changeState(BlockState::Bursting, BlockState::Destroyed);
    }
}

void FeverBlockCore::burst() {
    BlockCoreBase::burst();
    startBurstAnimation();
    updateState();
}

void FeverBlockCore::startBurstAnimation() {
    const BlockAttribute color = block->getBlockAttribute();
    if (blockSprite) {
        blockSprite->removeFromParent();
        blockSprite = nullptr;
        setGrayOut(false);
        CCAnimationSprite* frames;
        if (!isCollaboration()) {
            frames = CCAnimationSprite::create("seq_Break_Fever_%05d.png", 0, 19, 40);
        } else if (feverBlockType == FeverBlockType::Bomb) {
            frames = CCAnimationSprite::create(
                BlockResourceManager::getNirraFeverBombBlockBurstSpriteFrameName(), 0, 21, 40);
        } else {
            frames = CCAnimationSprite::create(
                BlockResourceManager::getNirraFeverBlockBurstSpriteFrameName(color), 0, 21, 40);
        }
        frames->setBlendFunc(engine::BlendFunc::additive);
        playBreakFrames(frames);
        playBurstSound();
    }
    if (feverLayer) {
        feverLayer->removeFromParent();
        feverLayer = nullptr;
        playBreakFrames(BlockResourceManager::getBombBlockBurstSpriteAnimation(color));
        playBurstSound();
    }
}

void FeverBlockCore::playBurstSound() {
    auto* audio = Quorvane::AudioManager::getInstance();
    const bool isBomb = feverBlockType == FeverBlockType::Bomb;
    if (isCollaboration()) {
        audio->playEffectFrameMax(isBomb ? "sounds/nirra_fever_bomb" : "sounds/nirra_fever_panel", 1);
    } else if (isBomb) {
        // Twice as loud.
        audio->playEffectFrameMax("sse_FeverRainbow_M", 2);
        audio->playEffectFrameMax("sse_FeverRainbow_M", 2);
    } else {
        audio->playEffectFrameMax("sse_PanelBreak_01_M", 1);
    }
}

void FeverBlockCore::setGrayOut(bool on) {
    if (feverBlockType == FeverBlockType::Normal || feverBlockType == FeverBlockType::Heal) {
        BlockCoreBase::setGrayOut(on);
    }
    if (feverBlockType != FeverBlockType::Skill) return;
    block->removeChildByTag(kGrayOut);
    Node* copy = on ? createGrayOutSpriteCP() : nullptr;
    if (!copy) return;
    copy->setPosition(block->getContentSize().width / 2, block->getContentSize().height / 2);
    block->addChild(copy, kGrayOut, kGrayOut);
}

Node* FeverBlockCore::createGrayOutSpriteCP() {
    if (!feverLayer) return nullptr;
    UILayer* face =
        BlockResourceManager::getBombBlockLayer(block->data.getUnitIndex(), block->getBlockAttribute());
    Node* copy = Sprite::create();
    if (face) copy->addChild(face);
    setGrayCP(copy);
    return copy;
}

void FeverBlockCore::setGrayCP(Node* node) {
    for (Node* child : node->getChildren()) {
        if (auto* sprite = dynamic_cast<Sprite*>(child)) sprite->setColor({100, 100, 100});
        setGrayCP(child);
    }
}
