/*
 * Keeps one shared layer on the running scene while files are being fetched, with their combined
 * size and progress. AssetTransfers reports the start and end of a file by path; show creates the
 * layer when needed and add records the file, while hide leads to finish, which moves its bytes to
 * the done side. When nothing is pending, a short delayed action removes the layer, unless another
 * file arrives first and cancels it. The static instance pointer doesn't own the layer, so remove,
 * onExit and the destructor each clear it.
 */
#include "Classes/View/Widget/ResourceDownloadingLayer.h"

#include "Classes/models/Resource/AssetTransfers.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Internal/NWWrapper.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Internal::DeviceWrapper;
using Quorvane::Internal::NWWrapper;

namespace {

constexpr int kZOrder = 100000009;
constexpr int kTouchPriority = -10000;
// Marks the delayed removal, so that add and finish can cancel it without touching other actions.
constexpr int kRemovalTag = 11111;
constexpr float kRemovalSeconds = 0.1f;  // the next file may follow at once
constexpr int kLocalNetwork = 2;

ResourceDownloadingLayer* instance = nullptr;
Scene* root = nullptr;  // where it was added; only compared

Scene* runningScene() {
    return engine::Director::getInstance()->getRunningScene();
}

std::string amount(long long bytes) {
    // Units are decimal: 1500000 bytes read "1.50MB", and from 1000000000 on the text changes to
    // GB, as in "1.00GB".
    bool isLarge = bytes >= 1000000000;
    return Quorvane::Number::format(static_cast<float>(static_cast<double>(bytes) / (isLarge ? 1e9 : 1e6)),
                                    isLarge ? "%.2fGB" : "%.2fMB");
}

}  // namespace

void AssetTransfers::showSign(const std::string& path, int size) {
    ResourceDownloadingLayer::show(path, size);
}

void AssetTransfers::hideSign(const std::string& path) {
    ResourceDownloadingLayer::hide(path);
}

void ResourceDownloadingLayer::show(const std::string& path, int size) {
    if (!instance) instance = engine::make<ResourceDownloadingLayer>();
    // Creation can fail when the layout is lacking; the file then goes on without a sign.
    if (instance) instance->add(path, size);
}

void ResourceDownloadingLayer::hide(const std::string& path) {
    if (instance) instance->finish(path);
}

bool ResourceDownloadingLayer::isShowing() {
    return instance && instance->getParent();
}

ResourceDownloadingLayer::~ResourceDownloadingLayer() {
    stopTakingTouches();
    // By now a newer layer may have taken the place, and its pointer must survive the end of this
    // one.
    if (instance == this) instance = nullptr;
}

bool ResourceDownloadingLayer::init() {
    if (!initWithColor(engine::Color4B(0, 0, 0, 0))) return false;
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("00_common/DataDownload.plist");
    layout = CCBManager::getInstance()->readFile<UILayer>("View/DataDownload.ccbi");
    if (!layout) return false;
    layout->playTimeline("Untitled Timeline");
    addChild(layout);
    const float margin = DeviceWrapper::getMarginBottom();
    // The items move up by the device's bottom margin and the background grows by the same amount,
    // so it still reaches behind them.
    if (Node* items = layout->GetUIComponent("progress_items")) {
        items->setPositionY(items->getPositionY() + margin);
    }
    if (Node* background = layout->GetUIComponent("background")) {
        Size size = background->getContentSize();
        background->setContentSize(Size(size.width, size.height + margin));
    }
    return true;
}

void ResourceDownloadingLayer::add(const std::string& path, int size) {
    // A removal may be waiting since the last file ended. Cancelling it keeps the layer up, and
    // the totals carry on instead of starting again from zero.
    stopActionByTag(kRemovalTag);
    pending[path] = size;
    totalBytes += size;
    if (getParent()) return;
    // Picture and numbers are set before the layer joins the scene, so it doesn't appear with the
    // layout's own values.
    checkReachability();
    updateDownloadProgress();
    root = runningScene();
    if (root) root->addChild(this, kZOrder);
}

void ResourceDownloadingLayer::finish(const std::string& path) {
    auto found = pending.find(path);
    if (found != pending.end()) {
        // A file counts only once it has ended, and with the size given at its start, so the bar
        // moves in jumps: after the first of two files of 3 and 1 MB it stands at 0.75. A path
        // that isn't pending adds nothing.
        doneBytes += found->second;
        pending.erase(found);
    }
    updateDownloadProgress();
    if (!pending.empty()) return;
    // finish can come again while a removal waits; the old one is dropped so that the delay
    // restarts and just one is left.
    stopActionByTag(kRemovalTag);
    runAction(engine::Sequence::create(engine::DelayTime::create(kRemovalSeconds),
                                       engine::CallFunc::create([this] { remove(); })))
        ->setTag(kRemovalTag);
}

// An old scene takes it along.
void ResourceDownloadingLayer::remove() {
    // Cleared first, so the next show makes a new layer with fresh totals, even if this one stays
    // behind in an old scene.
    instance = nullptr;
    if (runningScene() != root) return;
    stopAllActions();
    // Comes last, because the scene may hold the last reference and the layer may be gone after
    // it.
    removeFromParent();
}

void ResourceDownloadingLayer::checkReachability() {
    const bool isLocal = NWWrapper::getNetworkStatus() == kLocalNetwork;
    if (auto* balloon = layout->GetUIComponent<engine::Sprite>("balloon")) {
        balloon->setSpriteFrame(isLocal ? "bgi_dl_wifi.png" : "bgi_dl_lte.png");
    }
}

void ResourceDownloadingLayer::updateDownloadProgress() {
    if (auto* label = layout->GetUIComponent<engine::Label>("progress_size")) {
        label->setString(amount(doneBytes) + "/" + amount(totalBytes));
    }
    if (Node* bar = layout->GetUIComponent("progress_bar")) {
        // With only files of zero bytes the total is 0, and the bar stays empty instead of
        // dividing by it.
        bar->setScaleX(totalBytes > 0 ? static_cast<float>(doneBytes) / static_cast<float>(totalBytes) : 0);
    }
}

void ResourceDownloadingLayer::onEnter() {
    ColorLayer::onEnter();
    // Entering again would otherwise leave the earlier listener registered with nothing pointing
    // to it.
    stopTakingTouches();
    listener = engine::TouchListener::create();
    listener->setSwallowTouches(true);
    // Claiming the touch makes the swallowing take effect, so that it doesn't go on to what lies
    // below.
    listener->onTouchBegan = [](Touch*, Event*) { return true; };
    getEventDispatcher()->addListener(listener, kTouchPriority);
}

void ResourceDownloadingLayer::onExit() {
    getEventDispatcher()->removeListenersFor(this);
    // The listener was added with a priority and not for this node, so it is taken out by itself.
    stopTakingTouches();
    if (instance == this) instance = nullptr;
    ColorLayer::onExit();
}

void ResourceDownloadingLayer::stopTakingTouches() {
    if (listener) getEventDispatcher()->removeListener(listener);
    listener = nullptr;
}
