#pragma once

namespace engine {

// The main thread runs the frame loop. Until Application::run names it, it is the thread that loaded the
// library.
void setMainThread();
bool isMainThread();

}  // namespace engine
