#include "Classes/View/Title/CarouselDLView.h"

#include "Classes/View/Title/CarouselPanel.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/models/Resource/LoadPageModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/TextRules.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/Containers.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/effect/ProgressTimer.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <cmath>

using Drelm::Framework::UI::UILayer;
using engine::CallFunc;
using engine::FadeIn;
using engine::FadeOut;
using engine::Sequence;
using Quorvane::Localized;
using Quorvane::text::fill;
using Helper = CarouselDLViewHelper;

namespace {

constexpr char kConfiguration[] = "Bundle/InitialDownloading/downloadingInfo.plist";

std::string descriptionFile() {
    return "Bundle/InitialDownloading/" + Localized::currentLanguage() + "UnitDescription.plist";
}

std::vector<UILayer*> cellsOf(UILayer* layout, const char* pattern) {
    std::vector<UILayer*> cells;
    for (int number = 1;; ++number) {
        UILayer* cell = layout->GetChildLayer(fill(pattern, {number}));
        if (!cell) return cells;
        cell->setVisible(false);
        cells.push_back(cell);
    }
}

void light(UILayer* cell) {
    cell->setVisible(true);
    cell->playTimeline("Set");
}

}  // namespace

// ---- The packaged lists ----

engine::ValueMap Helper::getPanelConfigInfo(const std::string& path) {
    const ValueMap file = engine::Files::readValueMap(path);
    ValueMap configuration;
    for (const char* name : {"wait_time", "max_count", "max_fixed_count"}) {
        configuration[name] = engine::lookup(file, name).asInt();
    }
    return configuration;
}

float Helper::plist2panelTime(const std::string& path) {
    constexpr float kUsual = 3;
    const Value seconds = engine::lookup(engine::Files::readValueMap(path), "wait_time");
    return seconds.isNull() ? kUsual : seconds.asFloat();
}

std::vector<engine::ValueMap> Helper::plist2introdata(const std::string& path) {
    std::vector<ValueMap> rows;
    const Value list = engine::lookup(engine::Files::readValueMap(path), "introductions");
    for (const Value& row : list.asVector()) {
        if (row.getType() == Value::Type::map) rows.push_back(row.asMap());
    }
    return rows;
}

std::vector<int> Helper::getPanelDataFromPlist(const std::string& path, const std::string& name) {
    std::vector<int> numbers;
    const Value list = engine::lookup(engine::Files::readValueMap(path), name);
    for (const Value& number : list.asVector()) {
        if (number.getType() == Value::Type::integer) numbers.push_back(number.asInt());
    }
    return numbers;
}

std::vector<int> Helper::getFixedUnitIndexList(const std::string& path, int count) {
    std::vector<int> places = getPanelDataFromPlist(path, "fixed_index");
    places.resize(std::min(places.size(), static_cast<std::size_t>(std::max(count, 0))));
    for (int& place : places) --place;
    return places;
}

std::string Helper::getUnitInfo(Key key, const ValueMap& row) {
    static constexpr const char* kNames[] = {"name", "attribute", "introduction", "rarity"};
    return engine::lookup(row, kNames[key]).asString();
}

// ---- Where the units come from ----

CarouselDLView* CarouselDLView::create() {
    if (LoadPageModel::getInstance()->existsRecordData()) {
        if (CarouselDLView* view = createWithDB()) return view;
    }
    return createWithPlist(Helper::plist2paneldata(kConfiguration),
                           Helper::plist2introdata(descriptionFile()),
                           Helper::plist2panelTime(kConfiguration));
}

CarouselDLView* CarouselDLView::createWithDB() {
    Rows rows = LoadPageModel::getInstance()->getDisplayUnitList();
    if (rows.empty()) return nullptr;
    std::vector<int> ids;
    for (const ValueMap& row : rows) ids.push_back(engine::lookup(row, "character_id").asInt());
    const ValueMap configuration = Helper::getPanelConfigInfo(kConfiguration);
    if (static_cast<int>(ids.size()) < engine::lookup(configuration, "max_count").asInt()) {
        const std::vector<int> pictures = Helper::plist2paneldata(kConfiguration);
        const Rows introductions = Helper::plist2introdata(descriptionFile());
        for (int place : Helper::getFixedUnitIndexList(
                 kConfiguration, engine::lookup(configuration, "max_fixed_count").asInt())) {
            const auto index = static_cast<std::size_t>(place);
            if (place < 0 || index >= pictures.size() || index >= introductions.size()) continue;
            ids.push_back(pictures[index]);
            rows.push_back(introductions[index]);
        }
    }
    return createWithPlist(std::move(ids), std::move(rows),
                           engine::lookup(configuration, "wait_time").asFloat());
}

