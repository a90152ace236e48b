#pragma once

#include "Classes/View/Unit/Awakening/UnitAwakeningView.h"
#include "Classes/View/Widget/List/AbstPagerSelectorLayer.h"
#include "Classes/models/Unit/UnitAwakeness.h"

#include <memory>

namespace Drelm::Framework::UI {
class UILayer;
}

// A page for each form that a unit can take, and the button that makes it so.
class UnitAwakeningView::AwakePagerView : public Quorvane::AbstPagerSelectorLayer<UnitModel::Awakeness>,
                                          public LockedContents,
                                          public UnitAwakeningKeeper::Delegate {
public:
    // Begins with the form that the controller has chosen.
    static AwakePagerView* create(UnitAwakeningKeeper* keeper);
    bool init(UnitAwakeningKeeper* keeper);

    UnlockContentsModel::Function getUnlockCriteria() const override;
    void onEnter() override;

    void successAwake() override;
    void failAwake(int code) override;
    void failFatally(int code) override;

protected:
    engine::Layer* getPagerItemLayer(unsigned index, UnitModel::Awakeness* way) override;
    void onSelectedIndexChange(unsigned index, UnitModel::Awakeness* way) override;
    void setPagerItemLayerPortraitLayout(unsigned, engine::Layer*, Size) override { hideArrowsAndMarks(); }
    void setPagerItemLayerLandscapeLayout(unsigned, engine::Layer*, Size) override { hideArrowsAndMarks(); }

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<UnitAwakeningKeeper> keeper;

private:
    void ask();
    void warn();
    std::string getWarning() const;
    void awake();
    void showArrow(const std::string& button, long page);

    std::shared_ptr<void> loading;
};
