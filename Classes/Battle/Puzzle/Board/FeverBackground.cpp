// The effect behind the panels: parts of PuzzleLayer.
#include "Classes/Battle/Puzzle/Board/PuzzleLayer.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/effect/ParticleSystem.h"

using Drelm::Framework::UI::UILayer;

namespace {
constexpr int kBackgroundZ = 200;
}

void PuzzleLayer::initFeverBackgroundEffect() {
    feverBackground = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "asset/interface/battle/CCBELM_0119_FeverFXFeverBG.ccbi");
    // A missing layout leaves feverBackground null and the board goes on without the effect. The
    // loop, whiteout and stop functions each test for that.
    if (!feverBackground) return;
    feverBackground->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    feverBackground->setVisible(false);
    feverBackground->setTimelineEndCallback(
        [this](const std::string& name) { onFeverBackgroundTimelineEnd(name); });
    addChild(feverBackground, kBackgroundZ);
}

void PuzzleLayer::playFeverBackground(const std::string& timeline) {
    feverBackground->setVisible(true);
    feverBackground->playTimeline(timeline);
    // Resetting the particle system starts the stars anew with each play. A layout without
    // starParticle still plays its timeline.
    if (auto* stars = feverBackground->GetUIComponentAtAll<engine::ParticleSystem>("starParticle")) {
        stars->resetSystem();
    }
}

void PuzzleLayer::startFeverBackgroundLoop() {
    if (feverBackground) playFeverBackground("LOOP");
}

void PuzzleLayer::playFeverBackgroundWhiteout(bool on) {
    // Whatever plays is stopped and hidden first, so with false nothing more happens, and with
    // true no loop goes on under the whiteout.
    stopFeverBackground();
    if (on && feverBackground) playFeverBackground("WHITEOUT");
}

void PuzzleLayer::onFeverBackgroundTimelineEnd(const std::string& timeline) {
    // The end of WHITEOUT hides the layer again. The end of LOOP is ignored, so the layer stays
    // visible until something stops it.
    if (timeline == "WHITEOUT") playFeverBackgroundWhiteout(false);
}

void PuzzleLayer::stopFeverBackground() {
    if (!feverBackground) return;
    feverBackground->stopAllActions();
    feverBackground->setVisible(false);
}
