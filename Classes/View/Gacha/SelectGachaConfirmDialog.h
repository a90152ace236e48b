#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Gacha/SelectGachaView.h"

// Whether these are the ones: Button1 says yes.
class SelectGachaView::ConfirmDialog : public DialogLayer {
public:
    static ConfirmDialog* showDialog(SelectGachaView* view, const std::string& message,
                                     const Vector<UnitModel*>& units, const std::set<int>& ownedLines,
                                     const std::string& lastWords, const Callback& answered);
    bool init(const std::string& message, const Vector<UnitModel*>& units, const std::set<int>& ownedLines,
              const std::string& lastWords, const Callback& answered);
};
