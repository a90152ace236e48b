/*
 * Decides where the player goes once a draw has succeeded. successDraw() waits until the screen is
 * still, then leadOn() takes one of three ways: to the list of gachas with the show over it, to
 * the show right over this screen with the same draw ready again, or to list, gacha screen and
 * show in turn. takeShow() packs the show into a function so that it opens only when the screens
 * below it are in place.
 */
#include "Classes/View/Gacha/AfterDraw.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/Keeper/Gacha/RareGachaKeeper.h"
#include "Classes/View/Dialog/NotificationPopup.h"
#include "Classes/View/Gacha/ConfirmView.h"
#include "Classes/View/Gacha/GachaListView.h"
#include "Classes/View/Gacha/HumptyGachaAnimationView.h"
#include "Classes/View/Gacha/MultipleGachaAnimationView.h"
#include "Classes/View/Gacha/RareGachaView.h"
#include "Classes/View/Gacha/SingleGachaAnimationView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Internal/ReviewHelper.h"
#include "platform/engine/base/SettingsStore.h"

#include <algorithm>

using engine::SettingsStore;
using Element = GachaModel::Element;
using Quorvane::HierarchicalScene;

namespace {

constexpr const char* kReviewed = "CALL_REVIEW_API";

// Who has just found somebody great may like to tell others. Asked once.
std::function<void()> askForReview(GachaKeeper& keeper) {
    constexpr int kGreatCost = 65;
    // A null function means that there is nothing to ask, and leadOn() tests for that.
    if (SettingsStore::getBool(kReviewed) || !My::player()->isTutorialCompleted()) return nullptr;
    const auto& results = keeper.getDrawResults();
    const bool isGreat =
        std::any_of(results.begin(), results.end(), [](const GachaKeeper::DrawResult* result) {
            // Results marked as settle are ruled out first, so their gift item is not touched. The
            // cost must match exactly: 65 counts, 64 does not.
            return !result->isSettle && result->giftItem->getUnit()->getCost() == kGreatCost;
        });
    if (!isGreat) return nullptr;
    // The flag is stored when this function runs, not when it is made. If it never runs, a later
    // great draw can ask again.
    return [] {
        ReviewHelper::appReviewAlert();
        SettingsStore::setBool(kReviewed, true);
        SettingsStore::flush();
    };
}

Node* makeShow(GachaKeeper* keeper) {
    // The number of results matters for links only; all other types share one animation.
    if (keeper->getSelectedElement()->getType() != GachaType::Link)
        return GachaView::HumptyGachaAnimationView::create(keeper);
    if (keeper->getDrawResults().size() > 1) return GachaView::MultipleGachaAnimationView::create(keeper);
    return GachaView::SingleGachaAnimationView::create(keeper);
}

// Puts it over the current screen. Where nothing has come there is nothing to show.
std::function<void()> takeShow(GachaKeeper* keeper) {
    // The show is made now, from the keeper's present results, and the function keeps it alive
    // until it is pushed.
    if (!keeper->getDrawResults().empty())
        return [show = RefPtr<Node>(makeShow(keeper))] { DefaultTransition::pushTo(show, true); };
    NotificationPopup::resumePopup();  // as the show does it
    // An empty function, not a null one, so that callers can run it without a check.
    return [] {};
}

bool isUsedUp(const Element& element) {
    // Without a limit an element is never used up, whatever its drawable time says.
    return element.getLimitType() != Element::LimitType::None && element.getDrawableTime() <= 0;
}

bool hasTickets(const Element& element) {
    // Draws that cost no item pass at once. Otherwise a missing item counts as 0 held: at a cost
    // of 3, two tickets fail and three pass.
    if (element.getDrawResourceType() != Element::DrawResourceType::Item) return true;
    const ItemModel* tickets = My::itemOf(element.getItemCode());
    return (tickets ? tickets->getCount() : 0) >= element.getCost();
}

// The same draw once more, if the gacha still offers it.
Element* findAgain(GachaView::IGachaContentsView* contents, const Element& drawn) {
    auto* rare = dynamic_cast<GachaView::RareGachaView*>(contents);
    if (!rare) return nullptr;
    // Comes before the search so that it runs over the elements as they stand after the draw.
    rare->updateContents();
    for (Element* element : rare->getElementsOfButton()) {
        if (element->getPattern() == drawn.getPattern() && hasTickets(*element)) return element;
    }
    return nullptr;
}

// All screens go. The music of the gacha plays on.
void restart(Node* list, const std::function<void()>& then) {
    GachaView::restBGM = false;
    DefaultTransition::replaceTo(list, false, true, false);
    HierarchicalScene::whenStill(list, [then] {
        // Set back before the next step, so that only this one change of screens runs with the
        // flag off.
        GachaView::restBGM = true;
        then();
    });
}

}  // namespace

void leadFromDrawToList(GachaKeeper* keeper, std::function<void()> completion) {
    restart(GachaListView::create(std::move(completion)), takeShow(keeper));
}

// Asked for while another change runs, the show would be lost, and nobody would see what has come.
void GachaView::ConfirmView::successDraw() {
    HierarchicalScene::whenStill(this, [this] {
        loading = nullptr;  // not before: the back key would leave the show out
        leadOn();
    });
}

void GachaView::ConfirmView::leadOn() {
    // Held strongly because the last branch uses the gacha after the screens have been replaced.
    const RefPtr<GachaModel> gacha = keeper->getModel();
    const Element& drawn = *keeper->getSelectedElement();
    const std::function<void()> review = askForReview(*keeper);
    const bool isFirstEgg =
        TutorialRareGachaKeeper::isDue() && My::player()->getTutorialProgress() == TutorialStep::TeamMissing;
    // Cases in which the gacha's own screen is not put up again: the first egg, no results, no
    // elements left, or a used-up limit.
    if (isFirstEgg || keeper->getDrawResults().empty() || !gacha->getFirstElement() || isUsedUp(drawn))
        return leadFromDrawToList(keeper, review);
    const std::function<void()> show = takeShow(keeper);
    // With a review pending the player does not stay here, because the review is passed to a new
    // gacha screen in the branch below.
    if (Element* again = review ? nullptr : findAgain(gachaView->getContentsView(), drawn)) {
        // This screen stays under the show. When it enters again, ask() puts the question for this
        // element.
        element = again;
        return show();
    }
    // Built from the bottom up, and each screen waits until the one below is still.
    restart(GachaListView::create(nullptr), [gacha, review, show] {
        Node* top = GachaView::create(gacha, review);
        DefaultTransition::pushTo(top, false);
        HierarchicalScene::whenStill(top, show);
    });
}
