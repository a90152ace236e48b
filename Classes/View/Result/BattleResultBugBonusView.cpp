#include "Classes/View/Result/BattleResultBugBonusView.h"

#include "Classes/View/Guide/TutorialGrayoutLayer.h"
#include "Classes/View/Main/Bars.h"
#include "Classes/View/Result/BattleResultSummaryView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/View/Widget/Thumbnail/RewardPicture.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Coop/BattleGifts.h"
#include "Classes/models/Coop/CoopPlayerModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Text/Formatter.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/View/QuorSprite.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/PlayTimeline.h"
#include "platform/engine/base/WhileAlive.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <cstdlib>
#include <cstring>
#include <utility>

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::playTimelineThen;
using Drelm::Framework::UI::UILayer;
using engine::whileAlive;
using Quorvane::Number;
using Information = BattleInformationModel;

namespace {

constexpr float kSecondsBetweenOwnTaps = 0.5f;
constexpr int kManyBugs = 50;  // with more there is a second egg
constexpr std::size_t kFewEggs = 8;
constexpr const char* kPanels[] = {"cutin1", "cutin2", "cutin3", "cutin4"};

// What the clear itself has earned, from left to right. The name is the row's and that of its title.
constexpr struct Row {
    const char* name;
    const char* event;  // shows the prize
    bool (BattleResultKeeper::*has)() const;
    Information::Gifts Information::*gifts;
} kRows[] = {
    {"nod_StageClear", "str_StgClearGet", &BattleResultKeeper::getHasClearBonus, &Information::clearBonuses},
    {"nod_NoCon", "str_NoConGet", &BattleResultKeeper::getHasNoContinueBonus,
     &Information::noContinueBonuses},
    {"nod_limited", "str_LimitedGet", &BattleResultKeeper::getHasLimitedBonus,
     &Information::questCommonBonuses},
    {"nod_2Player", "str_2pGet", &BattleResultKeeper::getHasDuoBonus, &Information::twoMemberBonuses},
    {"nod_3Player", "str_3pGet", &BattleResultKeeper::getHasTrioBonus, &Information::threeMemberBonuses},
    {"nod_4Player", "str_4pGet", &BattleResultKeeper::getHasQuartetteBonus, &Information::fullMemberBonuses},
};
// Where they stand when so many are shown, in parts of the window's width.
constexpr float kPlaces[][std::size(kRows)] = {{0.5f},
                                               {0.3f, 0.7f},
                                               {0.25f, 0.5f, 0.75f},
                                               {0.2f, 0.4f, 0.6f, 0.8f},
                                               {0.12f, 0.31f, 0.5f, 0.69f, 0.88f},
                                               {0.1f, 0.26f, 0.42f, 0.58f, 0.74f, 0.9f}};

std::string textOf(const char* key) {
    return Quorvane::Localized::textOf("BattleResultSummaryView", key);
}

// Who and what comes in an egg is told by the summary.
std::string giftIconFile(const GiftItemModel& gift) {
    if (gift.getUnit()) return ImageStore::getEggImage(gift.getUnit()->getEggColor());
    if (gift.getItem()) return ImageStore::getEggImage(gift.getItem()->getEggColor());
    if (gift.getWeapon()) return ImageStore::getEggImage(gift.getWeapon()->getEggColor());
    return getRewardPicture(gift);
}

void showIcon(UILayer* layout, const char* name, const GiftItemModel& gift) {
    const std::string file = giftIconFile(gift);
    layout->setShown(name, !file.empty());
    if (!file.empty()) layout->setPicture(name, file);
}

// In the colour that the layout gives it, with a white rim.
void writeResult(UILayer* layout, const char* name, const std::string& text) {
    auto* label = layout->GetUIComponent<engine::Label>(name);
    const engine::Color3B color = label->getColor();
    label->setColor(engine::Color3B::white);
    label->setTextColor(engine::Color4B(color));
    label->enableOutline(engine::Color4B::white, 3);
    label->setString(text);
}

GiftItemModel* giftOf(const Information::GiftByPlayer& gifts, const CoopPlayerModel* player) {
    const auto found = gifts.find(player->getPlayerId());
    return found == gifts.end() ? nullptr : found->second.get();
}

}  // namespace

