/*
 * Lets volumes and mutes be heard as they are changed, and keeps them only on OK. The controls
 * made in build write straight to the shared AudioManager; closing in any other way loads the
 * saved options over them. The switch for skill music differs: it goes from and to SettingsStore
 * and is read only on OK.
 */
#include "Classes/View/Setting/AudioSettingDialogLayer.h"

#include "Classes/View/Widget/Button/ToggleButton.h"
#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/widget/Slider.h"

#include <utility>

using engine::CallFunc;
using engine::DelayTime;
using engine::SettingsStore;
using engine::Slider;
using Quorvane::AudioManager;

namespace {

constexpr const char *kSkillMusic = "PLAY_BGM_SKILL", *kEffectSample = "sse_036", *kVoiceSample = "Title_P1";
constexpr float kSampleDelay = 0.01f;

AudioManager* audio() {
    return AudioManager::getInstance();
}

}  // namespace

bool AudioSettingDialogLayer::build(const engine::Color4B& background) {
    const Frame frame{"AudioSettingDialogLayer", "View/AudioSettingDialog.ccbi", Size(528, 631), {}};
    if (!buildFrame(frame, background)) return false;
    // Must come before the controls are made, as they take their first state from the manager.
    audio()->reloadMusicOption();
    say("bgmLabel", "BGM");
    say("seLabel", "SE");
    say("voiceLabel", "VOICE");
    say("bgmSkillLabel", "BGM_SKILL");
    skillMusic = addSwitch("bgmSkillControlSwitch", SettingsStore::getBool(kSkillMusic, true));
    // The switch shows sound while the manager keeps silence, hence the two negations: switched on
    // means mute is called with false.
    auto addMute = [this](const char* anchor, bool muted, void (AudioManager::*mute)(bool, bool)) {
        return addSwitch(anchor, !muted, [=](bool on) { (audio()->*mute)(!on, false); }) != nullptr;
    };
    // Stops at the first control that could not be made, and the dialog then fails as a whole.
    return skillMusic &&
           addMute("bgmControlSwitch", audio()->isMutingBackgroundMusic(),
                   &AudioManager::muteBackgroundMusic) &&
           addMute("seControlSwitch", audio()->isMutingEffects(), &AudioManager::muteEffects) &&
           addMute("voiceControlSwitch", audio()->isMutingCloudSE(), &AudioManager::muteCloudSE) &&
           addVolume("bgmControlSlider", audio()->getBackgroundMusicVolume(),
                     [](Slider* slider) { audio()->setBackgroundMusicVolume(slider->getValue(), false); }) &&
           addVolume("seControlSlider", audio()->getEffectsVolume(),
                     [this](Slider* slider) {
                         audio()->setEffectsVolume(slider->getValue(), false);
                         audio()->setNoFadeEffectsVolume(slider->getValue());
                         playSample(slider, [] {
                             // A sample still sounding is cut off first, so that two do not
                             // overlap.
                             audio()->stopEffect(kEffectSample);
                             audio()->playEffect(kEffectSample);
                         });
                     }) &&
           addVolume("voiceControlSlider", audio()->getCloudSEVolume(), [this](Slider* slider) {
               audio()->setCloudSEVolume(slider->getValue(), false);
               playSample(slider, [] {
                   audio()->stopEffect(kVoiceSample);
                   audio()->playVoiceTest(kVoiceSample);
               });
           });
}

bool AudioSettingDialogLayer::addVolume(const char* anchor, float volume,
                                        std::function<void(Slider*)> changed) {
    Slider* slider = Slider::create("extensions/sliderTrack.png", "extensions/sliderProgress.png",
                                    "extensions/sliderThumb.png");
    if (slider) slider->setValue(volume);
    return place(slider, anchor, [changed](Ref* control) { changed(static_cast<Slider*>(control)); });
}

void AudioSettingDialogLayer::playSample(Slider* slider, std::function<void()> play) {
    // Each change drops the waiting node together with its action, so the delay starts anew. With
    // changes at 0 and 5 ms only the second counts, and its sample comes at 15 ms at the earliest.
    // If the slider is still held by then, nothing sounds.
    if (sample) sample->removeFromParent();
    sample = Node::create();
    addChild(sample);
    auto end = [this, slider, play] {
        if (!slider->isSelected()) play();
        // The member is cleared as the node goes, so that the next change does not remove it a
        // second time.
        std::exchange(sample, nullptr)->removeFromParent();
    };
    sample->runAction(engine::Sequence::create(DelayTime::create(kSampleDelay), CallFunc::create(end)));
}

void AudioSettingDialogLayer::closed(ButtonID button) {
    if (button != OK) return audio()->reloadMusicOption();
    SettingsStore::setBool(kSkillMusic, skillMusic->isOn());
    audio()->saveMusicOption();  // and with it all of the settings
}

void AudioSettingDialogLayer::onExit() {
    // Leaving the scene without a button counts as Cancel too. If OK has come before, its values
    // are already saved and this only reads them back.
    closed(Cancel);
    SettingDialogLayer::onExit();
}
