#pragma once

class AutoPlayModel;

namespace thinker {

// Decides what to do next, or leaves it to the next one.
class Base {
public:
    virtual ~Base() = default;
    virtual bool think() = 0;  // true: somebody has decided, and it is done

protected:
    bool pass() const { return next && next->think(); }

private:
    friend class ::AutoPlayModel;
    Base* next = nullptr;
};

}  // namespace thinker
