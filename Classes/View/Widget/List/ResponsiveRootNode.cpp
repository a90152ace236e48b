#include "Classes/View/Widget/List/ResponsiveRootNode.h"

#include <utility>

void ResponsiveRootNode::onEnter() {
    Node::onEnter();
    enterStage();
}

void ResponsiveRootNode::onExit() {
    leaveStage();
    Node::onExit();
}

void ResponsiveRootNode::pressRow() {
    if (!enabled || isGlowing()) return;
    beginPress();
    highlighted = isGlowing();
}

void ResponsiveRootNode::releaseRow(bool cancelled) {
    if (!std::exchange(highlighted, false)) return;
    if (cancelled) return clear();
    fadeHighlight();
    playTapSound();
}
