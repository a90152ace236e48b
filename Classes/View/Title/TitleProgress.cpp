// How far the title's downloads are, and what happens when they are over.
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Main/Header.h"
#include "Classes/View/Main/MainScene.h"
#include "Classes/View/Title/CarouselDLView.h"
#include "Classes/View/Title/StartUp.h"
#include "Classes/View/Title/TitleView.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Text/Formatter.h"
#include "Classes/models/TotalWar/TotalWarSettingModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Resource/DownloadModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/runtime/Scheduler.h"

#include <algorithm>
#include <utility>

using Quorvane::Localized;

// Titles with the anchor leave the text to the carousel. As long as the carousel hasn't been
// added, a message for such a title is dropped, not kept for later.
void TitleView::setProgressMessage(const std::string& first, const std::string& second,
                                   const std::string& third) {
    if (titleLayer->getOptionalComponent("anchor_scene2")) {
        if (carouselView) carouselView->setMessages(first, second, third);
        return;
    }
    const std::pair<const char*, const std::string&> lines[] = {
        {"message", first}, {"message2", second}, {"message3", third}};
    // Layouts differ in how many lines they have; a line without a component is skipped.
    for (const auto& [name, text] : lines) {
        if (titleLayer->getOptionalComponent(name)) titleLayer->setText(name, text);
    }
}

void TitleView::updateProgress(float percent) {
    constexpr float kPercentPerCell = 5;
    progress = percent;
    if (carouselView) carouselView->setProgress(percent);
    // A cell lights once progress has passed its upper edge. At 12 percent the cells for 5 and 10
    // are lit and the third waits for more than 15; at exactly 5 none is. The count of lit cells
    // only grows, so a lower percentage later changes the number but darkens no cell.
    while (gaugeCellsSet < static_cast<int>(gaugeCells.size()) &&
           progress > kPercentPerCell * static_cast<float>(gaugeCellsSet + 1)) {
        gaugeCells[static_cast<std::size_t>(gaugeCellsSet++)]->playTimeline("Set");
    }
    if (titleLayer->getOptionalComponent("progress"))
        titleLayer->setText("progress", Quorvane::Number::format(progress, "%3.1f"));
}

void TitleView::ProceedWithProgressComplete(float percent) {
    // The last of twenty cells would need more than 100 percent in updateProgress(), so whatever
    // is still dark is lit here first.
    while (gaugeCellsSet < static_cast<int>(gaugeCells.size())) {
        gaugeCells[static_cast<std::size_t>(gaugeCellsSet++)]->playTimeline("Set");
    }
    updateProgress(percent);
}

void TitleView::addDownloadingLayer(bool showsPolyCells) {
    Node* place = titleLayer->getOptionalComponent("anchor_scene2");
    // One carousel at most: a second call, or a layout without the anchor, changes nothing.
    if (!place || carouselView) return;
    carouselView = CarouselDLView::create();
    if (!carouselView) return;
    carouselView->setPosition(Vec2(getContentSize() / 2));
    carouselView->showsPolyCells = showsPolyCells;
    place->addChild(carouselView);
}

void TitleView::disableCarouselDLLayer() {
    if (carouselView) carouselView->stopDragging();
}

void TitleView::showPolyCellsForNewcomers() {
    // Asked again after the login, because the tutorial progress may not have been known when the
    // carousel was made.
    if (carouselView)
        carouselView->showsPolyCells = My::player()->getTutorialProgress() == TutorialStep::NotStarted;
}

// ---- Reports of the downloads ----

void TitleView::onDownloadProgressed(Quorvane::DownloadModel* model) {
    // A list of at most one file counts as the master download, a longer one as the foreground
    // download. They are kept apart so that the second adds to the first instead of starting again
    // from zero.
    const double received = static_cast<double>(model->getAllCurrentDownloadSize());
    (model->getDownloadFileList().size() <= 1 ? masterDownloadedBytes : foregroundDownloadedBytes) = received;
    const double sum = masterDownloadedBytes + foregroundDownloadedBytes;
    constexpr double kMostPercent = 99.9;  // until it is over
    // With a total of 200, 50 of master and 100 of foreground give 75 percent. At 200 of 200 it
    // shows 99.9, for the end is announced by onStateChanged(). An unknown total of 0 gives 0 and
    // avoids the division.
    updateProgress(totalDownloadBytes > 0
                       ? static_cast<float>(std::min(sum / totalDownloadBytes * 100, kMostPercent))
                       : 0);
    // The larger value is shown as the total, so that 120 received of an expected 100 reads 120 /
    // 120 and never more than the whole.
    setProgressMessage(
        Localized::textOf("TitleView", "MESSAGE_DOWNLOAD"),
        Formatter::toDownloadSize(sum) + " / " + Formatter::toDownloadSize(std::max(sum, totalDownloadBytes)),
        model->getDisplayDownloadAverageBytesFromHistory());
}

void TitleView::onStateChanged(Quorvane::ResourceManagerState state) {
    if (state != Quorvane::ResourceManagerState::ForegroundCompleted) return;
    updateProgress(progress);
    // This may be what an earlier start has begun. An empty list that has waited for it ends with it, and
    // both are one step of the start; one with files begins now, and only its own end counts.
    if (std::exchange(willTakeDownloaded, true)) return;
    // Put off to the scheduler so that the state can be looked at after the current call has
    // ended. While one such look is pending, further completions fall into it.
    engine::Director::getInstance()->getScheduler()->post(engine::whileAlive(this, [this] {
        // Cleared before anything else, so that a completion reported from now on posts a look of
        // its own.
        willTakeDownloaded = false;
        // Read afresh, not remembered from the report: if another download has begun meanwhile,
        // its own completion leads here again.
        const auto now = Quorvane::ResourceManager::getInstance()->getStates();
        if (now != Quorvane::ResourceManagerState::ForegroundDownloading) takeDownloaded();
    }));
}

void TitleView::takeDownloaded() {
    // The order matters: the database is reopened first, then masters and texts are loaded, so
    // that they come from the downloaded data and not from the old connection.
    Quorvane::SQLiteManager::getInstance()->reopen();
    Quorvane::MyBase::application()->loadMasters();
    My::player()->loadMasters();
    Localized::initTexts();
    DefragEventModel::clearCache();
    TotalWarSettingModel::getInstance()->load();
    // The old frames must leave the cache, or the header rebuilt below would find them under the
    // same names.
    engine::SpriteFrameCache::getInstance()->removeSpriteFramesFromFile(
        ImageStore::getParticularFilePathWithCheckDownloaded("01_header/atls_header_footer.plist"));
    // At a first start there may be no header yet, and then nothing needs rebuilding. The bars are
    // hidden again afterwards because the title is still on show.
    if (MainScene* scene = MainScene::currentScene(); scene && Header::getInstance()) {
        MainScene::resetHeader(scene);
        MainScene::resetFooter(scene);
        MainScene::resetCaptionBar(scene);
        Bars::hide();
    }
    // The extra reference keeps the flow alive during the call, even if it has itself replaced
    // through switchTo().
    if (loginFlow) RefPtr<ILoginFlow>(loginFlow)->completeDownload();
}

void TitleView::onDownloadFailed(Quorvane::DownloadModel* model) {
    // The flow hears of a failed download in the same way as of any other answer, as a code.
    responded(downloadFailureCode(*model));
}
