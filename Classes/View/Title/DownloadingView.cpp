#include "Classes/View/Title/DownloadingView.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/Notification/GuerillaNotifier.h"
#include "Classes/Notification/QuestReservationNotifier.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/WhileAlive.h"

#include <algorithm>
#include <utility>

using Quorvane::Number;
using Quorvane::ResourceManager;
using Quorvane::Internal::DeviceWrapper;
using State = Quorvane::ResourceManagerState;

namespace {

constexpr int kCells = 20;

std::string sizeText(double bytes) {
    constexpr double kMega = 1e6, kGiga = 1e9;
    return bytes < kGiga ? Number::format(static_cast<float>(bytes / kMega), "%.2f MB")
                         : Number::format(static_cast<float>(bytes / kGiga), "%.2f GB");
}

}  // namespace

DownloadingView* DownloadingView::create(std::function<void()> completion) {
    return engine::make<DownloadingView>(std::move(completion));
}

bool DownloadingView::init(std::function<void()> done) {
    if (!Layer::init()) return false;
    titleLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<Drelm::Framework::UI::UILayer>(
        "View/NewTitle_Cf2.ccbi");
    if (!titleLayer) return false;
    titleLayer->setTimelineEndCallback([this](const std::string& name) { onTimelineEnded(name); });
    addChild(titleLayer);
    titleLayer->setText("progress", Number::format(0.0f, "%3.1f"));
    for (int number = 1; number <= kCells; ++number) {
        gaugeCells.push_back(titleLayer->GetChildLayer(Number::format(number, "Cl_%d")));
    }
    titleLayer->playTimeline("Scene_2");
    completion = std::move(done);
    return true;
}

void DownloadingView::onEnter() {
    Layer::onEnter();
    DeviceWrapper::setSleepEnabled(false);
    Bars::hide();
    auto* downloads = ResourceManager::getInstance();
    downloads->addListener(this);
    // It may have ended while this screen came in; a failure would otherwise be taken for success.
    const State state = downloads->getStates();
    if (state == State::ForegroundDownloading) return;
    Quorvane::HierarchicalScene::whenStill(this, [this, state] {
        constexpr int kFailed = -9999;
        state == State::Failed ? showFailure(kFailed, [] { restartTitle(); }) : finish();
    });
}

void DownloadingView::onExit() {
    ResourceManager::getInstance()->removeListener(this);
    DeviceWrapper::setSleepEnabled(true);
    if (const auto done = std::exchange(completion, nullptr)) done();
    Layer::onExit();
}

void DownloadingView::onDownloadProgressed(Quorvane::DownloadModel* model) {
    constexpr float kPerCell = 100.0f / kCells;
    if (totalBytes <= 0) totalBytes = ResourceManager::getInstance()->getDownloadingSize();
    const double received = static_cast<double>(model->getAllCurrentDownloadSize());
    const double all = static_cast<double>(model->getAllDownloadSize());
    const float progress = all > 0 ? static_cast<float>(std::min(received / all * 100, 100.0)) : 0;
    std::size_t lit = gaugeCellsSet;
    while (lit + 1 < gaugeCells.size() && progress > static_cast<float>(lit + 1) * kPerCell) ++lit;
    lightCells(lit);
    titleLayer->setText("progress", Number::format(progress, "%3.1f"));
    titleLayer->setText("message", Quorvane::Localized::textOf("TitleView", "MESSAGE_DOWNLOAD"));
    titleLayer->setText("message2", sizeText(received) + " / " + sizeText(totalBytes));
    titleLayer->setText("message3", model->getDisplayDownloadAverageBytesFromHistory());
}

void DownloadingView::onStateChanged(State state) {
    if (state == State::ForegroundCompleted) finish();
}

void DownloadingView::onDownloadFailed(Quorvane::DownloadModel* model) {
    showFailure(downloadFailureCode(*model), [] { restartTitle(); });
}

void DownloadingView::finish() {
    if (!takeNewMasters()) return;
    auto* server = BackgroundCommunicator::getInstance();
    server->inquireQuests(
        [] {
            GuerillaNotifier::subscribe();
            QuestReservationNotifier::subscribe(-1);
        },
        nullptr, true);
    server->inquirePotentialList(nullptr, nullptr);
    lightCells(gaugeCells.size());
    titleLayer->setText("progress", Number::format(100.0f, "%3.1f"));
    const std::string& name = My::player()->getName();
    titleLayer->setText("txt_PlayerName", name);
    titleLayer->playTimeline(name.empty() ? "Scene_2to3" : "Scene_2to3_PName");
}

void DownloadingView::lightCells(std::size_t count) {
    for (; gaugeCellsSet < count; ++gaugeCellsSet) gaugeCells[gaugeCellsSet]->playTimeline("Set");
}

void DownloadingView::onTimelineEnded(const std::string& name) {
    if (name != "Scene_3" && name != "Scene_3_PName") return;
    Quorvane::HierarchicalScene::whenStill(this, [] { showFirstScreen(); });
}
