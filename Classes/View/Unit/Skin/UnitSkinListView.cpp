#include "Classes/View/Unit/Skin/UnitSkinListView.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Guide/GuidanceDialogLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Unit/Skin/UnitSkinExchangeDialogLayer.h"
#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/List/ListRow.h"
#include "Classes/View/Widget/List/ResponsiveRootNode.h"
#include "Classes/View/Widget/List/ResponsiveTableView.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/View/Widget/Thumbnail/RareStars.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Guide/GuidanceModel.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Internal/DeviceWrapper.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using engine::whileAlive;
using Quorvane::Internal::DeviceWrapper;
using View = UnitSkinView::UnitSkinListView;

namespace {

constexpr float kNameWidth = 330;

std::string text(const char* key) {
    return Quorvane::Localized::textOf("UnitSkinView", key);
}

int idOf(const UnitSkinModel* skin) {
    return skin ? skin->getSkinId() : 0;
}

}  // namespace

View* View::createWithSelected(UnitSkinKeeper* keeper, int itemId, std::function<void()> left) {
    View* view = create(keeper, std::move(left));
    if (!view) return nullptr;
    view->ownedUnit = view->unit->getSeq() > 0;
    view->chooseSkinFromItemId(itemId);
    return view;
}

bool View::init(UnitSkinKeeper* controller, std::function<void()> whenLeft) {
    if (!controller || !controller->getBaseUnit() || !ViewBase::init()) return false;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Unit_UnitSkinList.ccbi");
    if (!layout) return false;
    addChild(layout);
    keeper = controller;
    keeper->setDelegate(this);
    unit = keeper->getBaseUnit();
    left = std::move(whenLeft);
    selectedSkin = wornSkin = unit->getCurrentSkin();
    unit->reloadSkins();  // another one of its line may have released some
    skins = unit->getValidSkins();
    setUnit();
    layout->setText("attention_label_1", text("UNIT_SKIN_ATTENTION"));
    layout->setText("attention_label_2", text("UNIT_SKIN_ATTENTION_2"));
    layout->whenTapped("backBtn", [this] { overrideBack(); });
    const auto help = GuidanceModel::createFromDisplayPlace(getViewId(), My::player()->getRank());
    layout->setShown("hint", !help.empty());
    layout->whenTapped("hint", [help] { GuidanceDialogLayer::show(help, false, 0); });
    addList();
    return true;
}

void View::addList() {
    constexpr float kMargin = 40, kSlightMargin = 40;
    Node* background = layout->GetUIComponent("topBg");
    coverWindow(background);
    const float above = DeviceWrapper::getMarginTop();
    background->setPositionY(background->getPositionY() + (above > kSlightMargin ? above : 0) +
                             DeviceWrapper::getMarginBottom());
    Node* place = layout->GetUIComponent("scrollViewAnchor");
    table = ResponsiveTableView::create(this, place->getContentSize(), nullptr, kMargin, kMargin);
    table->setDelegate(this);
    placeList(place, table);
}

void View::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    layout->playTimeline("Normal");
    keeper->setDelegate(this);  // others may have had it
    table->updateAllUsedCells();
}

// ---- The unit above the list ----

void View::setUnit() {
    shownSkinId = idOf(unit->getCurrentSkin());
    layout->GetUIComponent("UnitImageAnchor")->addChild(unit->getSprite(true));
    RareStars* stars = RareStars::create(unit->getRarity(), unit->isEXAwake());
    stars->setAnchorPoint(Vec2(0, 0.5f));
    layout->GetUIComponent("rarity_anchor")->addChild(stars);
    showPlate();
    showName(unit->getCurrentSkin());
    showThumbnail(unit);
}

