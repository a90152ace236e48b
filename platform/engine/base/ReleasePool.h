#pragma once

#include <cstddef>

namespace engine {

class Ref;

// Holds the references that factories hand over, until the end of the frame.
class ReleasePool {
public:
    // Takes over one reference. From a worker thread, the object goes to the main pool when that thread ends.
    static void add(Ref* object);

    // One release for each hand-over so far, in that order. What destructors hand over meanwhile waits for
    // the next call. Main thread only.
    static void drain();
    static void drainUntilEmpty();

    static std::size_t size();

    // For tests: while one exists, nothing is given back.
    struct Hold {
        Hold();
        ~Hold();
    };
};

}  // namespace engine
