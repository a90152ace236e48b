#pragma once

#include "libs/Quorvane/Audio/AudioManager.h"
#include "platform/android/AndroidHost.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/Input.h"
#include "platform/engine/node/Scene.h"
#include "platform/kits/audio/AudioOutput.h"
#include "tests/support/AppBox.h"
#include "tests/support/WavFile.h"
#include "tests/support/ZipFile.h"

#include <gmock/gmock.h>

// Hears and sees how controls answer a press.
class ResponsiveBox : public testing::Test {
protected:
    enum Sound { silence, tap = 10, otherTap = 20, scrolling = 40 };

    AppBox app;
    Scene* scene = app.scene();

    void SetUp() override {
        engine::AndroidHost::getInstance().launch();
        std::vector<std::pair<std::string, std::string>> sounds;
        for (auto [name, level] :
             {std::pair("sse_036.wav", tap), {"sse_035.wav", otherTap}, {"sse_037.wav", scrolling}})
            sounds.emplace_back(name, wavFile(200, 1000, static_cast<short>(level * 327)));
        writeZip(app.dataFolder() + "effect.ckb", sounds);
        Quorvane::AudioManager::getInstance()->loadBank((app.dataFolder() + "effect.ckb").c_str(), true);
    }
    void TearDown() override { scene->removeAllChildren(); }

    // What plays now; all that does is over afterwards.
    int heard() {
        float pair[2];
        engine::AudioOutput::get().mix(pair, 1, 1000);
        app.stepSeconds(0.25f);
        return static_cast<int>(pair[0] * 100 + 0.5f);
    }
    // The picture over a control, or null.
    static engine::Sprite* glowOf(Node* control) {
        for (Node* child : control->getChildren()) {
            if (child->getLocalZOrder() == 100000) return dynamic_cast<engine::Sprite*>(child);
        }
        return nullptr;
    }
    void press(Vec2 point) {
        engine::input::touchBegan(0, point);
        app.step();
    }
    void moveTo(Vec2 point) {
        engine::input::touchMoved(0, point);
        app.step();
    }
    void letGo(Vec2 point) {
        engine::input::touchEnded(0, point);
        app.step();
    }
};
