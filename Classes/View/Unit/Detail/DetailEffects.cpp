// The ripples behind a unit, its picture in two resolutions, and the points that a new unit brings.
#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Unit/Detail/UnitDetailLayer.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Resource/AssetTransfers.h"
#include "Classes/models/Resource/DownloadResourceModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Resource/ResourceManager.h"
#include "libs/Quorvane/Storage/File.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/event/Event.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <algorithm>
#include <filesystem>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using engine::whileAlive;
using Quorvane::ResourceManager;
using Layer = UnitDetailView::UnitDetailLayer;

namespace {

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitDetailView", key);
}

}  // namespace

// ---- Ripples ----

Layer::UILayer* Layer::createWaveAnimation(int rarity, UnitColor color) const {
    const bool isRare = rarity > 3;
    auto* wave = CCBManager::getInstance()->readFile<UILayer>(isRare ? "View/Unit_Detail_RippleR4_.ccbi"
                                                                     : "View/Unit_Detail_RippleR1_R3.ccbi");
    if (!wave) return nullptr;
    if (isRare) {
        wave->setShown("R5", rarity > 4);
    } else {
        wave->setShown("R1-2", rarity > 0);
        wave->setShown("R3", rarity > 2);
    }
    const struct {
        UnitColor color;
        const char* center;
        engine::Color3B tint;
    } kColors[] = {{UnitColor::Red, "center_red", {240, 143, 158}},
                   {UnitColor::Green, "center_green", {152, 232, 166}},
                   {UnitColor::Blue, "center_blue", {101, 183, 250}},
                   {UnitColor::Yellow, "center_yellow", {249, 212, 134}}};
    engine::Color3B tint = engine::Color3B::white;
    for (const auto& row : kColors) {
        wave->setShown(row.center, row.color == color);
        if (row.color == color) tint = row.tint;
    }
    for (const char* ring : {"repperR4_1", "repperR4_2", "repperR4_3", "repperR5_1", "repperR5_2",
                             "repperR5_3", "repperR1-2", "repperR3"}) {
        if (Node* node = wave->getOptionalComponent(ring)) node->setColor(tint);
    }
    return wave;
}

// ---- The picture's resolution ----

namespace {

DownloadResourceModel* recordOf(UnitModel* unit) {
    const UnitSkinModel* skin = unit->getCurrentSkin();
    return skin ? DownloadResourceModel::createFromSkinId(skin->getSkinId())
                : DownloadResourceModel::create(unit->getId());
}

constexpr const char* kOther = ".other.png";

// What it shows now: its skin's picture, or its own with all frames.
Vector<DownloadResourceModel*> picturesOf(UnitModel* unit) {
    Vector<DownloadResourceModel*> records;
    auto add = [&records](DownloadResourceModel* record) {
        if (record && !record->getOtherUrl().empty()) records.pushBack(record);
    };
    if (unit->getCurrentSkin()) {
        add(recordOf(unit));
        return records;
    }
    for (const std::string& path : ImageStore::getUnitImagePath(unit->getId()))
        add(DownloadResourceModel::create(Quorvane::Path::getFilenameWithParentDirectory(path, 1)));
    return records;
}

}  // namespace

// The button shows what a tap brings.
void Layer::showResolution() {
    const DownloadResourceModel* record = recordOf(unit);
    const bool isOffered = record && record->isHighResolutionAvailable() && !view->getMode().weaponResultMode;
    layout->setShown("resolutionToggle", isOffered);
    if (isOffered)
        layout->setPicture("resolutionToggle", record->shouldUseHighResolution()
                                                   ? "btn_unit_nomal.png"
                                                   : "btn_unit_highquality.png");
}

void Layer::resetImageResolution() {
    const DownloadResourceModel* record = recordOf(unit);
    if (!record) return;
    const bool isHigh = record->shouldUseHighResolution();
    auto answered = [this, isHigh](auto*, DialogLayer::ButtonID button) {
        if (button == DialogLayer::Yes) fetchResolution(!isHigh);
    };
    DialogLayer::showYesNoDialog(text(isHigh ? "CONFIRM_NORMAL_RESOLUTION" : "CONFIRM_HIGH_RESOLUTION"),
                                 whileAlive(this, answered));
}