void View::showPlate() {
    constexpr const char* kElements[] = {nullptr, "Fire", "Wood", "Aqua", "Elec"};
    const auto color = static_cast<std::size_t>(unit->getColor());
    auto* plate = layout->GetUIComponent<engine::NineSlice>("bgi_UnitInfo");
    if (!plate || color == 0 || color >= std::size(kElements)) return;
    auto* frames = engine::SpriteFrameCache::getInstance();
    frames->addSpriteFramesWithFile("06_Unit/Unit_UnitSkin/Unit_Skin.plist");
    exchangeFrame(plate, std::string("bgi_UnitNewDetail_Skin_Up_") + kElements[color] + ".png");
}

void View::showName(UnitSkinModel* skin) {
    layout->setText("Unit_Name", skin ? skin->getName() : unit->getBaseName());
    ViewHelper::unitLabelShorten(layout->GetUIComponentAtAll<engine::Label>("Unit_Name"), kNameWidth);
    UnitModel* dressed = UnitModel::createFromId(unit->getId());
    if (!dressed) return;
    dressed->setCurrentSkin(skin);
    showThumbnail(dressed);
}

void View::showThumbnail(UnitModel* dressed) {
    auto* shown = ThumbnailViewModel::create(dressed);
    shown->setEnabled(false);
    shown->setStatus(ThumbnailViewModel::IndicateStatuses::None);
    layout->GetUIComponentAtAll<Thumbnail>("Unit_Thumb_No_Awake")->set(shown);
}

// It changes in a flash; in its middle the layout calls for the new look.
void View::previewSkin() {
    auto* change = CCBManager::getInstance()->readFile<UILayer>("asset/interface/ui/duv_GageBreak.ccbi");
    Node* place = layout->GetUIComponent("UnitImageAnchor");
    if (change) {
        applyShown(change);
        constexpr float kToFeet = -120;  // where the change has them
        place->removeAllChildren();
        change->setPositionY(kToFeet);
        place->addChild(change);
        change->AddDelegate(this);
        change->playTimeline("part3");
    }
    shownSkinId = idOf(selectedSkin);
    showName(selectedSkin);
}

void View::OnEventCallback(Node* change, const std::string& name) {
    if (name == "change_character") applyShown(dynamic_cast<UILayer*>(change));
}

void View::applyShown(UILayer* change) const {
    for (const char* name : {"character_back", "character_mid", "character_front"}) {
        auto* picture = change ? change->GetUIComponentAtAll<engine::Sprite>(name) : nullptr;
        if (!picture) continue;
        if (shownSkinId > 0)
            ImageStore::applySkinImage(picture, shownSkinId);
        else
            ImageStore::applyUnitImage(picture, unit->getId(), false);
    }
}

// ---- The list ----

engine::TableViewCell* View::tableCellAtIndex(engine::TableView* of, long index) {
    ListRow row = listRow(of, index, "View/Unit_Detail_UnitSkin_Thumb.ccbi");
    row.root->setAlwaysUpdateHighlight(true);
    UnitSkinModel* skin = index > 0 ? skins[static_cast<std::size_t>(index) - 1] : nullptr;
    const bool isLocked = skin && !skin->isUnlocked();
    row.content->setShown("btn_lock", isLocked);
    row.content->setShown("btn_unlock", !isLocked);
    row.content->setShown("skin_white_unlock", skin);
    row.content->setShown("white_unlock", !skin);
    row.content->setShown("select", idOf(selectedSkin) == idOf(skin));
    row.content->setShown("skin_use", !isLocked && idOf(wornSkin) == idOf(skin));
    if (isLocked) {
        fillLocked(row.content, *skin);
    } else {
        row.content->setText("txt_UnitName_unlock", skin ? skin->getName() : unit->getBaseName());
        showCutin(row.content, "unit_cutin_unlock",
                  skin ? ImageStore::getSkinCutinImage(skin->getSkinId())
                       : ImageStore::getUnitCutinImage(unit->getId()));
    }
    if (skin) row.content->playTimeline(isLocked ? "Look" : "Default Timeline");
    return row.cell;
}

