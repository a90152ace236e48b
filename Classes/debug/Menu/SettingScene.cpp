/*
 * Shows a scrolling list of editable values and starts the backed-up battle again, with or without
 * saving them. init builds the button, the scroll view, the rows and then the layout, in that
 * order, because rows go into the container and the layout needs their sizes. Each row reads its
 * value when it is made and writes it only in save(). OK and the back key both end in
 * restartBattle, which builds the new battle scene, saves the fields if asked and switches scenes
 * after a short pause.
 */
#include "Classes/debug/Menu/SettingScene.h"

#include "Classes/Battle/Common/Model/BattleModel.h"
#include "Classes/Battle/Common/Node/PuzzleNode.h"
#include "Classes/Battle/Common/Settings.h"
#include "Classes/Battle/Mediator/BattleScenes.h"
#include "Classes/Battle/Puzzle/Fever/PuzzleParamSetting.h"
#include "Classes/debug/DebugSetting.h"
#include "Classes/debug/DebugTools.h"
#include "Classes/models/Battle/RandomGenerator.h"
#include "libs/Quorvane/Text/Number.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/event/EventDispatcher.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"
#include "platform/engine/widget/Menu.h"
#include "platform/engine/widget/ScrollView.h"

#include <algorithm>
#include <cstdlib>
#include <type_traits>

using engine::Label;
using Quorvane::Number;

namespace {

constexpr float kTextSize = 40, kGap = 30;

// The anchor is the lower left corner, which the sums of widths and heights in this screen rely
// on.
Label* lineOf(const std::string& text) {
    auto* label = Label::createWithSystemFont(text, "arial", kTextSize);
    label->setAnchorPoint(Vec2());
    return label;
}

// Can be null, so callers test it. It is looked up at each call and not kept, since the puzzle can
// change while this screen is open.
Battle::PuzzleNode* puzzle() {
    return Battle::PuzzleNode::getInstance();
}

}  // namespace

// ---- A field ----

bool SettingScene::LabelTextField::init(const std::string& label, const std::string& text) {
    labelNode = lineOf(label);
    editBox = engine::EditBox::create(Size(100, 40), engine::NineSlice::create("Battle/textField.png"));
    // A false here makes createLoadSetting return null, and addItem then leaves the row out.
    if (!editBox) return false;
    editBox->setFont("", 24);
    editBox->setFontColor(engine::Color3B::white);
    editBox->setMaxLength(30);
    editBox->setReturnType(engine::EditBoxReturnType::done);
    editBox->setText(text);
    editBox->setAnchorPoint(Vec2());
    const Size caption = labelNode->getContentSize(), field = editBox->getContentSize();
    editBox->setPosition(caption.width + kGap, 0);
    // setContenar stacks the rows by this size, so it has to cover caption and field. A caption
    // 200 wide puts the field at 230, and a field 100 wide makes the row 330.
    setContentSize({caption.width + kGap + field.width, std::max(caption.height, field.height)});
    addChild(labelNode);
    addChild(editBox);
    return true;
}

// T decides both how the value is written and how save() reads it back, so the type of the default
// matters: 8 makes an Int field, and -45.0f a Float field that shows -45.000000. A bare 1.0 would
// be a double, which is neither and would be marked as String.
template <class T>
SettingScene::LabelTextField* SettingScene::LabelTextField::createLoadSetting(const std::string& label,
                                                                              const std::string& key,
                                                                              T usual) {
    const T value = Settings::GetInstance()->Get(key.c_str(), usual);
    std::string text;
    // The branch must be chosen at compile time, because a number and a string can't both go
    // through the same code.
    if constexpr (std::is_same_v<T, std::string>)
        text = value;
    else
        text = Number::format(value, std::is_same_v<T, int> ? "%d" : "%f");
    auto* field = engine::make<LabelTextField>(label, text);
    if (!field) return nullptr;
    field->key = key;
    field->kind = std::is_same_v<T, int> ? Int : std::is_same_v<T, float> ? Float : String;
    return field;
}

void SettingScene::LabelTextField::save() {
    const std::string text = editBox->getText();
    Settings* settings = Settings::GetInstance();
    if (key.empty()) return;
    // atoi and atof don't report bad input: "12abc" is saved as 12, and an empty or unreadable
    // text as 0.
    if (kind == Int) settings->Set(key.c_str(), std::atoi(text.c_str()));
    if (kind == Float) settings->Set(key.c_str(), static_cast<float>(std::atof(text.c_str())));
    if (kind == String) settings->Set(key.c_str(), text);
}

