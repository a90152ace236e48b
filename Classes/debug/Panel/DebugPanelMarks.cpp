/*
 * Turns the debug flags into marks over the panels: refresh() walks the blocks on the board, puts
 * what textFor() returns on a label above each, and has drawReach() add a circle around bombs.
 * Labels form a pool that is handed out from the front again in every refresh, so a label isn't
 * tied to a panel. The circles share one draw node, which is cleared and drawn anew. init() makes
 * that node, so it has to run before refresh().
 */
#include "Classes/debug/Panel/DebugPanelMarks.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleCondition.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/debug/DebugSetting.h"
#include "platform/engine/effect/DrawNode.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

namespace {

bool flag(const char* key) {
    return DebugSetting::getInstance()->loadFlagData(key);
}

Vec2 placeOf(const Block& block) {
    return block.getParent()->convertToWorldSpace(block.getPosition());
}

}  // namespace

bool DebugPanelMarks::init() {
    reach = engine::DrawNode::create();
    addChild(reach);
    return true;
}

void DebugPanelMarks::refresh() {
    // With all four flags off the whole node is hidden, and the walk over the panels is saved.
    const bool isShown =
        flag("ShowSerialId") || flag("ShowCPCount") || flag("ShowFrozenCount") || flag("ShowExplosionArea");
    setVisible(isShown);
    auto* scene = Battle::BattleSceneBase::getInstance();
    if (!isShown || !scene || !scene->getPuzzleLayer()) return;
    // Counts the labels handed out so far. With three labels from earlier and two panels to mark
    // now, the third label is hidden by the loop at the end and kept for later.
    std::size_t used = 0;
    reach->clear();
    for (const auto& [number, block] : scene->getPuzzleLayer()->getBlockManager()->allBlocks()) {
        if (!block->isOnBoard()) continue;
        if (flag("ShowExplosionArea")) drawReach(*block);
        const std::string text = textFor(*block);
        if (text.empty()) continue;
        if (used == labels.size()) {
            labels.push_back(engine::Label::createWithSystemFont("", "arial", 22));
            labels.back()->enableOutline(engine::Color4B::black, 2);
            addChild(labels.back());
        }
        engine::Label* label = labels[used++];
        if (label->getString() != text) label->setString(text);
        // Panels hang under another parent, so their place goes through world space into this
        // node's own space.
        label->setPosition(convertToNodeSpace(placeOf(*block)));
        label->setVisible(true);
    }
    for (; used < labels.size(); ++used) labels[used]->setVisible(false);
}

// An empty result means no label. With all flags on, a frozen bomb may read "#12 C5 P2"; a
// CrackBomb gets no C part, though drawReach() does draw its circle.
std::string DebugPanelMarks::textFor(const Block& block) const {
    std::string text;
    if (flag("ShowSerialId")) text += "#" + std::to_string(block.data.getSerialId());
    if (flag("ShowCPCount") && block.getBlockType() == BlockType::Bomb)
        text += " C" + std::to_string(block.data.getBlockValue());
    if (flag("ShowFrozenCount") && block.isFrozenStatus())
        text += " P" + std::to_string(block.data.getFrozenCount());
    return text;
}

void DebugPanelMarks::drawReach(const Block& block) {
    constexpr int kSides = 32;
    if (block.getBlockType() != BlockType::Bomb && block.getBlockType() != BlockType::CrackBomb) return;
    const Vec2 middle = convertToNodeSpace(placeOf(block));
    const float radius = Block::BombExplosiveRange * PuzzleCondition::getInstance().getBombBurstRangeRate(
                                                         static_cast<int>(block.data.getBlockValue()));
    // Side 8 of 32 is a quarter turn, straight above the middle. Side 32 falls on side 0 again, so
    // the last segment closes the circle.
    auto corner = [&](int side) {
        const float angle = 6.2831853f * static_cast<float>(side) / kSides;
        return middle + Vec2(std::cos(angle), std::sin(angle)) * radius;
    };
    for (int side = 0; side < kSides; ++side)
        reach->drawSegment(corner(side), corner(side + 1), 1, {1, 0.4f, 0.2f, 1});
}
