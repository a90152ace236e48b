#pragma once

#include "Classes/View/Gacha/SelectGachaView.h"

#include <functional>

// A gacha whose units the player names, himself or by the server's advice, before each draw.
class NominateGachaView : public SelectGachaView {
public:
    static NominateGachaView* create(GachaModel* gacha, std::function<void()> completion);
    bool init(GachaModel* gacha);

    std::string getViewId() const override { return "NominateGachaView"; }
    void successInquireNominateList() override { candidatesArrived(); }
    void failInquireNominateList(int code) override { candidatesFailed(code); }
    void successSetNominateUnits() override;
    void failSetNominateUnits(int code) override { failDraw(code); }
    void successDraw() override;
    void failDraw(int code) override;

protected:
    const Vector<UnitModel*>& getCandidates() const override { return keeper->getNominateList(); }
    void showButtons() override;
    std::string lastWords() const override;
    void decided() override;

private:
    void recommend();

    RefPtr<GachaModel::Element> element;  // what is drawn
};
