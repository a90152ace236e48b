/*
 * Shows a weapon's icon as the background of a layout, filled from a view-model. set keeps the
 * model and calls reset; onEnter calls reset again, so changes made to the model in between appear
 * when the thumbnail enters the scene. init has to succeed first, since the other methods use the
 * layout without a check.
 */
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"

#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;

WeaponThumbnail* WeaponThumbnail::create(float width, float height) {
    return engine::make<WeaponThumbnail>(width, height);
}

WeaponThumbnail::WeaponThumbnail() = default;
WeaponThumbnail::~WeaponThumbnail() = default;

bool WeaponThumbnail::init(float width, float height) {
    if (!ThumbnailSprite::init(width, height)) return false;
    if (layout) layout->removeFromParent();
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Thumbnail_Accessor.ccbi");
    if (!layout) return false;
    layout->setPosition(Vec2(width, height) * 0.5f);
    addChild(layout);
    // Works on the layout, so it can only come after the check above.
    clear();
    ignoreAnchorPointForPosition(false);
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return true;
}

void WeaponThumbnail::onEnter() {
    ThumbnailSprite::onEnter();
    reset();
}

void WeaponThumbnail::set(WeaponThumbnailViewModel* model) {
    viewModel = model;
    reset();
}

void WeaponThumbnail::setEnabled(bool on) {
    enabled = on;
    setTouchEnabled(on);
}

void WeaponThumbnail::setBack(bool shown) {
    // Without a weapon there is no icon to set, so the background is hidden whatever the argument
    // says.
    if (!viewModel || !viewModel->getWeapon()) return layout->setShown("background", false);
    ViewHelper::setAccessorIcon(viewModel->getWeapon(), layout->GetUIComponent<engine::Sprite>("background"));
    layout->setShown("background", shown);
}

void WeaponThumbnail::reset() {
    // Before the first set and after clear there is no model, and the thumbnail keeps its look.
    if (!viewModel) return;
    setBack(viewModel->isThumbnailVisible());
    setVisible(viewModel->isThumbnailVisible());
}

void WeaponThumbnail::clear() {
    viewModel = nullptr;
    layout->setShown("background", false);
    setEnabled(true);
}
