/*
 * Leads from a mission to the place where it can be done, chosen by the type of its criterion. go
 * searches kRows, a table of types and functions, and calls the function it finds with a
 * Challenge, which carries the mission, the keeper and the caller's wish to replace the screen.
 * Some functions name a fixed screen, some read an id or a name out of the criterion's value, and
 * some open something outside the game. A type whose row holds null, or that has no row, leads
 * nowhere.
 */
#include "Classes/View/Mission/MissionDestinations.h"

#include "Classes/Keeper/Mission/MissionKeeper.h"
#include "Classes/View/Mission/GuideMissionView.h"
#include "Classes/View/Router/DefaultTransition.h"
#include "Classes/models/Gacha/GachaModel.h"
#include "Classes/models/Guide/TutorialModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Traversal/TraversalModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Application/MyBase.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"
#include "libs/Quorvane/Internal/TaskWrapper.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/Scene/HierarchicalScene.h"

#include <algorithm>
#include <cstdlib>

using Quorvane::BrowserWrapper;
using Quorvane::TaskWrapper;
using Type = AchievementCriterionType;
namespace BuildSettings = Quorvane::BuildSettings;

namespace {

// The single argument of all destinations, so that they share one signature and fit in one table.
// Both pointers are borrowed: go builds the struct for one call, and no destination keeps it.
struct Challenge {
    MissionModel* mission;
    MissionKeeper* keeper;
    bool replace;

