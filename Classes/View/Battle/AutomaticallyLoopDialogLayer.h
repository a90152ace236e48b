#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// Whether a stage plays itself again and again, and what may be spent for that. Nothing is kept before OK.
class AutomaticallyLoopDialogLayer : public DialogLayer {
public:
    // `showHelper`: the player may choose to help himself.
    static AutomaticallyLoopDialogLayer* showOKCancelDialog(Ref* target, const Callback& callback,
                                                            bool showHelper);
    bool init(Ref* target, const Callback& callback, bool showHelper);

    void OnTouchEnded(Touch* touch, Node* node) override;

private:
    struct Switch;
    static const Switch kSwitches[];

    void fillTexts();
    using DialogLayer::show;
    void show(const Switch& row);
    void save() const;

    Drelm::Framework::UI::UILayer* m_layout = nullptr;
    int m_drink50Count = 0, m_drink100Count = 0, m_polygonCount = 0;
    bool m_isLoop = false, m_isDrink50 = false, m_isDrink100 = false, m_isPolygon = false;
    bool m_isContinue = false, m_isHelperFix = false;
};
