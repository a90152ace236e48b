#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// Asks whether the best attack on an enemy of the total war shall happen once more, and tells what it takes.
// The player can have enough of the question until the program ends.
class TotalWarReattackConfirmDialog : public DialogLayer {
public:
    // `completion` hears only of a yes, with the button OK. Null without its layout.
    static TotalWarReattackConfirmDialog* showDialog(long long damage, int energyCost,
                                                     const Callback& completion);
    virtual bool init(long long damage, int energyCost, const Callback& completion);

    static bool m_isShowDialog;  // false: he has had enough

private:
    void addButtons();
    void showTexts(long long damage, int energyCost);

    Drelm::Framework::UI::UILayer* question = nullptr;
    Node* checkMark = nullptr;
};
