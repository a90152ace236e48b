// What makes the stage's board hard: a button for each, and what it means.
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Quest/Detail/GimmickIcons.h"
#include "Classes/View/Team/Picker/TeamPickerView.h"
#include "Classes/View/Widget/Button/ResponsiveUINodeButton.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

#include <algorithm>
#include <iterator>
#include <utility>

using Type = GimmickModel::GimmickType;

namespace {

// By type: the keys of their texts.
constexpr const char* kGimmicks[] = {
    "Damage",     "Jammer",        "Virus",          "Freeze",          "Hacking",
    "Dark",       "ColorGain_Red", "ColorGain_Blue", "ColorGain_Green", "ColorGain_Yellow",
    "Durable",    "TimeBomb",      "Poison",         "Hacking_Panel",   "Worm",
    "VirusPanel", "SkillTurnDelay"};
// Both tables are indexed by the gimmick's type, so a new type needs an entry in each, at the same
// place.
static_assert(std::size(kGimmicks) == std::size(gimmicks::kIcons));

std::string text(const std::string& key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

}  // namespace

// Can be called again whenever the stage changes: the old buttons go first, and without a stage
// none come back.
void TeamPickerView::createGimmickButton() {
    constexpr std::size_t kMost = 5;
    constexpr float kSize = 110, kLabelWidth = 96, kEventRise = 28;
    for (Node* button : gimmickButtons) button->removeFromParent();
    gimmickButtons.clear();
    StageModel* stage = keeper->getSelectedStage();
    if (!stage) return;
    // The sheet must be in the shared cache before the loop below sets icons from it.
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(gimmicks::kSheet);
    const Node* anchor = layout->GetUIComponent("gimmick_anchor");
    Vec2 place = anchor->getPosition();
    if (DefragEventModel::getAvailableDefragEvent() && keeper->getSelectedArea()->isDefragEventTarget())
        place.y += kEventRise;
    for (const GimmickModel* gimmick : stage->getGimmicks()) {
        // A negative type would turn into a huge number here, so the single comparison with the
        // table's size catches it too.
        const auto type = static_cast<std::size_t>(gimmick->getGimmickType());
        // Skips gimmicks of lesser importance, types without a text, and whatever comes after the
        // fifth button. `place` moves only when a button is made, so skipped ones leave no gap.
        if (gimmick->getGimmickImportance() != GimmickModel::GimmickImportance::High ||
            type >= std::size(kGimmicks) || gimmickButtons.size() >= kMost)
            continue;
        auto* face = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Quest_EventStage_gimmick.ccbi");
        if (!face) return;
        face->setPosition(kSize / 2, kSize / 2);
        face->setShown("off", false);
        face->setPicture("icon_on", gimmicks::kIcons[type]);
        auto* label = face->GetUIComponent<engine::Label>("label_on");
        label->setString(text(kGimmicks[type]));
        ViewHelper::unitLabelShortenScale(label, kLabelWidth);

        auto* button = ResponsiveUINodeButton::Create();
        button->setContentSize(Size(kSize, kSize));
        button->setAnchorPoint(Vec2(0.5f, 0.5f));
        // The name is what a tap hands to OnTouchEnded(), which passes it on to
        // showGimmickDialog(). It must therefore be the key from the table.
        button->SetName(kGimmicks[type]);
        button->AddDelegate(this);
        button->addChild(face);
        button->setPosition(place);
        button->setScale(anchor->getScale());
        layout->GetUIComponent("party_node")->addChild(button);
        gimmickButtons.pushBack(button);
        // Steps by the size as drawn: at an anchor scale of 0.5 the buttons stand 55 apart.
        place.x += kSize * anchor->getScale();
    }
}

// Answers whether the name belongs to a gimmick, not whether a dialog came up: it is true even if
// none could be created. Other names return false and show nothing.
bool TeamPickerView::showGimmickDialog(const std::string& name) {
    // Since `name` is a std::string, the entries are compared by their characters and not by
    // address.
    const auto* found = std::find(std::begin(kGimmicks), std::end(kGimmicks), name);
    if (found == std::end(kGimmicks)) return false;
    constexpr Size kContent(550, 420), kCard(550, 390), kText(460, 400);
    constexpr engine::Color3B kColor(65, 66, 88);
    // The middle is (275, 210). The card's centre lies 40 lower at 170, the pictures sit at 300,
    // and the text begins at 225 and runs downwards.
    const Vec2 middle(kContent.width / 2, kContent.height / 2);
    Node* content = Node::create();
    content->setContentSize(kContent);

    auto* card = engine::NineSlice::create("05_quest/Dialog_QuestInfo/bgi_Dialog_QuestDetails.png");
    card->setContentSize(kCard);
    card->setPosition(middle + Vec2(0, -40));
    content->addChild(card);
    const Vec2 top = middle + Vec2(0, 90);
    // Added in this order so that the icon lies over its larger background. The distance from the
    // table's start is the type again: "Virus" is at 2 and takes icon 2.
    for (const auto& [frame, scale] : {std::pair("bgi_Skillicon_Red_Infinite.png", 2.0f),
                                       std::pair(gimmicks::kIcons[found - kGimmicks], 1.6f)}) {
        auto* picture = engine::Sprite::createWithSpriteFrameName(frame);
        picture->setScale(scale);
        picture->setPosition(top);
        content->addChild(picture);
    }
    auto* label = Quorvane::LabelFactory::createWithColor("", 22, kColor);
    label->setDimensions(kText.width, kText.height);
    label->setHorizontalAlignment(engine::HAlign::left);
    label->setVerticalAlignment(engine::VAlign::top);
    // Each key has a second text for the explanation, such as "Virus_TEXT" beside "Virus".
    label->setString(text(name + "_TEXT"));
    // Anchored at its upper edge, the label keeps its first line in place however long the text
    // is.
    label->setAnchorPoint(Vec2(0.5f, 1));
    label->setPosition(middle + Vec2(0, 15));
    content->addChild(label);

    auto* dialog = DialogLayer::showOKDialog("", nullptr);
    if (!dialog) return true;
    dialog->setContent(content);
    dialog->setHeaderTitle(text("GIMMICK_DIALOG_TITLE"));
    dialog->setHeaderVisible(true);
    return true;
}
