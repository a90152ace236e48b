#include "Classes/View/Unit/Awakening/AwakeDetailView.h"

#include "Classes/View/Unit/Awakening/AwakeWays.h"
#include "Classes/View/Unit/Awakening/HabitatsDialog.h"
#include "Classes/View/Unit/List/UnitMarks.h"
#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel.h"
#include "Classes/View/Widget/PopInTiles.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/Colors.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Drelm::Framework::UI::UILayer;
using Quorvane::Number;
using View = UnitAwakeningView::AwakeDetailView;

namespace {

struct Kind {
    AwakeType type;
    const char *arrow, *ribbon;
};
constexpr Kind kKinds[] = {
    {AwakeType::Normal, "S-Arousal_DOArrow_N", "06_Unit/ico_ArousalAfter_N.png"},
    {AwakeType::Super, "S-Arousal_DOArrow_S", "06_Unit/ico_ArousalAfter_S.png"},
    {AwakeType::ExAwake, "S-Arousal_DOArrow_EX", "06_Unit/ico_EXAfter_S.png"},
};

void showUnit(UILayer* layout, const std::string& when, const RefPtr<UnitModel>& unit) {
    if (auto* thumbnail = layout->GetUIComponent<Thumbnail>(when + "_Thumb")) {
        auto look = [unit](auto*) { lookAtUnit(unit); };
        thumbnail->set(ThumbnailViewModel::create(unit));
        thumbnail->setTarget(look, look);
    }
    if (auto* icon = layout->GetUIComponent<BugIcon>(when == "Before" ? "NowBug" : "AfterBug"))
        icon->show(unit);
}

// Who stands on it gives the ground its colour.
std::string groundOf(const std::string& when, const UnitModel& unit) {
    static constexpr const char* kColors[] = {"Fire", "Fire", "Wood", "Aqua", "Elec"};
    return "06_Unit/bgi_Arousal" + when + "_" + kColors[static_cast<std::size_t>(unit.getColor())] + ".png";
}

// The stretched ground keeps its size.
void showGround(UILayer* layout, const UnitModel& unit) {
    auto* ground = layout->GetUIComponent<engine::NineSlice>("AfterStageBgi");
    const auto* picture = engine::Sprite::create(groundOf("After", unit));
    if (picture) exchangeFrame(ground, picture->getSpriteFrame());
}

Obstacle obstacleOf(int code) {
    constexpr int kFavorites = 1005, kInUse = 1006, kFewBugs = 1007;
    return code == kInUse       ? Obstacle::InUse
           : code == kFavorites ? Obstacle::Favorite
           : code == kFewBugs   ? Obstacle::FewBugs
                                : Obstacle::None;
}

// Each goes into one place only.
UnitModel* take(UnitAwakeningKeeper::Units& picked, int id) {
    const auto found =
        std::find_if(picked.begin(), picked.end(), [id](const UnitModel* one) { return one->getId() == id; });
    if (found == picked.end()) return nullptr;
    UnitModel* unit = engine::pooled(RefPtr<UnitModel>(*found));
    picked.eraseObject(unit);
    return unit;
}

}  // namespace

View* View::create(UnitAwakeningKeeper* keeper, UnitModel::Awakeness* way) {
    return engine::make<AwakeDetailView>(keeper, way);
}

bool View::init(UnitAwakeningKeeper* server, UnitModel::Awakeness* way) {
    if (!ViewBase::init()) return false;
    keeper = server;
    baseUnit = keeper->getBaseUnit();
    awakedUnit = keeper->getAwaked(way->awakeId);
    layout = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>("View/Unit_Arousal.ccbi");
    if (!awakedUnit || !layout) return false;
    addChild(layout);
    initStatuses(way->type);
    initMaterials(*way);
    initSkills();
    return true;
}

void View::onEnter() {
    ViewBase::onEnter();
    panel->setReservi(materials);  // the player may have asked to be told of a quest
}

void View::comeIn(Node* screen, engine::Action* done) {
    popInTiles(screen, layout, {"materialInfo", "BeforeInfo", "AfterInfo", "UnitDtailTab"}, 0, done);
}

