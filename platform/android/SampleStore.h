#pragma once

#include "platform/android/NativeCall.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {

class AndroidHost;

// A store that sells for nothing: what a player has "paid" for stands in a file until the application has
// finished the purchase, whatever happens in between. Without one, the device has no store.
struct SampleStore {
    enum class Answer {
        Yes,
        No,    // the player changes his mind
        Fail,  // -1
        Late,  // -3: paid, but it takes until the next start
        Die    // the process ends right after the payment
    };

    std::function<std::vector<StoreProduct>()> products;  // in the player's language as it is then
    std::string file;
    Answer answer = Answer::Yes;

    void open(AndroidHost& host) const;  // from now on
};

}  // namespace engine
