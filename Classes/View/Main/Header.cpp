#include "Classes/View/Main/Header.h"

#include "Classes/View/Main/MainScene.h"

Header* Header::getInstance() {
    return MainScene::getHeader();
}

// Stand-in: without its layout.
bool Header::init() {
    return Layer::init();
}

void Header::setVisible(bool visible) {
    setVisible(visible, true);
}

void Header::setVisible(bool visible, bool) {
    wantsVisible = visible;
}

void Header::setVisibleGrayout(bool) {}

void Header::OnTouchEnded(Touch*, Node*) {}
