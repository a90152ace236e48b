#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// Lets the player pick one text of a list. The caller hears of it once the dialog has closed; not when the
// player has left it another way.
class SelectorDialogLayer : public DialogLayer {
public:
    using Picked = std::function<void(const std::string& item)>;
    using Items = std::vector<std::string>;

    static SelectorDialogLayer* showOkDialog(const Items& items, const Picked& picked,
                                             Node* parent = nullptr);
    static SelectorDialogLayer* showOkCancelDialog(const Items& items, const Picked& picked,
                                                   Node* parent = nullptr);
    bool init(const Items& items, const Picked& picked);

private:
    static SelectorDialogLayer* present(SelectorDialogLayer* dialog, DialogType type, Node* parent);
};
