#pragma once

#include "Classes/View/Gacha/ContentsView.h"

class BalloonBadge;
class LinkGachaKeeper;

// Draws for links. There is one button; how many at once is asked afterwards.
class GachaView::LinkGachaView : public IGachaContentsView {
public:
    static LinkGachaView* create(GachaView* view, LinkGachaKeeper* keeper);
    bool init(GachaView* view, LinkGachaKeeper* keeper);
    ~LinkGachaView() override;

    void onEnter() override;
    void updateContents() override;

protected:
    void drawTapped(GachaModel::Element* element) override;

private:
    void updateBadge();
    void fitBanners();

    RefPtr<LinkGachaKeeper> keeper;
    BalloonBadge* badge = nullptr;  // how many draws the player's links pay for
};
