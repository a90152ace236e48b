#pragma once

#include "Classes/View/Dialog/LayoutDialog.h"

#include <string>

// A layout dialog with help: where there are guidances for its name, its button "hint" shows them, and new
// ones come by themselves.
class HintedDialog : public LayoutDialog {
public:
    virtual std::string getViewId() const = 0;
    void onEnter() override;

protected:
    bool open(const char* layoutFile);
};
