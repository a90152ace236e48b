#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"

// Tells what goes with the materials, beside their faces, and asks once more.
class UnitAwakeningView::ConfirmDialog : public DialogLayer {
public:
    using Answered = std::function<void(ButtonID button)>;

    static ConfirmDialog* showDialog(const Vector<UnitModel*>& units, const std::string& message,
                                     const Answered& answered);
    bool init(const Vector<UnitModel*>& units, const std::string& message, const Answered& answered);
};