void View::fillLocked(UILayer* row, const UnitSkinModel& skin) const {
    row->setText("txt_UnitName", skin.getName());
    showCutin(row, "unit_cutin", ImageStore::getSkinCutinImage(skin.getSkinId()));
    const ItemModel* item = ItemModel::createFromId(skin.getItemId(), false);
    const ItemModel* own = item ? My::itemOf(item->getCode()) : nullptr;
    const long long held = own ? own->getCount() : 0;
    if (item) row->setPicture("item", ImageStore::getImage(item->getImageFilename()));
    row->setText("label_item_cost", text("UNIT_SKIN_ITEM_COST"));
    row->setText("label_item_number", text("UNIT_SKIN_ITEM_NUMBER"));
    row->setText("txt_item_cost", std::to_string(skin.getReleaseCost()));
    row->setText("txt_item_number", std::to_string(held));
    constexpr engine::Color3B kMissing(255, 0, 0);
    row->GetUIComponentAtAll("txt_item_number")
        ->setColor(held < skin.getReleaseCost() ? kMissing : engine::Color3B::black);
}

void View::showCutin(UILayer* row, const char* name, const std::string& file) {
    constexpr float kWidth = 478;
    if (auto* picture = row->GetUIComponentAtAll<Quorvane::QuorSprite>(name))
        picture->showInWidth(file, kWidth);
}

void View::tableCellTouched(engine::TableView*, engine::TableViewCell* cell) {
    const auto row = static_cast<std::size_t>(cell->getTag());
    choose(row > 0 && row <= skins.size() ? skins[row - 1] : nullptr);
}

// ---- Choosing ----

void View::chooseSkinFromItemId(int itemId) {
    for (UnitSkinModel* skin : skins) {
        if (skin->getItemId() == itemId) return choose(skin);
    }
}

void View::choose(UnitSkinModel* skin) {
    selectedSkin = skin;
    keeper->setSkinId(idOf(skin));
    keeper->setItemId(skin ? skin->getItemId() : 0);
    const bool isLocked = skin && !skin->isUnlocked();
    if (!isLocked && idOf(skin) != idOf(wornSkin))
        putOnSkin();
    else if (shownSkinId != idOf(skin))
        previewSkin();
    // The list may begin with this one, and not be there yet.
    if (isLocked && ownedUnit)
        Quorvane::HierarchicalScene::whenStill(this, whileAlive(this, [this] { askForRelease(); }));
    table->updateAllUsedCells();
}

void View::putOnSkin() {
    wornSkin = selectedSkin;
    previewSkin();
}

void View::askForRelease() {
    auto agreed = [this] {
        loading = LoadingLayer::hold(this);
        keeper->skinRelease();
    };
    UnitSkinExchangeDialogLayer::show(this, keeper, layout, whileAlive(this, agreed));
}

void View::successRelease() {
    loading = nullptr;
    if (!selectedSkin) return;
    selectedSkin->setUnlocked(true);
    skinUnlock();
}

void View::failRelease(int code) {
    giveUp(loading, code);
}

void View::skinUnlock() {
    putOnSkin();
    table->updateAllUsedCells();
    const auto found = std::find(skins.begin(), skins.end(), selectedSkin.get());
    UILayer* row = contentOf(table, found == skins.end() ? 0 : found - skins.begin() + 1);
    if (row) row->playTimeline("Unlock");
}

// ---- Leaving ----

// What is worn then counts.
bool View::overrideBack() {
    if (loading) return true;
    if (!ownedUnit || idOf(wornSkin) == idOf(unit->getCurrentSkin())) {
        leave();
    } else {
        loading = LoadingLayer::hold(this);
        keeper->skinPutOn(idOf(wornSkin));
    }
    return true;
}

void View::failPutOn(int) {
    loading = nullptr;
    DialogLayer::showOKDialog(text("FAIL_PUTON"), whileAlive(this, [this](auto*, auto) { leave(); }));
}

void View::leave() {
    loading = nullptr;
    DefaultTransition::popToPrevious(true);
    if (left) left();
}
