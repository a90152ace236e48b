#include "Classes/View/Gacha/MultipleGachaAnimationView.h"

#include "Classes/Keeper/Gacha/DrawResult.h"
#include "Classes/View/Gacha/EggPictures.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using View = GachaView::MultipleGachaAnimationView;

namespace {

constexpr int kMostEggs = 10;

// The event with which the layout opens an egg: "Start_1" to "Start_10"; 0 for another.
int numberOf(const std::string& event) {
    constexpr char kStart[] = "Start_";
    return event.compare(0, sizeof kStart - 1, kStart) == 0 ? std::atoi(event.c_str() + sizeof kStart - 1)
                                                            : 0;
}

}  // namespace

bool View::init(GachaKeeper* drawn) {
    if (!GachaShow::init(drawn)) return false;
    auto* result = CCBManager::getInstance()->readFile<UILayer>("View/Gacha_Anime_Link_Multi.ccbi");
    int best = 1;
    for (const GachaKeeper::DrawResult* each : keeper->getDrawResults())
        best = std::max(best, each->giftItem->getUnit()->getEggRarity());
    start(result, best, best, {"image_gacha_machine03.png", "image_gacha_machine04.png"});
    if (result) addEggs();
    return true;
}

// The layout has places for each number of eggs.
void View::addEggs() {
    constexpr Size kDrawn(720, 1136);
    const Size window = getContentSize();
    if (Node* background = layout->GetUIComponent("background"))
        background->setScale(background->getScale() *
                             std::max({1.0f, window.width / kDrawn.width, window.height / kDrawn.height}));
    const int count = static_cast<int>(keeper->getDrawResults().size());
    for (int i = 1; i <= kMostEggs; ++i) layout->setShown("nod_Egg" + std::to_string(i), i == count);
    for (int i = 0; i < count && count <= kMostEggs; ++i) {
        Node* place = layout->GetUIComponent("C" + std::to_string(count) + "_E" + std::to_string(i + 1));
        auto* egg = CCBManager::getInstance()->readFile<UILayer>("View/Gacha_Anime_Link_Egg.ccbi");
        if (!place || !egg) continue;
        place->addChild(egg);
        UnitModel* unit = keeper->getDrawResults().at(i)->giftItem->getUnit();
        egg->setShown("ico_NewGets", !unit->isCaptured());
        const EggPictures halves = EggPictures::inLayout(static_cast<int>(unit->getEggColor()));
        egg->setPicture("egg_up", halves.upper);
        egg->setPicture("egg_down", halves.lower);
        if (auto* thumbnail = egg->GetUIComponent<Thumbnail>("GetUnitThum")) {
            using Status = ThumbnailViewModel::IndicateStatuses;
            ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
            model->setStatus(unit->isPotentialTarget() ? Status::Cost : Status::Count);
            model->setDeepLogIconVisible(unit->isPotentialTarget());
            model->setAutoEnhanceIconVisible(true);
            thumbnail->set(model);
            thumbnail->setTag(i);
            thumbnail->setTarget(this, &View::onThumbnailTapped, &View::onThumbnailTapped);
        }
        egg->setVisible(false);
        eggLayers.push_back(egg);
    }
    layout->AddDelegate([this](Node*, const std::string& event) {
        if (const int number = numberOf(event)) breakEgg(static_cast<std::size_t>(number - 1));
    });
}

void View::breakEgg(std::size_t index) {
    UILayer* egg = index < eggLayers.size() ? eggLayers[index] : nullptr;
    if (!egg || egg->isVisible()) return;
    egg->setVisible(true);
    egg->playTimeline(isSkipped() ? "BreakAfterSkip" : "BreakAfter");
}

// An egg that was opening when a link led away stands still since.
void View::onEnter() {
    LinkGachaShow::onEnter();
    for (UILayer* egg : eggLayers) {
        const auto* timelines = egg->getCCBAnimationManager();
        if (egg->isVisible() && timelines && timelines->lastCompletedName().empty())
            egg->playTimeline("BreakAfterSkip");
    }
}

void View::resultShown() {
    for (std::size_t i = 0; i < eggLayers.size(); ++i) breakEgg(i);  // whom the timeline has forgotten
    notices = nullptr;
}

void View::onThumbnailTapped(int index) {
    if (!isResultShown()) return;
    UnitModel* unit = keeper->getDrawResults().at(index)->giftItem->getUnit();
    UnitDetailView* detail = UnitDetailView::create(unit, false);
    detail->setEnhanceEnabled(false);
    if (DefaultTransition::pushTo(detail, true)) unit->setCaptured(true);
}

void View::leave() {
    DefaultTransition::popToPrevious(true);
}