// The other pictures come beside those that are there. These stay, as does the player's choice, until all
// others have come: without a connection they would be the last.
void Layer::fetchResolution(bool high) {
    auto* resources = ResourceManager::getInstance();
    resources->stopBackground();
    const auto records = picturesOf(unit);
    auto missing = std::make_shared<std::size_t>(records.size());
    auto come = whileAlive(this, [this, high, missing] {
        if (--*missing > 0) return;
        loading = nullptr;
        showTransition(high);
    });
    loading = LoadingLayer::hold(this);
    for (const DownloadResourceModel* record : records) {
        auto transfer = [url = record->getOtherUrl(), path = record->getPath() + kOther] {
            ResourceManager::getInstance()->tryImage(url, path);
            return true;
        };
        AssetTransfers::start(record->getPath() + kOther, transfer, come);
    }
}

void Layer::showTransition(bool high) {
    for (const DownloadResourceModel* record : picturesOf(unit)) {
        if (!Quorvane::File::isExist(record->getPath() + kOther)) {
            DialogLayer::showOKDialog(text("NO_OTHER_RESOLUTION"), nullptr);
            return;
        }
    }
    auto* change = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_GageBreak.ccbi");
    if (change) {
        for (const char* name : {"character_back", "character_mid", "character_front"})
            unit->applyImage(change->GetUIComponent<engine::Sprite>(name), false);
        Node* place = layout->GetUIComponent("UnitImageAnchor");
        place->removeAllChildren();
        place->addChild(change);
    }
    touches = TouchInterceptor::hold(this);
    playTimelineThen(change, "part1", whileAlive(this, [this, high] {
                         touches = nullptr;
                         takeResolution(high);
                     }));
}

void Layer::takeResolution(bool high) {
    auto* textures = engine::TextureCache::getInstance();
    for (DownloadResourceModel* record : picturesOf(unit)) {
        const std::string& path = record->getPath();
        std::error_code failed;
        std::filesystem::rename(path + kOther, path, failed);
        if (failed) continue;
        textures->removeTextureForKey(path + kOther);
        textures->removeTextureForKey(path);
        record->setUseHighResolution(high);
        record->setDownloaded(true);
        record->save();
    }
    showPicture();
    showResolution();
    engine::CustomEvent changed("resolution_changed_event");
    changed.setUserData(unit.get());
    getEventDispatcher()->dispatch(changed);
    if (high)
        BackgroundCommunicator::getInstance()->completeClientEvent("change_high_resolution", nullptr,
                                                                   [](int code) { showFailure(code); });
}

// ---- The points that a new unit brings ----

// They are counted up on the switch that leads to them; a touch ends that.
void Layer::playDeepLogAnimation() {
    UILayer* shown = layout->GetChildLayer("deep_log_switch");
    if (!unit->isPotentialTarget() || !shown->isVisible()) return;
    const std::string points = std::to_string(unit->getGainPotentialPoint() * std::max(1, unit->getCount()));
    shown->setText("count_before", points);
    shown->setText("count_after", points);
    touches = TouchInterceptor::hold(this);
    skipListener = engine::TouchListener::create();
    skipListener->setSwallowTouches(true);
    skipListener->onTouchBegan = [](Touch*, Event*) { return true; };
    skipListener->onTouchEnded = [this, shown](Touch*, Event*) {
        shown->playTimeline("Default Timeline");
        endDeepLogAnimation();
    };
    getEventDispatcher()->addListener(skipListener, TouchInterceptor::getPriority() - 1, this);
    playTimelineThen(shown, "count_up", whileAlive(this, [this] { endDeepLogAnimation(); }));
}

void Layer::endDeepLogAnimation() {
    if (!skipListener) return;
    getEventDispatcher()->removeListener(std::exchange(skipListener, nullptr));
    touches = nullptr;
}
