#pragma once

#include "Classes/View/TotalWar/Form/TotalWarCommonRadioButton.h"

// The same with a look of its own: a picture on a plate, and a box to tick.
class TotalWarCommonCheckBox : public TotalWarCommonRadioButton {
public:
    inline static const Size DefaultSize{104, 62};

    static TotalWarCommonCheckBox* create();
    static TotalWarCommonCheckBox* create(engine::Sprite* icon, const Size& size);
    bool init() override;
};
