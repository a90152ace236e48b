/*
 * Declares a pager screen with a page for each Awakeness, which also serves as delegate of its
 * scene and of the controller. The pager calls it for page layers and on a change of page, and the
 * controller's outcome comes back through successAwake, failAwake and failFatally.
 */
#pragma once

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Widget/List/AbstPagerSelectorLayer.h"
#include "Classes/models/Unit/UnitAwakeness.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// A page for each form that a unit can take, and the button that makes it so.
class UnitAwakeningView::AwakePagerView : public Quorvane::AbstPagerSelectorLayer<UnitModel::Awakeness>,
                                          public LockedContents,
                                          public Quorvane::HierarchicalScene::Delegate,
                                          public UnitAwakeningKeeper::Delegate {
public:
    // Begins with the form that the controller has chosen.
    static AwakePagerView* create(UnitAwakeningKeeper* keeper);
    bool init(UnitAwakeningKeeper* keeper);

    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;
    void transitEnter(Node* from, Node* to, engine::Action* done) override;

    void successAwake() override;
    void failAwake(int code) override;
    void failFatally(int code) override;

protected:
    virtual AwakeAnimationView* createShow() const;
    Node* findPart(const std::string& name) const;  // of the page on display
    engine::Layer* getPagerItemLayer(unsigned index, UnitModel::Awakeness* way) override;
    void onSelectedIndexChange(unsigned index, UnitModel::Awakeness* way) override;
    // Both orientations ignore the index, the layer and the size and just hide the arrows and
    // marks, so a page gets no placement of its own from these hooks.
    void setPagerItemLayerPortraitLayout(unsigned, engine::Layer*, Size) override { hideArrowsAndMarks(); }
    void setPagerItemLayerLandscapeLayout(unsigned, engine::Layer*, Size) override { hideArrowsAndMarks(); }

    Drelm::Framework::UI::UILayer* layout = nullptr;
    // A counted reference, so the controller stays alive as long as this screen may call it.
    RefPtr<UnitAwakeningKeeper> keeper;

private:
    AwakeDetailView* getPage() const;
    void ask();
    void warn();
    std::string getWarning() const;
    void awake();
    void showArrow(const std::string& button, long page);

    // Holds an object of any type by its own deleter, so dropping the last reference ends it
    // without this header knowing what it is.
    std::shared_ptr<void> loading;
};
