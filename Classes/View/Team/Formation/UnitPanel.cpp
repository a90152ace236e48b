/*
 * Fills the layout of one team place with its unit: name, picture and icons, and beside them one
 * of three layers with figures, tags or weapons. When the panel is made, the figures, the skill
 * and the weapons are written in advance; after that updateSkillContents only switches which layer
 * is visible, and fills the tag plates when the tags are chosen. The switch runs again on each
 * NOTIFY_PARTY_SLOT_CONTENTS_UPDATED while the panel is on stage, and on a tap on tag_next.
 * Without a unit both the unit and the thumbnail stay null, and the later steps check for that.
 */
#include "Classes/View/Team/Formation/UnitPanel.h"

#include "Classes/View/Widget/Panel/UnitTagLayer.h"
#include "Classes/View/Widget/Thumbnail/BugIcon.h"
#include "Classes/View/Widget/Thumbnail/PotentialIcon.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/Skill/PotentialAbilityModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitTag.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/event/Listener.h"
#include "platform/engine/text/Label.h"

#include <algorithm>
#include <iterator>
#include <set>

using Drelm::Framework::CCBI::CCBManager;
using Quorvane::Localized;

namespace {

// Both the tags on a page and the rows that showTags lays out, so the two can't drift apart.
constexpr int kTagsOnPage = 3;

std::string text(const char* key) {
    return Localized::textOf("TeamFormationView", key);
}

// What a unit breaks on the board or withstands: the only tags that matter for a team.
Vector<UnitModel::UnitTag*> tagsOf(UnitModel* unit) {
    // Tags are matched by their localised description, not by an identifier: a tag whose text
    // differs in one character from the entry under UnitTag is left out. The result keeps the
    // unit's own order, which decides what stands on which page.
    std::set<std::string> wanted;
    for (const char* kind : {"PANEL_BREAK_DAMAGE", "PANEL_BREAK_JAMMER", "PANEL_BREAK_FREEZE",
                             "TOLERANCE_VIRUS", "TOLERANCE_POISON", "TOLERANCE_HACKING", "PANEL_BREAK_WORM"})
        wanted.insert(Localized::textOf("UnitTag", std::string("UNIT_TAG_DESCRIPTION_") + kind));
    Vector<UnitModel::UnitTag*> tags;
    for (UnitModel::UnitTag* tag : unit->getUnitTags()) {
        if (wanted.count(tag->description) > 0) tags.pushBack(tag);
    }
    return tags;
}

}  // namespace

TeamFormationView::UnitPanel* TeamFormationView::UnitPanel::create(UnitModel* unit, int position) {
    return engine::make<UnitPanel>(unit, position);
}

TeamFormationView::UnitPanel::UnitPanel() = default;
TeamFormationView::UnitPanel::~UnitPanel() = default;

// False means that the layer or its layout failed. A null unit is no failure: it returns before
// anything reads the unit, and the layers stay as the layout has them until the first update
// event.
bool TeamFormationView::UnitPanel::init(UnitModel* shown, int position) {
    if (!Layer::init() || !readLayout("View/Unit_PartySlot.ccbi")) return false;
    if (!shown) return true;
    unit = shown;
    showUnit(position);
    showFigures();
    showSkill();
    updateWeaponSetDisplay();
    // The page only counts up here. showTags knows how many tags there are and brings it back to
    // 0.
    slotLayer->whenTapped("tag_next", [this] {
        ++tagPage;
        updateSkillContents();
    });
    updateSkillContents();
    return true;
}

bool TeamFormationView::UnitPanel::readLayout(const std::string& file) {
    slotLayer = CCBManager::getInstance()->readFile<UILayer>(file);
    if (!slotLayer) return false;
    // Half the size moves the middle of the layout to the middle of the panel: one of 200 by 300
    // goes to (100, 150) and fills the box that isUnder tests.
    slotLayer->setPosition(Vec2(slotLayer->getContentSize()) * 0.5f);
    addChild(slotLayer);
    setContentSize(slotLayer->getContentSize());
    ignoreAnchorPointForPosition(false);
    return true;
}

void TeamFormationView::UnitPanel::onEnter() {
    Layer::onEnter();
    // Nothing is read from the event itself; the choice comes from getContents.
    getEventDispatcher()->addListener(
        engine::CustomEventListener::create("NOTIFY_PARTY_SLOT_CONTENTS_UPDATED",
                                            [this](engine::CustomEvent*) { updateSkillContents(); }),
        this);
}

