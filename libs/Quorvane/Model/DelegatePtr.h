#pragma once

#include "platform/engine/base/WeakPtr.h"

namespace Quorvane {

// A controller's way to the screen that asked it: null once the screen has died. The screen names the
// delegate among its public bases. A delegate that isn't counted itself can't be seen to die: it takes itself
// off before it goes.
template <class Delegate>
class DelegatePtr {
public:
    DelegatePtr() = default;
    DelegatePtr(Delegate* delegate) : delegate(delegate) {
        if (auto* owner = dynamic_cast<engine::Ref*>(delegate)) {
            counted = true;
            life = owner;
        }
    }

    Delegate* get() const { return counted && !life ? nullptr : delegate; }
    Delegate* operator->() const { return get(); }
    Delegate& operator*() const { return *get(); }
    operator Delegate*() const { return get(); }

private:
    Delegate* delegate = nullptr;
    bool counted = false;
    engine::WeakPtr<engine::Ref> life;
};

}  // namespace Quorvane
