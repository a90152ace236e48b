/*
 * Builds a two-page debug menu from constant tables and turns its taps into messages, settings or
 * battle values. Each table row holds a place, a caption and a tag, and the callbacks find the row
 * again by that tag, so a tag must be unique across the tables and the enum. Special panels and
 * protection are requested by posting a message, the information toggles are saved as debug flags,
 * and the colours and their weights are written straight to the battle's model and puzzle node.
 * The second page and its callbacks therefore need a battle to exist.
 */
#include "Classes/debug/Panel/BlockArrangementDebugLayer.h"

#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Puzzle/Block/BlockType.h"
#include "Classes/View/Widget/Button/ToggleButton.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/Panel/BlockPositioningDebugLayer.h"
#include "Classes/debug/Panel/PanelMessage.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/Battle/Message.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Battle::BattleNode;
using Battle::PuzzleNode;
using engine::Label;

namespace {

// These follow the tags of the tables, which take up 0 to 45; the last is the right arrow of the
// fifth weight, 43 + 2.
enum Tag { kBack = 46, kPreviousPage = 47, kNextPage = 48, kPositioning = 49 };

constexpr float kSmall = 0.8f, kTextSize = 30;

struct Heading {
    float x, y;
    const char* text;
};
// Heights in the tables are meant for a page 960 high and get shifted by the difference when they
// are placed.
constexpr Heading kHeadings[] = {
    {10, 900, "《 ブロック生成 》"}, {30, 850, "● クラッシュ"}, {30, 755, "● ボム"},
    {30, 660, "● 時限式ダメージ"},   {30, 520, "● その他"},     {30, 245, "● プロテクト"},
    {30, 150, "● 情報表示"}};

// A panel of a kind, with up to two numbers under these names: "count" is an int, all others are short.
struct Panel {
    // Without a name there is no number to send, and the message carries just the type.
    float x, y;
    const char* text;
    int tag;
    BlockType type;
    const char* name = nullptr;
    short value = 0;
    const char* secondName = nullptr;
    short secondValue = 0;
};
// The captions show what the numbers mean: fixed damage is sent in hundreds, so "500" sends 5 and
// "100" sends 1, while the other timed ones send the percentage as it is.
constexpr Panel kPanels[] = {
    {50, 805, "◆ CP(6)", 0, BlockType::Bomb, "count", 6},
    {200, 805, "◆ SCP(12)", 1, BlockType::Bomb, "count", 12},
    {390, 805, "◆ SCP特大(46)", 2, BlockType::Bomb, "count", 46},
    {50, 710, "◆ 小(12)", 3, BlockType::CrackBomb, "count", 12},
    {200, 710, "◆ 大(24)", 4, BlockType::CrackBomb, "count", 24},
    {390, 710, "◆ 特大(46)", 5, BlockType::CrackBomb, "count", 46},
    {50, 615, "◆ 50％ﾀﾞﾒｰｼﾞ", 9, BlockType::TimeBomb, "damage", 50},
    {300, 615, "◆ 10％ﾀﾞﾒｰｼﾞ", 8, BlockType::TimeBomb, "damage", 10},
    {50, 570, "◆ 500ﾀﾞﾒｰｼﾞ", 11, BlockType::FixTimeBomb, "damage", 5},
    {300, 570, "◆ 100ﾀﾞﾒｰｼﾞ", 10, BlockType::FixTimeBomb, "damage", 1},
    {50, 475, "◆ カラーブレイク", 6, BlockType::ColorBreak},
    {350, 475, "◆ お邪魔", 7, BlockType::Jammer},
    {50, 430, "◆ ダメージ", 19, BlockType::Damage, "val", 10},
    {350, 430, "◆ マグネット", 20, BlockType::Magnet, "val", 15},
    {50, 385, "◆ ペイント", 21, BlockType::Paint, "val", 15},
    {350, 385, "◆ カウント", 22, BlockType::Durable, "val", 5},
    {50, 340, "◆ カラーお邪魔", 23, BlockType::ColorJammer},
    {350, 340, "◆ ポイズン", 24, BlockType::Poison, "valList01", 1, "valList02", 2},
    {50, 295, "◆ ワーム", 25, BlockType::Worm, "damage", 1},
};

// A setting of 1 asks for protection and 0 takes it away; count says for how many panels. Both
// captions that speak of all panels use 46.
struct Protection {
    float x;
    const char* text;
    int tag, setting, count;
};
constexpr Protection kProtections[] = {
    {50, "◆ 5個", 12, 1, 5}, {210, "◆ すべて", 13, 1, 46}, {380, "◆ 全解除", 14, 0, 46}};

// The flag is the key in DebugSetting, used both to show the toggle's state and to save it.
struct Info {
    float x, y;
    const char* text;
    int tag;
    const char* flag;
};
constexpr Info kInfos[] = {{320, 150, "CP生成数", 15, "ShowCPCount"},
                           {50, 105, "ﾌﾟﾛﾃｸﾄ数", 16, "ShowFrozenCount"},
                           {370, 105, "ｼﾘｱﾙID", 17, "ShowSerialId"},
                           {50, 60, "爆風範囲表示", 18, "ShowExplosionArea"}};

// The tag also encodes the colour: tag - 25 is its BlockAttribute, so 26 is 1 and 30 is 5.
// Renumbering the rows would change which colour a toggle shows.
struct Color {
    float x, y;
    const char* text;
    int tag;
    const char* parameter;  // of the battle
};
constexpr Color kColors[] = {{40, 850, "赤", 26, "red_block"},
                             {240, 850, "緑", 27, "green_block"},
                             {440, 850, "青", 28, "blue_block"},
                             {40, 800, "黄", 29, "yellow_block"},
                             {240, 800, "回復", 30, "heal_block"}};

// How often a colour falls. The value's label has this tag; the arrows beside it have the next two.
struct Weight {
    float y;
    const char* text;
    int tag;
    BlockAttribute color;
};
// Tags go up in threes to leave room for the two arrows. The rows aren't in the order of the
// attributes, blue (3) stands before green (2), so each row names its own.
constexpr Weight kWeights[] = {{700, "赤", 31, static_cast<BlockAttribute>(1)},
                               {650, "青", 34, static_cast<BlockAttribute>(3)},
                               {600, "緑", 37, static_cast<BlockAttribute>(2)},
                               {550, "黄", 40, static_cast<BlockAttribute>(4)},
                               {500, "ハート", 43, static_cast<BlockAttribute>(5)}};

// "%g" drops trailing zeros and keeps six significant digits, which hides the rounding errors that
// repeated steps of 0.01 leave in a float.
std::string weightText(BlockAttribute color) {
    return Quorvane::Number::toString(PuzzleNode::getInstance()->getBlockRatio(color), "%g");
}

// Dereferences without a check, so it may be called only while a battle and its model exist.
Battle::Model& battle() {
    return *BattleNode::getInstance()->GetModel();
}

// The type of the argument decides how the number is passed to SetValue, so the cast matters and
// not only the value. The name is wrapped in a string because == on two char pointers would
// compare addresses.
void add(Battle::Message& message, const char* name, short value) {
    if (std::string(name) == "count")
        message.SetValue(name, static_cast<int>(value));
    else
        message.SetValue(name, value);
}

}  // namespace