void TeamFormationView::UnitPanel::onExit() {
    // Without this, entering the stage again would add a second listener beside the first. It goes
    // by node, so listeners that a subclass binds to the panel are removed, too.
    getEventDispatcher()->removeListenersFor(this);
    Layer::onExit();
}

// ---- Picture and icons ----

void TeamFormationView::UnitPanel::showUnit(int position) {
    constexpr const char* kPositions[] = {"LEADER", "SECOND", "THIRD"};
    constexpr std::pair<UnitColor, const char*> kMarks[] = {{UnitColor::Red, "Fire"},
                                                            {UnitColor::Green, "Wood"},
                                                            {UnitColor::Blue, "Aqua"},
                                                            {UnitColor::Yellow, "Elec"}};
    constexpr float kNameWidth = 210;
    // Position 0 differs in two more things than its title: the leader skill icon is visible, and
    // the bugs go through show instead of showGray.
    const bool isLeader = position == 0;
    // A position outside the three names, such as 3 or -1, gets an empty text instead of a read
    // beyond the array.
    const bool isKnown = position >= 0 && position < static_cast<int>(std::size(kPositions));
    slotLayer->setText("txt_Position", isKnown ? Localized::textOf("TeamModel", kPositions[position]) : "");
    if (auto* name = slotLayer->getOptionalComponent<engine::Label>("lab_Name")) {
        name->setString(unit->getName());
        ViewHelper::unitLabelShorten(name, kNameWidth);
    }
    if (auto* picture = slotLayer->getOptionalComponent<engine::Sprite>("picture"))
        unit->applyImage(picture, false);

    auto* model = ThumbnailViewModel::create(unit);
    model->setAbilityIconPosition(ThumbnailViewModel::AbilityIconPosition::Left);
    model->setLeaderSkillIconVisible(isLeader);
    model->setMultiSkillIconVisible(true);
    // Until this is set, setTarget does nothing.
    thumbnail = slotLayer->GetUIComponent<Thumbnail>("unit_thumb");
    thumbnail->setAbilityIconAlwaysVisible(true);
    thumbnail->setTag(position);
    thumbnail->setSwallowsTouches(true);  // the place below hears of taps, too
    thumbnail->set(model);

    // A colour that isn't among the four keeps the mark that the layout came with.
    for (const auto& [color, name] : kMarks) {
        if (color == unit->getColor())
            slotLayer->setPicture("MarkImage", std::string("05_quest/bgi_Mark_") + name + "_PartySlot.png");
    }
    auto* bugs = slotLayer->GetUIComponent<BugIcon>("bug");
    isLeader ? bugs->show(unit) : bugs->showGray(unit);
    slotLayer->GetUIComponent<PotentialIcon>("PotentialAbility")->show(unit);
    slotLayer->setShown("PotentialAbility", !unit->getValidPotentials().empty());
}

// Points on the stage, in the space of the node that holds the box.
bool TeamFormationView::UnitPanel::isOnPicture(const Vec2& point) const {
    // False without a thumbnail, so on a bare layout contains() comes down to isUnder().
    return thumbnail &&
           thumbnail->getBoundingBox().containsPoint(thumbnail->getParent()->convertToNodeSpace(point));
}

bool TeamFormationView::UnitPanel::isUnder(const Vec2& point) const {
    // The panel must have been added to a node before this is asked.
    return getBoundingBox().containsPoint(getParent()->convertToNodeSpace(point));
}

// ---- What stands beside it ----

void TeamFormationView::UnitPanel::showFigures() {
    UILayer* status = slotLayer->GetChildLayer("status_layer");
    status->setText("lab_HP", std::to_string(unit->getHpTotal()));
    status->setText("lab_Aattck", std::to_string(unit->getAttackTotal()));
    status->setText("lab_Defense", std::to_string(unit->getDefenseTotal()));
    status->setText("lab_Repare", std::to_string(unit->getHealTotal()));
    // A count of 0 is written, too, but its Plus node is hidden; 5 shows the node with "5".
    for (const auto& [value, count] : {std::pair("HP", unit->getHpPlusCount()),
                                       {"Attack", unit->getAttackPlusCount()},
                                       {"Repare", unit->getHealPlusCount()}}) {
        status->setText(std::string("lab_Plus") + value, std::to_string(count));
        status->setShown(std::string("Plus") + value, count > 0);
    }
    status->setText("lab_tribe_1", unit->getTribeName());
    status->setText("lab_tribe_2", unit->getSubTribeName());
    // A missing second tribe is the string "none", not an empty one.
    status->setShown("lab_tribe_2", unit->getSubTribe() != "none");
    status->setText("lab_type", unit->getTypeName());
}

