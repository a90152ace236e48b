#include "Classes/View/TotalWar/Union/TotalWarUnionUnitView.h"

#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Setting/TextField.h"
#include "Classes/View/TotalWar/Corps/CorpsFigures.h"
#include "Classes/View/TotalWar/Corps/TotalWarCommonOptionDialog.h"
#include "Classes/View/TotalWar/Corps/TotalWarCorpsSaveItem.h"
#include "Classes/View/TotalWar/Form/TotalWarForming.h"
#include "Classes/View/TotalWar/Status/TotalWarStatusAssignView.h"
#include "Classes/View/TotalWar/Union/InvalidMark.h"
#include "Classes/View/TotalWar/Union/SlotLook.h"
#include "Classes/View/TotalWar/Union/SlotText.h"
#include "Classes/View/TotalWar/Union/TotalWarUnionUnitSelectView.h"
#include "Classes/View/Unit/Detail/UnitDetailView.h"
#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/View/Widget/List/ListPlace.h"
#include "Classes/View/Widget/Panel/UnitTagLayer.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/TotalWar/TotalWarCorpsListModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/ClippingNode.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"

#include <algorithm>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::whileAlive;
using Slot = TotalWarUnionSlotType;

namespace {

// The places that lend something: how the layouts name them.
struct Place {
    Slot slot;
    const char *name, *row;  // the end of "btnAdd..." and "nodeThumb..."; a layer of the detailed list
};
constexpr Place kPlaces[] = {
    {Slot::SKILL, "Skill", "SlotSkill"},      {Slot::CSKILL, "CSkill", "SlotCSkill"},
    {Slot::ABILITY1, "Ability1", "SlotAbi1"}, {Slot::ABILITY2, "Ability2", "SlotAbi2"},
    {Slot::ABILITY3, "Ability3", "SlotAbi3"}, {Slot::ABILITY4, "Ability4", "SlotAbi4"},
    {Slot::ABILITY5, "Ability5", "SlotAbi5"}, {Slot::ABILITY6, "Ability6", "SlotAbi6"}};

std::string text(const char* key) {
    return Quorvane::Localized::textOf("TotalWar", key);
}

}  // namespace

TotalWarUnionUnitView::TotalWarUnionUnitView() = default;

TotalWarUnionUnitView::~TotalWarUnionUnitView() {
    getEventDispatcher()->removeListener(statusListener);
}

bool TotalWarUnionUnitView::init(TotalWarCorpsModel* givenCorps, TotalWarTeamModel* givenTeam, int index,
                                 StageModel* givenStage) {
    if (!givenCorps || !givenTeam || !givenTeam->getUnionUnitFromIndex(index) || !ViewBase::init())
        return false;
    corps = givenCorps;
    team = givenTeam;
    unionIndex = index;
    stage = givenStage;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/TotalWar/TotalWar_UnionUnit.ccbi");
    mainSlot = layout ? layout->GetChildLayer("SlotMain") : nullptr;
    if (!mainSlot) return false;
    addChild(layout);
    keepOffEdges(layout, {"nodeTop"}, {});
    saveItem = TotalWarCorpsSaveItem::create(this, nullptr);
    setupMainSlot();
    setupSimpleUI();
    setupDetailUI();
    isSimple = false;
    changeDisplayMode();
    layout->whenTapped("btnChange", [this] { changeDisplayMode(); });
    layout->whenTapped("btnAccessor", [this] { selectUnit(Slot::ACCESSOR); });
    layout->whenTapped("btnInputName", [this] { openInputView(); });
    layout->whenTapped("btnNext", [this] {
        ++tagPage;
        updateTags();
    });
    layout->whenTapped("btnOption", [this] {
        TotalWarCommonOptionDialog::showUnionUnitDialog(
            whileAlive(this, [this](TotalWarOptionType option) { chooseOption(option); }));
    });
    layout->whenTapped("btnAssign", [this] {
        DefaultTransition::pushTo(TotalWarStatusAssignView::create(corps, stage), true);
    });
    statusListener = engine::CustomEventListener::create("UNIT_STATUS_CHANGED_EVENT",
                                                         [this](engine::CustomEvent*) { isOutdated = true; });
    getEventDispatcher()->addListener(statusListener, -1);
    return true;
}

void TotalWarUnionUnitView::setupMainSlot() {
    constexpr int kLongestName = 16;
    constexpr float kNameSize = 18;
    mainSlot->AddInputDelegate("btnAdd", this);
    if (Node* button = mainSlot->GetUIComponent("btnAdd")) button->setTag(static_cast<int>(Slot::MAIN));
    if (Node* place = mainSlot->GetUIComponent("nodeThumbnail")) {
        picture = engine::ClippingRectangleNode::create(Rect(Vec2(), place->getContentSize()));
        picture->setContentSize(place->getContentSize());
        place->addChild(picture);
    }
    nameBox = addTextField(layout->GetUIComponent("nodeUnionName"), "", kLongestName, kNameSize,
                           engine::NineSlice::createWithSpriteFrameName("tw_main_top_name.png"));
    nameBox->setFontColor(engine::Color3B::black);
    nameBox->setDelegate(this);
}