CarouselDLView* CarouselDLView::createWithPlist(std::vector<int> ids, Rows rows, float panelTime) {
    auto* view = engine::make<CarouselDLView>(std::move(ids), std::move(rows));
    if (view) view->carouselPanel->slideInterval = panelTime;
    return view;
}

// ---- The view ----

bool CarouselDLView::init(std::vector<int> ids, Rows rows) {
    if (!Layer::init()) return false;
    const std::size_t count = std::min(ids.size(), rows.size());
    ids.resize(count);
    rows.resize(count);
    carouselLayer =
        Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/TitleCarouselDLView.ccbi");
    if (!carouselLayer) return false;
    addChild(carouselLayer);
    wrapInfoBar();
    for (const auto& [name, label] :
         {std::pair("label_unitname", &nameLabel), std::pair("charactor_introduction", &introductionLabel),
          std::pair("label_status", &statusLabel), std::pair("label_percent", &percentLabel),
          std::pair("label_dlratio", &ratioLabel), std::pair("label_dlspeed", &speedLabel)}) {
        *label = carouselLayer->GetUIComponent<engine::Label>(name);
        if (!*label) return false;
    }
    introductionFrame = carouselLayer->GetUIComponent<engine::NineSlice>("introduction_frame");
    setMessages("Checking", "", "");
    adjustBottomPosition();
    constexpr float kThaiSize = 20;
    if (Localized::currentLanguage() == "th") introductionLabel->setSystemFontSize(kThaiSize);
    progressCells = cellsOf(carouselLayer, "prog_%02d");
    polyCells = cellsOf(carouselLayer, "poly_%02d");
    setProgress(0);
    unitRows = std::move(rows);
    carouselPanel = TalvekGUI::CarouselPanel::create(ids);
    if (!carouselPanel) return false;
    initIntros(ids);
    return true;
}

// The unit's name stands on a bar that fills from below.
void CarouselDLView::wrapInfoBar() {
    auto* sprite = carouselLayer->GetUIComponent<engine::Sprite>("unitinfo_frame");
    RefPtr<engine::Sprite> kept = sprite;
    Node* parent = sprite->getParent();
    unitInfoBar = engine::ProgressTimer::create(sprite);
    unitInfoBar->setType(engine::ProgressTimer::Type::bar);
    unitInfoBar->setBarChangeRate(Vec2(0, 1));
    unitInfoBar->setMidpoint(Vec2());
    unitInfoBar->setPercentage(100);
    unitInfoBar->setAnchorPoint(Vec2(0, 1));
    unitInfoBar->setPosition(sprite->getPosition());
    sprite->removeFromParentAndCleanup(false);
    sprite->setPosition(Vec2());
    parent->addChild(unitInfoBar, -1);
}

// On long phones the lower part keeps its distance from the edge.
void CarouselDLView::adjustBottomPosition() {
    Node* lower = carouselLayer->GetUIComponent("adjust_bottom_anchor");
    if (!lower) return;
    constexpr float kGap = 5;
    const float height = engine::Director::getInstance()->getWinSize().height;
    const float offset = std::abs(height / 2) -
                         (std::abs(speedLabel->getPositionY()) + speedLabel->getDimensions().height / 2);
    lower->setPositionY(lower->getPositionY() - offset +
                        Quorvane::Internal::DeviceWrapper::getMarginBottom() + kGap);
}

