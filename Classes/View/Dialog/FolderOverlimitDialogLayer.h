#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

// The player has more units than the folder holds, and has to make room before anything else.
// Stand-in: only its name shows; whatever is answered, nothing changes.
class FolderOverlimitDialogLayer : public DialogLayer {
public:
    // `replace`: the screen that the player chooses takes the place of all others.
    static FolderOverlimitDialogLayer* showDialog(Node* parent, bool replace) {
        return showStandInDialog<FolderOverlimitDialogLayer>("FolderOverlimitDialogLayer", parent);
    }
    static FolderOverlimitDialogLayer* getInstance() { return nullptr; }  // the open one

    // The folder was expanded (0), or that failed with a code.
    FolderOverlimitDialogLayer* setFolderExpandedCallback(std::function<void(int code)> callback) {
        return this;
    }
    // The player leaves for another screen.
    FolderOverlimitDialogLayer* setCloseCallback(std::function<void()> callback) { return this; }
};
