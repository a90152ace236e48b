#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// The party has fallen: what now? The buttons report Button1, Button2 and Button3 from the left; giving up is
// the last.
class ConfirmGameOverLayer : public DialogLayer {
public:
    // On the running scene. Null without the dialog's layout.
    static ConfirmGameOverLayer* showResetGiveupDialog(const Callback& callback);
    static ConfirmGameOverLayer* showContinueGiveupDialog(const Callback& callback);
    static ConfirmGameOverLayer* showResetContinueGiveupDialog(const Callback& callback);

private:
    static ConfirmGameOverLayer* show(std::initializer_list<const char*> buttons, const Callback& callback);
    void setTextAliment();
};
