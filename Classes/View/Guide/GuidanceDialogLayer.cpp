#include "Classes/View/Guide/GuidanceDialogLayer.h"

#include "Classes/View/Guide/GuidancePager.h"
#include "Classes/View/Main/Order.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Button/PressFeedback.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Eases.h"
#include "platform/engine/action/TimedActions.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;

namespace {

constexpr int kTag = 10000;
constexpr const char* kButtons[] = {"close_button", "transition_button", "help_button", "arrow_left",
                                    "arrow_right"};

// Guidances of one group are seen together.
std::string seenKey(const GuidanceModel& guidance) {
    const int group = guidance.getGuidanceGroupId();
    return group >= 1 ? "GUIDANCE_GROUP_DISPLAYED_" + std::to_string(group)
                      : "GUIDANCE_DISPLAYED_" + std::to_string(guidance.getGuidanceId());
}

// Says so only once.
bool shouldShowByItself(const GuidanceModel& guidance) {
    if (!guidance.isForceDisplay() || GuidanceDialogLayer::wasShown(guidance)) return false;
    TemporaryStoreModel::setBoolForKey(seenKey(guidance), true);
    return true;
}

}  // namespace

bool GuidanceDialogLayer::wasShown(const GuidanceModel& guidance) {
    return TemporaryStoreModel::getBoolForKey(seenKey(guidance), false);
}

engine::Layer* GuidanceDialogLayer::show(const Guidances& list, bool automatic, int startIndex,
                                         const std::function<void()>& closed) {
    for (int index = std::max(startIndex, 0); index < static_cast<int>(list.size()); ++index) {
        GuidanceModel* guidance = list[static_cast<std::size_t>(index)];
        if ((automatic && !shouldShowByItself(*guidance)) || guidance->getPageModels().empty()) continue;
        auto* dialog = engine::make<GuidanceDialogLayer>(guidance);
        if (!dialog) return nullptr;
        dialog->guidances = Guidances(list);
        dialog->index = index;
        dialog->automatic = automatic;
        dialog->closed = closed;
        dialog->DialogLayerBase::show();
        dialog->setTag(kTag);
        return dialog;
    }
    return nullptr;
}

bool GuidanceDialogLayer::init(GuidanceModel* shown) {
    if (!DialogLayerBase::init(nullptr, nullptr)) return false;
    guidance = shown;
    shownColor = engine::Color4B(255, 255, 255, 204);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Quest_HelpWindow_Bonus.ccbi");
    Node* place = layout ? layout->GetUIComponent("page_item_anchor") : nullptr;
    if (!place) return false;
    content->addChild(layout);
    for (const char* name : kButtons) layout->AddInputDelegate(name, this);
    layout->setShown("help_button", !guidance->getHelpUrl().empty());
    pager = engine::make<GuidancePager>(guidance, [this](long page) { showPage(page); });
    if (!pager) return false;
    pager->setPosition(Vec2(pager->getContentSize()) * -0.5f);
    place->addChild(pager);
    setFixedPriority(TouchPriority::kGuidance);
    return true;
}

void GuidanceDialogLayer::onEnter() {
    DialogLayerBase::onEnter();
    setOpacity(0);
    runAction(engine::FadeTo::create(0.2f, shownColor.a));
    layout->setScale(0.5f);
    layout->runAction(engine::EaseElasticOut::create(engine::ScaleTo::create(0.5f, 1), 0.22f));
}

// The button below leads on to the next page, and away from the last.
void GuidanceDialogLayer::showPage(long page) {
    constexpr float kBeside = 160;
    const auto& pages = guidance->getPageModels();
    const bool isLast = page + 1 >= static_cast<long>(pages.size());
    const bool leadsOn = isLast && guidance->isTransitionButtonVisible();
    layout->setText("title", pages[static_cast<std::size_t>(page)]->getTitle());
    layout->setShown("arrow_left", page > 0);
    layout->setShown("arrow_right", !isLast);
    layout->setShown("lab_close", isLast);
    layout->setShown("lab_next", !isLast);
    layout->setShown("transition_button", leadsOn);
    Node* button = layout->GetUIComponent("close_button");
    if (button) button->setPositionX(leadsOn ? -kBeside : 0);
    if (auto* glowing = dynamic_cast<PressFeedback*>(button)) glowing->clearHighlightCache();
}

void GuidanceDialogLayer::OnTouchEnded(Touch*, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "close_button") return closeDialog();
    if (name == "arrow_left") return pager->onPreviousButtonClick();
    if (name == "arrow_right") return pager->onNextButtonClick();
    if (name == "help_button") return Quorvane::BrowserWrapper::showWebView(guidance->getHelpUrl());
    if (name != "transition_button") return;
    DefaultTransition::transitTo(TransitViews::GachaList, DefaultTransition::kTab);
    leave(false);
}

void GuidanceDialogLayer::closeDialog() {
    if (pager->getPageIndex() + 1 < static_cast<long>(guidance->getPageModels().size()))
        return pager->onNextButtonClick();
    leave(true);
}

void GuidanceDialogLayer::leave(bool goesOn) {
    const RefPtr<GuidanceDialogLayer> alive = this;
    const Guidances rest = std::exchange(guidances, {});
    if (rest.empty()) return;  // it has left: two taps in one frame
    close();
    if (closed) closed();
    if (goesOn) show(rest, automatic, index + 1, closed);
}

void GuidanceDialogLayer::onKeyReleased(engine::KeyCode code, Event*) {
    if (code != engine::KeyCode::back) return;
    const long page = pager->getPageIndex();
    if (page + 1 >= static_cast<long>(guidance->getPageModels().size())) return closeDialog();
    if (page > 0) return pager->onPreviousButtonClick();
    Quorvane::Internal::DeviceWrapper::showSystemMessage(
        Quorvane::Localized::textOf("MainScene", "MESSAGE_CANNOT_BACK"));
}
