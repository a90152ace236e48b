#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

class UnlockContentsModel;

// Tells why a feature is still locked, and leads to where it can be opened.
class UnlockCriteriaDialogLayer : public DialogLayer {
public:
    // `replace`: the screen that opens takes the place of the current one.
    static UnlockCriteriaDialogLayer* showDialog(UnlockContentsModel* feature, Node* parent, bool replace);

    // Runs whichever button closes the dialog.
    void setCloseCallback(std::function<void()> callback) { closed = std::move(callback); }

private:
    static void challenge(UnlockContentsModel* feature, bool replace);

    std::function<void()> closed;
};
