#include "Classes/View/Raid/BattleResultRaidEncounteredView.h"

#include "Classes/Battle/View/AutoPlay/AutoPlayLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Raid/RaidWays.h"
#include "Classes/View/Widget/ExchangeFrame.h"
#include "Classes/View/Widget/List/DeviceMargins.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Enemy/RaidEnemyModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Stage/RaidStageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using PlayMode = BattleInformationModel::PlayMode;

bool BattleResultRaidEncounteredView::init(BattleResultKeeper* keeper) {
    if (!keeper->getRaidModel() || !ViewBase::init()) return false;
    result = keeper;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Battle_Raidboss_Appearance2.ccbi");
    if (!layout) return false;
    addChild(layout);
    layout->setVisible(false);
    decorate();
    showBoss();
    addButtons();
    return true;
}

void BattleResultRaidEncounteredView::decorate() {
    for (const char* part : {"background", "white1", "white2"}) coverWindow(layout->GetUIComponent(part));
    for (const auto& [place, file] : {std::pair("disk", "View/Battle_Raidboss_Appearance_item2.ccbi"),
                                      {"bottom_line_ccb", "View/Battle_Raidboss_Appearance_item1.ccbi"},
                                      {"under_line_ccb", "View/Battle_Raidboss_Appearance_item1.ccbi"}}) {
        Node* node = layout->GetUIComponent(place);
        auto* part = node ? CCBManager::getInstance()->readFile<UILayer>(file) : nullptr;
        if (part) node->addChild(part);
    }
    for (const auto& [group, share] : {std::pair("title_group", 0.2832f), {"button_group", 0.078125f}}) {
        if (Node* node = layout->GetUIComponent(group)) node->setPositionY(getContentSize().height * share);
    }
}

void BattleResultRaidEncounteredView::showBoss() {
    const RaidModel& boss = *result->getRaidModel();
    RaidEnemyModel* enemy = RaidEnemyModel::create(boss.getUnitId(), boss.getLevel());
    EnemyStateModel* form = enemy ? enemy->getRaidStateModel() : nullptr;
    if (!form) return;
    if (auto* picture = layout->GetUIComponent<engine::Sprite>("raid_unit_image"))
        ImageStore::applyUnitImage(picture, form->getId(), false);
    layout->setText("raid_unit_name", form->getName());
    layout->setText("raid_unit_lv_label",
                    Quorvane::Localized::textOf("BattleResultRaidView", "LABEL_RAID_LEVEL"));
    layout->setText("raid_unit_lv_num", Quorvane::Number::format(boss.getLevel(), "%2d"));

    constexpr const char* kElements[] = {"", "fire", "wood", "aqua", "elec"};
    const auto color = static_cast<std::size_t>(boss.getColor());
    if (color < 1 || color >= std::size(kElements)) return;
    for (const auto& [name, frame] :
         {std::pair("name_frame_back", "bgi_bossname_"), {"level_frame_back", "bgi_bosslevel_"}}) {
        exchangeFrame(layout->GetUIComponent<engine::NineSlice>(name),
                      std::string(frame) + kElements[color] + ".png");
    }
}

// Together nobody can go on into a battle alone.
void BattleResultRaidEncounteredView::addButtons() {
    const bool isSolo = result->getBattleInformationModel()->getPlayMode() == PlayMode::Solo;
    layout->setShown("backhome_m", !isSolo);
    for (const char* button : {"back_preparation", "challenge_solo"}) layout->setShown(button, isSolo);
    for (const char* button : {"backhome_m", "back_preparation"})
        layout->whenTapped(button, [this] { nextSceneToBossView(); });
    layout->whenTapped("challenge_solo", [this] { supplies.payTicket([this] { nextSceneToBattle(); }); });
}

void BattleResultRaidEncounteredView::nextSceneToBossView() {
    returnToRaidBoss(result, false, true);
}

void BattleResultRaidEncounteredView::nextSceneToBattle() {
    returnToRaidBoss(result, true, true);
}

void BattleResultRaidEncounteredView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
}

// The boss comes once the screen stands still.
void BattleResultRaidEncounteredView::nodeActivated(bool) {
    layout->setVisible(true);
    if (std::exchange(hasBegun, true)) return;
    if (autoPlay) blocked = TouchInterceptor::hold(this);
    playTimelineThen(layout, "start loop", whileAlive(this, [this] {
                         playTimelineThen(layout, "start", whileAlive(this, [this] { goOn(); }));
                     }));
}

void BattleResultRaidEncounteredView::goOn() {
    blocked = nullptr;
    if (!autoPlay) return;
    RaidModel* boss = result->getRaidModel();
    BattleInformationModel* battle = result->getBattleInformationModel();
    if (RaidStageModel* stage = RaidStageModel::create(boss->getAreaId(), boss->getStageId())) {
        stage->setRaidModel(boss);
        battle->setArea(result->getDiscoveryRaidAreaModel());
        battle->setStage(stage);
        battle->setPlayMode(PlayMode::Solo);
    }
    Battle::AutoPlayLayer::getInstance()->gotoBattleFrom(this, battle);
}
