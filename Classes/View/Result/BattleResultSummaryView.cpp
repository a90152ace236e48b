#include "Classes/View/Result/BattleResultSummaryView.h"

#include "Classes/View/Main/Bars.h"
#include "Classes/View/Result/BattleResultWeaponView.h"
#include "Classes/View/Result/GainedItem.h"
#include "Classes/View/Result/TutorialWeaponBattleResultSummaryView.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/AutoPlay/AutoPlayModel.h"
#include "Classes/models/Coop/CoopUnitModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "Classes/models/Storage/TemporaryStoreModel.h"
#include "Classes/models/Team/TeamModel.h"
#include "Classes/models/Unit/List/ThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/View/TouchInterceptor.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "platform/engine/drawing/Program.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/effect/ProgressTimer.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using PlayMode = BattleInformationModel::PlayMode;

namespace {

constexpr float kLeaderWhiteness = 150 / 255.0f;
constexpr float kSecondsBetweenOwnTaps = 0.3f;
constexpr const char* kOwnTaps = "own taps";

// Whether it was what the guide mission asks for that the player has taken on; he is done with that then.
bool completeGuideMission(const BattleInformationModel* battle) {
    MissionModel* challenged = My::challengingGuideMission();
    const RefPtr<MissionModel> mission =
        challenged->getMissionId() > 0 ? MissionModel::createFromId(challenged->getMissionId()) : nullptr;
    if (!mission) return false;
    const std::string stage = mission->getAchievementCriterionValue();  // "12-3"
    const auto type = mission->getAchievementCriterionType();
    const bool isItsQuest = std::atoi(stage.c_str()) == battle->getArea()->getAreaId();
    const bool isItsStage =
        std::atoi(stage.c_str() + stage.find('-') + 1) == battle->getStage()->getStageId();
    const bool isMet = isItsQuest && (type == AchievementCriterionType::OneOfQuestClear ||
                                      (type == AchievementCriterionType::SpecificQuestClear && isItsStage));
    if (isMet) challenged->setMissionId(-1);
    return isMet;
}

}  // namespace

BattleResultSummaryView::BattleResultSummaryView() = default;
BattleResultSummaryView::~BattleResultSummaryView() = default;

BattleResultSummaryView* BattleResultSummaryView::create(BattleResultKeeper* keeper) {
    if (TutorialModel::getRunningFunction() == TutorialModel::Function::Accessor)
        return engine::make<TutorialWeaponBattleResultSummaryView>(keeper);
    return engine::make<BattleResultSummaryView>(keeper);
}

bool BattleResultSummaryView::init(BattleResultKeeper* keeper) {
    const BattleInformationModel* battle = keeper->getBattleInformationModel();
    guideMissionCleared = completeGuideMission(battle);
    if (battle->getPlayMode() == PlayMode::Solo && !guideMissionCleared && keeper->getSuggestionQuestId() > 0)
        suggestedEventArea = EventAreaModel::create(keeper->getSuggestionQuestId());
    return init(keeper, "View/BattleQuestResult_retry.ccbi");
}

bool BattleResultSummaryView::init(BattleResultKeeper* keeper, const char* layout) {
    if (!Layer::init()) return false;
    resultKeeper = keeper;
    resultKeeper->setBattleResultSummaryDelegate(this);
    retry = BattleRetry::create(this, keeper, BattleRetry::Screen::Summary);
    showsRetry = canRetry();

    resultLayer = CCBManager::getInstance()->readFile<UILayer>(layout);
    if (!resultLayer) return false;
    addChild(resultLayer);
    circleItem = resultLayer->GetUIComponent<BattleQuestResultItem>("circle");
    countdown.init(resultLayer);
    showLeader();
    makeGauge();
    makeScrollView();
    makeRewards();

    for (const auto& [label, text] :
         {std::pair("lab_Retry", "RETRY"), std::pair("suggestionText", "SUGGESTION")})
        resultLayer->setText(label, Quorvane::Localized::textOf("BattleResultSummaryView", text));
    if (suggestedEventArea)
        resultLayer->setPicture("btn_banner", ImageStore::getImage(suggestedEventArea->getImageFilename()));
    for (const char* later : {"suggesion_quest", "suggesion_quest_line"}) resultLayer->setShown(later, false);
    resultLayer->setShown("limited_BagMaxBonus", resultKeeper->hasFreeBugmaxBonus());
    for (const char* button : {"RetryNoChange", "RetryChange", "NextButton", "btn_banner"})
        resultLayer->AddInputDelegate(button, this);
    for (const char* mark : {"RetryNoChangeGray", "RetryChangeGray"})
        resultLayer->setShown(mark, retry->isUsedUp());

    setTouchMode(engine::TouchMode::oneByOne);
    setTouchEnabled(true);
    requestContent();
    return true;
}

