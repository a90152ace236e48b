/*
 * Passes the life cycle of the sound system on to the one `AudioOutput`, and checks sound files
 * for completeness by their first bytes and a trial load.
 */
#include "platform/kits/audio/AudioKit.h"

#include "platform/kits/audio/AudioOutput.h"
#include "platform/kits/audio/Wave.h"

#include <cstdint>
#include <cstring>
#include <fstream>
#include <memory>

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

bool isWholeSound(const std::string& path) {
    unsigned char head[8] = {};
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    // For a missing file nothing is read, `head` stays zero and the bank's `load` below returns
    // null.
    const auto size = static_cast<std::int64_t>(file.tellg());
    file.seekg(0).read(reinterpret_cast<char*>(head), sizeof head);
    if (std::memcmp(head, "RIFF", 4) == 0) {
        // The size is little-endian and leaves out the first 8 bytes: 36 told means at least 44 in
        // the file.
        const std::int64_t told = head[4] | head[5] << 8 | head[6] << 16 | std::int64_t{head[7]} << 24;
        return told + 8 <= size && Wave::fromFile(path);
    }
    return std::unique_ptr<AudioBank>(AudioBank::load(path, false)) != nullptr;
}

}  // namespace engine
