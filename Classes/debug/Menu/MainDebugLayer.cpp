/*
 * Builds the first page of the battle's debug menu from tables and carries out what is tapped
 * there. Tags link the two halves: `nodeSetting` gives them out, and the two callbacks look them
 * up again. A switch saves a flag, a button opens another page or acts on the running battle.
 * Actions on enemies require the player's input state, and those that kill then push the battle
 * into a state that deals with the deaths. `FlagFor` sets a flag aside while such an action runs.
 */
#include "Classes/debug/Menu/MainDebugLayer.h"

#include "Classes/Battle/Common/Damage/DamageInfo.h"
#include "Classes/Battle/Common/Damage/DamageMessage.h"
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Enemy/EnemyNode.h"
#include "Classes/Battle/Common/Enemy/EnemyStateDataNode.h"
#include "Classes/Battle/Common/Enemy/FloorNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Turn/BattleManager.h"
#include "Classes/Battle/Common/Turn/MessageParameter.h"
#include "Classes/Battle/Common/Turn/StateId.h"
#include "Classes/Battle/Common/Unit/PartyNode.h"
#include "Classes/Battle/Common/Unit/UnitNode.h"
#include "Classes/Battle/View/Party/BattleFooterLayer.h"
#include "Classes/Battle/View/Party/PartyLayer.h"
#include "Classes/Battle/View/Scene/BattleLayer.h"
#include "Classes/Battle/View/Scene/BattleSceneBase.h"
#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/Character/DebugEnemyLayer.h"
#include "Classes/debug/Character/EnemyDebugLayer.h"
#include "Classes/debug/Character/PartyDebugLayer.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Menu/IDebugBattleSceneBase.h"
#include "Classes/debug/Menu/ModeDebugLayer.h"
#include "Classes/debug/Menu/SettingScene.h"
#include "Classes/debug/Menu/SkillCheckDebugLayer.h"
#include "Classes/debug/Panel/BlockArrangementDebugLayer.h"
#include "Classes/debug/Skill/PlayerSkillEffectDebugLayer.h"
#include "Classes/debug/Skill/SkillGauges.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <utility>
#include <vector>

using namespace Battle;

