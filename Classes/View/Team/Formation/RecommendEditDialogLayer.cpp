/*
 * Lets the player set conditions for a recommended team and has that team worked out. `init`
 * builds the controls through the create methods, which store them in members, and then calls
 * `reset`, which brings them to their opening state and, for a stage, picks what helps there. Taps
 * on abilities go through `choose`, which keeps `priorityOrder`, from which `showNumbers` draws
 * the badges and `weightOf` takes the weights. On "ok", `recommend` turns the controls into
 * options with `getOptions`, computes the team from them, gives it to `decided` and closes. The
 * controls have to exist before `reset` or `getOptions` runs.
 */
#include "Classes/View/Team/Formation/RecommendEditDialogLayer.h"

#include "Classes/Keeper/Login/BackgroundCommunicator.h"
#include "Classes/View/Dialog/FailureDialog.h"
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/Button/CheckBox.h"
#include "Classes/View/Widget/Button/ToggleLabelButton.h"
#include "Classes/View/Widget/LoadingLayer.h"
#include "Classes/models/Enemy/EnemyModel.h"
#include "Classes/models/Enemy/EnemyStateModel.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/TraversalStageModel.h"
#include "Classes/models/Ranking/DefragEventModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/Thread/Compute.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/List/ScrollBar.h"
#include "libs/Quorvane/View/List/ScrollView.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UIInputComponent.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/widget/EditBox.h"

#include <algorithm>
#include <cstdlib>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Drelm::Framework::UI::Component::UIInputComponent;
using engine::EditBox;
using engine::Sprite;
using Quorvane::LabelFactory;
using Gimmick = GimmickModel::GimmickType;
using Options = TeamFormationKeeper::RecommendOptions;

namespace {

constexpr engine::Color3B kInk(65, 66, 88);

std::string text(const char* key) {
    return Quorvane::Localized::textOf("RecommendEditDialogLayer", key);
}

engine::Label* heading(const std::string& words) {
    engine::Label* label = LabelFactory::create(words, 25);
    label->setColor(kInk);
    return label;
}

Node* panelOf(float width, float height) {
    Node* panel = Node::create();
    panel->setContentSize(Size(width, height));
    return panel;
}

// The scroll view takes the finger when it moves on.
CheckBox* add(CheckBox* box, Node* panel, Vec2 place) {
    box->setSwallowsTouches(false);
    box->setPosition(place);
    panel->addChild(box);
    return box;
}

// Gives `otherwise` for text that isn't a number, so a limit that wasn't typed in keeps the
// default `getOptions` passes here.
int numberIn(const EditBox* box, int otherwise) {
    const std::string typed = box->getText();
    return Quorvane::String::isNumeric(typed) ? std::atoi(typed.c_str()) : otherwise;
}

// The colour to send against an enemy's: Blue for a Red one, Yellow for a Blue one. Any other
// colour gives Colorless, for which there is no box, so `chooseForStage` finds nothing and passes
// that boss over.
UnitColor colorAgainst(UnitColor enemy) {
    switch (enemy) {
        case UnitColor::Red:
            return UnitColor::Blue;
        case UnitColor::Green:
            return UnitColor::Red;
        case UnitColor::Blue:
            return UnitColor::Yellow;
        case UnitColor::Yellow:
            return UnitColor::Green;
        default:
            return UnitColor::Colorless;
    }
}

}  // namespace

// What a unit can do about a board.
struct RecommendEditDialogLayer::Ability {
    // Points to the field in the options this ability is weighed by, so `getOptions` can fill the
    // weights in a loop over the table.
    int Options::*weight;
    const char *icon, *key;
    Gimmick enemy, otherEnemy = Gimmick::Undefined;