// Builds whichever page is current, then the two buttons common to both. It also serves turnTo(),
// which empties the layer first. Shrinking comes last, when everything has been placed.
void BlockArrangementDebugLayer::nodeSetting() {
    page == 1 ? nodeSettingPage1() : nodeSettingPage0();
    const float middle = getContentSize().width / 2;
    setLabelButton("もどる", {middle - 175, 20}, kBack)->setScale(kSmall);
    setLabelButton(page == 1 ? "前頁" : "次頁", {middle, 20}, page == 1 ? kPreviousPage : kNextPage)
        ->setScale(kSmall);
    shrinkToFit();
}

void BlockArrangementDebugLayer::nodeSettingPage0() {
    // Keeps the distance to the upper edge: on a layer 1136 high this is 176, and a heading at 900
    // moves to 1076.
    const float up = getContentSize().height - 960;
    for (const Heading& heading : kHeadings) setLabel(heading.text, kTextSize, {heading.x, heading.y + up});
    setLabelButton("自由配置", {350, 890 + up}, kPositioning);
    for (const Panel& panel : kPanels)
        setLabelButton(panel.text, {panel.x, panel.y + up}, panel.tag)->setScale(kSmall);
    for (const Protection& one : kProtections)
        setLabelButton(one.text, {one.x, 200 + up}, one.tag)->setScale(kSmall);
    for (const Info& info : kInfos) {
        // The toggle starts from the saved flag, so it shows the present state when the page is
        // built again.
        const bool on = DebugSetting::getInstance()->loadFlagData(info.flag);
        setToggleButton(info.text, {info.x, info.y + up}, on, info.tag)->setScale(kSmall);
    }
    setLine({0, 58 + up}, {getContentSize().width, 58 + up});
}