// Who has fought, the helper and other players' units, too.
std::vector<UnitModel*> BattleResultSummaryView::getParty() const {
    constexpr int kMembers = 3;
    std::vector<UnitModel*> party;
    for (CoopUnitModel* fighter : resultKeeper->getBattleInformationModel()->coopUnits)
        party.push_back(fighter->getUnitModel());
    TeamModel* team = party.empty() ? My::currentTeam() : nullptr;
    for (int place = 0; team && place < kMembers; ++place) party.push_back(team->getUnit(place));
    return party;
}

void BattleResultSummaryView::showLeader() {
    const std::vector<UnitModel*> party = getParty();
    UnitModel* leader = party.empty() ? nullptr : party.front();
    for (std::size_t place = 0; place < 2; ++place) {
        const std::string name = "hero_" + std::to_string(place + 1);
        UnitModel* hero = place < party.size() ? party[place] : nullptr;
        resultLayer->setShown(name, hero != nullptr);
        if (hero) hero->applyImage(resultLayer->GetUIComponent<engine::Sprite>(name), false);
    }
    for (std::size_t place = 0; place < 4; ++place) {
        auto* thumbnail = resultLayer->GetUIComponent<Thumbnail>("party_" + std::to_string(place + 1));
        UnitModel* member = place < party.size() ? party[place] : nullptr;
        if (member) thumbnail->set(ThumbnailViewModel::create(member));
    }
    auto* picture = resultLayer->GetUIComponent<engine::Sprite>("leader");
    resultLayer->setShown("leader", leader != nullptr);
    if (leader) leader->applyImage(picture, false);
    picture->setProgram(engine::ShaderCache::getInstance()->getProgram("shader_whiteout"));
    picture->setUniform("u_Rate", kLeaderWhiteness);
}

// It fills from the left, in place of its picture.
void BattleResultSummaryView::makeGauge() {
    RefPtr<engine::Sprite> picture = resultLayer->GetUIComponent<engine::Sprite>("expGuage");
    Node* parent = picture->getParent();
    expGauge = engine::ProgressTimer::create(picture);
    expGauge->setType(engine::ProgressTimer::Type::bar);
    expGauge->setBarChangeRate(Vec2(1, 0));
    expGauge->setMidpoint(Vec2(0, 0));
    expGauge->setPosition(picture->getPosition());
    picture->removeFromParentAndCleanup(false);
    picture->setPosition(Vec2());
    parent->addChild(expGauge);
}

// Whether the player may fight the same battle again from here. Not when something else has to be shown
// first.
bool BattleResultSummaryView::canRetry() const {
    BattleInformationModel* battle = resultKeeper->getBattleInformationModel();
    const QuestType type = battle->getArea()->getType();
    return battle->getPlayMode() == PlayMode::Solo && type != QuestType::Tutorial &&
           type != QuestType::Traversal && !guideMissionCleared && !resultKeeper->getIsRaidDiscovered() &&
           !AutoPlayModel::getAutomaticallyLoop() && !BattleResultWeaponView::isNeeded() &&
           TutorialModel::getRunningFunction() != TutorialModel::Function::Accessor &&
           My::player()->isTutorialCompleted() &&
           !TemporaryStoreModel::getBoolForKey("SHOW_TOTAl_RESULT", false);
}

void BattleResultSummaryView::onEnter() {
    ViewBase::onEnter();
    Bars::hide();
    // While the next battle is counted down, the player may stop the loop.
    if (autoPlay && AutoPlayModel::getAutomaticallyLoop() && !countdown.isRunning()) {
        blocked = TouchInterceptor::hold(this);
        playByItself(true);
    }
}

void BattleResultSummaryView::onExit() {
    playByItself(false);
    ViewBase::onExit();
}

// Taps in the player's place.
void BattleResultSummaryView::playByItself(bool on) {
    unschedule(kOwnTaps);
    if (on)
        schedule([this](float) { onTouchEnded(nullptr, nullptr); }, kSecondsBetweenOwnTaps, kOwnTaps);
    else
        blocked = nullptr;
}

void BattleResultSummaryView::nodeActivated(bool returned) {
    if (!returned) return;
    circleItem->restart();
    if (std::exchange(isUnitShown, false)) introduced();
}

bool BattleResultSummaryView::BattleQuestResultItem::init() {
    if (!Layer::init()) return false;
    itemLayer = CCBManager::getInstance()->readFile<UILayer>("View/BattleQuestResultItem_03.ccbi");
    if (itemLayer) addChild(itemLayer);
    return true;
}

void BattleResultSummaryView::BattleQuestResultItem::restart() {
    if (itemLayer) itemLayer->playTimeline("Untitled Timeline");
}
