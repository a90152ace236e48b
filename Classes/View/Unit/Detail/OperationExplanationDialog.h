#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

// Stand-in: doesn't open. What fingers can do with the large picture.
class UnitDetailView::OperationExplanationDialog : public engine::Layer {
public:
    static OperationExplanationDialog* show() { return nullptr; }
};