// ---- The places that lend something: pictures, or a list with words ----

void TotalWarUnionUnitView::setupSimpleUI() {
    for (const Place& place : kPlaces) {
        const std::string name = std::string("btnAdd") + place.name;
        layout->AddInputDelegate(name, this);
        if (Node* button = layout->GetUIComponent(name)) button->setTag(static_cast<int>(place.slot));
    }
}

void TotalWarUnionUnitView::setupDetailUI() {
    Node* room = layout->GetUIComponent("nodeSlotsDetail");
    details =
        CCBManager::getInstance()->readFile<UILayer>("View/TotalWar/TotalWar_UnionUnit_SlotDetail.ccbi");
    if (!room || !details) return;
    auto* scroll = Quorvane::ScrollView::create(room->getContentSize(), details);
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setGLContentOffset(Vec2());
    placeList(room, scroll)->removeListeners();
    for (const Place& place : kPlaces) {
        UILayer* row = details->GetChildLayer(place.row);
        if (!row) continue;
        row->AddInputDelegate("btnAdd", this);
        if (Node* button = row->GetUIComponent("btnAdd")) button->setTag(static_cast<int>(place.slot));
    }
}

void TotalWarUnionUnitView::changeDisplayMode() {
    isSimple = !isSimple;
    layout->setShown("nodeSlots", isSimple);
    layout->setShown("nodeSlotsDetail", !isSimple);
    // The button shows where it leads.
    layout->setShown("sprChangeSimple", !isSimple);
    layout->setShown("sprChangeDetail", isSimple);
}

// Somebody must stand in the first three places, and nobody's double anywhere in the corps.
int TotalWarUnionUnitView::faultOf(Slot slot, const UnitModel* unit) const {
    constexpr int kTwice = 1, kMissing = 2;
    if (!unit) return slot <= Slot::CSKILL ? kMissing : 0;
    const bool hasDouble = std::any_of(usedPlaces.begin(), usedPlaces.end(), [unit](const UsedIdInfo& used) {
        return used.unitId == unit->getId() && used.unitSeq != unit->getSeq();
    });
    return hasDouble ? kTwice : 0;
}

void TotalWarUnionUnitView::showPlace(Slot slot, UnitModel* unit) {
    const auto place = std::find_if(std::begin(kPlaces), std::end(kPlaces),
                                    [slot](const Place& candidate) { return candidate.slot == slot; });
    if (Node* thumbnail = layout->GetUIComponent(std::string("nodeThumb") + place->name)) {
        showUnitIn(thumbnail, unit);
        showInvalidMark(thumbnail, faultOf(slot, unit));
    }
    showInvitation(layout->GetUIComponent(std::string("btnAdd") + place->name), !unit);
    UILayer* row = details ? details->GetChildLayer(place->row) : nullptr;
    if (!row) return;
    showSlotRow(row, slot, unit);
    showInvalidMark(row->GetUIComponent("nodeThumbnail"), faultOf(slot, unit));
}

// ---- On the stage ----

void TotalWarUnionUnitView::onEnter() {
    ViewBase::onEnter();
    saveItem->showBars(text("CAPTION_UNION_UNIT"), stage);
    if (isOutdated) {
        isOutdated = false;
        getUnionUnit()->setUnitFromSlotType(Slot::MAIN, getUnionUnit()->getUnitFromSlotType(Slot::MAIN));
        corps->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount());
    }
    updateUI();
}

void TotalWarUnionUnitView::updateUI() {
    TotalWarUnionUnitModel* unionUnit = getUnionUnit();
    usedPlaces = getUsedPlaces(*corps, TotalWarUnionUnitModel::readFolder());
    CorpsFigures::of(*unionUnit).show(layout, "lbl");
    showMainUnit(unionUnit->getUnitFromSlotType(Slot::MAIN));
    for (const Place& place : kPlaces) showPlace(place.slot, unionUnit->getUnitFromSlotType(place.slot));
    showWeaponsOf(layout, unionUnit->getUnitFromSlotType(Slot::ACCESSOR));
    nameBox->setText(Quorvane::String::eliminateControlCharacters(unionUnit->name));
    updateTags();
}

void TotalWarUnionUnitView::showMainUnit(UnitModel* unit) {
    showInvalidMark(mainSlot->GetUIComponent("nodeThumbnail"), faultOf(Slot::MAIN, unit));
    layout->setText("lblTribe", unit ? tribesOf(*unit) : "");
    layout->setText("lblType", unit ? unit->getTypeName() : "");
    updateMainBGColor(unit ? unit->getColor() : UnitColor::Colorless);
    mainSlot->setShown("sprAdd", !unit);
    if (!picture) return;
    picture->removeAllChildren();
    if (!unit) return;
    auto* cutin = Quorvane::QuorSprite::create();
    cutin->setPosition(Vec2(picture->getContentSize()) * 0.5f);
    picture->addChild(cutin);
    const float height = picture->getContentSize().height;
    cutin->setTexture(
        unit->getCutin(),
        whileAlive(cutin, [cutin, height] { cutin->setScale(height / cutin->getContentSize().height); }),
        false);
}

