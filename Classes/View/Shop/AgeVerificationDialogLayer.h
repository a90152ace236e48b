#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// Asks for the player's age before he spends money. Who isn't grown up needs his parents' consent, and can't
// spend more than so much a month. `proceed` runs if he may buy, `stop` if not; neither when he has only
// closed the dialog.
class AgeVerificationDialogLayer : public DialogLayer {
public:
    using Callback = std::function<void()>;

    static AgeVerificationDialogLayer* showDialog(Callback proceed, Callback stop);
    bool init(Callback proceed, Callback stop);
    static void showParentalConsentDialog(const Callback& proceed, const Callback& stop);

private:
    void choose(int category, const Callback& proceed, const Callback& stop);
};
