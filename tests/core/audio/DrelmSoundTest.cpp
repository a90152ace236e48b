#include "libs/Quorvane/Audio/DrelmSound.h"

#include <gtest/gtest.h>

#include <list>

using Quorvane::DrelmSound;

// As the sound manager's list: whoever waits for an effect's end starts the next and stops all others.
TEST(DrelmSoundTest, TheEndOfOneMayStartAndStopOthers) {
    std::list<DrelmSound*> playing;
    int ended = 0;
    auto stop = [&](const std::string& name) {
        for (auto i = playing.begin(); i != playing.end(); ++i) {
            if ((*i)->name != name) continue;
            DrelmSound* sound = *i;
            playing.erase(i);
            delete sound;
            return;
        }
    };
    playing.push_back(new DrelmSound(nullptr, "quiet", nullptr));
    playing.push_back(new DrelmSound(nullptr, "bell", [&] {
        ++ended;
        stop("bell");
        stop("quiet");
        playing.push_back(new DrelmSound(nullptr, "next", [&] { ++ended; }));
    }));
    stop("bell");
    ASSERT_EQ(playing.size(), 1u);
    EXPECT_EQ(ended, 1);
    stop("next");
    EXPECT_EQ(ended, 2);
}