    const std::string& value() const { return mission->getAchievementCriterionValue(); }
};

using Go = void (*)(const Challenge&);

// The screen is a template argument and not a parameter, which makes each instance a plain
// function of type Go that can stand in kRows by itself.
template <TransitViews kScreen>
void toScreen(const Challenge& challenge) {
    DefaultTransition::transitTo(kScreen, {challenge.replace});
}

// From there no way leads back to the missions: they are opened anew.
template <TransitViews kScreen>
void leaveFor(const Challenge&) {
    // The parameter has no name because `replace` is not heeded here: kAlone is used whatever the
    // caller asked for.
    DefaultTransition::transitTo(kScreen, DefaultTransition::kAlone);
}

// Raids and weapons are reached by name and not by a TransitViews value, in the same "quest_" form
// that toQuestKind puts together.
void toRaids(const Challenge& challenge) {
    DefaultTransition::transitTo("quest_raid", {challenge.replace});
}

void toWeapons(const Challenge& challenge) {
    DefaultTransition::transitTo("quest_weapon", {challenge.replace});
}

void toQuestKind(const Challenge& challenge) {
    // The value is the end of the screen's name: "raid" becomes "quest_raid", the name toRaids
    // uses. It is not checked against the names that exist.
    DefaultTransition::transitTo(Quorvane::String::format(challenge.value(), "quest_%s"),
                                 {challenge.replace});
}

// "51-2": a quest and its stage
std::pair<int, int> stageIn(const std::string& text) {
    // atoi stops at the dash, so the whole text can be given for the quest: "51-2" is {51, 2}.
    // Without a dash the stage is 0, as in {51, 0} for "51", and a part that does not begin with a
    // number is 0 too.
    const std::size_t dash = text.find('-');
    return {std::atoi(text.c_str()), dash == std::string::npos ? 0 : std::atoi(text.c_str() + dash + 1)};
}

// True only if all three hold: the constant is there, it names this very stage, and the lesson is
// still Available. The constant is written like a criterion's value, so stageIn reads both and the
// pairs can be compared.
bool isBeforeLockLesson(std::pair<int, int> stage) {
    const ValueMap& constants = Quorvane::MyBase::application()->getConstants();
    const auto lesson = constants.find("TUTORIAL_LOCK_QUEST_STAGE_ID");
    return lesson != constants.end() && stageIn(lesson->second.asString()) == stage &&
           TutorialModel::getState(TutorialModel::Function::LockQuest) == TutorialModel::State::Available;
}

void toStage(const Challenge& challenge) {
    constexpr int kExams = 51;  // chosen among the guide missions
    const auto stage = stageIn(challenge.value());
    auto* scene = Quorvane::HierarchicalScene::currentScene();
    const bool isGuide = scene && dynamic_cast<GuideMissionView*>(scene->getCurrentLayer());
    // From any other screen "51-2" leads to the guide missions; from within them it goes on to the
    // stage. Without the test for the current layer, a tap in the guide view would only lead to
    // the guide view again. Views derived from it pass the test as well.
    if (stage.first == kExams && !isGuide) return toScreen<TransitViews::GuideMission>(challenge);
    // While the lesson is still to come, its stage is not opened directly: the player is sent to
    // the quest screen instead.
    if (isBeforeLockLesson(stage)) return toScreen<TransitViews::Quest>(challenge);
    AreaModel* area = AreaModel::create(stage.first);
    // The stage is made from its area, so it is created only when there is one.
    DefaultTransition::transitTo(area, area ? StageModel::create(stage.first, stage.second, area) : nullptr,
                                 {challenge.replace});
}

void toQuest(const Challenge& challenge) {
    // The value is a quest alone, so there is no stage to give. The cast gives the null a type,
    // because transitTo is overloaded and picks its version by the arguments.
    DefaultTransition::transitTo(AreaModel::create(std::atoi(challenge.value().c_str())),
                                 static_cast<StageModel*>(nullptr), {challenge.replace});
}

void toTraversal(const Challenge& challenge) {
    // An id that yields no board leaves the player where he is.
    if (TraversalModel* board = TraversalModel::createFromId(std::atoi(challenge.value().c_str())))
        DefaultTransition::transitTo(board, {challenge.replace});
}

void toLinkDraw(const Challenge& challenge) {
    // With no link draw at hand, the list of all draws takes its place.
    if (GachaModel* draw = My::gachaOf(GachaType::Link))
        DefaultTransition::transitTo(draw, {challenge.replace});
    else
        toScreen<TransitViews::GachaList>(challenge);
}

void toSharpUnit(const Challenge&) {
    constexpr int kWithSharpPictures = 619;
    const Vector<UnitModel*>& folder = My::folder();
    auto found = std::find_if(folder.begin(), folder.end(),
                              [](const UnitModel* unit) { return unit->getId() == kWithSharpPictures; });
    // Any unit will do if the wanted one is not in the folder, so the first is taken. In an empty
    // folder begin equals end, which is why the next line has to compare once more.
    if (found == folder.end()) found = folder.begin();
    if (found != folder.end()) DefaultTransition::transitTo(*found, DefaultTransition::kAlone);
}

// One criterion type covers several events, told apart by the value, so there is a second table
// like kRows. The first match ends the search, and an event without a row does nothing.
void toClientEvent(const Challenge& challenge) {
    static constexpr struct {
        const char* event;
        Go go;
    } kEvents[] = {
        {"change_high_resolution", toSharpUnit},
        {"change_battle_effect", leaveFor<TransitViews::Setting>},
        {"play_juke_box", leaveFor<TransitViews::JukeBox>},
        {"use_recommend_edit", leaveFor<TransitViews::TeamFormation>},
        {"unit_sort_or_filter", leaveFor<TransitViews::TeamFormation>},
        {"visit_wiki", leaveFor<TransitViews::Menu>},
    };
    for (const auto& row : kEvents) {
        if (challenge.value() == row.event) return row.go(challenge);
    }
}

// ---- Outside the game ----

void review(const Challenge& challenge) {
    BrowserWrapper::showDefaultBrowser(BuildSettings::storePage);
    // Reported as soon as the page has been opened; nothing is awaited from the browser. follow
    // and readNews work the same way.
    challenge.keeper->completeReview();
}

void follow(const Challenge& challenge) {
    TaskWrapper::runTaskWithUrl(BuildSettings::accountLink);
    challenge.keeper->completeFollowTwitter();
}

void readNews(const Challenge& challenge) {
    BrowserWrapper::showDefaultBrowser(BuildSettings::informationPage);
    challenge.keeper->completeInstallInformationApp();
}

void followLink(const Challenge& challenge) {
    // Here the value is the link itself. The browser is tried only if runTaskWithUrl reports
    // failure, and the mission is reported as done after either. The id goes along because this
    // call, unlike completeReview, has to say which mission is meant.
    if (!TaskWrapper::runTaskWithUrl(challenge.value()))
        BrowserWrapper::showDefaultBrowser(challenge.value());
    challenge.keeper->completeUnconditional(challenge.mission->getMissionId());
}

// It hands a code back, which completes the mission.
void openPartner(const Challenge& challenge) {
    constexpr const char* kPartner = "Pimsel";
    // Only the first six characters are compared, so a value that goes on after the name matches
    // too. With another value nothing opens. In contrast to its neighbours, this one reports
    // nothing to the keeper.
    if (challenge.value().compare(0, 6, kPartner) == 0)
        TaskWrapper::runTaskWithUrl(BuildSettings::partnerLink);
}

// Rows are found by type and not by position, so their order is free and a new one can go
// anywhere. Keep to one row for each type: go does not stop at the first match and would run both.
// A null entry differs from a missing row only for rowsOf, which counts it.
constexpr struct {
    Type type;
    Go go;  // null: it comes by itself
} kRows[] = {
    {Type::SpecificQuestClear, toStage},
    {Type::UnitLevel, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitEvolutionCount, toScreen<TransitViews::UnitAwakening>},
    {Type::SpecificUnitAquiredCount, toScreen<TransitViews::Quest>},
    {Type::PlayerRank, toScreen<TransitViews::Quest>},
    {Type::UnitKindCount, toScreen<TransitViews::Quest>},
    {Type::LoginCount, nullptr},
    {Type::TotalClearCount, toScreen<TransitViews::Quest>},
    {Type::ReviewCompleted, review},
    {Type::FollowCompleted, follow},
    {Type::FriendCount, nullptr},
    {Type::MultiplayCount, toScreen<TransitViews::Quest>},
    {Type::RareGachaCompleted, toScreen<TransitViews::GachaList>},
    {Type::TicketGachaCompleted, toScreen<TransitViews::GachaList>},
    {Type::TutorialCompleted, nullptr},
    {Type::UnitAquiredCount, toScreen<TransitViews::Quest>},
    {Type::WeekdaysQuestClear, toScreen<TransitViews::Quest>},
    {Type::UnitEnhanceCount, toScreen<TransitViews::UnitEnhance>},
    {Type::JoinCommunityCompleted, nullptr},
    {Type::BackupCompleted, leaveFor<TransitViews::Takeover>},
    {Type::GeneratePasscode, leaveFor<TransitViews::Takeover>},
    {Type::InstallInfoAppCompleted, readNews},
    {Type::UnconditionalCompleted, followLink},
    {Type::UnitBug, toScreen<TransitViews::UnitEnhance>},
    {Type::OtherApplicationsMissionCompleted, openPartner},
    {Type::SoloClear, toScreen<TransitViews::Quest>},
    {Type::MultiClear, toScreen<TransitViews::Quest>},
    {Type::UseFriendCount, toScreen<TransitViews::Quest>},
    {Type::DailyAllClear, nullptr},
    {Type::BattleLog, toScreen<TransitViews::Quest>},
    {Type::TotalBeginRaidQuest, toRaids},
    {Type::BugmaxUnitsCount, toScreen<TransitViews::UnitEnhance>},
    {Type::ClientEvents, toClientEvent},
    {Type::FavoriteSet, leaveFor<TransitViews::Folder>},
    {Type::HelperSet, leaveFor<TransitViews::HelperSelect>},
    {Type::NameChanged, leaveFor<TransitViews::Setting>},
    {Type::NormalCategoryAllClear, nullptr},
    {Type::TotalStoreTraded, toScreen<TransitViews::ItemStoreList>},
    {Type::SpecificUnitBugChange, toScreen<TransitViews::UnitEnhance>},
    {Type::SpecificUnitUseForEnhance, toScreen<TransitViews::UnitEnhance>},
    {Type::SpecificItemAquiredCount, nullptr},
    {Type::TotalBits, nullptr},
    {Type::TotalStamina, toScreen<TransitViews::Quest>},
    {Type::TotalRaidPoints, toRaids},
    {Type::TotalUnitCount, toScreen<TransitViews::Quest>},
    {Type::TotalUnitColorCount, toScreen<TransitViews::Quest>},
    {Type::TitlesAchieved, nullptr},
    {Type::TitlesChanged, leaveFor<TransitViews::Setting>},
    {Type::UnitBugChange, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitConverted, toScreen<TransitViews::ReduceLimitbreaks>},
    {Type::TotalAccessorEnhanced, nullptr},
    {Type::TotalAccessorCount, toWeapons},
    {Type::UnitEquipAccessorCount, toWeapons},
    {Type::TotalQuestStartType, toQuestKind},
    {Type::ReceiveGift, leaveFor<TransitViews::Gift>},
    {Type::CategoryClearCount, nullptr},
    {Type::UnitLevelPerColor, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitLevelPerCharacterId, toScreen<TransitViews::UnitEnhance>},
    {Type::LinkGachaCompleted, toLinkDraw},
    {Type::TotalConsumedStamina, toScreen<TransitViews::Quest>},
    {Type::DailyConsumedStamina, toScreen<TransitViews::Quest>},
    {Type::NominateGachaCompleted, toScreen<TransitViews::GachaList>},
    {Type::OneOfQuestClear, toQuest},
    {Type::OneOfQuestClearWithoutStory, toQuest},
    {Type::CallSpecificRaidBoss, toRaids},
    {Type::SpecificQuestClearRaidHost, toRaids},
    {Type::SpecificQuestClearRaidGuest, toRaids},
    {Type::TotalTraversalChallengeCount, toScreen<TransitViews::TraversalDifficultySelect>},
    {Type::TotalTraversalClearLineCount, toScreen<TransitViews::TraversalDifficultySelect>},
    {Type::SpecificTraversalChallengeCount, toTraversal},
    {Type::SpecificTraversalClearLineCount, toTraversal},
    {Type::ScratchCompleted, toScreen<TransitViews::MyPage>},
    {Type::SendFriendRequest, leaveFor<TransitViews::Friend>},
    {Type::UnitCountBySkillLevelMax, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitCountGeCost45, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost48, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost50, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost53, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost55, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost58, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost60, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost63, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost65, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeCost68, toScreen<TransitViews::Quest>},
    {Type::UnitCountGeLimitbreak99, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitCountGeLimitbreak109, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitCountGeLimitbreak198, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitCountGeLevel30, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitCountGeLevel80, toScreen<TransitViews::UnitEnhance>},
    {Type::UnitCountGeLevel99, toScreen<TransitViews::UnitEnhance>},
    {Type::TotalUnitRentalCount, toScreen<TransitViews::Quest>},
    {Type::StoreTradeCount, toScreen<TransitViews::ItemStoreList>},
    {Type::TotalTotalWarPoints, toScreen<TransitViews::TotalWarTop>},
    {Type::TotalWarMaxDamage, toScreen<TransitViews::TotalWarTop>},
    {Type::TotalWarCorpsHp, toScreen<TransitViews::TotalWarCorpsForm>},
    {Type::TotalWarCorpsAttack, toScreen<TransitViews::TotalWarCorpsForm>},
    {Type::TotalWarCorpsHeal, toScreen<TransitViews::TotalWarCorpsForm>},
    {Type::TotalWarCorpsDefense, toScreen<TransitViews::TotalWarCorpsForm>},
    {Type::DefragOpsConditionsActivatedInOnePlay, toScreen<TransitViews::DefragEventDetail>},
    {Type::DefragOpsPointsAcquiredInOnePlay, toScreen<TransitViews::DefragEventDetail>},
    {Type::MissionReceiveCount, toScreen<TransitViews::MissionCategory>},
    {Type::DailyQuestClearCount, toScreen<TransitViews::DailyAreaList>},
    {Type::UnitSell, toScreen<TransitViews::UnitDisposal>},
};

}  // namespace

// The loop goes on after a destination has been called and reads the mission's type again for the
// next row. The caller must therefore keep the mission alive through the whole call, even if its
// own screen is replaced meanwhile.
void MissionDestinations::go(MissionModel* mission, MissionKeeper* keeper, bool replace) {
    for (const auto& row : kRows) {
        // The test for null lets types that need no destination pass without effect: for
        // LoginCount the row is found, but nothing is called.
        if (row.type == mission->getAchievementCriterionType() && row.go) row.go({mission, keeper, replace});
    }
}

// Tells whether the table knows a type, and whether just once. LoginCount gives 1 although its
// entry is null, a type without a row gives 0, and 2 or more means that go would act more than
// once, if those rows have a function.
int MissionDestinations::rowsOf(AchievementCriterionType type) {
    return static_cast<int>(
        std::count_if(std::begin(kRows), std::end(kRows), [=](const auto& row) { return row.type == type; }));
}