void CarouselDLView::initIntros(const std::vector<int>& ids) {
    if (ids.empty()) return;
    constexpr int kStars = 6;
    Node* place = carouselLayer->GetUIComponent("caroucel_anchor");
    carouselPanel->setPosition(place->getPosition());
    place->getParent()->addChild(carouselPanel, -1);
    carouselPanel->selectChangedCallback = [this](int, int selected) {
        updateIntro(selected);
        changeUnitInfoAnim(selected);
    };
    rarityStars = RareStars::create(kStars, false);
    carouselLayer->GetUIComponent("rarity_anchor")->addChild(rarityStars);
    const int selected = carouselPanel->getSelectIndex();
    updateIntro(selected);
    changeUnitInfoAnim(selected);
    nameLabel->setString(infoOf(selected, Helper::Name));
    introductionLabel->setString(infoOf(selected, Helper::Introduction));
    showUnit(selected);
}

void CarouselDLView::onEnter() {
    Layer::onEnter();
    carouselLayer->playTimeline("Default Timeline");
}

void CarouselDLView::onExit() {
    LoadPageModel::getInstance()->removeUnitTexture();
    Layer::onExit();
}

void CarouselDLView::stopDragging() {
    carouselPanel->stopDragging();
}

std::string CarouselDLView::infoOf(int index, Helper::Key key) const {
    return Helper::getUnitInfo(key, unitRows[static_cast<std::size_t>(index)]);
}

// ---- The unit in the middle ----

void CarouselDLView::updateIntro(int index) {
    constexpr float kOut = 0.1f, kIn = 0.2f;
    auto change = [this, index] {
        auto* frame = engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(
            "bgi_UnitDescription_" + infoOf(index, Helper::Attribute) + ".png");
        if (!frame) return;
        const Size size = introductionFrame->getPreferredSize();
        introductionFrame->setSpriteFrame(frame);
        introductionFrame->setPreferredSize(size);
        introductionLabel->setString(infoOf(index, Helper::Introduction));
    };
    introductionLabel->stopAllActions();
    introductionFrame->stopAllActions();
    introductionLabel->runAction(
        Sequence::create(FadeOut::create(kOut), CallFunc::create(change), FadeIn::create(kIn)));
    introductionFrame->runAction(Sequence::create(FadeOut::create(kOut), FadeIn::create(kIn)));
}

void CarouselDLView::changeUnitInfoAnim(int index) {
    constexpr float kOut = 0.1f, kIn = 0.2f;
    rarityStars->setCascadeOpacityEnabled(true);
    rarityStars->setOpacity(0);
    auto change = [this, index] {
        unitInfoBar->setPercentage(0);
        unitInfoBar->setOpacity(255);
        showUnit(index);
    };
    unitInfoBar->stopAllActions();
    unitInfoBar->runAction(
        Sequence::create(engine::Spawn::create(engine::ProgressTo::create(kOut, 0), FadeOut::create(kOut)),
                         CallFunc::create(change), engine::ProgressTo::create(kIn, 100)));
}

void CarouselDLView::showUnit(int index) {
    constexpr float kStarsAppear = 0.069f;
    rarityStars->changeRarity(std::atoi(infoOf(index, Helper::Rarity).c_str()));
    rarityStars->stopAllActions();
    rarityStars->runAction(FadeIn::create(kStarsAppear));
    unitInfoBar->getSprite()->setTexture("00_common/bgi_UnitInfo_" + infoOf(index, Helper::Attribute) +
                                         ".png");
    nameLabel->setString(infoOf(index, Helper::Name));
}

// ---- How far it is ----

void CarouselDLView::setMessages(const std::string& status, const std::string& ratio,
                                 const std::string& speed) {
    statusLabel->setString(status);
    ratioLabel->setString(ratio);
    speedLabel->setString(speed);
}

void CarouselDLView::setProgress(float percent) {
    constexpr float kPercentPerPoly = 10;
    const auto cells = static_cast<float>(progressCells.size());
    const auto target = static_cast<std::size_t>(std::max(percent, 0.0f) / (100 / cells));
    while (progressCellsSet < std::min(target, progressCells.size())) {
        light(progressCells[progressCellsSet++]);
        const auto polys = static_cast<std::size_t>(percent / kPercentPerPoly);
        if (showsPolyCells && polyCellsSet < std::min(polys, polyCells.size()))
            light(polyCells[polyCellsSet++]);
    }
    percentLabel->setString(fill("%.1f%%", {percent}));
}
