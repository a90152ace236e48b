#pragma once

#include "Classes/View/Unit/Detail/UnitDetailView.h"

namespace Quorvane {
class ThumbnailSprite;
}

// Stand-in: doesn't open. All forms of a unit, and the ways between them. `tapped` hears of taps on them.
class UnitDetailView::PedigreeTreeView : public engine::Layer {
public:
    using Tapped = std::function<void(Quorvane::ThumbnailSprite*)>;

    static PedigreeTreeView* create(UnitModel* unit, Tapped tapped) { return nullptr; }
};
