/*
 * Opens WAV sound from memory or a file and reads stretches of it as stereo floats. A factory
 * makes the object, and readHeader walks the chunks once to find the format and the place of the
 * samples; a caller gets the object only if that succeeds. From then on, read turns a range of
 * frames into a byte offset, fetches the bytes through readBytes and converts them. Silence has no
 * channels, so it never gets as far as reading bytes.
 */
#include "platform/kits/audio/Wave.h"

#include "platform/engine/base/Log.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cstring>
#include <vector>

namespace engine {
namespace {

// Little-endian: the bytes 0x44 0xAC give 0x44 + 0xAC * 256 = 44100.
std::uint32_t number(const unsigned char* bytes, int count) {
    std::uint32_t value = 0;
    for (int i = 0; i < count; ++i) value |= std::uint32_t(bytes[i]) << (8 * i);
    return value;
}

float sample(const unsigned char* bytes, int size, bool isFloat) {
    if (isFloat) {
        float value;
        std::memcpy(&value, bytes, sizeof value);
        // NaN fails both comparisons, so it becomes 0 like a value out of range.
        return value >= -1 && value <= 1 ? value : 0;
    }
    // Single bytes are unsigned around 128: 0 gives -1, 128 gives 0, 255 gives 127/128.
    if (size == 1) return (static_cast<float>(bytes[0]) - 128) / 128;
    // Moved to the upper end, so that the sign is where the machine expects it.
    auto whole = static_cast<std::int32_t>(number(bytes, size) << (8 * (4 - size)));
    return static_cast<float>(whole) / 2147483648.0f;
}

}  // namespace

Wave::~Wave() {
    if (file >= 0) close(file);
}

std::shared_ptr<const Wave> Wave::fromBytes(std::string bytes, const std::string& place) {
    std::shared_ptr<Wave> wave(new Wave);
    wave->memory = std::move(bytes);
    return wave->readHeader(place) ? wave : nullptr;
}

std::shared_ptr<const Wave> Wave::fromFile(const std::string& path) {
    std::shared_ptr<Wave> wave(new Wave);
    wave->file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    // When the header is refused, dropping `wave` closes the file through the destructor.
    return wave->file >= 0 && wave->readHeader(path) ? wave : nullptr;
}

std::shared_ptr<const Wave> Wave::silence(int milliseconds) {
    std::shared_ptr<Wave> wave(new Wave);
    // At the default rate of 1000, one frame is one millisecond.
    wave->frames = std::max(1, milliseconds);
    return wave;
}

int Wave::milliseconds() const {
    return static_cast<int>(std::max<std::int64_t>(1, frames * 1000 / rate));
}

std::int64_t Wave::size() const {
    struct stat status {};
    if (file < 0) return static_cast<std::int64_t>(memory.size());
    return fstat(file, &status) == 0 ? status.st_size : 0;
}

bool Wave::readBytes(std::int64_t offset, std::size_t count, void* target) const {
    // pread takes its own offset and moves no file position, so threads can read the same Wave at
    // once. A short read counts as failure.
    if (file >= 0) return pread(file, target, count, offset) == static_cast<ssize_t>(count);
    if (offset + static_cast<std::int64_t>(count) > size()) return false;
    std::memcpy(target, memory.data() + offset, count);
    return true;
}

bool Wave::readHeader(const std::string& place) {
    unsigned char head[24];
    bool isWave =
        readBytes(0, 12, head) && !std::memcmp(head, "RIFF", 4) && !std::memcmp(head + 8, "WAVE", 4);
    std::int64_t end = size();
    for (std::int64_t offset = 12; isWave && readBytes(offset, 8, head);) {
        std::int64_t length = number(head + 4, 4), begin = offset + 8;
        // Chunks are padded to an even length: after 5 bytes that begin at 20, the next header is
        // at 26.
        offset = begin + length + length % 2;
        if (!std::memcmp(head, "fmt ", 4) && length >= 16 && readBytes(begin, 16, head)) {
            unsigned format = number(head, 2);
            if (format == 0xfffe && length >= 26) {  // the real format follows in the extension
                unsigned char extension[2];
                if (readBytes(begin + 24, 2, extension)) format = number(extension, 2);
            }
            channels = static_cast<int>(number(head + 2, 2));
            rate = static_cast<int>(number(head + 4, 4));
            bytesPerSample = static_cast<int>(number(head + 14, 2)) / 8;
            isFloat = format == 3;
            if (format != 1 && !(isFloat && bytesPerSample == 4)) break;
        } else if (!std::memcmp(head, "data", 4)) {
            // `channels` is still 0 when no format chunk came before the data, so such a file is
            // refused here.
            if (channels < 1 || channels > 8 || rate < 1000 || rate > 384000 || bytesPerSample < 1 ||
                bytesPerSample > 4) {
                break;
            }
            dataOffset = begin;
            // In 16-bit stereo a frame takes 4 bytes: if only 402 of 1000 bytes are there, 100
            // frames remain.
            frames = std::min(length, end - begin) /
                     (channels * bytesPerSample);  // a cut file plays as far as it goes
            if (frames > 0) return true;
            break;
        }
    }
    log(LogPriority::error, "Audio", "%s: no WAV sound that can be played", place.c_str());
    return false;
}

void Wave::read(std::int64_t first, int count, float* samples) const {
    // Filled first, so that each early return below leaves silence.
    std::fill(samples, samples + 2 * count, 0.0f);
    std::int64_t available = std::min<std::int64_t>(count, frames - first);
    if (channels == 0 || available <= 0) return;
    auto frameSize = static_cast<std::size_t>(channels * bytesPerSample);
    // One buffer per thread, so that simultaneous calls don't overwrite each other's bytes.
    thread_local std::vector<unsigned char> buffer;
    buffer.resize(static_cast<std::size_t>(available) * frameSize);
    if (!readBytes(dataOffset + first * static_cast<std::int64_t>(frameSize), buffer.size(), buffer.data()))
        return;
    for (std::int64_t i = 0; i < available; ++i) {
        const unsigned char* frame = &buffer[static_cast<std::size_t>(i) * frameSize];
        samples[2 * i] = sample(frame, bytesPerSample, isFloat);
        // Mono goes to both sides; channels after the second are left out.
        samples[2 * i + 1] =
            channels > 1 ? sample(frame + bytesPerSample, bytesPerSample, isFloat) : samples[2 * i];
    }
}

}  // namespace engine
