#pragma once

#include "platform/kits/audio/AudioBank.h"
#include "platform/kits/audio/AudioMixer.h"
#include "platform/kits/audio/CkSound.h"

#include <jni.h>

#include <string>

// Sounds and music for one caller, the game's sound manager, on the main thread. Without a device everything
// plays silently and takes as long as it would: the end of a sound is what the game waits for.
namespace engine {

struct AudioConfig {
    AudioConfig(JNIEnv*, jobject) {}
    unsigned logMask = 7;
    float maxRenderLoad = 0.8f;
};

bool CkInit(const AudioConfig& config);
// Also without an earlier CkInit, and while the process ends.
void CkShutdown();
// Once a frame.
void CkUpdate();
// All positions stand still in between.
void CkSuspend();
void CkResume();

// Whether a file holds a sound or a bank from its first byte to its last. Any thread.
bool isWholeSound(const std::string& path);

}  // namespace engine

using engine::AudioBank;
using engine::AudioConfig;
using engine::AudioMixer;
using engine::CkInit;
using engine::CkResume;
using engine::CkShutdown;
using engine::CkSound;
using engine::CkSuspend;
using engine::CkUpdate;
