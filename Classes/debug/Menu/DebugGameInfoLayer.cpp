/*
 * Draws a dark panel of battle figures and rewrites them on request. The labels are made once in
 * `init` and kept as plain pointers to children of the panel, so `updateLabel` can run only after
 * `init`. Each update reads the battle's statistics, the device and the puzzle afresh and stores
 * nothing else.
 */
#include "Classes/debug/Menu/DebugGameInfoLayer.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/StatisticNode.h"
#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/text/Label.h"

using engine::Label;

bool DebugGameInfoLayer::init() {
    addChild(engine::ColorLayer::create({0, 0, 0, 220}, 300, 100));
    tapLabel = addLabel("TotalTap : ", 10, 0);
    turnLabel = addLabel("TotalTurn : ", 10, 20);
    continueLabel = addLabel("Continue : ", 160, 0);
    feverLabel = addLabel("Fever : ", 160, 20);
    memoryLabel = addLabel("AvailableMem : ", 10, 45);
    panelLabel = addLabel("Panel : ", 10, 70);
    return true;
}

Label* DebugGameInfoLayer::addLabel(const std::string& text, float x, float y) {
    auto* label = Label::createWithSystemFont(text, "arial", 20);
    // A zero anchor makes x and y the lower left corner of the text.
    label->setAnchorPoint({});
    label->setPosition(x, y);
    addChild(label);
    return label;
}

void DebugGameInfoLayer::updateLabel() {
    const auto* battle = Battle::BattleNode::getInstance();
    const auto* record = battle ? battle->GetChild<Battle::StatisticNode>() : nullptr;
    const auto* scene = Battle::BattleSceneBase::getInstance();
    // Without a battle, its statistics, a scene or a puzzle the whole update is skipped, memory
    // included, and the labels keep their last text.
    if (!record || !scene || !scene->getPuzzleLayer()) return;
    const auto* statistic = record->GetModel();
    // Repeats the caption because `setString` replaces the whole text: 12 taps give "TotalTap :
    // 12".
    auto show = [&](Label* label, const char* caption, const char* key) {
        label->setString(caption + std::to_string(statistic->GetValue<int>(key)));
    };
    show(tapLabel, "TotalTap : ", "tap_total");
    show(turnLabel, "TotalTurn : ", "total_turn");
    show(continueLabel, "Continue : ", "continue_count");
    show(feverLabel, "Fever : ", "fever_count");
    memoryLabel->setString(Quorvane::Number::format(Quorvane::Internal::DeviceWrapper::getAvailableMem(),
                                                    "AvailableMem : %.1f MiB"));
    auto* panels = scene->getPuzzleLayer()->getBlockManager();
    // Blocks present against the most allowed: 40 of 42 reads "Panel : 40 / 42".
    panelLabel->setString("Panel : " + std::to_string(panels->allBlocks().size()) + " / " +
                          std::to_string(panels->getBlockMax()));
}
