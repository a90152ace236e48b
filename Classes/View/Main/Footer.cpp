#include "Classes/View/Main/Footer.h"

#include "Classes/View/Main/MainScene.h"
#include "platform/engine/base/Make.h"

#include <utility>

Footer* Footer::create() {
    return engine::make<Footer>();
}

Footer* Footer::getInstance() {
    return MainScene::getFooter();
}

// Stand-in: without its layout.
bool Footer::init() {
    return Layer::init();
}

void Footer::setVisible(bool visible) {
    setVisible(visible, true);
}

void Footer::setVisible(bool visible, bool) {
    wantsVisible = visible;
}

void Footer::setActiveButton(FooterButtons button) {
    activeButton = button;
}

void Footer::setButtonEnabled(FooterButtons, bool) {}

void Footer::setTips(const char* key) {
    tips = key;
}

void Footer::setTipsDestination(const char* keyword) {
    tipsDestination = keyword;
}

void Footer::setTipsButtonVisible(bool) {}

void Footer::setBackButtonVisible(bool) {}

void Footer::setBackButtonCallback(std::function<void()> callback) {
    backCallback = std::move(callback);
}

void Footer::stash() {}
void Footer::popStashed() {}
void Footer::clearStashed() {}
void Footer::updateBadges() {}

void Footer::OnTouchEnded(Touch*, Node*) {}