    // Undefined has to be ruled out first: it is also the `otherEnemy` of the rows that have one
    // enemy, so an undefined gimmick would otherwise match them.
    bool helpsAgainst(Gimmick gimmick) const {
        return gimmick != Gimmick::Undefined && (gimmick == enemy || gimmick == otherEnemy);
    }
};
// The order matters: `createAbilityPanel` makes one toggle for each row in turn, and
// `chooseForStage` and `getOptions` pair row and toggle by index. A row added here gets its
// toggle, its weight and its match with the stage from that.
const RecommendEditDialogLayer::Ability RecommendEditDialogLayer::kAbilities[] = {
    {&Options::protectBreakWeight, "ico_PanelBreakFreeze.png", "BUTTON_PROTECT_BREAK", Gimmick::Freeze},
    {&Options::damagePanelBreakWeight, "ico_PanelBreakDamage.png", "BUTTON_DAMAGE_PANEL_BREAK",
     Gimmick::Damage},
    {&Options::jammerBreakWeight, "ico_PanelBreakJammer.png", "BUTTON_JAMMER_BREAK", Gimmick::Jammer},
    {&Options::poisonBreakWeight, "ico_PoisonBreak.png", "BUTTON_POISON_BREAK", Gimmick::Poison},
    {&Options::wormBreakWeight, "ico_WormBreak.png", "BUTTON_WORM_BREAK", Gimmick::Worm},
    {&Options::antiHackingWeight, "ico_HackInvalid.png", "BUTTON_ANTI_HACKING", Gimmick::Hacking,
     Gimmick::HackingPanel},
    {&Options::antiVirusWeight, "ico_VirusInvalid.png", "BUTTON_ANTI_VIRUS", Gimmick::Virus},
};

RecommendEditDialogLayer::RecommendEditDialogLayer() = default;
RecommendEditDialogLayer::~RecommendEditDialogLayer() = default;

RecommendEditDialogLayer* RecommendEditDialogLayer::showDialog(const Decided& decided,
                                                               BattleInformationModel* battle,
                                                               bool ownHelper) {
    auto* dialog = engine::make<RecommendEditDialogLayer>(decided, battle, ownHelper);
    // `init` fails if the base dialog or the layout can't be set up; the caller then gets null and
    // nothing is shown.
    if (!dialog) return nullptr;
    dialog->setDialogType(DialogType::ZeroButton, "", "", "");
    dialog->show();
    return dialog;
}

bool RecommendEditDialogLayer::init(const Decided& function, BattleInformationModel* battle, bool ownHelper) {
    const Size kSize(600, 850);
    if (!DialogLayer::init("", nullptr, nullptr, nullptr)) return false;
    decided = function;
    battleInformation = battle;
    ownHelperMode = ownHelper;
    setDialogSize(kSize);
    setHeaderVisible(true);
    setHeaderTitle(text("HEADER_TITLE"));
    setCloseButtonVisible(true);

    auto* board = CCBManager::getInstance()->readFile<UILayer>("View/Unit_RecommendDialog.ccbi");
    if (!board) return false;
    board->AddInputDelegate("ok", this);
    board->AddInputDelegate("reset", this);
    Node* place = board->GetUIComponent("scroll_anchor");
    const Size room = place->getContentSize();
    // Creates the controls and sets the members that point to them, so it has to come before
    // `reset` below.
    Node* content = createContents(room);
    auto* scroll = Quorvane::ScrollView::create(room, content);
    scroll->setDirection(engine::ScrollDirection::vertical);
    scroll->setGLContentOffset(Vec2());
    auto* bar = Quorvane::ScrollBar::create(scroll);
    bar->setVerticalScrollBarVisibility(Quorvane::ScrollBarVisibility::Auto);
    bar->setHorizontalScrollBarVisibility(Quorvane::ScrollBarVisibility::Never);
    bar->setMargin(Vec2(-5, 0));
    place->addChild(bar);
    board->setPosition(contents->getPosition() + Vec2(contents->getContentSize()) * 0.5f);
    layout->addChild(board);
    layout->setPosition(layout->getPosition() - Vec2(0, 20));
    // Opening and the reset button share this, so the player can come back to exactly the state he
    // started from.
    reset();
    return true;
}

// ---- What it is made of ----

