#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"

#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <cstring>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

namespace {

constexpr const char* kIcon = "img_iconBase";
// Empty, locked, none: in the usual style and in that of thumbnails.
constexpr const char* kMarks[][2] = {{"empty_slot_detail", "thumb_empty_slot_detail"},
                                     {"img_lock", "thumb_img_lock"},
                                     {"img_invalid", "thumb_img_invalid"}};

}  // namespace

WeaponThumbnailSmall* WeaponThumbnailSmall::create(float width, float height) {
    return engine::make<WeaponThumbnailSmall>(width, height);
}

WeaponThumbnailSmall::WeaponThumbnailSmall() = default;
WeaponThumbnailSmall::~WeaponThumbnailSmall() = default;

bool WeaponThumbnailSmall::init(float width, float height) {
    if (!ThumbnailSprite::init(width, height)) return false;
    if (layout) layout->removeFromParent();
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail_Accessor_Small.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(width, height) * 0.5f);
    addChild(layout);
    clear();
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    playDefaultAnimation();
    return true;
}

void WeaponThumbnailSmall::onEnter() {
    ThumbnailSprite::onEnter();
    reset();
}

void WeaponThumbnailSmall::set(WeaponThumbnailSmallViewModel* model) {
    viewModel = model;
    reset();
}

void WeaponThumbnailSmall::reset() {
    if (!viewModel) return;
    const char* shown = kIcon;
    const int style = viewModel->thumbStyle ? 1 : 0;
    if (viewModel->invalid)
        shown = kMarks[2][style];
    else if (viewModel->locked)
        shown = kMarks[1][style];
    else if (!viewModel->getWeapon())
        shown = kMarks[0][style];
    layout->setShown(kIcon, shown == kIcon);
    for (const auto& mark : kMarks) {
        for (const char* name : mark) layout->setShown(name, name == shown);
    }
    if (shown == kIcon) setFrame(0);
    setVisible(viewModel->visible);
}

void WeaponThumbnailSmall::clear() {
    viewModel = nullptr;
}

void WeaponThumbnailSmall::setFrame(int) {
    if (!viewModel || !viewModel->getWeapon()) return;
    ViewHelper::setAccessorIconSmall(viewModel->getWeapon(), layout->GetUIComponent<engine::Sprite>(kIcon));
}

void WeaponThumbnailSmall::playDefaultAnimation() {
    layout->setTimelineEndCallback(nullptr);
    layout->playTimeline("Default Timeline");
}

void WeaponThumbnailSmall::playBlinkAnimation(std::function<void()> done) {
    layout->setTimelineEndCallback([done = std::move(done)](const std::string& name) {
        if (name == "change" && done) done();
    });
    layout->playTimeline("change");
}
