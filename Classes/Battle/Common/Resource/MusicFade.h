#pragma once

#include <string>

namespace Battle {

// Changes the battle's music over some time. One change at a time; it stops when the battle is gone.
class MusicFade {
public:
    enum Mode { AtOnce = 0, OutAndIn = 1, In = 2, Cross = 3 };  // In: the second half of OutAndIn

    static void switchTo(const std::string& file, Mode mode, float seconds);

private:
    void start(Mode mode);
    void step();
    void stop();

    std::string file;
    Mode mode = AtOnce;
    float seconds = 0, progress = 0;
};

}  // namespace Battle