BattleResultBugBonusView* BattleResultBugBonusView::create(BattleResultKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return engine::make<TutorialBattleResultBugBonusView>(keeper);
    return engine::make<BattleResultBugBonusView>(keeper);
}

bool BattleResultBugBonusView::init(BattleResultKeeper* result) {
    if (!Layer::init()) return false;
    keeper = result;
    for (const Row& row : kRows) hasRows = hasRows || (keeper->*row.has)();
    layer = CCBManager::getInstance()->readFile<UILayer>(hasRows ? "View/BattleBonus.ccbi"
                                                                 : "View/BattleBugBonus.ccbi");
    if (!layer) return false;
    layer->AddDelegate(this);
    addChild(layer);
    constexpr Size kDrawnFor{720, 1136};
    const Size window = engine::Director::getInstance()->getWinSize();
    Node* background = layer->GetUIComponent("background");
    if (window.width > kDrawnFor.width) background->setScale(window.width / kDrawnFor.width);
    if (window.height > kDrawnFor.height) background->setScale(window.height / kDrawnFor.height);

    Information* battle = keeper->getBattleInformationModel();
    layer->setText("stageNameLbl",
                   battle->getStage()->getDifficultyName() + battle->getStage()->getNameWithoutDifficulty());
    if (hasRows) showRows();
    for (const char* panel : kPanels) layer->GetChildLayer(panel)->setVisible(false);
    if (keeper->getHasBugBonus() || keeper->getHasPotentialBugBonus() || keeper->getHasFormationBonus()) {
        std::size_t place = 0;
        for (CoopPlayerModel* player : battle->coopPlayers) {
            if (player->getLeader()) showPlayer(layer->GetChildLayer(kPanels[place++]), player);
            const bool isAlone = battle->getPlayMode() == Information::PlayMode::Solo;
            if (isAlone || place == std::size(kPanels)) break;
        }
    }
    countdown.init(layer);
    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    return true;
}

// ---- What the clear has earned ----

void BattleResultBugBonusView::showRows() {
    std::vector<UILayer*> shown;
    for (const Row& row : kRows) {
        UILayer* place = layer->GetChildLayer(row.name);
        place->setVisible((keeper->*row.has)());
        if (!place->isVisible()) continue;
        for (const Row& other : kRows) place->setShown(other.name, other.name == row.name);
        showRow(place, keeper->getBattleInformationModel()->*row.gifts);
        shown.push_back(place);
    }
    const float width = engine::Director::getInstance()->getWinSize().width;
    for (std::size_t i = 0; i < shown.size(); ++i)
        shown[i]->setPositionX(width * kPlaces[shown.size() - 1][i]);
    layer->setShown("limited_BagMaxBonus", keeper->hasFreeBugmaxBonus());
}

// The first reward; of weapons the rarest, and how many there are.
void BattleResultBugBonusView::showRow(UILayer* row, const Information::Gifts& gifts) {
    if (gifts.empty()) return row->setShown("img_GetItem", false);
    GiftItemModel* shown = gifts.front();
    int weapons = 0;
    if (shown->getWeapon()) {
        for (GiftItemModel* gift : gifts) {
            if (!gift->getWeapon()) continue;
            ++weapons;
            if (gift->getWeapon()->getRarity() > shown->getWeapon()->getRarity()) shown = gift;
        }
    }
    showIcon(row, "img_GetItem", *shown);
    row->setText("name", shown->getUnit()     ? textOf("BONUS_IN_EGG")
                         : shown->getWeapon() ? textOf("BONUS_WEAPON")
                         : shown->getItem()   ? textOf("BONUS_ITEM")
                                              : Formatter::getGiftTitleFrom(shown));
    if (weapons > 1) row->setText("item_quantity", Number::format(weapons, textOf("BUG_BONUS_QUANTITY")));
}

// ---- What the leaders have earned ----

