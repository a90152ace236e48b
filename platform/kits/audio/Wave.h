#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

// Recorded sound, or silence of some length. Samples are read where they lie, in memory or on disk, so that
// long music costs no memory. Never changes; any thread.
class Wave {
public:
    // Null, with a log line that begins with `place`, when the content is no WAV sound that can be played.
    static std::shared_ptr<const Wave> fromBytes(std::string bytes, const std::string& place);
    static std::shared_ptr<const Wave> fromFile(const std::string& path);
    static std::shared_ptr<const Wave> silence(int milliseconds);
    ~Wave();

    int framesPerSecond() const { return rate; }
    std::int64_t frameCount() const { return frames; }
    int milliseconds() const;  // at least 1

    // Stereo, -1 to 1; silence beyond the end.
    void read(std::int64_t first, int count, float* samples) const;

private:
    Wave() = default;
    std::int64_t size() const;
    bool readBytes(std::int64_t offset, std::size_t count, void* target) const;
    bool readHeader(const std::string& place);

    std::string memory;
    int file = -1;
    std::int64_t dataOffset = 0, frames = 0;
    int rate = 1000, channels = 0, bytesPerSample = 0;  // no channels: silence
    bool isFloat = false;
};

}  // namespace engine
