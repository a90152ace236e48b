/*
 * Chooses what a newcomer would tap next and lets a Finger do it. The choice goes from certain
 * named buttons to the targets of the tutorial arrow and the grayout layer, and last to a puzzle
 * panel; it is null when there is none of these. The finger gets the choosing function itself, not
 * a node picked beforehand.
 */
#include "Classes/debug/LessonFinger.h"

#include "Classes/Battle/Puzzle/Block/BlockManager.h"
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "Classes/View/Guide/TutorialArrow.h"
#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/debug/OnScreen.h"

namespace {

Node* shown(const char* name) {
    const auto nodes = OnScreen::nodesNamed(name);
    return nodes.empty() ? nullptr : nodes.front();
}

// The one nearest to the middle.
Node* anyPanel() {
    const PuzzleLayer* board = PuzzleLayer::getCurrent();
    Node* nearest = nullptr;
    const auto distance = [](const Node* panel) { return panel->getPosition().distance(Vec2(320, 200)); };
    if (!board) return nullptr;
    for (auto& [id, panel] : board->getBlockManager()->allBlocks()) {
        // On equal distance the panel met first stays. A board without panels gives null.
        if (!nearest || distance(panel) < distance(nearest)) nearest = panel;
    }
    return nearest;
}

Node* whatToTap() {
    for (const char* button : {"btn_TutorialOK", "btnCenter1", "invokeSkill"}) {
        if (Node* node = shown(button)) return node;
    }
    for (Node* target : {TutorialArrow::getTarget(), TutorialGrayoutLayer::getTarget()}) {
        if (target) return target;
    }
    return anyPanel();
}

}  // namespace

bool LessonFinger::play() {
    return finger.tap(whatToTap);
}