namespace {

// These share one range of numbers with the tags in the switch and hit point tables below. A new
// tag must differ from all of them, or one tap would be taken for another.
enum Tag : int {
    kPuzzle = 0,
    kRecoverSkills = 3,
    kParty = 5,
    kKillEnemies = 7,
    kEnemies = 9,
    kRecoverFever = 10,
    kStats = 11,
    kChat = 18,
    kModes = 20,
    kEffects = 22,
    kBlocks = 23,
    kRaidMessage = 36,
    kDestroyRaid = 37,
    kSkillCheck = 38,
    kClose = 100000,
};

struct Switch {
    float x, y;
    const char* text;
    int tag;
    // Key in DebugSetting, read when the page is built and written when the switch moves.
    const char* flag;
};
// A new row is enough for a new switch, since building and saving both walk this table.
constexpr Switch kSwitches[] = {
    {40, 568, "敵不死", 8, "EnemyUndeadMode"},       {300, 568, "ｽｷﾙｹﾞｰｼﾞ無限", 35, "SkillImmediateMode"},
    {40, 518, "PT不死", 4, "PartyUndeadMode"},       {300, 518, "タップ無限", 6, "EndlessTapMode"},
    {40, 397, "ログ", 15, "ShowDamageCaluculation"}, {300, 397, "ステート", 13, "ShowStateLabel"},
    {300, 347, "ｹﾞｰﾑ情報", 12, "ShowGameInfo"},
};

struct Button {
    float x, y;
    const char* text;
    int tag;
    float scale = 1;
};
// A new row here also needs a case in `didTapButtonCallBack`; without one the tap does nothing.
constexpr Button kButtons[] = {
    {360, 860, "▷ パズル", kPuzzle},
    {40, 739, "▷ ユニット", kParty},
    {300, 739, "▷ エネミー", kEnemies},
    {40, 689, "▷ ｽｷﾙｴﾌｪｸﾄ", kEffects},
    {300, 689, "▷ ﾌﾞﾛｯｸ配置", kBlocks},
    {470, 618, "Next...", kModes, 0.85f},
    {470, 276, "2ページ目", kSkillCheck},
    {40, 126, "◇ フィーバー回復", kRecoverFever},
    {350, 126, "◇ レイド撃破", kDestroyRaid},
    {40, 76, "◇ スキル回復", kRecoverSkills},
    {350, 76, "◇ レイドメッセージ", kRaidMessage},
    {40, 16, "◇ 敵全滅", kKillEnemies},
    {460, 16, "◇ CHAT", kChat},
    {300, 16, "OK", kClose},
};

// A column of buttons that change hit points, for the party and for the enemies.
struct HitPointButton {
    float x;
    const char* text;
    // One row of the table makes two buttons, which differ only in whom they act on.
    int partyTag, enemyTag;
    float part;  // below 0: damage
};
constexpr HitPointButton kHitPointButtons[] = {{160, "[-50%]", 32, 26, -0.5f},
                                               {278, "[-5%]", 31, 25, -0.05f},
                                               {386, "[+5%]", 33, 28, 0.05f},
                                               {500, "[+50%]", 34, 29, 0.5f}};

DebugSetting& settings() {
    return *DebugSetting::getInstance();
}

// Flips the saved value, so a second tap undoes the first.
void invert(const char* flag) {
    settings().saveDebugData(flag, !settings().loadFlagData(flag));
}

// A flag that stands otherwise for a moment.
class FlagFor {
public:
    // `before` must be read ahead of the change, since it is what the destructor writes back. The
    // object's scope therefore decides how long the other value holds.
    FlagFor(const char* key, bool value) : key(key), before(settings().loadFlagData(key)) {
        settings().saveDebugData(key, value);
    }
    ~FlagFor() { settings().saveDebugData(key, before); }

private:
    // Only the pointer is kept, so the key must outlive the object, as a literal does.
    const char* const key;
    const bool before;
};

bool isPlayerInput() {
    // Without a manager the answer is no, and the actions that ask do nothing.
    const auto* manager = BattleManager::getInstance();
    return manager && manager->getCurrentState().isRunning(StateId::PlayerInput);
}

// Enters the state for debug damage by force and has the battle leave it after 0.1. Call it when
// the enemies have already been dealt with.
void judgeDeaths() {
    BattleManager::getInstance()->ChangeState(StateId::DebugEnemyDamage);
    BattleManager::getInstance()->goToNextStateAfter(0.1f);
}

std::vector<Model*> partyModels() {
    std::vector<Model*> models;
    for (UnitNode* unit : PartyNode::ofBattle()->getUnitList()) models.push_back(unit->GetModel());
    return models;
}

std::vector<EnemyNode*> enemies() {
    // Between floors there may be none; the list is then empty and loops over it do nothing.
    const FloorNode* floor = BattleNode::getInstance()->getAreaNode()->getCurrentFloor();
    return floor ? floor->getEnemies() : std::vector<EnemyNode*>();
}

std::vector<Model*> enemyModels() {
    std::vector<Model*> models;
    // An enemy can have several states; this takes the model of the one it is in now. The list
    // does not own the models.
    for (EnemyNode* enemy : enemies()) models.push_back(enemy->getCurrentStateData()->GetModel());
    return models;
}

}  // namespace

// The scene may be null, in which case closing the page tells nobody. If `init` fails, the local
// reference frees the page and the caller gets null.
MainDebugLayer* MainDebugLayer::create(IDebugBattleSceneBase* scene) {
    auto layer = RefPtr<MainDebugLayer>::adopt(new MainDebugLayer);
    layer->scene = scene;
    return layer->init() ? engine::pooled(layer) : nullptr;
}

void MainDebugLayer::nodeSetting() {
    setLabel("《 基本設定 》", 30, {20, 910});
    setLabel("※バトルが再スタートされます", 20, {40, 865});
    setLabel("《 キャラクター／パネル設定 》", 30, {20, 789});
    setLabel("《 モード設定 》", 30, {20, 618});
    setLabel("《 情報表示 》", 30, {20, 447});
    setLabel("《 便利機能 》", 30, {20, 276});
    setLabel("味方HP：", 25, {40, 234});
    setLabel("　敵HP：", 25, {40, 184});
    // Each line lies 53 above the heading that follows it, for example 842 over 789, and runs from
    // 30 to 625.
    for (const float y : {842.0f, 671.0f, 500.0f, 329.0f}) setLine({30, y}, {getContentSize().width - 15, y});
    for (const Button& button : kButtons)
        setLabelButton(button.text, {button.x, button.y}, button.tag)->setScale(button.scale);
    for (const HitPointButton& button : kHitPointButtons) {
        // Party buttons at 231 and enemy buttons at 181 stand beside their labels at 234 and 184.
        // The difference of 3 still counts as one row for `shrinkToFit`.
        setLabelButton(button.text, {button.x, 231}, button.partyTag);
        setLabelButton(button.text, {button.x, 181}, button.enemyTag);
    }
    for (const Switch& one : kSwitches)
        setToggleButton(one.text, {one.x, one.y}, settings().loadFlagData(one.flag), one.tag);
    // Not in the table, because this state belongs to the Director and not to a saved flag.
    setToggleButton("FPS", {40, 347}, engine::Director::getInstance()->isDisplayStats(), kStats);
    // Needs all widgets in place, as each one's room depends on its neighbours.
    shrinkToFit();
}

