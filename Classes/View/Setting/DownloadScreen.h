#pragma once

#include "Classes/View/Router/DefaultTransition.h"

#include <functional>

// Shows how far the download is that has begun, then leads home. `left` runs when the screen goes.
// Stand-in: leads home at once.
inline void showDownload(const std::function<void()>& left = nullptr) {
    DefaultTransition::transitTo(TransitViews::MyPage, true, true, false);
    if (left) left();
}
