#pragma once

#include "Classes/View/Unit/Enhance/ReduceLimitbreaksView.h"
#include "libs/framework/UI/IUIInputDelegate.h"

#include <memory>

// What a unit has now, and what it would keep: each plus value less brings bits. Defence stays as it is.
class ReduceLimitbreaksView::ExchangeView : public Quorvane::ViewBase,
                                            public ReduceLimitbreaksKeeper::Delegate,
                                            public Drelm::Framework::UI::IUIInputDelegate {
public:
    // The controller has the unit; null when that isn't in the folder.
    static ExchangeView* create(ReduceLimitbreaksKeeper* keeper);
    bool init(ReduceLimitbreaksKeeper* keeper);
    std::string getViewId() const override { return "ReduceLimitbreaksView::ExchangeView"; }
    void onEnter() override;

    // Of a plus or minus: held, it goes on, and faster in the end.
    void OnPressed(Touch* touch, Node* node, int repeat) override;
    void OnTouchEnded(Touch* touch, Node* node) override;

    void successReduce() override;
    void failReduce(int code) override;

private:
    void updateView();
    void step(Node* button, int size);
    void ask();
    void reset();
    int getGivenUp() const;

    Drelm::Framework::UI::UILayer* layout = nullptr;
    RefPtr<ReduceLimitbreaksKeeper> keeper;
    RefPtr<UnitModel> now, after;
    std::shared_ptr<void> loading;
};