// getter is called at once and must not be empty; an empty setter makes save() do nothing. The
// field's key stays empty, so the inherited save() would write nothing, and the override has to do
// the work.
SettingScene::LabelTextFieldExternal* SettingScene::LabelTextFieldExternal::createLoadSetting(
    const std::string& label, const Getter& getter, const Setter& setter) {
    auto* field = engine::make<LabelTextFieldExternal>(label, getter());
    if (!field) return nullptr;
    field->getter = getter;
    field->setter = setter;
    return field;
}

void SettingScene::LabelTextFieldExternal::save() {
    if (setter) setter(editBox->getText());
}

// ---- The screen ----

engine::Scene* SettingScene::scene() {
    auto* scene = engine::Scene::create();
    if (auto* layer = engine::make<SettingScene>()) scene->addChild(layer);
    return scene;
}

SettingScene::~SettingScene() {
    // The listener's callback holds this layer's plain pointer, so it must not outlive the layer.
    getEventDispatcher()->removeListener(keyListener);
}

bool SettingScene::init() {
    if (!Layer::init()) return false;
    InitOKBtn();
    initScroll();
    settingLabels();
    setContenar();
    keyListener = engine::KeyListener::create();
    keyListener->onKeyReleased = [this](engine::KeyCode code, Event*) {
        if (code == engine::KeyCode::back) restartBattle(false);
    };
    getEventDispatcher()->addListener(keyListener, -1);
    return true;
}

void SettingScene::InitOKBtn() {
    auto* label = Label::createWithSystemFont("OK", "arial", kTextSize);
    okButton = engine::MenuItemLabel::create(label, [this](Ref* sender) { OnOKBtnTapped(sender); });
    okButton->setPosition(320, 60);
    auto* menu = engine::Menu::create({okButton});
    // With the menu at the origin, the button's position counts from the layer's own corner. The
    // high order keeps it above the list.
    menu->setPosition(Vec2());
    addChild(menu, 10000);
}

void SettingScene::initScroll() {
    // The same 600 and 900 stand in setContenar and must change together with these.
    scrollView = engine::ScrollView::create(Size(600, 900));
    scrollView->setPosition(20, 120);
    scrollView->setBounceable(false);
    scrollView->setDirection(engine::ScrollDirection::vertical);
    addChild(scrollView);
    container = engine::Layer::create();
    scrollView->setContainer(container);
}

void SettingScene::addItem(Node* item) {
    if (!item) return;
    // The order of the calls is the order on screen, from the top. The pointers here are plain;
    // the container is the parent of the rows.
    items.push_back(item);
    container->addChild(item);
}

void SettingScene::addTitle(const std::string& title) {
    const std::string line(42, '-');
    auto* block = Node::create();
    float height = 0, width = 0;
    // Stacked from the bottom up. With labels 46 high they lie at 0, 46 and 92, and the block is
    // 138 high. Its width is that of the dashes, taken while height is still 0.
    for (const std::string& text : {line, title, line}) {
        Label* label = lineOf(text);
        label->setPosition(0, height);
        if (height == 0) width = label->getContentSize().width;
        height += label->getContentSize().height;
        block->addChild(label);
    }
    block->setContentSize({width, height});
    addItem(block);
}

template <class T>
void SettingScene::addSettingLabelBox(const std::string& label, const std::string& key, T usual) {
    addItem(LabelTextField::createLoadSetting<T>(label, key, usual));
}

void SettingScene::addSettingLabelBox(const std::string& label, const LabelTextFieldExternal::Getter& getter,
                                      const LabelTextFieldExternal::Setter& setter) {
    addItem(LabelTextFieldExternal::createLoadSetting(label, getter, setter));
}