void BlockArrangementDebugLayer::nodeSettingPage1() {
    const float up = getContentSize().height - 960;
    setLabel("《 ブロック出現判定 》", kTextSize, {10, 900 + up});
    for (const Color& color : kColors) {
        const auto attribute = static_cast<BlockAttribute>(color.tag - 25);
        // Asks the battle rather than a debug setting, as the colours are a matter of the current
        // battle.
        const bool on = BattleNode::getInstance()->isBlockAvailable(attribute);
        setToggleButton(color.text, {color.x, color.y + up}, on, color.tag)->setScale(kSmall);
    }
    for (const Weight& weight : kWeights) {
        const float y = weight.y + up;
        setLabel(weight.text, kTextSize, {40, y});
        setLabelButton("◀︎", {200, y}, weight.tag + 1);
        // The value gets the row's own tag so that changeWeight() can find this label and rewrite
        // it without building the page again.
        setLabel(weightText(weight.color), kTextSize, {300, y})->setTag(weight.tag);
        setLabelButton("▶︎", {400, y}, weight.tag + 2);
    }
}

// Looks through the panels, then the protections, and leaves the rest to the switch. Each match
// posts one message and returns.
void BlockArrangementDebugLayer::didTapButtonCallBack(Ref*, int tag) {
    for (const Panel& panel : kPanels) {
        if (panel.tag != tag) continue;
        Battle::Message* message = PanelMessage::create();
        // The message is filled completely before it is posted.
        message->SetValue("block_type", panel.type);
        if (panel.name) add(*message, panel.name, panel.value);
        if (panel.secondName) add(*message, panel.secondName, panel.secondValue);
        return PanelMessage::post(message);
    }
    for (const Protection& one : kProtections) {
        if (one.tag != tag) continue;
        Battle::Message* message = PanelMessage::create();
        message->SetValue("frozen_setting", one.setting);
        message->SetValue("frozen_target_count", one.count);
        return PanelMessage::post(message);
    }
    switch (tag) {
        case kBack:
            return returnMainDebugLayer();
        case kPreviousPage:
            return turnTo(0);
        case kNextPage:
            return turnTo(1);
        case kPositioning:
            return openPositioning();
        default:
            // What remains can be an arrow of a weight. A tag that belongs to no arrow changes
            // nothing there.
            return changeWeight(tag);
    }
}

// Not inside the button's own call: it goes, too.
void BlockArrangementDebugLayer::turnTo(int newPage) {
    // The page number is set at once but the widgets are replaced when the action runs. Lines are
    // cleared separately from nodes, and both must go before the new page is built, or the two
    // pages would overlap.
    page = newPage;
    runAction(engine::CallFunc::create([this] {
        clearAllNodes();
        clearLines();
        nodeSetting();
    }));
}

void BlockArrangementDebugLayer::changeWeight(int tag) {
    for (const Weight& weight : kWeights) {
        // With the row tagged 34, tag 35 gives -1, tag 36 gives 1, and anything else 0, which
        // skips the row.
        const int direction = tag == weight.tag + 1 ? -1 : tag == weight.tag + 2 ? 1 : 0;
        if (direction == 0) continue;
        PuzzleNode* puzzle = PuzzleNode::getInstance();
        // One tap moves the weight by 0.01, so 0.25 becomes 0.26 or 0.24. The label is then filled
        // from the puzzle node's value, not from a sum made here.
        puzzle->setBlockRatio(weight.color,
                              puzzle->getBlockRatio(weight.color) + 0.01f * static_cast<float>(direction));
        getChildByTag<Label*>(weight.tag)->setString(weightText(weight.color));
    }
}

void BlockArrangementDebugLayer::openPositioning() {
    auto* editor = engine::make<BlockPositioningDebugLayer>();
    // Without an editor this page simply stays.
    if (!editor) return;
    giveWayTo(editor);
    // Lifts the editor off the board so that panels can be tapped below it. Its close() subtracts
    // the same amount, so the two must stay in step.
    editor->setPosition(editor->getPosition() + Vec2(0, BlockPositioningDebugLayer::kAboveBoard));
}

void BlockArrangementDebugLayer::didControlCallBack(Ref* sender, ControlEvent, int tag) {
    // The cast is unchecked: the controls of this layer must be toggle buttons.
    auto* button = static_cast<ToggleButton*>(sender);
    // No tag is in both tables, so one change acts on at most one row.
    for (const Info& info : kInfos) {
        if (info.tag == tag) DebugSetting::getInstance()->saveDebugData(info.flag, button->isOn());
    }
    for (const Color& color : kColors) {
        if (color.tag != tag) continue;
        // True when this colour is being switched off and no other has the value 1 in the model.
        // With only red at 1, switching red off turns its button on again and leaves the model as
        // it was. Should setOn() call back here, isOn() is true by then, so the test fails and it
        // can't go round in circles.
        const bool isLast =
            !button->isOn() && std::none_of(std::begin(kColors), std::end(kColors), [&](auto& other) {
                return other.tag != tag && battle().GetValue<int>(other.parameter) == 1;
            });
        if (isLast) return button->setOn(true);  // else only colourless panels would fall
        battle().SetValue(color.parameter, button->isOn() ? 1 : 0);
    }
}
