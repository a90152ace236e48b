#include "Classes/View/Raid/RescueRequestDialogLayer.h"

#include "Classes/Battle/Common/Factory/BattleFactory.h"
#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Record/BattleBackup.h"
#include "Classes/Battle/Mediator/BattleTree.h"
#include "Classes/Keeper/Answer/RaidRecord.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Raid/RaidModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "libs/framework/UI/UINodeButton.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/SettingsStore.h"
#include "platform/engine/base/WhileAlive.h"

#include <memory>

using Battle::BattleNode;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using Drelm::Framework::UI::Component::UINodeButton;
using Quorvane::DateTime;
using Quorvane::Localized;

namespace {

constexpr const char *kAtStart = "RAID_COOPERATION_REQUEST_IN_BATTLE_START", *kCountDown = "countdown";

std::string closeCaption() {
    return Localized::textOf("DialogLayer", "BUTTON_CLOSE");
}

}  // namespace

RescueRequestDialogLayer* RescueRequestDialogLayer::showDialog(RaidModel* raid, Node* parent) {
    auto* dialog = engine::make<RescueRequestDialogLayer>(raid, raid->getRaidDiscoveryId());
    if (dialog) dialog->show(parent);
    return dialog;
}

RescueRequestDialogLayer* RescueRequestDialogLayer::showDialogInBattle(int raidDiscoveryId, Node* parent) {
    auto* dialog = engine::make<RescueRequestDialogLayer>(nullptr, raidDiscoveryId);
    if (dialog) dialog->show(parent);
    return dialog;
}

bool RescueRequestDialogLayer::init(RaidModel* boss, int discovery) {
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    raid = boss;
    raidDiscoveryId = discovery;
    setDialogType(DialogType::OneButton, closeCaption(), "", "");
    requestLayer = Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(
        "View/Battle_RaidQuest_Cooperation_Request.ccbi");
    if (!requestLayer) return false;
    setContent(requestLayer);
    for (const char* button : {"btnCenter", "btnRight", "checkBox"})
        requestLayer->AddInputDelegate(button, this);
    requestLayer->setShown("redMark", isCheckOn());
    rescueKeeper = RaidRescueKeeper::create(raid);
    rescueKeeper->setDelegate(this);
    startCountDown();
    return true;
}

// ---- When others can be asked again ----

void RescueRequestDialogLayer::readTimes() {
    const BattleNode* battle = raid ? nullptr : BattleNode::getInstance();
    if (!raid && !battle) return;
    calls[0].next = raid ? raid->getNextHelpAll() : battle->getNextHelpAll();
    calls[1].next = raid ? raid->getNextHelpFriend() : battle->getNextHelpFriend();
}

void RescueRequestDialogLayer::setEnabled(const Call& call, bool enabled) {
    requestLayer->setShown(call.grey, !enabled);
    if (auto* button = requestLayer->GetUIComponent<UINodeButton>(call.button)) button->SetEnabled(enabled);
}

void RescueRequestDialogLayer::startCountDown() {
    constexpr float kInterval = 0.1f;
    readTimes();
    unschedule(std::string(kCountDown));
    if (!showRemainingTimes()) return;
    requestLayer->playTimeline("Cooperation_stop");
    auto look = [this](float) {
        if (showRemainingTimes()) return;
        requestLayer->playTimeline("Default Timeline");
        unschedule(std::string(kCountDown));
    };
    schedule(look, kInterval, kCountDown);
}

bool RescueRequestDialogLayer::showRemainingTimes() {
    constexpr int kMinute = 60;
    const DateTime now = DateTime::now(true);
    bool somebodyWaits = false;
    for (const Call& call : calls) {
        const bool waits = now < call.next;
        const int seconds =
            waits ? static_cast<int>(DateTime::getTimeSpanIn(Quorvane::TimeUnits::Seconds, &now, &call.next))
                  : 0;
        requestLayer->setText(call.time, Quorvane::Number::format(
                                             seconds / kMinute % kMinute, seconds % kMinute,
                                             Localized::textOf("BattleScene", "RAID_NEXT_RESCUE_REQUEST")));
        for (const char* node : {call.time, call.timeBack}) requestLayer->setShown(node, waits);
        setEnabled(call, !waits);
        somebodyWaits = somebodyWaits || waits;
    }
    return somebodyWaits;
}

// ---- The player's choice ----

bool RescueRequestDialogLayer::isCheckOn() {
    return engine::SettingsStore::getBool(kAtStart, true);
}

void RescueRequestDialogLayer::setCheckOn(bool on) {
    requestLayer->setShown("redMark", on);
    engine::SettingsStore::setBool(kAtStart, on);
    engine::SettingsStore::flush();
}

void RescueRequestDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "btnCenter") return ask(&RaidRescueKeeper::sendRaidHelpAll);
    if (name == "btnRight") return ask(&RaidRescueKeeper::sendRaidHelpFriend);
    if (name == "checkBox") return setCheckOn(!isCheckOn());
    DialogLayer::OnTouchEnded(touch, node);
}

void RescueRequestDialogLayer::ask(void (RaidRescueKeeper::*send)(int)) {
    if (loading) return;
    loading = LoadingLayer::hold(this);
    (rescueKeeper->*send)(raidDiscoveryId);
}

// ---- The answer ----

void RescueRequestDialogLayer::readTimes(const Quorvane::Fields& help) {
    if (BattleNode* battle = BattleNode::getInstance()) readNextCalls(help, battle);
}

void RescueRequestDialogLayer::successHelp(RaidRescueKeeper::RescueType) {
    loading = nullptr;
    if (!raid) storeTimes();
    startCountDown();
    tell(Localized::textOf("RaidBossView", "RAID_HELP_SUCCESS"));
}

void RescueRequestDialogLayer::failHelp(int code) {
    loading = nullptr;
    tell(Localized::textOf(code));
}

// Outside a battle there is nothing more to do here then.
void RescueRequestDialogLayer::tell(const std::string& message) {
    auto read = [this](DialogLayerBase*, ButtonID) {
        if (raid) close();
    };
    DialogLayer* answer = showOneButtonDialog(message, closeCaption(), engine::whileAlive(this, read));
    if (answer) answer->setTag(getTag());  // a battle's back key goes by it
}

// A battle that is resumed has to know them, too. A turn that is saved meanwhile isn't touched: it has them
// already.
void RescueRequestDialogLayer::storeTimes() {
    const BattleNode* battle = BattleNode::getInstance();
    if (!battle) return;
    Battle::BattleFactory::getInstance()->initNodeFactories();
    auto change = [all = battle->getNextHelpAll().toString(),
                   friends = battle->getNextHelpFriend().toString(),
                   sns = battle->getNextHelpSns().toString()](const std::string& stored) -> std::string {
        const std::unique_ptr<Battle::Model> model(makePart(Battle::BattleModel::kTypeName));
        if (!model->ReadFromJsonStr(stored)) return "";
        model->SetValue("cooperation_all", all);
        model->SetValue("cooperation_friend", friends);
        model->SetValue("cooperation_sns", sns);
        return model->ConvToJsonStr();
    };
    BattleBackup::change(change);
}