void SettingScene::settingLabels() {
    addTitle("物理エンジン");
    addSettingLabelBox("重力", "gravity", -45.0f);
    addSettingLabelBox("パネル摩擦係数", "block_friction", 0.2f);
    addSettingLabelBox("パネル反発係数", "block_restitution", 0.42f);
    addSettingLabelBox("パネル密度", "block_density", 0.2f);
    addSettingLabelBox("座標精度", "pos_accuracy", 8);
    addSettingLabelBox("判定精度", "hit_accuracy", 8);
    addTitle("タップ時設定");
    addSettingLabelBox("パネルスケール", "block_scale", 1.0f);
    addSettingLabelBox("パネルタップ半径", "block_tap_range", 1.3f);
    addTitle("通常パネル判定設定");
    addSettingLabelBox("通常パネル連鎖判定半径", "chain_range", 115);
    addSettingLabelBox("通常パネル連鎖直線距離", "chain_line_length", 170);
    addSettingLabelBox("直線幅", "chain_line_width", 5.0f);
    addTitle("クラッシュ&ボム周り設定");
    addSettingLabelBox(
        "クラッシュパネル生成条件",
        [] {
            return Number::toString(puzzle() ? puzzle()->GetModel()->GetValue<int>("crash_panel_materials")
                                             : 6);
        },
        [](const std::string& text) {
            if (puzzle()) puzzle()->GetModel()->SetValue("crash_panel_materials", std::atoi(text.c_str()));
        });
    addSettingLabelBox("ボムパネル生成条件", "block_bomb_count", 12);
    addSettingLabelBox("ボム爆破半径", "bomb_range", 90);
    addSettingLabelBox("パネル最大数", "block_max", 46);
    addSettingLabelBox("ボム回復調整係数", "heal_bom_factor", 0.83f);
    addTitle("フィーバー設定");
    addSettingLabelBox("フィーバー時判定半径", "fever_range", 85);
    addSettingLabelBox("シングルフィーバー時間", "fever_solo_keep_time", PuzzleParamSetting::SOLO_FEVER_TIME);
    addSettingLabelBox("マルチフィーバー時間", "fever_keep_time", PuzzleParamSetting::MULTI_FEVER_TIME);
    addSettingLabelBox("フィーバーブロック生成間隔", "fever_density_rate",
                       PuzzleParamSetting::FEVER_PANEL_MAKE_TIME);
    addTitle("演出面設定");
    addSettingLabelBox("ソニックブーム速度", "sonic_speed", 0.09f);
    addTitle("ロジック面設定");
    addSettingLabelBox("タップ数", "tap_count", 3);
}

void SettingScene::setContenar() {
    constexpr float kSpace = 10, kWidth = 600, kViewHeight = 900;
    float height = 0;
    // y grows upwards, so the last row is placed first. If the last row is 40 high and the one
    // above it 138, they lie at 10 and 60, and the list is 198 high.
    std::for_each(items.rbegin(), items.rend(), [&](Node* item) {
        height += kSpace;
        item->setPosition(0, height);
        height += item->getContentSize().height;
    });
    container->setContentSize({kWidth, height});
    // Puts the list's upper edge at the view's upper edge: a list 1900 high starts at -1000.
    scrollView->setContentOffset({0, kViewHeight - height});
}

// ---- Back into the battle ----

void SettingScene::OnOKBtnTapped(Ref* sender) {
    restartBattle(true);
}

void SettingScene::restartBattle(bool withChanges) {
    // The disabled button doubles as a lock for both ways in, so a second tap or the back key
    // during the pause doesn't build another scene.
    if (!okButton->isEnabled()) return;
    Battle::BattleModel* battle = DebugSetting::getInstance()->createModelFromBackUp();
    if (!battle) return;  // the menu doesn't lead here without one
    okButton->setEnabled(false);
    okButton->setString("ロード中・・・");
    // Seeded before sceneFor, so that random numbers drawn while the scene is built already follow
    // the battle's seed. Base 0 reads decimal and, after 0x, hexadecimal text; an empty text gives
    // 0.
    RandomGenerator::initializeAll(
        std::strtoull(battle->GetValue<std::string>("random_seed").c_str(), nullptr, 0));
    battle->setRestart(true);
    const RefPtr<engine::Scene> scene = sceneFor(battle, nullptr, nullptr);
    if (withChanges) {
        // Saving comes after sceneFor, so the puzzle's setter reaches whichever puzzle exists once
        // the scene is built. Titles are plain nodes, and the cast skips them.
        for (Node* item : items) {
            if (auto* field = dynamic_cast<LabelTextField*>(item)) field->save();
        }
    }
    constexpr float kPause = 0.1f;
    // The copied RefPtr keeps the scene alive through the pause, which also gives the changed
    // caption time to be drawn. If showBattle fails, the button is freed for another try.
    const auto enter = [this, scene] {
        if (showBattle(scene)) return;
        okButton->setEnabled(true);
        okButton->setString("OK");
    };
    runAction(engine::Sequence::create(engine::DelayTime::create(kPause), engine::CallFunc::create(enter)));
}
