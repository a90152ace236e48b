#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Home/MyPageView.h"

// How fingers look at the team: a picture over the whole screen.
class MyPageView::OperationExplanationDialog : public LayoutDialog {
public:
    static OperationExplanationDialog* show();  // null without its layout
    bool init() override;
};
