#include "platform/kits/audio/AudioKit.h"

#include "platform/kits/audio/AudioOutput.h"

namespace engine {

bool CkInit(const AudioConfig&) {
    AudioOutput::get().open();
    return true;
}

void CkShutdown() {
    AudioOutput::get().close();
}
void CkUpdate() {
    AudioOutput::get().update();
}
void CkSuspend() {
    AudioOutput::get().setSuspended(true);
}
void CkResume() {
    AudioOutput::get().setSuspended(false);
}

}  // namespace engine
