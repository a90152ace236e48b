#pragma once

#include <functional>
#include <string>

namespace engine {
class CkSound;
}

namespace Quorvane {

// One effect that is playing. Its owner stops the kit's sound and takes the record out of its lists first,
// then deletes it: that tells whoever waits for the effect's end, and they may start or stop others.
class DrelmSound {
public:
    DrelmSound(engine::CkSound* sound, std::string name, std::function<void()> onFinished);
    virtual ~DrelmSound();
    DrelmSound(const DrelmSound&) = delete;
    DrelmSound& operator=(const DrelmSound&) = delete;

    // Nobody waits any more.
    void forget() { onFinished = nullptr; }

    engine::CkSound* const sound;
    const std::string name;

private:
    std::function<void()> onFinished;
};

}  // namespace Quorvane
