/*
 * Shows one randomly chosen line in a popup, plays its sound, and takes the layer away on request.
 * startCutinAnimation loads and fills the popup and plays "Appear"; the popup's "loudShout" event
 * starts the sound, and the end of the timeline sets isReady. Only then does finishCutinAnimation
 * play "Disappear" and remove the layer. The member voice carries the id picked in setSerif to
 * loudShout and stopVoice.
 */
#include "Classes/View/Home/SerifCutinLayer.h"

#include "Classes/models/Unit/SerifModel.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/runtime/Director.h"

#include <cstdlib>
#include <utility>

using Quorvane::AudioManager;

namespace Battle {

void SerifCutinLayer::startCutinAnimation(UnitModel*, const engine::Vector<SerifModel*>& lines) {
    constexpr int kAboveBalloon = 20;
    setContentSize(engine::Director::getInstance()->getWinSize());
    popup = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "asset/interface/ui/duv_SerifPopup.ccbi");
    if (!popup) {
        // Without a popup no timeline can end, so the layer is ready at once; otherwise
        // finishCutinAnimation would refuse forever.
        isReady = true;
        return;
    }
    setSerif(lines);
    popup->AddDelegate(this);
    popup->setTimelineEndCallback([this](const std::string&) { isReady = true; });
    addChild(popup, kAboveBalloon);
    popup->playTimeline("Appear");
}

void SerifCutinLayer::setSerif(const engine::Vector<SerifModel*>& lines) {
    popup->GetUIComponent("voice_exist")->setVisible(false);
    if (Node* balloon = popup->getOptionalComponent("fukidashi")) balloon->setVisible(!lines.empty());
    if (lines.empty()) return;
    // The early return above keeps the modulo from dividing by zero. With 3 lines, a random 7
    // picks index 1.
    const SerifModel* line = lines[static_cast<std::size_t>(std::rand()) % lines.size()];
    voice = line->getSerifId();
    popup->setText("serif_ttf", line->getSerif());
    popup->setText("serif_ttf_shadow", line->getSerif());
}

void SerifCutinLayer::OnEventCallback(Node*, const std::string& event) {
    if (event == "loudShout") loudShout();
}

// A real voice is heard alone.
void SerifCutinLayer::loudShout() {
    if (voice.empty()) return;
    AudioManager* audio = AudioManager::getInstance();
    const bool isVoice = audio->isCloudCkSound(voice);
    popup->GetUIComponent("voice_exist")->setVisible(isVoice);
    constexpr int kAtOnce = 2;
    constexpr float kMusic = 0.2f, kEffects = 0.75f;  // what is left of them
    audio->playEffect(voice.c_str(), kAtOnce, isVoice, kMusic, isVoice, kEffects, nullptr, false);
}

void SerifCutinLayer::stopVoice() {
    if (!voice.empty()) AudioManager::getInstance()->stopEffect(voice.c_str());
}

bool SerifCutinLayer::finishCutinAnimation() {
    // Reading the flag also clears it, so a second call during "Disappear" returns false and
    // doesn't restart it.
    if (!std::exchange(isReady, false)) return false;
    stopVoice();
    if (!popup) {
        removeFromParent();
        return true;
    }
    // Replaces the callback that set isReady: this time the end of the timeline removes the layer.
    popup->setTimelineEndCallback([this](const std::string&) { removeFromParent(); });
    popup->playTimeline("Disappear");
    return true;
}

}  // namespace Battle