Node* RecommendEditDialogLayer::createContents(const Size& size) {
    // The height isn't fixed: it is the sum of the rows and the gaps above the headings. The
    // panels make 875 (90 for colours, four times 75 for options, 90 for cost, 395 for abilities)
    // and the four gaps 120, so the content is 995 high plus the headings themselves.
    constexpr float kGap = 30;
    struct Row {
        Node* node;
        float gap;
    };
    // Filling this table also sets the members: `createColorPanel`, `createCostPanel` and
    // `createAbilityPanel` store their controls, and `createOptionPanel` writes to the box it is
    // given. The bonus boxes can be used only after it.
    const Row rows[] = {
        {heading(text("COLORS")), kGap},
        {createColorPanel(), 0},
        {heading(text("OPTION")), kGap},
        {createOptionPanel(bugMaxBox, "BUTTON_BUGMAX"), 0},
        {createOptionPanel(potentialBugMaxBox, "BUTTON_POTENTIAL_BUGMAX"), 0},
        {createOptionPanel(formationBonusBox, "BUTTON_FORMATION_BONUS"), 0},
        {createOptionPanel(defragBonusBox, "BUTTON_DEFRAG_BONUS"), 0},
        {heading(Quorvane::Localized::textOf("SortDialogLayer", "COST")), kGap},
        {createCostPanel(), 0},
        {heading(text("ABILITY")), kGap},
        {createAbilityPanel(), 0},
    };
    float y = 0;
    for (const Row& row : rows) y += row.gap + row.node->getContentSize().height;
    Node* all = panelOf(size.width, y);
    for (const Row& row : rows) {
        const float height = row.node->getContentSize().height;
        // `y` is the upper edge of what is still free, and rows are placed by their centre, so
        // half the height goes off before and half after. A panel 90 high with its edge at 500 and
        // no gap sits at 455, and the next row starts from 410.
        y -= row.gap + height / 2;
        row.node->setAnchorPoint(Vec2(0.5f, 0.5f));
        row.node->setPosition(size.width / 2, y);
        all->addChild(row.node);
        y -= height / 2;
    }

    StageModel* stage = battleInformation ? battleInformation->getStage() : nullptr;
    AreaModel* area = battleInformation ? battleInformation->getArea() : nullptr;
    // Needs a stage with bonus units, so without a battle it can't be switched on.
    formationBonusBox->setEnabled(stage && !stage->getFormationBonusUnits().empty());
    // Needs a running event. Without an area that is enough; with one, the area has to take part
    // too.
    defragBonusBox->setEnabled(DefragEventModel::getAvailableDefragEvent() &&
                               (!area || area->isDefragEventTarget()));
    return all;
}

Node* RecommendEditDialogLayer::createColorPanel() {
    const Size kBox(97, 60);
    constexpr float kHeight = 30, kSignScale = 0.65f;
    constexpr std::pair<UnitColor, const char*> kColors[] = {{UnitColor::Red, "red"},
                                                             {UnitColor::Blue, "blue"},
                                                             {UnitColor::Green, "green"},
                                                             {UnitColor::Yellow, "yellow"}};
    Node* panel = panelOf(500, 90);
    allColorsBox = add(CheckBox::create(text("BUTTON_ALL"), kBox, 22), panel, Vec2(50, kHeight));
    // A tap can't switch it off. It goes off when a colour is chosen instead, so there is no state
    // in which the player has taken away every colour by hand.
    allColorsBox->setCallback([](CheckBox* box) { box->setOn(true); });
    // Without a colour all of them count.
    auto tapped = [this](CheckBox*) {
        // Worked out anew from the boxes after each tap: with Red on, "all" goes off; when Red
        // goes off again as the last one, "all" comes back. The map is read at the time of the
        // tap, so the callback can be made before the loop below has filled it.
        allColorsBox->setOn(std::none_of(colorBoxes.begin(), colorBoxes.end(),
                                         [](const auto& entry) { return entry.second->isOn(); }));
    };
    float x = 150;
    for (const auto& [color, name] : kColors) {
        Sprite* picture = Sprite::create(std::string("00_common/ico_quest_round_") + name + ".png");
        if (picture) picture->setScale(kSignScale);
        colorBoxes[color] = add(CheckBox::create(picture, kBox), panel, Vec2(x, kHeight));
        colorBoxes[color]->setCallback(tapped);
        x += 100;
    }
    return panel;
}