// The sender is the switch itself, not the holder around it, so its state can be read directly. A
// tag found nowhere changes nothing.
void MainDebugLayer::didControlCallBack(Ref* sender, ControlEvent event, int tag) {
    const bool on = static_cast<ToggleButton*>(sender)->isOn();
    if (tag == kStats) engine::Director::getInstance()->setDisplayStats(on);
    for (const Switch& one : kSwitches) {
        if (one.tag == tag) settings().saveDebugData(one.flag, on);
    }
}

void MainDebugLayer::didTapButtonCallBack(Ref* sender, int tag) {
    // The hit point tags come first, as they have no case below. Tag 26 finds the part -0.5, so
    // the enemies take damage of 0.5.
    for (const HitPointButton& button : kHitPointButtons) {
        const bool isDamage = button.part < 0;
        const float part = isDamage ? -button.part : button.part;
        if (tag == button.partyTag) return isDamage ? dotDamageToParty(part) : dotRecoveryToParty(part);
        if (tag == button.enemyTag) return isDamage ? dotDamageToEnemy(part) : dotRecoveryToEnemy(part);
    }
    auto* battle = BattleSceneBase::getInstance();
    switch (tag) {
        case kPuzzle:
            return restartBattle();
        case kParty:
            return giveWayTo(PartyDebugLayer::create(partyModels()));
        case kEnemies:
            return giveWayTo(EnemyDebugLayer::create(enemyModels()));
        case kEffects:
            return giveWayTo(engine::make<PlayerSkillEffectDebugLayer>());
        case kBlocks:
            return giveWayTo(engine::make<BlockArrangementDebugLayer>());
        case kModes:
            return giveWayTo(engine::make<ModeDebugLayer>());
        case kSkillCheck:
            return giveWayTo(engine::make<SkillCheckDebugLayer>());
        case kRecoverFever:
            if (auto* footer = battle->getFooterLayer()) footer->debugMaxFeverGauge();
            return;
        case kRecoverSkills:
            return fillPartySkillGauges();
        case kKillEnemies:
            return killEnemies();
        case kDestroyRaid:
            return destroyRaid();
        case kRaidMessage:
            // The overlay reads this flag in its next update and starts or stops the sample
            // messages.
            return invert("RaidMessage");
        case kChat:
            return battle->setChatButtonActive(!battle->isChatButtonActive());
        case kClose:
            // Goes before the removal, which may destroy this page. The pages opened with
            // `giveWayTo` don't come here, so the debug button stays disabled until this menu is
            // closed.
            if (scene) scene->enableDebugButton();
            return removeFromParent();
        default:
            return;
    }
}

void MainDebugLayer::restartBattle() {
    // The restart needs saved data; without it the player is told so and the battle goes on.
    if (!settings().hasBackup()) {
        DialogLayer::showOKDialog("バックアップがないため、バトルを再スタートできません", nullptr);
        return;
    }
    // The answer comes later, perhaps when this page is gone, so the lambda captures nothing of
    // it.
    DialogLayer::showYesNoDialog("バトルが再スタートされます\nよろしいですか？", [](auto*, auto button) {
        if (button == DialogLayer::Yes) engine::Director::getInstance()->replaceScene(SettingScene::scene());
    });
}

// ---- Hit points ----

