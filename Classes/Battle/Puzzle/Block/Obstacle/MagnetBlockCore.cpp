/*
 * Drives a magnet panel, whose count-down, colour and colour set live in block->data.
 * onInvokeMagnet uses up a turn, moves the colour on and tells the caller how many panels to turn.
 * updateBlockSprite copies that data to the layout, so it has to run after a change there. Turns
 * and colours go on without a layout too. onChangeBlockEnd and isValidMagnet share a flag that
 * lets a panel changed in certain battle states act outside the usual one.
 */
#include "Classes/Battle/Puzzle/Block/Obstacle/MagnetBlockCore.h"

#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <iterator>
#include <utility>
#include <vector>

using Battle::BattleManager;

namespace {

constexpr unsigned int kBackwards = 32, kGenerates = 64;  // bits of the block value; 1 to 16: the colours
constexpr unsigned int kUsualTurns = 4;
constexpr int kPanelsPerTurn = 5;
constexpr int kInvokeMagnet = 48;
constexpr int kSkillStates[] = {12, 24, 26, 41};
constexpr int kWaves = 18;

}  // namespace

bool MagnetBlockCore::init() {
    if (!BlockCoreBase::init()) return false;
    // A count of 0 becomes 4 turns. This comes before updateBlockSprite, which writes the number
    // on the panel.
    if (block->data.getCountDown() == 0) block->data.setCountDown(kUsualTurns);
    magnetLayer = BlockResourceManager::getMagnetBlockLayer(block->getBlockAttribute(), getGenerateNum() > 0);
    // A missing layout doesn't fail init; the methods that use magnetLayer directly check it for
    // null.
    if (!magnetLayer) return true;
    magnetLayer->setPosition(0, 0);
    addChild(magnetLayer);
    magnetLayer->playTimeline("Normal");
    updateBlockSprite();
    return true;
}

engine::Color3B MagnetBlockCore::getBlockColor(BlockAttribute attribute) {
    switch (attribute) {
        case BlockAttribute::Red:
            return {255, 38, 38};
        case BlockAttribute::Green:
            return {0, 233, 116};
        case BlockAttribute::Blue:
            return {0, 147, 255};
        case BlockAttribute::Yellow:
            return {255, 226, 42};
        case BlockAttribute::Heal:
            return {255, 153, 234};
        default:
            // White as a tint leaves a part as it was drawn.
            return {255, 255, 255};
    }
}

void MagnetBlockCore::updateBlockSprite() {
    if (!magnetLayer) return;
    const engine::Color3B color = getBlockColor(block->getBlockAttribute());
    const auto tint = [&](const std::string& name) {
        if (Node* part = magnetLayer->getOptionalComponent(name)) part->setColor(color);
    };
    for (int i = 1; i <= kWaves; ++i) tint("magnetWaveGlow" + std::to_string(i));
    for (const char* name : {"magnetBase", "magnetGlow", "magnetCount"}) tint(name);
    if (auto* count = magnetLayer->GetUIComponentAtAll<engine::Label>("magnetCount")) {
        count->setString(std::to_string(block->data.getCountDown()));
    }
}

int MagnetBlockCore::getGenerateNum() const {
    return block->data.getBlockValue() & kGenerates ? kPanelsPerTurn : 0;
}

// Gathers the colours whose bits are set, in the order of the attributes, and steps to the
// neighbour of the current one, wrapping round at the ends. Value 13 has bits 0, 2 and 3: Red,
// Blue, Yellow. From Yellow it goes on to Red; with 32 added (45), from Yellow to Blue and from
// Red to Yellow. An empty set keeps the colour, and a current colour outside the set leads to the
// first one.
BlockAttribute MagnetBlockCore::getNextAttribute() const {
    const unsigned int value = block->data.getBlockValue();
    std::vector<BlockAttribute> colors;
    for (unsigned int i = 0; i < 5; ++i) {
        if (value >> i & 1) colors.push_back(static_cast<BlockAttribute>(i + 1));
    }
    const BlockAttribute current = block->getBlockAttribute();
    if (colors.empty()) return current;
    const auto found = std::find(colors.begin(), colors.end(), current);
    if (found == colors.end()) return colors.front();
    if (value & kBackwards) return found == colors.begin() ? colors.back() : *std::prev(found);
    return std::next(found) == colors.end() ? colors.front() : *std::next(found);
}

// With 4 turns, the calls leave 3, 2, 1 and 0. The first three change the colour; the last keeps
// it and returns 0, so no panels are turned then.
int MagnetBlockCore::onInvokeMagnet() {
    // Done before the attribute changes, so this part gets the colour held until now.
    if (Node* next = magnetLayer ? magnetLayer->GetUIComponentAtAll("nextPanel") : nullptr) {
        next->setColor(getBlockColor(block->getBlockAttribute()));
    }
    // The count before this turn decides everything below. It is unsigned, so the test for 0 keeps
    // it from wrapping round.
    const unsigned int turns = block->data.getCountDown();
    if (turns > 0) block->data.setCountDown(turns - 1);
    if (turns > 1) block->data.setAttribute(getNextAttribute());
    updateBlockSprite();
    return turns > 1 ? getGenerateNum() : 0;
}

bool MagnetBlockCore::isValidMagnet() {
    auto* battle = BattleManager::getInstance();
    if (battle && battle->getCurrentState().isState(kInvokeMagnet)) return true;
    // Asking uses the permission up: a second call outside state 48 gets false. In state 48 the
    // flag is left as it was.
    return std::exchange(validMagnet, false);
}

void MagnetBlockCore::onChangeBlockEnd() {
    auto* battle = BattleManager::getInstance();
    if (battle && battle->getCurrentState().isAnyState(kSkillStates, std::size(kSkillStates))) {
        validMagnet = true;
    }
    if (block->isVirusStatus()) block->setVirusStatus(false, 0, 0);
    NormalBlockCore::onChangeBlockEnd();
}

void MagnetBlockCore::crack() {
    // The base class isn't called, so a crack ends in the preview, or in nothing while the panel
    // is frozen.
    if (block->isFrozenStatus()) return;
    setBlockFrozen(false);
    showBreakablePreview();
}

engine::Sprite* MagnetBlockCore::createBlockSprite() {
    return engine::Sprite::createWithSpriteFrameName(
        BlockResourceManager::getMagnetBlockTextureName(block->getBlockAttribute(), getGenerateNum() > 0));
}

engine::Sprite* MagnetBlockCore::createDarkOutSprite() {
    return BlockResourceManager::getDarkMagnetPanelImage(block->getBlockType(), block->getBlockAttribute(),
                                                         getGenerateNum() > 0);
}

void MagnetBlockCore::setDarkOut(bool on) {
    NormalBlockCore::setDarkOut(on);
    // The layout is a child of its own and has to be hidden separately.
    if (magnetLayer) magnetLayer->setVisible(!on);
}

// The board waits for it, also when this panel goes meanwhile.
void MagnetBlockCore::playTimeLine(const std::string& name, std::function<void()> done) {
    Drelm::Framework::UI::playTimelineThen(magnetLayer, name, std::move(done));
}
