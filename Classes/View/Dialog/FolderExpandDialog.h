#pragma once

#include "Classes/View/Dialog/StandInDialog.h"

// By how much to expand the unit folder.
// Stand-in: only its name shows, and the answer is always that the player doesn't want to.
class FolderExpandDialog : public DialogLayer {
public:
    // `count`: the currency to spend.
    static FolderExpandDialog* showDialog(std::function<void(bool expand, int count)> callback) {
        return showStandInDialog<FolderExpandDialog>("FolderExpandDialog", nullptr, [callback](auto*, auto) {
            if (callback) callback(false, 0);
        });
    }
};
