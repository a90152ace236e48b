#include "Classes/View/Title/StartUpFlow.h"

#include "Classes/Keeper/Coop/RegionSelector.h"
#include "Classes/Keeper/Title/TitleKeeper.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Title/ConfirmDownloadDialog.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/LoadingLayerBase.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/WhileAlive.h"

using Quorvane::Localized;

namespace {

constexpr char kResolutionOffer[] = "DISPLAY_HIGH_RESOLUTION_SELECT_DIALOG";

}  // namespace

bool StartUpFlow::init(TitleView* title, std::vector<Step> list, int firstState) {
    view = title;
    steps = std::move(list);
    state = firstState;
    return true;
}

void StartUpFlow::hear(Event event) {
    if (!isOver && steps[static_cast<std::size_t>(state)].ending == event) updateState();
}

void StartUpFlow::tapped() {
    if (view->getViewState() == TitleViewStates::TitleReady) hear(Event::Tap);
    if (view->getViewState() == TitleViewStates::Finished) hear(Event::StoryTap);
}

void StartUpFlow::responded(int code) {
    code == 0 ? hear(Event::Answer) : fail(code);
}

void StartUpFlow::updateState() {
    if (isOver) return;
    if (state + 1 < static_cast<int>(steps.size())) ++state;
    stateUpdated();
}

void StartUpFlow::stateUpdated() {
    RefPtr<StartUpFlow> kept = this;  // a step may put another flow in its place
    const Step& step = steps[static_cast<std::size_t>(state)];
    if (!isOver && step.enter) step.enter();
}

void StartUpFlow::fail(int code) {
    if (isOver) return;
    isOver = true;
    Quorvane::LoadingLayerBase::hideLoading();
    showFailure(code, [] { restartTitle(); });
}

void StartUpFlow::beginAgain() {
    if (isOver) return;
    isOver = true;
    restartTitle();
}

std::function<void()> StartUpFlow::laterHere(std::function<void()> function) {
    return engine::whileAlive(this, [this, here = state, function = std::move(function)] {
        if (!isOver && state == here) function();
    });
}

void StartUpFlow::stateUpdatedIn(float seconds) {
    view->runAction(engine::Sequence::create(
        engine::DelayTime::create(seconds), engine::CallFunc::create(laterHere([this] { stateUpdated(); }))));
}

TitleKeeper* StartUpFlow::keeper() const {
    return view->getKeeper();
}

void StartUpFlow::say(const char* key) {
    view->setProgressMessage(Localized::textOf("TitleView", key));
}

// ---- Shared steps ----

void StartUpFlow::showProgress() {
    view->playTimeline(TitleTimelines::Scene1to2);
    view->addDownloadingLayer(false);
}

void StartUpFlow::checkVersions() {
    say("MESSAGE_FILE_CHECK");
    keeper()->updateResources();
}

void StartUpFlow::inquireHighResolutions() {
    keeper()->inquireHighResolutionList();
}

void StartUpFlow::chooseResolution() {
    const bool isOffered = TemporaryStoreModel::getBoolForKey(kResolutionOffer, true);
    if (!isOffered || DownloadResourceModel::shouldUseHighResolutionByDefault()) return updateState();
    const auto large = static_cast<double>(DownloadResourceModel::getHighResolutionDownloadSize());
    if (large <= 0) return updateState();  // there are none
    using Dialog = ConfirmDownloadHighResolutionDialog;
    auto chosen = [this](Dialog::ConfirmButtonType button) {
        if (button == Dialog::High) keeper()->includeHighResolutionFiles();
        TemporaryStoreModel::setBoolForKey(kResolutionOffer, false);
        updateState();
    };
    auto* dialog =
        Dialog::show(engine::whileAlive(this, chosen), large,
                     static_cast<double>(DownloadResourceModel::getNormalResolutionDownloadSize()));
    if (!dialog) updateState();
}

void StartUpFlow::confirmDownload() {
    const double now = keeper()->getMasterDownloadSize() + keeper()->getForegroundDownloadSize();
    const double later = keeper()->getBackgroundDownloadSize();
    if (now <= 0) return updateState();
    if (later > 0) {
        using Dialog = ConfirmDownloadDialog;
        auto chosen = [this](Dialog::ConfirmButtonType button) {
            if (button == Dialog::Cancel) return beginAgain();
            if (button == Dialog::All) keeper()->switchToBundleDownloadList();
            updateState();
        };
        if (!Dialog::show(engine::whileAlive(this, chosen), now + later, now)) updateState();
        return;
    }
    const std::string question =
        Quorvane::String::format(Formatter::toDownloadSize(now, Formatter::SizeUnit::KB),
                                 Localized::textOf("TitleView", "CONFIRM_RESOURCE_UPDATE_SIMPLE_DIALOG"));
    auto answered = [this](Quorvane::DialogLayerBase*, DialogLayer::ButtonID button) {
        button == DialogLayer::OK ? updateState() : beginAgain();
    };
    DialogLayer::showOKCancelDialog(
        question + "\n" + Localized::textOf("TitleView", "CONFIRM_RESOURCE_UPDATE_ATTENTION"),
        engine::whileAlive(this, answered));
}

void StartUpFlow::downloadMasters() {
    view->setTotalDownloadBytes(keeper()->getMasterDownloadSize() + keeper()->getForegroundDownloadSize());
    say("MESSAGE_DOWNLOAD");
    keeper()->beginMasterDownload();
}

void StartUpFlow::measureRegion() {
    say("Select Region...");
    RegionSelector::getInstance()->startMeasure(view);
}

void StartUpFlow::greet() {
    view->playTimeline(TitleTimelines::Scene2to3);
    view->disableCarouselDLLayer();
}
