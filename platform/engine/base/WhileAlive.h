#pragma once

#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/WeakPtr.h"

#include <type_traits>
#include <utility>

namespace engine {

template <class F>
class WhileAlive {
public:
    WhileAlive(Ref* object, F function) : object(object), function(std::move(function)) {}

    template <class... Given, class = std::enable_if_t<std::is_invocable_v<F&, Given...>>>
    void operator()(Given&&... given) {
        Ref* alive = object;
        // In its destructor an object is no longer one to call.
        if (!alive || alive->getReferenceCount() == 0) return;
        RefPtr<Ref> kept = alive;
        function(std::forward<Given>(given)...);
    }

private:
    WeakPtr<Ref> object;
    F function;
};

// A function for somebody who calls it later: once the object has died, it does nothing. The object lives
// through the call.
//
//     scheduler->post(engine::whileAlive(this, [this] { redraw(); }));
template <class F>
auto whileAlive(Ref* object, F function) {
    return WhileAlive<F>(object, std::move(function));
}

}  // namespace engine
