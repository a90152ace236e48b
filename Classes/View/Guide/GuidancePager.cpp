/*
 * Turns the pages of one guidance into layers for a pager. `init` stores the callback and hands
 * the page models to the base class, `getPagerItemLayer` makes the layer of one page, and
 * `onSelectedIndexChange` passes the new index on. Each layer carries its own row of dots, so no
 * dot has to change when the page turns.
 */
#include "Classes/View/Guide/GuidancePager.h"

#include "Classes/models/Resource/ImageStore.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/Sprite.h"

#include <utility>

using Drelm::Framework::UI::UILayer;
using Pager = GuidanceDialogLayer::GuidancePager;

namespace {

// One for each page, the page's own larger.
Node* makeDots(unsigned shown, std::size_t count) {
    constexpr float kStep = 31.2f, kSmall = 0.8f;
    Node* dots = Node::create();
    // Centres the row on its parent's origin: three pages put the dots at -31.2, 0 and 31.2.
    // `count` must be at least 1, since 0 - 1 wraps round in an unsigned type.
    dots->setPositionX(-kStep * static_cast<float>(count - 1) / 2);
    for (std::size_t i = 0; i < count; ++i) {
        const bool isShown = i == shown;
        auto* dot =
            engine::Sprite::create(isShown ? "07_gacha/bgi_Gacha_on.png" : "07_gacha/bgi_Gacha_off.png");
        dot->setScale(isShown ? 1 : kSmall);
        dot->setPositionX(kStep * static_cast<float>(i));
        dots->addChild(dot);
    }
    return dots;
}

}  // namespace

bool Pager::init(GuidanceModel* guidance, std::function<void(long)> turned) {
    if (!AbstPagerSelectorLayer::init()) return false;
    // Stored before showPager, so that a change reported from in there would already find it. It
    // must not be empty.
    selectedIndexChangedCallback = std::move(turned);
    showPager(guidance->getPageModels(), false);
    return true;
}

engine::Layer* Pager::getPagerItemLayer(unsigned index, Page* page) {
    auto* item = engine::Layer::create();
    auto* layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Quest_HelpWindow_Item.ccbi");
    // Without its layout a page is blank but still has a layer.
    if (!layout) return item;
    layout->setPosition(Vec2(item->getContentSize()) * 0.5f);
    layout->setPicture("banner", ImageStore::getImage(page->getImageFilename()));
    if (Node* place = layout->GetUIComponent("pager_anchor"))
        place->addChild(makeDots(index, pageModels.size()));
    item->addChild(layout);
    return item;
}

void Pager::onSelectedIndexChange(unsigned index, Page*) {
    selectedIndexChangedCallback(index);
}

// The dialog has arrows of its own.
void Pager::setPagerItemLayerPortraitLayout(unsigned, engine::Layer*, Size) {
    hideArrowsAndMarks();
}
