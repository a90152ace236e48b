#pragma once

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Unit/Folder/UnitDisposalView.h"

// Asks once more, with the faces of all who would go.
class UnitDisposalView::ConfirmDialog : public DialogLayer {
public:
    using Answered = std::function<void(ButtonID button)>;

    static ConfirmDialog* showDialog(const Vector<ThumbnailViewModel*>& units, const std::string& text,
                                     const Answered& answered);
    bool init(const Vector<ThumbnailViewModel*>& units, const std::string& text, const Answered& answered);
};
