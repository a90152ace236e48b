#pragma once

// Who lies above whom in the main scene.
namespace ZOrder {
constexpr int kBackground = -1;
constexpr int kScreens = 0;
constexpr int kOverlayBackground = 5;
constexpr int kOverlays = 10;
constexpr int kSwipes = 99980;
constexpr int kCaptionBar = 99990;
constexpr int kHeaderAndFooter = 100000;
constexpr int kTouchEffect = 100010;
constexpr int kDialogs = 99999999;  // also the tag of every dialog
constexpr int kLoading = 100000009;
}  // namespace ZOrder

// Who hears of a touch or a key first: the lowest. A listener with one of these comes before all that stand
// in the order of drawing, which is 0 here.
namespace TouchPriority {
constexpr int kInOrderOfDrawing = 0;
constexpr int kKeys = -1;
constexpr int kGuidance = -400;
constexpr int kEnergyDialog = -600;
constexpr int kBlocked = -10000;        // TouchInterceptor and the loading overlay
constexpr int kAllowed = kBlocked - 1;  // what a tutorial lets through
}  // namespace TouchPriority
