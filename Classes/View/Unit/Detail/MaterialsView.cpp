/*
 * Presents a unit's awakenings as pages in a dialog, with a row of dots and two buttons to move
 * between them. The dialog owns the list and the marks, while the nested Pager makes a
 * MaterialsPage for each entry and reports the selected index back to showPage. That method then
 * brings dots and buttons in line with the page. An event sent from a page closes the dialog.
 */
#include "Classes/View/Unit/Detail/MaterialsView.h"

#include "Classes/View/Unit/Detail/MaterialsPage.h"
#include "Classes/View/Widget/Button/ResponsiveUISpriteButton.h"
#include "Classes/View/Widget/List/AbstPagerSelectorLayer.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

using View = UnitDetailView::MaterialsView;

class View::Pager : public Quorvane::AbstPagerSelectorLayer<UnitModel::Awakeness> {
public:
    // Both values are stored before the base is set up, because the overrides below depend on
    // them.
    bool init(View* owner, Way how) {
        view = owner;
        way = how;
        return AbstPagerSelectorLayer::init();
    }

private:
    engine::Layer* getPagerItemLayer(unsigned, UnitModel::Awakeness* awakeness) override {
        return MaterialsPage::create(awakeness, way);
    }
    void onSelectedIndexChange(unsigned index, UnitModel::Awakeness*) override { view->showPage(index); }
    void setPortraitLayout() override {}
    // The dialog's layout has its own buttons and dots, so those of the base are hidden.
    void setPagerItemLayerPortraitLayout(unsigned, engine::Layer*, Size) override { hideArrowsAndMarks(); }

    View* view = nullptr;  // our parent
    Way way{};
};

View* View::show(UnitDetailView* screen, UnitModel* unit, Way way) {
    auto* dialog = engine::make<MaterialsView>(unit, way);
    if (dialog) dialog->DialogLayerBase::show(nullptr, screen);
    return dialog;
}

bool View::init(UnitModel* unit, Way way) {
    constexpr float kStep = 30;
    if (!unit || !open("View/Unit_Detail_Materials_Base.ccbi")) return false;
    layout->whenTapped("btnClose", [this] { leave(); });
    awakes = unit->getAwakesWithLoops();
    Node* marks = layout->GetUIComponent("CarouselCount");
    const float first = -kStep / 2 * static_cast<float>(awakes.size());
    // The dots have to exist before the pager is shown, since showPage goes through them.
    for (std::size_t i = 0; i < awakes.size(); ++i) {
        auto* dot = engine::Sprite::create("06_Unit/ico_CarouselCount_Deactive_BW.png");
        dot->setPositionX(first + kStep * static_cast<float>(i));
        marks->addChild(dot);
        dots.pushBack(dot);
    }
    // The pager gets the dialog as a plain pointer: it is added as a child and reports to its
    // parent.
    pager = engine::make<Pager>(this, way);
    if (!pager) return false;
    addChild(pager);
    layout->setLocalZOrder(1);  // its buttons stand before the pages
    layout->whenTapped("btn_left", [this] { pager->onPreviousButtonClick(); });
    layout->whenTapped("btn_right", [this] { pager->onNextButtonClick(); });
    pager->showPager(awakes, false);
    // Tied to this node, so the listener does not outlive the dialog.
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("materialview_close_event",
                                            [this](engine::CustomEvent*) { leave(); }),
        this);
    return true;
}

// The buttons tell what kind of awakening they lead to.
void View::showPage(std::size_t index) {
    for (std::size_t i = 0; i < dots.size(); ++i)
        static_cast<engine::Sprite*>(dots[i])->setTexture(i == index
                                                              ? "06_Unit/ico_CarouselCount_Active_BW.png"
                                                              : "06_Unit/ico_CarouselCount_Deactive_BW.png");
    // On the first page index - 1 wraps around to a huge number. It is never used, because the
    // loop goes on to the next button before awakes[to] is read. With three awakenings and index
    // 0, the left button is hidden and the right one leads to 1.
    for (const auto& [name, isThere, to] : {std::tuple("btn_left", index > 0, index - 1),
                                            {"btn_right", index + 1 < awakes.size(), index + 1}}) {
        layout->setShown(name, isThere);
        auto* button = layout->GetUIComponent<ResponsiveUISpriteButton>(name);
        if (!isThere || !button) continue;
        // Every type other than Normal shares the second picture.
        button->setTexture(awakes[to]->type == AwakeType::Normal ? "06_Unit/btn_CommonCarousel.png"
                                                                 : "06_Unit/btn_SACarousel.png");
        button->clearHighlightCache();
    }
}