void BattleResultBugBonusView::showPlayer(UILayer* panel, CoopPlayerModel* player) {
    constexpr float kPictureWidth = 768;
    UnitModel* leader = player->getLeader();
    const bool isSelf = player->getPlayerId() == My::player()->getId();
    UnitModel* own = isSelf && My::currentTeam() ? My::currentTeam()->getLeader() : nullptr;  // in its skin
    panel->setVisible(true);
    panel->GetUIComponent<Quorvane::QuorSprite>("unit")->showInWidth((own ? own : leader)->getCutin(),
                                                                     kPictureWidth);
    writeResult(panel, "playerName", player->getPlayerName());
    showFigures(panel, leader);

    const Information* battle = keeper->getBattleInformationModel();
    const int bugs = leader->getBug(), logs = leader->getPotentialBug();
    std::vector<GiftItemModel*> earned;
    for (auto* bonus : battle->unitFormationBonuses) {
        if (bonus->playerId == player->getPlayerId()) earned.push_back(bonus->gift);
    }
    addCells(panel, leader, Source::Bugs, giftOf(battle->bugBonuses, player),
             giftOf(battle->bugBonusUpdates, player), bugs > kManyBugs);
    if (logs > 0)
        addCells(panel, leader, Source::Logs, giftOf(battle->potentialBugBonuses, player),
                 giftOf(battle->potentialBugBonusUpdates, player), logs > kManyBugs);
    if (!earned.empty())
        addCells(panel, leader, Source::Formation, earned[0], earned.size() > 1 ? earned[1] : nullptr, false);
    placeGroups(panel, logs > 0, !earned.empty());
}

void BattleResultBugBonusView::showFigures(UILayer* panel, UnitModel* leader) {
    writeResult(panel, "bugLabel", textOf("BUG_LABEL"));
    writeResult(panel, "bug", Number::toString(leader->getBug()));
    writeResult(panel, "bugMax", "MAX");
    panel->setShown("bug", !leader->isBugMax());
    panel->setShown("bugMax", leader->isBugMax());
    writeResult(panel, "potentialBugLabel", textOf("POTENTIAL_BUG_LABEL"));
    writeResult(panel, "potentialBug", Number::toString(leader->getPotentialBug()));
    writeResult(panel, "formationBonusLabel", textOf("FORMATION_BONUS_LABEL"));
}

// Two eggs, or one that stands alone.
void BattleResultBugBonusView::addCells(UILayer* panel, UnitModel* leader, Source source,
                                        GiftItemModel* first, GiftItemModel* second, bool hasSecond) {
    constexpr float kToTheMiddle = 25;
    constexpr const char* kCells[][2] = {{"bugBonus", "bugMaxBonus"},
                                         {"potentialBugBonus", "potentialBugMaxBonus"},
                                         {"formationBonus", "formationBonus2"}};
    const auto& names = kCells[static_cast<int>(source)];
    const int level = source == Source::Formation ? 5
                      : source == Source::Logs    ? 4
                      : leader->isBugMax()        ? 3
                      : leader->isBugLimit()      ? 2
                                                  : 1;
    const auto add = [&](const char* name, GiftItemModel* gift) {
        UILayer* cell = panel->GetChildLayer(name);
        if (gift) showIcon(cell, "egg", *gift);
        eggs.push_back({cell, "P" + std::to_string(level), gift != nullptr});
    };
    add(names[0], first);
    if (second || hasSecond) return add(names[1], second);
    panel->GetChildLayer(names[1])->setVisible(false);
    Node* alone = panel->GetChildLayer(names[0]);
    alone->setPositionX(alone->getPositionX() + kToTheMiddle);
}

// Side by side in the middle of their room, which is smaller in a narrow window.
void BattleResultBugBonusView::placeGroups(UILayer* panel, bool hasLogs, bool hasFormation) {
    constexpr float kApart = 70, kNarrow = 0.9f;
    panel->setShown("potentialBonuses", hasLogs);
    panel->setShown("formationBonuses", hasFormation);
    Node* room = panel->GetUIComponent("bugItem");
    const float width = room->getContentSize().width, middle = width * 0.5f;
    if (hasLogs != hasFormation) {
        panel->GetUIComponent("bugBonuses")->setPositionX(middle - kApart);
        panel->GetUIComponent(hasLogs ? "potentialBonuses" : "formationBonuses")
            ->setPositionX(middle + kApart);
    } else if (!hasLogs) {
        panel->GetUIComponent("bugBonuses")->setPositionX(middle);
    }
    if (engine::Director::getInstance()->getWinSize().width >= (hasRows ? 670 : 700)) return;
    room->setScale(kNarrow);
    room->setPositionX(room->getPositionX() - width * (hasLogs ? 0.1f : 0.2f));
}

