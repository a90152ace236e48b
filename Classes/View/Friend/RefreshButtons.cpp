/*
 * Loads a pair of buttons for sorting and refreshing, ties them to the given functions and hands
 * them to the caption bar, if there is one.
 */
#include "Classes/View/Friend/RefreshButtons.h"

#include "Classes/View/Main/CaptionBar.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

using Drelm::Framework::UI::UILayer;

UILayer* showRefreshButtons(Node* screen, std::function<void()> refresh, std::function<void()> sort) {
    auto* buttons = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Friend_Updatelist_twoButton_hedder.ccbi");
    Node* resting = buttons->GetUIComponent("btn_update_gray");
    resting->setVisible(false);
    buttons->whenTapped("btn_sort", engine::whileAlive(screen, std::move(sort)));
    buttons->whenTapped(
        "btn_update", [resting, refresh = engine::whileAlive(screen, std::move(refresh))]() mutable {
            constexpr float kRest = 3;
            // The grey button's visibility is the only record of the rest. With a tap at second 0,
            // one at second 2 is dropped and one at second 4 refreshes again.
            if (resting->isVisible()) return;
            refresh();
            resting->setVisible(true);
            // Hiding the grey button is what ends the rest.
            resting->runAction(
                engine::Sequence::create(engine::DelayTime::create(kRest), engine::Hide::create()));
        });
    if (CaptionBar* caption = CaptionBar::getInstance()) caption->setCustomView(buttons);
    return buttons;
}