void TotalWarUnionUnitView::updateMainBGColor(UnitColor color) {
    constexpr std::pair<UnitColor, const char*> kFrames[] = {{UnitColor::Red, "tw_main_top_fire.png"},
                                                             {UnitColor::Green, "tw_main_top_wood.png"},
                                                             {UnitColor::Blue, "tw_main_top_aqua.png"},
                                                             {UnitColor::Yellow, "tw_main_top_elec.png"}};
    auto* background = mainSlot->GetUIComponent<engine::NineSlice>("sprBG");
    for (const auto& [own, name] : kFrames) {
        if (own == color) exchangeFrame(background, name);
    }
}

// Four in the first row, three in the second; the eighth place leads to the next ones.
void TotalWarUnionUnitView::updateTags() {
    constexpr int kOnPage = 7, kInRow = 4;
    constexpr float kHeight = 40;
    Node* room = layout->GetUIComponent("nodeTags");
    if (!room) return;
    room->removeAllChildren();
    const auto tags = getUnionUnit()->getUnitTags();
    const int count = static_cast<int>(tags.size());
    if (tagPage * kOnPage >= count) tagPage = 0;
    const float width = room->getContentSize().width / kInRow;
    for (int i = 0; i < std::min(kOnPage, count - tagPage * kOnPage); ++i) {
        auto* tag = UnitTagLayer::create(tags[static_cast<std::size_t>(tagPage * kOnPage + i)], false);
        if (!tag) continue;
        tag->setPosition(width * (static_cast<float>(i % kInRow) + 0.5f),
                         room->getContentSize().height - kHeight * (static_cast<float>(i / kInRow) + 0.5f));
        room->addChild(tag);
    }
    layout->setShown("btnNext", count > kOnPage);
}

// ---- Who stands where ----

void TotalWarUnionUnitView::OnTouchEnded(Touch*, Node* node) {
    selectUnit(static_cast<Slot>(node->getTag()));
}

void TotalWarUnionUnitView::OnPressed(Touch*, Node* node, int) {
    if (UIInputComponent::nameOf(node) != "btnAdd") return;
    UnitModel* unit = getUnionUnit()->getUnitFromSlotType(static_cast<Slot>(node->getTag()));
    if (unit) DefaultTransition::pushTo(UnitDetailView::create(unit), true);
}

void TotalWarUnionUnitView::selectUnit(Slot slot) {
    auto chosen = [this](Slot where, int seq, UsedIdInfo* before) { place(where, seq, *before); };
    DefaultTransition::pushTo(
        TotalWarUnionUnitSelectView::create(unionIndex, slot, corps, team, stage, whileAlive(this, chosen)),
        true);
}

// A unit stands in one place of the corps.
void TotalWarUnionUnitView::place(Slot slot, int seq, const UsedIdInfo& before) {
    TotalWarUnionUnitModel* unionUnit = getUnionUnit();
    if (unionUnit->getUnitSeqNoFromSlotType(slot) == seq) return;
    if (before.corpsNo != 0) corps->setUnionUnit(before.unionNo, before.slotType, nullptr);
    unionUnit->setUnitFromSlotType(slot, seq ? UnitModel::createFromSeq(seq) : nullptr);
    saveItem->markChanged(corps->corpsNo);
}

void TotalWarUnionUnitView::changed() {
    saveItem->markChanged(corps->corpsNo);
    updateUI();
}

// ---- Its name ----

void TotalWarUnionUnitView::openInputView() {
    nameBox->setText("");
    nameBox->openKeyboard();
}

// The old name stays in place of none, or of one with pictures in it.
void TotalWarUnionUnitView::editBoxEditingDidEnd(engine::EditBox*) {
    using Quorvane::String;
    const std::string name = String::eliminateControlCharacters(nameBox->getText());
    const bool isName = !name.empty() && !Quorvane::StringUtil::hasEmoji(name.c_str());
    if (isName) getUnionUnit()->name = name;
    nameBox->setText(String::eliminateControlCharacters(getUnionUnit()->name));
    if (isName) saveItem->markChanged(corps->corpsNo);
}

// ---- All places at once ----

void TotalWarUnionUnitView::chooseOption(TotalWarOptionType option) {
    if (option == TotalWarOptionType::Form) {
        showTotalWarForming(this, TotalWarAutoFormDialogType::Union,
                            {corps, team->teamNo, getUnionUnit()->unionNo}, [this] { changed(); });
    } else if (option == TotalWarOptionType::Empty) {
        TotalWarCommonOptionDialog::confirmEmpty(whileAlive(this, [this] { disband(); }));
    }
}

void TotalWarUnionUnitView::disband() {
    getUnionUnit()->initUnionUnit();
    getUnionUnit()->initAssignWeight();
    corps->recalcAssignStatus(TotalWarCorpsModel::getUnionUnitCount());
    changed();
}
