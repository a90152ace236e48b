#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace engine {

class AudioBank;
class AudioMixer;
class Wave;

// One playing of a sound. Each call gives an independent one, also for the same name; `destroy` ends it.
class CkSound {
public:
    // Null when the bank has no such sound, or there is no file that can be played.
    static CkSound* newBankSound(AudioBank* bank, const std::string& name);
    static CkSound* newStreamSound(const std::string& path, bool packaged);
    void destroy();

    void setMixer(AudioMixer* mixer);    // also while it plays; at first the master mixer
    void setLoopCount(int extraPasses);  // -1: endless. Also while it plays
    void play();
    void stop();
    void setPaused(bool paused);
    // From `play` to the end or `stop`, pauses included.
    bool isPlaying() const;

    int getLength() const;  // milliseconds, above 0 and known before `play`
    int getPlayPosition() const;
    void setPlayPosition(int milliseconds);

private:
    friend class AudioOutput;

    explicit CkSound(std::shared_ptr<const Wave> wave);
    ~CkSound() = default;
    // Under the output's lock.
    bool sounds() const;
    void advance(double frames);

    std::shared_ptr<const Wave> wave;
    AudioMixer* mixer;
    double position = 0;  // in the wave's frames
    int passesLeft = 0;   // after this one
    bool playing = false, paused = false;
};

}  // namespace engine
