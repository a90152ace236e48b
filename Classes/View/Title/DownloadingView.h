#pragma once

#include "libs/Quorvane/Resource/ResourceManagerStateChangedListener.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"
#include "platform/engine/Names.h"
#include "platform/engine/node/Layer.h"

#include <functional>
#include <string>
#include <vector>

namespace Drelm::Framework::UI {
class UILayer;
}

// Shows how far a download is that became necessary during play, then leads to the login bonus or home.
// Whoever places it starts the download.
class DownloadingView : public engine::Layer,
                        public Quorvane::ResourceManagerStateChangedListener,
                        public Quorvane::HierarchicalScene::Delegate {
public:
    // `completion` runs when the screen leaves, however the download has ended.
    static DownloadingView* create(std::function<void()> completion);
    bool init(std::function<void()> done);
    void onEnter() override;
    void onExit() override;
    bool canBack() override { return false; }

    void onStateChanged(Quorvane::ResourceManagerState state) override;
    void onDownloadProgressed(Quorvane::DownloadModel* model) override;
    void onDownloadFailed(Quorvane::DownloadModel* model) override;

private:
    void finish();
    void lightCells(std::size_t count);
    void onTimelineEnded(const std::string& name);

    Drelm::Framework::UI::UILayer* titleLayer = nullptr;
    std::vector<Drelm::Framework::UI::UILayer*> gaugeCells;
    std::size_t gaugeCellsSet = 0;
    double totalBytes = 0;
    std::function<void()> completion;
};
