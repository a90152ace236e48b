#include "Classes/View/Unit/Enhance/EnhanceResultView.h"

// Stand-in: the button does nothing yet.
class EnhanceResultView::Show {};

EnhanceResultView::EnhanceResultView() = default;
EnhanceResultView::~EnhanceResultView() = default;
void EnhanceResultView::nodeActivated(bool) {}
bool EnhanceResultView::canBack() {
    return true;
}
void EnhanceResultView::successEnhance() {}
void EnhanceResultView::failEnhance(int) {}
void EnhanceResultView::failFatally(int) {}
void EnhanceResultView::askToEnhance() {}
bool EnhanceResultView::isShowing() const {
    return false;
}
