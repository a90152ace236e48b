#pragma once

#include "Classes/View/Gacha/SelectGachaView.h"

#include <functional>

// Who comes more often from a gacha: the player chooses before he sees its screen. The server hears of it
// with the first draw.
class PickupSelectGachaView : public SelectGachaView {
public:
    static PickupSelectGachaView* create(GachaModel* gacha, std::function<void()> completion);
    bool init(GachaModel* gacha);

    std::string getViewId() const override { return "PickupSelectGachaView"; }
    void successInquirePickupSelectList() override { candidatesArrived(); }
    void failInquirePickupSelectList(int code) override { candidatesFailed(code); }

protected:
    const Vector<UnitModel*>& getCandidates() const override { return keeper->getPickupSelectList(); }
    std::string lastWords() const override { return text("DIALOG_CONFIRM"); }
    void decided() override;
};