void View::initStatuses(AwakeType type) {
    constexpr float kNameWidth = 280;
    for (const Kind& kind : kKinds) {
        layout->setShown(kind.arrow, kind.type == type);
        if (kind.type == type) layout->setPicture("Ribbon_ArousalAfter", kind.ribbon);
    }
    showUnit(layout, "Before", baseUnit);
    showUnit(layout, "After", awakedUnit);
    layout->setPicture("BeforeStageBgi", groundOf("Before", *baseUnit));
    showGround(layout, *awakedUnit);
    if (auto* picture = layout->GetUIComponent<engine::Sprite>("picture"))
        awakedUnit->applyImage(picture, false);
    layout->setText("name", awakedUnit->getName());
    if (auto* name = layout->GetUIComponent<engine::Label>("name"))
        ViewHelper::unitLabelShorten(name, kNameWidth);

    layout->setText("AfterHP", Number::toString(awakedUnit->getHpTotal()));
    layout->setText("AfterAttack", Number::toString(awakedUnit->getAttackTotal()));
    layout->setText("AfterDefense", Number::toString(awakedUnit->getDefenseTotal()));
    layout->setText("AfterRepair", Number::toString(awakedUnit->getHealTotal()));
    const std::pair<const char*, int> kPlus[] = {{"AfterPlusHP", awakedUnit->getHpPlusCount()},
                                                 {"AfterPlusAttack", awakedUnit->getAttackPlusCount()},
                                                 {"AfterPlusRepair", awakedUnit->getHealPlusCount()}};
    for (const auto& [label, count] : kPlus) {
        layout->setText(label, Number::format(count, "+%d"));
        layout->GetUIComponent(label)->setColor(awakedUnit->isPlusLimit() ? Quorvane::Colors::yellow()
                                                                          : Quorvane::Colors::white());
    }
}

// ---- Who goes for it ----

// A stack takes one place, of others each unit. Those that the player lacks are grey.
void View::initMaterials(const UnitModel::Awakeness& way) {
    panel = layout->GetUIComponent<MaterialUnitPanel>("materials");
    UnitAwakeningKeeper::Units picked = keeper->getSelectedMaterials(way.awakeId);
    for (UnitModel::Material* material : way.materials) {
        const int owned = keeper->countInFolder(material->characterId, 1);
        const Obstacle obstacle = obstacleOf(keeper->validateMaterialCounts(baseUnit, material));
        for (int i = 0; i < material->count; ++i) {
            UnitModel* unit = take(picked, material->characterId);
            const bool isMissing = !unit;
            if (isMissing) unit = UnitModel::createFromId(material->characterId);
            if (!unit) break;
            const bool isStack = unit->isEnhanceMaterial() || unit->isAwakeMaterial();
            unit->setCount(isStack ? material->count : 1);
            ThumbnailViewModel* shown = ThumbnailViewModel::create(unit);
            markOwned(shown, owned, isMissing ? obstacle : Obstacle::None);
            shown->setGrayout(isMissing);
            shown->setAutoEnhanceIconVisible(!isStack);
            materials.pushBack(shown);
            bugs.push_back(material->bug);
            if (isStack) break;
        }
    }
    panel->setUnits(materials, bugs, false);
    panel->setCost(way.cost);
    panel->setTarget(this, &View::showHabitats, &View::showDetail);
    panel->setReservi(materials);
    panel->setUnitAttributes(materials);
}

void View::showHabitats(int place) {
    const auto index = static_cast<std::size_t>(place);
    if (index >= materials.size()) return;
    UnitModel* unit = materials[index]->getUnit();
    const int owned = keeper->countInFolder(unit, 1);
    if (unit->getHabitats().empty())
        HabitatsDialog::showDialog(unit, bugs[index], owned);
    else
        HabitatsListDialog::showDialog(unit, bugs[index], owned);
}

void View::showDetail(int place) {
    const auto index = static_cast<std::size_t>(place);
    if (index < materials.size()) lookAtUnit(materials[index]->getUnit());
}