void MainDebugLayer::dotDamageToParty(float part) {
    PartyNode* party = PartyNode::ofBattle();
    const float left =
        static_cast<float>(party->getCurrentHp()) - static_cast<float>(party->getMaxHp()) * part;
    // A result of 0 or less becomes 1. At 3000 of 10000, half as damage would leave -2000 and
    // gives 1; at 8000 it leaves 3000.
    party->setCurrentHp(left <= 0 ? 1 : static_cast<long long>(left));
    BattleSceneBase::getInstance()->getPartyLayer()->updateHp();
}

void MainDebugLayer::dotRecoveryToParty(float part) {
    PartyNode* party = PartyNode::ofBattle();
    // The part is taken of the maximum, not of what is left: 5% of 10000 adds 500 at any level.
    party->setCurrentHp(static_cast<long long>(static_cast<float>(party->getCurrentHp()) +
                                               static_cast<float>(party->getMaxHp()) * part));
    BattleSceneBase::getInstance()->getPartyLayer()->updateHp();
}

void MainDebugLayer::dotDamageToEnemy(float part) {
    if (!isPlayerInput()) return;
    // Set until the method returns, so the damage is dealt under the undead mode even if its
    // switch is off. No deaths are judged afterwards.
    const FlagFor undead("EnemyUndeadMode", true);
    changeEnemies(part, true);
}

void MainDebugLayer::dotRecoveryToEnemy(float part) {
    if (isPlayerInput()) changeEnemies(part, false);
}

// The target alone, or all.
void MainDebugLayer::changeEnemies(float part, bool isDamage) {
    const int target = BattleNode::getInstance()->getTargetEnemyIndex();
    for (EnemyNode* enemy : enemies()) {
        // Enemies with no hit points left are passed over, so healing doesn't bring them back. -1
        // means no target and so all of them; otherwise the target counts from 0 and the enemies
        // from 1, so target 2 is the enemy with index 3.
        if (enemy->isCurrentStateHpEmpty() || (target != -1 && enemy->getIndex() != target + 1)) continue;
        // The fraction is cut off: 5% of 999 is 49.
        const auto amount = static_cast<long long>(static_cast<float>(enemy->getMaxHp()) * part);
        if (isDamage)
            enemy->damaged(amount, false);
        else
            enemy->heal(amount);
    }
    for (EnemyLayer* enemy : BattleSceneBase::getInstance()->getBattleLayer()->getEnemyLayers()) {
        // Changes to the nodes don't go through the views here, so those that can redraw are asked
        // to. Other kinds of layer are skipped.
        if (auto* shown = dynamic_cast<DebugEnemyLayer*>(enemy)) shown->redraw();
    }
}

// ---- Gauges and deaths ----

void MainDebugLayer::killEnemies() {
    if (!isPlayerInput()) return;
    {
        // An undead mode left on is set aside for the deaths. The inner block ends its life, so
        // the player's setting is back before the deaths are judged.
        const FlagFor mortal("EnemyUndeadMode", false);
        const int target = BattleNode::getInstance()->getTargetEnemyIndex();
        int index = 0;
        for (EnemyLayer* enemy : BattleSceneBase::getInstance()->getBattleLayer()->getEnemyLayers()) {
            // The target is compared with the place in the list of layers, both counted from 0,
            // unlike the index of an enemy node.
            if (target == -1 || index == target) enemy->suddenDeath();
            ++index;
        }
    }
    judgeDeaths();
}

void MainDebugLayer::destroyRaid() {
    if (!isPlayerInput()) return;
    invert("RaidDestroy");
    // No inner block here: the flag stays off until the method returns, through the posting of the
    // message and the judging as well.
    const FlagFor mortal("EnemyUndeadMode", false);
    std::vector<DamageInfo> records;
    for (EnemyLayer* enemy : BattleSceneBase::getInstance()->getBattleLayer()->getEnemyLayers()) {
        DamageInfo record;
        record.target = enemy->getEnemyNode();
        // The full maximum is recorded, whatever the enemy had left: one with 300 of 5000 counts
        // as 5000.
        record.value = enemy->getEnemyNode()->getMaxHp();
        record.isReserved = true;
        records.push_back(record);
        enemy->suddenDeath();
    }
    // Reports the blows as one damage message with a record for each enemy layer. It is posted
    // before `judgeDeaths` changes the state.
    auto* message = new Message(MessageType::EnemyDamage);
    message->SetValue(MessageParameter::DamageType, std::string("normal"));
    message->SetValue(MessageParameter::DamageInfos, records);
    BattleManager::getInstance()->PostMessage(message);
    judgeDeaths();
}
