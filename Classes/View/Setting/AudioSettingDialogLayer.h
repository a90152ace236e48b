#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"

namespace engine {
class Slider;
}

// How loud everything is. It is heard at once, and forgotten without OK.
class AudioSettingDialogLayer : public SettingDialogLayer {
public:
    static AudioSettingDialogLayer* showDialog(const engine::Color4B& background) {
        return show<AudioSettingDialogLayer>(background);
    }
    void onExit() override;

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;
    bool addVolume(const char* anchor, float volume, std::function<void(engine::Slider*)> changed);
    // Once, when the finger has let go of the slider.
    void playSample(engine::Slider* slider, std::function<void()> play);

    ToggleButton* skillMusic = nullptr;
    Node* sample = nullptr;  // the one to come
};