void TeamFormationView::UnitPanel::showSkill() {
    UILayer* tags = slotLayer->GetChildLayer("unit_tag_layer");
    SkillModel* skill = unit->getSkill();
    // These labels lie in the layer of the tags, so the skill is seen only together with them.
    // Level 3 of 10 reads "(Lv.3/10)"; without a skill both are emptied, or the layout's own text
    // would show.
    tags->setText("lab_Skil level", skill ? std::to_string(skill->getCostCalculate()) + text("TURN") : "");
    tags->setText("lab_Skil level_2", skill ? "(Lv." + std::to_string(skill->getLevel()) + "/" +
                                                  std::to_string(skill->getLevelMax()) + ")"
                                            : "");
}

void TeamFormationView::UnitPanel::updateWeaponSetDisplay() {
    constexpr float kNameWidth = 340;
    UILayer* weapons = slotLayer->GetChildLayer("accessor_layer");
    int number = 0;
    for (UnitModel::WeaponSlot* slot : unit->getWeaponSlots()) {
        // The layout counts from 1: WeaponThumbnail_1 goes with WeaponName1. The first number that
        // lacks either of them ends the loop, so slots beyond the layout's room are not shown.
        const std::string place = std::to_string(++number);
        auto* picture = weapons->getOptionalComponent<WeaponThumbnailSmall>("WeaponThumbnail_" + place);
        auto* name = weapons->getOptionalComponent<engine::Label>("WeaponName" + place);
        if (!picture || !name) break;
        WeaponModel* weapon = slot->getWeapon();
        auto* model = WeaponThumbnailSmallViewModel::createOf(slot);
        model->thumbStyle = weapon ? weapon->getRarity() : 0;
        picture->set(model);
        // The order of the tests counts: a weapon's name wins over the locked text, and that over
        // the empty one. A slot without a weapon that is invalid and not locked gets no text.
        name->setString(weapon            ? weapon->getName()
                        : model->locked   ? text("LOCK_SLOT_LABEL")
                        : !model->invalid ? text("EMPTY_SLOT_LABEL")
                                          : "");
        ViewHelper::unitLabelShorten(name, kNameWidth);
    }
}

void TeamFormationView::UnitPanel::updateSkillContents() {
    const PartySlotContents contents = getContents();
    slotLayer->setShown("status_layer", contents == Status);
    slotLayer->setShown("unit_tag_layer", contents == UnitTags);
    slotLayer->setShown("accessor_layer", contents == Weapons);
    // Must come before showTags, which turns the button on again if there is more than one page.
    // The other way round it would never appear.
    slotLayer->setShown("tag_next", false);
    if (contents == UnitTags && unit) showTags();
}

// The pages follow each other in a ring.
void TeamFormationView::UnitPanel::showTags() {
    constexpr float kX = 96, kTop = 153, kStep = 43;
    UILayer* place = slotLayer->GetChildLayer("unit_tag_layer");
    const Vector<UnitModel::UnitTag*> tags = tagsOf(unit);
    const int count = static_cast<int>(tags.size());
    // With 5 tags, pages 0 and 1 begin at 0 and 3; page 2 would begin at 6, beyond the end, and
    // becomes 0. Without tags 0 >= 0 gives page 0, too.
    if (tagPage * kTagsOnPage >= count) tagPage = 0;
    place->setShown("ico_SkillDoNotHave", tags.empty());
    for (int row = 0; row < kTagsOnPage; ++row) {
        const std::string name = "UnitTag" + std::to_string(row + 1);
        const int index = tagPage * kTagsOnPage + row;
        // Plates are made when first needed and found by name afterwards, so turning the page
        // changes their tags instead of stacking new plates on the old.
        auto* plate = static_cast<UnitTagLayer*>(place->getChildByName(name));
        // On the second page of 5 tags the third row has index 5: its plate is left from the first
        // page and has to be hidden.
        if (plate) plate->setVisible(index < count);
        if (index >= count) continue;
        UnitModel::UnitTag* tag = tags[static_cast<std::size_t>(index)];
        if (plate) {
            plate->set(tag);
        } else if ((plate = UnitTagLayer::create(tag, false))) {
            // The rows stand at 153, 110 and 67.
            plate->setPosition(kX, kTop - kStep * static_cast<float>(row));
            place->addChild(plate, 0, name);
        }
    }
    slotLayer->setShown("tag_next", count > kTagsOnPage);
}
