#pragma once

#include "Classes/View/Gacha/ContentsView.h"

class GachaKeeper;
class PaidGachaKeeper;
class RareGachaKeeper;
enum class GachaType;

// Up to three draws in a row: first those for purchased polygons, then others.
class GachaView::PaidGachaView : public IGachaContentsView {
public:
    static PaidGachaView* create(GachaView* view, RareGachaKeeper* keeper, PaidGachaKeeper* paidKeeper);
    bool init(GachaView* view, RareGachaKeeper* keeper, PaidGachaKeeper* paidKeeper);
    ~PaidGachaView() override;

    void updateContents() override;

protected:
    void drawTapped(GachaModel::Element* element) override;

private:
    Vector<GachaModel::Element*> chooseRow() const;

    RefPtr<RareGachaKeeper> keeper;
    RefPtr<PaidGachaKeeper> paidKeeper;
};