// ---- The roll ----

void BattleResultBugBonusView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
}

void BattleResultBugBonusView::onEnterTransitionDidFinish() {
    ViewBase::onEnterTransitionDidFinish();
    if (phase != Waiting) return;
    begin(Appearing);
    if (!autoPlay || !AutoPlayModel::getAutomaticallyLoop()) return;
    blocked = TouchInterceptor::hold(this);
    schedule([this](float) { onTapped(); }, kSecondsBetweenOwnTaps, "own taps");
}

// What ran before ends here. Where there are no eggs, nobody waits for them.
void BattleResultBugBonusView::begin(Phase next) {
    constexpr const char* kTimelines[] = {"", "appear", "appearBugs", "openBugs", "next", "complete"};
    if (phase == Appearing && hasRows) {
        for (const Row& row : kRows) layer->GetChildLayer(row.name)->playTimeline("Wait_ItemGet");
    }
    phase = eggs.empty() && (next == BugsAppearing || next == Opening) ? Next : next;
    if (phase == Opening) {
        for (const char* panel : kPanels) layer->GetChildLayer(panel)->playTimeline("complete");
        for (const Egg& egg : eggs) egg.layer->playTimeline("wait" + egg.level);
    } else if (phase == Next) {
        for (const Egg& egg : eggs) egg.layer->playTimeline(egg.isFull ? "ExplosionEnd" : "ExplosionNoneEnd");
    }
    const bool isLong = phase == Opening && eggs.size() > kFewEggs;
    const auto goOn = [this, ended = phase] {
        if (phase == ended && phase != Complete) begin(static_cast<Phase>(phase + 1));
    };
    playTimelineThen(layer, isLong ? "openManyBugs" : kTimelines[phase], whileAlive(this, goOn));
    phaseBegun();
}

void BattleResultBugBonusView::OnEventCallback(Node*, const std::string& name) {
    const auto numberAfter = [&name](const char* start) {
        const std::size_t length = std::strlen(start);
        return name.compare(0, length, start) == 0 ? std::atoi(name.c_str() + length) : 0;
    };
    for (const Row& row : kRows) {
        if (name == row.event && layer->GetChildLayer(row.name)->isVisible())
            layer->GetChildLayer(row.name)->playTimeline("ItemGet");
    }
    if (name == "show_bugs") {
        for (const Egg& egg : eggs) egg.layer->playTimeline("appear" + egg.level);
    }
    const auto panel = static_cast<std::size_t>(numberAfter("str_ItemAppear_"));
    if (panel >= 1 && panel <= std::size(kPanels))
        layer->GetChildLayer(kPanels[panel - 1])->playTimeline("appear");
    const auto number = static_cast<std::size_t>(numberAfter("openBug"));
    if (number < 1 || number > eggs.size()) return;
    const Egg& egg = eggs[number - 1];
    egg.layer->playTimeline((egg.isFull ? "Explosion" : "ExplosionNone") + egg.level);
}

void BattleResultBugBonusView::onTapped() {
    if (phase == Waiting) return;
    if (phase != Complete) return begin(static_cast<Phase>(phase + 1));
    if (!AutoPlayModel::getAutomaticallyLoop()) return leave();
    if (std::exchange(isCounting, true)) return;
    blocked = nullptr;
    countdown.start([this] { leave(); },
                    [this] {
                        autoPlay = false;
                        isCounting = false;
                    });
}

void BattleResultBugBonusView::leave() {
    if (leaves) return;
    auto* summary = BattleResultSummaryView::create(keeper);
    summary->setAutoPlay(autoPlay);
    leaves = DefaultTransition::replaceTo(summary, true, false, false);
}

// ---- In the lesson on weapons ----

void TutorialBattleResultBugBonusView::phaseBegun() {
    if (phase != Complete) return;
    Node* wayOn = layer->GetUIComponent("lab_TapToNext");
    TutorialGrayoutLayer::showTarget(wayOn, wayOn->getContentSize(), TutorialGrayoutLayer::Direction::Above,
                                     wayOn->getContentSize().height / 2);
}

void TutorialBattleResultBugBonusView::onTapped() {
    if (phase == Complete) TutorialGrayoutLayer::hide();
    BattleResultBugBonusView::onTapped();
}
