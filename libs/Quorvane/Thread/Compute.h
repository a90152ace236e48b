#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>

namespace Quorvane {

// Both functions live until the second has run, and die on the main thread.
void computeInTurn(const std::string& name, std::function<void()> work, std::function<void()> then);

// Does the work on a thread of its own and hands its result to `then`, in a later frame on the main thread.
// Tasks of one name run one after another; the name is the caller's, as "FriendKeeper::successList". The work
// may make models, but touches only what it has made or captured: screens read the rest meanwhile.
//
//     Quorvane::computeThen("ItemKeeper::readItems", [answer] { return readItems(answer); },
//                           [](engine::Vector<ItemModel*> items) { My::items() = std::move(items); });
template <class Work, class Then>
void computeThen(const std::string& name, Work work, Then then) {
    using Result = std::invoke_result_t<Work&>;
    if constexpr (std::is_void_v<Result>) {
        computeInTurn(name, std::move(work), std::move(then));
    } else {
        auto result = std::make_shared<std::optional<Result>>();
        computeInTurn(
            name, [result, work = std::move(work)]() mutable { result->emplace(work()); },
            [result, then = std::move(then)]() mutable { then(std::move(**result)); });
    }
}

}  // namespace Quorvane
