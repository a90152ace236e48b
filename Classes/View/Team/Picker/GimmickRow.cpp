// What makes the stage's board hard: a button for each, and what it means.
#include "Classes/View/Dialog/DialogLayer.h"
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

#include <iterator>

using Type = GimmickModel::GimmickType;

namespace {

constexpr const char* kSheet = "asset/images/ui/SkillIcon.plist";

struct Gimmick {
    const char *name, *icon;
};

// By type. The name is the key of its texts.
constexpr Gimmick kGimmicks[] = {{"Damage", "ico_Damage.png"},
                                 {"Jammer", "ico_Jammer.png"},
                                 {"Virus", "ico_Virus.png"},
                                 {"Freeze", "ico_Protect.png"},
                                 {"Hacking", "ico_Hack.png"},
                                 {"Dark", "ico_Dark.png"},
                                 {"ColorGain_Red", "ico_ColorGain_Red.png"},
                                 {"ColorGain_Blue", "ico_ColorGain_Blue.png"},
                                 {"ColorGain_Green", "ico_ColorGain_Green.png"},
                                 {"ColorGain_Yellow", "ico_ColorGain_Yellow.png"},
                                 {"Durable", "ico_PanelLock.png"},
                                 {"TimeBomb", "ico_TimeLimit.png"},
                                 {"Poison", "ico_Poison.png"},
                                 {"Hacking_Panel", "ico_Hackingpanel.png"},
                                 {"Worm", "ico_Worm.png"},
                                 {"VirusPanel", "ico_vp_drop.png"},
                                 {"SkillTurnDelay", "ico_extend.png"}};

std::string text(const std::string& key) {
    return Quorvane::Localized::textOf("TeamPickerView", key);
}

}  // namespace

void TeamPickerView::createGimmickButton() {
    constexpr std::size_t kMost = 5;
    constexpr float kSize = 110, kLabelWidth = 96, kEventRise = 28;
    for (Node* button : gimmickButtons) button->removeFromParent();
    gimmickButtons.clear();
    StageModel* stage = keeper->getSelectedStage();
    if (!stage) return;
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(kSheet);
    const Node* anchor = layout->GetUIComponent("gimmick_anchor");
    Vec2 place = anchor->getPosition();
    if (DefragEventModel::getAvailableDefragEvent() && keeper->getSelectedArea()->isDefragEventTarget())
        place.y += kEventRise;
    for (const GimmickModel* gimmick : stage->getGimmicks()) {
        const auto type = static_cast<std::size_t>(gimmick->getGimmickType());
        if (gimmick->getGimmickImportance() != GimmickModel::GimmickImportance::High ||
            type >= std::size(kGimmicks) || gimmickButtons.size() >= kMost)
            continue;
        auto* face = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
            "View/Quest_EventStage_gimmick.ccbi");
        if (!face) return;
        face->setPosition(kSize / 2, kSize / 2);
        face->setShown("off", false);
        face->setPicture("icon_on", kGimmicks[type].icon);
        auto* label = face->GetUIComponent<engine::Label>("label_on");
        label->setString(text(kGimmicks[type].name));
        ViewHelper::unitLabelShortenScale(label, kLabelWidth);

        auto* button = ResponsiveUINodeButton::Create();
        button->setContentSize(Size(kSize, kSize));
        button->setAnchorPoint(Vec2(0.5f, 0.5f));
        button->SetName(kGimmicks[type].name);
        button->AddDelegate(this);
        button->addChild(face);
        button->setPosition(place);
        button->setScale(anchor->getScale());
        layout->GetUIComponent("party_node")->addChild(button);
        gimmickButtons.pushBack(button);
        place.x += kSize * anchor->getScale();
    }
}

bool TeamPickerView::showGimmickDialog(const std::string& name) {
    const Gimmick* found = nullptr;
    for (const Gimmick& gimmick : kGimmicks) {
        if (name == gimmick.name) found = &gimmick;
    }
    if (!found) return false;
    constexpr Size kContent(550, 420), kCard(550, 390), kText(460, 400);
    constexpr engine::Color3B kColor(65, 66, 88);
    const Vec2 middle(kContent.width / 2, kContent.height / 2);
    Node* content = Node::create();
    content->setContentSize(kContent);

    auto* card = engine::NineSlice::create("05_quest/Dialog_QuestInfo/bgi_Dialog_QuestDetails.png");
    card->setContentSize(kCard);
    card->setPosition(middle + Vec2(0, -40));
    content->addChild(card);
    auto* icon = engine::Sprite::createWithSpriteFrameName(found->icon);
    icon->setScale(1.6f);
    icon->setPosition(middle + Vec2(0, 90));
    content->addChild(icon);
    auto* label = Quorvane::LabelFactory::createWithColor("", 22, kColor);
    label->setDimensions(kText.width, kText.height);
    label->setString(text(name + "_TEXT"));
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
