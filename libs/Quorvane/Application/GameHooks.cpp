/*
 * Keeps the one set of hooks, made on first use.
 */
#include "libs/Quorvane/Application/GameHooks.h"

namespace Quorvane {

GameHooks& GameHooks::shared() {
    static GameHooks hooks;
    return hooks;
}

}  // namespace Quorvane