Node* RecommendEditDialogLayer::createOptionPanel(CheckBox*& box, const char* key) {
    Node* panel = panelOf(350, 75);
    // `box` refers to the caller's member, which is set here; `reset` and `getOptions` reach the
    // box through it.
    box = add(CheckBox::create(text(key), Size(350, 60), 22), panel, Vec2(175, 37.5f));
    return panel;
}

Node* RecommendEditDialogLayer::createCostPanel() {
    Node* panel = panelOf(355, 90);
    minCostBox = addCostBox(panel, 70, "MIN_COST_PLACE_HOLDER");
    maxCostBox = addCostBox(panel, 285, "MAX_COST_PLACE_HOLDER");
    Node* between = heading(text("RANGE"));
    // Halfway between the two fields at 70 and 285, which is also the middle of the panel, 355
    // wide.
    between->setPosition(177.5f, 45);
    panel->addChild(between);
    return panel;
}

EditBox* RecommendEditDialogLayer::addCostBox(Node* panel, float x, const char* placeholder) {
    constexpr const char* kFont = "00_common/FZY3B--B51-0.ttf";
    constexpr float kFontSize = 22;
    auto* box = EditBox::create(Size(140, 60), engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    box->setFont(kFont, kFontSize);
    box->setFontColor(kInk);
    box->setPlaceholderFont(kFont, kFontSize);
    box->setPlaceholderFontColor(kInk);
    box->setPlaceHolder(text(placeholder));
    box->setReturnType(engine::EditBoxReturnType::done);
    box->setInputMode(engine::EditBoxInputMode::numeric);
    // Two characters, so the highest limit that can be typed is 99.
    box->setMaxLength(2);
    box->setPosition(x, 45);
    panel->addChild(box);
    return box;
}

Node* RecommendEditDialogLayer::createAbilityPanel() {
    // The icons below are looked up by frame name, which works once the sheet is in the cache.
    engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile("asset/images/ui/SkillIcon.plist");
    Node* panel = panelOf(501.2f, 395);
    for (const Ability& ability : kAbilities) {
        auto* toggle = ToggleLabelButton::create(Sprite::createWithSpriteFrameName(ability.icon),
                                                 text(ability.key), Size(240, 80));
        // Taken before the toggle is added, so it is its index. Two go in a row, and the
        // whole-number division gives the row: index 0 is at (120, 325), 1 at (381.2, 325), 2 at
        // (120, 230), and the seventh, index 6, at (120, 40).
        const std::size_t count = toggles.size();
        toggle->setPosition(count % 2 ? 381.2f : 120, 325 - 95 * static_cast<float>(count / 2));
        toggle->setCallback([this](ToggleLabelButton* tapped) {
            // The order has to be brought up to date before the badges are drawn from it. They are
            // all redrawn, as taking one out moves up those chosen after it.
            choose(tapped);
            showNumbers();
        });
        panel->addChild(toggle);
        toggles.push_back(toggle);
    }
    return panel;
}

// ---- What is chosen ----

void RecommendEditDialogLayer::reset() {
    for (CheckBox* box : {allColorsBox, bugMaxBox, potentialBugMaxBox, formationBonusBox, defragBonusBox})
        box->setOn(false);
    for (const auto& [color, box] : colorBoxes) box->setOn(false);
    for (ToggleLabelButton* toggle : toggles) toggle->setOn(false);
    // The order is kept apart from the toggles' own state, so switching them off above doesn't
    // empty it.
    priorityOrder.clear();
    minCostBox->setText("");
    maxCostBox->setText("");
    StageModel* stage = battleInformation ? battleInformation->getStage() : nullptr;
    // Comes after the clearing, since it adds to boxes, toggles and order and takes nothing away.
    if (stage) chooseForStage(stage);
    // Without a stage, or with one that has no bosses, every colour counts; otherwise the colours
    // picked for the bosses stand.
    allColorsBox->setOn(!stage || stage->getBossIds().empty());
    showNumbers();
}

// The colours that hurt its bosses, and what helps against its board, the worst first.
void RecommendEditDialogLayer::chooseForStage(StageModel* stage) {
    for (const int id : stage->getBossIds()) {
        EnemyModel* boss = EnemyModel::create(id);
        // A boss who can't be made or has no souls gives no hint. Of several souls the first
        // decides the colour.
        if (!boss || boss->getSoulList().empty()) continue;
        const auto box = colorBoxes.find(colorAgainst(boss->getSoulList().front()->getColor()));
        if (box == colorBoxes.end()) continue;
        // Two bosses may lead to the same box: the mark isn't doubled, and switching the box on
        // again changes nothing.
        addEffective(box->second);
        box->second->setOn(true);
    }
    Vector<GimmickModel*> gimmicks = stage->getGimmicks();
    // Works on the local copy, so the stage's list keeps its order. Important ones move to the
    // front and both groups keep their order within: low A, high B, low C, high D becomes B, D, A,
    // C. As `choose` appends, this order sets the weights.
    std::stable_partition(gimmicks.begin(), gimmicks.end(), [](const GimmickModel* gimmick) {
        return gimmick->getGimmickImportance() == GimmickModel::GimmickImportance::High;
    });
    for (const GimmickModel* gimmick : gimmicks) {
        for (std::size_t i = 0; i < toggles.size(); ++i) {
            // Two gimmicks may call for the same ability, as Hacking and HackingPanel do. Choosing
            // it again would move it to the end of the order and cost it weight, so one that is on
            // is passed over.
            if (!kAbilities[i].helpsAgainst(gimmick->getGimmickType()) || toggles[i]->isOn()) continue;
            addEffective(toggles[i]);
            // Has to come before `choose`, which reads whether the toggle is on.
            toggles[i]->setOn(true);
            choose(toggles[i]);
        }
    }
}

void RecommendEditDialogLayer::addEffective(Node* control) {
    constexpr const char* kMark = "tit_Effectiveness.png";
    // The mark is found again by its name, so a control has at most one. `reset` leaves marks in
    // place and comes through here again for the same stage.
    if (control->getChildByName(kMark)) return;
    Sprite* mark =
        Sprite::create(Quorvane::DownloadedFiles::findOrPackaged("Dialog_QuestInfo/tit_Effectiveness.png"));
    // Without the picture just the mark is missing; the caller still chooses the control.
    if (!mark) return;
    mark->setName(kMark);
    mark->setAnchorPoint(Vec2(0.5f, 0.2f));
    mark->setPosition(control->getContentSize().width / 2, control->getContentSize().height);
    control->addChild(mark, 40);
}

void RecommendEditDialogLayer::choose(ToggleLabelButton* toggle) {
    // Taken out first in either case, so a toggle can't stand in the order twice. From A, B, C,
    // switching B off leaves A, C; switching it on again gives A, C, B.
    priorityOrder.erase(std::remove(priorityOrder.begin(), priorityOrder.end(), toggle), priorityOrder.end());
    if (toggle->isOn()) priorityOrder.push_back(toggle);
}

// Each bears its place in the order.
void RecommendEditDialogLayer::showNumbers() {
    constexpr const char* kNumber = "number";
    for (ToggleLabelButton* toggle : toggles) {
        // The cast holds because the name is given to badges alone, here below.
        auto* badge = static_cast<Badge*>(toggle->getChildByName(kNumber));
        if (!badge) {
            badge = Badge::create();
            badge->setName(kNumber);
            badge->setPosition(toggle->getContentSize().width * 0.05f,
                               toggle->getContentSize().height * 0.95f);
            toggle->addChild(badge, 50);
        }
        const auto place = std::find(priorityOrder.begin(), priorityOrder.end(), toggle);
        badge->setVisible(place != priorityOrder.end());
        // For a toggle that isn't chosen, `place` is the end and the count is one too many, but
        // the badge was hidden just before.
        badge->showCount(static_cast<int>(place - priorityOrder.begin()) + 1);
    }
}

// The first counts more than all others together. No more than five count.
int RecommendEditDialogLayer::weightOf(ToggleLabelButton* toggle) const {
    // The places give 10000, 1000, 100, 10 and 1, so the first outweighs the 1111 of the other
    // four. For the sixth, 1 / 10 is 0 in whole numbers, the same as for a toggle that isn't
    // chosen.
    int weight = 10000;
    for (const ToggleLabelButton* chosen : priorityOrder) {
        if (chosen == toggle) return weight;
        weight /= 10;
    }
    return 0;
}

Options RecommendEditDialogLayer::getOptions() const {
    Options options;
    // `at` throws for a colour without a box, so the colours asked for below must be among those
    // `createColorPanel` makes.
    auto isWanted = [this](UnitColor color) { return allColorsBox->isOn() || colorBoxes.at(color)->isOn(); };
    options.useRed = isWanted(UnitColor::Red);
    options.useBlue = isWanted(UnitColor::Blue);
    options.useGreen = isWanted(UnitColor::Green);
    options.useYellow = isWanted(UnitColor::Yellow);
    options.preferBugMax = bugMaxBox->isOn();
    options.preferPotentialBugMax = potentialBugMaxBox->isOn();
    options.useFormationBonus = formationBonusBox->isOn();
    options.useDefragBonus = defragBonusBox->isOn();
    // Writes through the table's member pointer: the first toggle sets `protectBreakWeight`, the
    // second `damagePanelBreakWeight`. A weight of 0 is written too, for those that aren't chosen.
    for (std::size_t i = 0; i < toggles.size(); ++i) options.*kAbilities[i].weight = weightOf(toggles[i]);
    options.minCost = numberIn(minCostBox, options.minCost);
    options.maxCost = numberIn(maxCostBox, options.maxCost);
    options.fourMembers = ownHelperMode;
    if (!battleInformation) return options;

    if (const FriendModel* helper = battleInformation->getHelper(); helper && ownHelperMode) {
        const UnitColor color = helper->getSelectedColorForHelper();
        // A Red helper sets `fourthRed` alone, a Colorless one sets all four.
        auto fits = [color](UnitColor wanted) { return color == wanted || color == UnitColor::Colorless; };
        options.fourthRed = fits(UnitColor::Red);
        options.fourthBlue = fits(UnitColor::Blue);
        options.fourthGreen = fits(UnitColor::Green);
        options.fourthYellow = fits(UnitColor::Yellow);
    } else if (helper && helper->getHelper() && helper->getPlayer()->getId() == My::player()->getId()) {
        // Reached when the mode is off and the helper is the player's own unit: his number is
        // passed on as the one to leave out of the team.
        options.excludedUnitSeq = helper->getHelper()->getSeq();
    }
    if (const StageModel* stage = battleInformation->getStage()) {
        options.areaId = stage->getAreaId();
        options.stageId = stage->getStageId();
        // Other kinds of stage have no schedule, and the option keeps its default.
        if (auto* cell = dynamic_cast<const TraversalStageModel*>(stage))
            options.scheduleId = cell->getScheduleId();
    }
    return options;
}

// ---- The answer ----

void RecommendEditDialogLayer::OnTouchEnded(Touch* touch, Node* node) {
    const std::string name = UIInputComponent::nameOf(node);
    if (name == "ok")
        recommend();
    else if (name == "reset")
        reset();
    else
        DialogLayer::OnTouchEnded(touch, node);
}

void RecommendEditDialogLayer::recommend() {
    // The options are read from the controls now and copied, so the computation doesn't touch the
    // dialog.
    auto work = [options = getOptions()] {
        return RefPtr<TeamModel>(TeamFormationKeeper::getRecommended(options));
    };
    // Holds the dialog until the result is there, even if it is closed in the meantime, and the
    // loading layer with it. `mutable` lets the callback give that layer up itself.
    auto then = [self = RefPtr<RecommendEditDialogLayer>(this),
                 loading = LoadingLayer::hold(this)](const RefPtr<TeamModel>& team) mutable {
        if (self->decided) self->decided(team);
        loading = nullptr;
        BackgroundCommunicator::getInstance()->completeClientEvent("use_recommend_edit", nullptr,
                                                                   [](int code) { showFailure(code); });
        // Closes without waiting for the event's answer; the failure callback captures nothing of
        // the dialog, so it can run later.
        self->close();
    };
    Quorvane::computeThen("RecommendEditDialogLayer::getRecommended", work, then);
}
