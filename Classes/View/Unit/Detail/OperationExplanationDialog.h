#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"

// What fingers can do with the large picture. It is read with the phone on its side, as that is looked at.
class UnitDetailView::OperationExplanationDialog : public LayoutDialog {
public:
    static OperationExplanationDialog* show();
    bool init() override;
};
