#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"

namespace {

constexpr float kBurstScale = 1.333f;

bool hasAreaOption(const char* word) {
    Battle::BattleNode* battle = Battle::BattleNode::getInstance();
    return battle && battle->hasOption(word);
}

bool isColor(BlockAttribute attribute) {
    return attribute >= BlockAttribute::Red && attribute <= BlockAttribute::Heal;
}

// Some stages show other panels: "Jewel", "dot" or "".
std::string theme() {
    return hasAreaOption("april_jewel") ? "Jewel" : hasAreaOption("april_dot") ? "dot" : "";
}

}  // namespace

bool isVarnekArea() {
    return hasAreaOption("varnek");
}

std::string BlockResourceManager::getElementWord(BlockAttribute attribute) {
    static constexpr const char* kWords[] = {"None", "Fire", "Wood", "Aqua", "Elec", "Heart"};
    auto index = static_cast<std::size_t>(attribute);
    return index < std::size(kWords) ? kWords[index] : "";
}

std::string BlockResourceManager::getNormalBlockSpriteFrameName(BlockAttribute attribute) {
    if (!isColor(attribute)) return "";
    std::string themed = theme();
    if (!themed.empty()) return "Panel_" + themed + "_" + getElementWord(attribute) + ".png";
    return "block_0" + std::to_string(static_cast<int>(attribute)) + ".png";
}

std::string BlockResourceManager::getNormalBlockBurstSpriteFrameName(BlockAttribute attribute) {
    std::string themed = theme();
    if (!themed.empty()) {
        return isColor(attribute) ? "seq_Break_" + getElementWord(attribute) + "_" + themed + "_%05d.png"
                                  : "";
    }
    std::string word = getElementWord(attribute);
    return "seq_Break_" + (word.empty() ? "Fire" : word) + "_%05d.png";
}

CCAnimationSprite* BlockResourceManager::getNormalBlockBurstSpriteAnimation(BlockAttribute attribute) {
    bool isThemed = !theme().empty();
    auto* burst = CCAnimationSprite::create(getNormalBlockBurstSpriteFrameName(attribute), 0,
                                            isThemed ? 20 : 19, isThemed ? 40.0f : 30.0f);
    burst->setScale(kBurstScale);
    return burst;
}
