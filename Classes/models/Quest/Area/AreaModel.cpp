/*
 * Holds what quests of different kinds share: the test for being open, the stages with the
 * gimmicks and bosses drawn from them, and the tables that turn words of the master data into
 * enums. AreaModel::createInstance uses these conversions while it fills an area, and toStatus
 * condenses the player's progress into the status that isAvailable later weighs with the stage
 * count and the dates. Stages are read when first asked for and then kept, and the gimmicks are
 * gathered from them once, so an area goes on showing what it found at that first reading.
 */
#include "Classes/models/Quest/Area/AreaModel.h"

#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/StoryChapter.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/Words.h"

#include <algorithm>
#include <map>

using engine::Vector;
using Quorvane::DateTime;
using Quorvane::DayOfWeek;

namespace {

// Two words lead to Raid, so the word cannot be told from the type afterwards. A new type also
// needs a case in makeOfKind, or its quests become null.
constexpr Word<QuestType> kTypes[] = {
    {"tutorial", QuestType::Tutorial},
    {"normal", QuestType::Normal},
    {"event", QuestType::Event},
    {"guerilla", QuestType::Guerilla},
    {"weekly", QuestType::Weekly},
    {"lock", QuestType::Lock},
    {"lock_event", QuestType::LockEvent},
    {"ranking", QuestType::Ranking},
    {"raid", QuestType::Raid},
    {"raid_directly", QuestType::Raid},
    {"raid_encount", QuestType::RaidEncount},
    {"loop", QuestType::Loop},
    {"accessor", QuestType::Accessor},
    {"daily_accessor", QuestType::DailyAccessor},
    {"weekly_accessor", QuestType::WeeklyAccessor},
    {"traversal", QuestType::Traversal},
    {"total_war", QuestType::TotalWar},
};

constexpr Word<QuestTileType> kTileTypes[] = {
    {"normal", QuestTileType::Normal},     {"story", QuestTileType::Story},
    {"event", QuestTileType::Event},       {"tower", QuestTileType::Tower},
    {"lock", QuestTileType::Lock},         {"reinforced", QuestTileType::Reinforced},
    {"accessor", QuestTileType::Accessor}, {"daily", QuestTileType::Daily},
    {"special", QuestTileType::Special},
};

constexpr Word<DayOfWeek> kDays[] = {
    {"sun", DayOfWeek::Sunday},    {"mon", DayOfWeek::Monday},   {"tue", DayOfWeek::Tuesday},
    {"wed", DayOfWeek::Wednesday}, {"thu", DayOfWeek::Thursday}, {"fri", DayOfWeek::Friday},
    {"sat", DayOfWeek::Saturday},
};

constexpr Word<QuestSeparateType> kSeparateTypes[] = {
    {"event", QuestSeparateType::Event},
    {"collabo", QuestSeparateType::Collabo},
    {"daily", QuestSeparateType::Daily},
    {"enhance", QuestSeparateType::Enhance},
};

constexpr Word<AreaModel::CampaignBonusType> kBonuses[] = {
    {"experience", AreaModel::CampaignBonusType::Experience},
    {"bit", AreaModel::CampaignBonusType::Bit},
    {"drop", AreaModel::CampaignBonusType::Drop},
    {"stamina", AreaModel::CampaignBonusType::Stamina},
    {"link", AreaModel::CampaignBonusType::Link},
};

}  // namespace

AreaModel::AreaModel() = default;
AreaModel::~AreaModel() = default;

AreaModel* AreaModel::create() {
    auto* model = new AreaModel;
    // From here on the release pool lets go of it, so whoever wants it for longer has to retain
    // it.
    model->autorelease();
    return model;
}

bool AreaModel::isAvailable() {
    // None means the player has nothing unlocked here. Dates alone never open an area, and both
    // the first and the last moment count as open.
    if (status == QuestStatus::None || availableStageCount <= 0) return false;
    const DateTime now = DateTime::now(true);
    return start <= now && now <= end;
}

bool AreaModel::isVisible() {
    return isAvailable();
}

// ---- Its stages ----

// The area's own stages know it weakly: each would keep the other for ever.
Vector<StageModel*> AreaModel::own(Vector<StageModel*> list) {
    for (StageModel* stage : list) {
        stage->setArea(nullptr);
        stage->setFixedArea(this);
    }
    return list;
}

Vector<StageModel*>& AreaModel::getStages() {
    // Empty stands for not yet read, so an area that has no stages asks again at every call. The
    // caller gets the member itself, and changes to it stay.
    if (stages.empty()) stages = own(StageModel::getStages(this));
    return stages;
}

Vector<StageModel*>& AreaModel::getAvailableStages() {
    if (availableStages.empty()) availableStages = own(StageModel::getAvailableStages(this));
    return availableStages;
}

void AreaModel::setStages(const Vector<StageModel*>& list) {
    // Stored as they are, without own(), so these stages keep whatever area they already point to.
    // An empty list makes the next getStages read them again.
    stages = list;
}

// Of each type the first, but a later one of high importance takes its place.
Vector<GimmickModel*> AreaModel::getGimmicks() {
    if (!gimmicks.empty()) return gimmicks;
    std::map<GimmickModel::GimmickType, GimmickModel*> byType;
    for (StageModel* stage : getStages()) {
        for (GimmickModel* gimmick : stage->getGimmicks()) {
            // A type met for the first time gets a null entry here, which is how the first gimmick
            // is recognised. For low A, high B, high C and low D of one type, A gives way to B and
            // B to C, and D changes nothing.
            GimmickModel*& chosen = byType[gimmick->getGimmickType()];
            const bool isImportant = gimmick->getGimmickImportance() == GimmickModel::GimmickImportance::High;
            if (!chosen || isImportant) chosen = gimmick;
        }
    }
    for (const auto& entry : byType) gimmicks.pushBack(entry.second);
    // The map leaves them in order of type, but the list is meant to go by id.
    std::sort(gimmicks.begin(), gimmicks.end(), [](const GimmickModel* a, const GimmickModel* b) {
        return a->getGimmickId() < b->getGimmickId();
    });
    return gimmicks;
}

std::set<int> AreaModel::getBossIds() {
    std::set<int> ids;
    // Merging moves over only the ids not yet present, so a boss found in two stages is counted
    // once.
    for (StageModel* stage : getStages()) ids.merge(stage->getBossIds());
    return ids;
}

std::set<int> AreaModel::getBossDropIds() {
    std::set<int> ids;
    for (StageModel* stage : getStages()) ids.merge(stage->getBossDropIds());
    return ids;
}

// ---- Words of the master data ----

QuestType AreaModel::toType(const std::string& text) {
    // An unknown word makes a plain quest instead of failing, and kNormal in AreaLists.cpp counts
    // on that.
    return valueOfWord(kTypes, text, QuestType::Normal);
}

QuestTileType AreaModel::toTileType(const std::string& text) {
    return valueOfWord(kTileTypes, text, QuestTileType::Event);
}

std::string AreaModel::fromTileType(QuestTileType type) {
    // The fallback matches that of toTileType, so an unknown tile type is an event in both
    // directions.
    return wordOf(kTileTypes, type, "event");
}

QuestCompletableTimes AreaModel::toCompletableTimes(const std::string& text) {
    return text == "once" ? QuestCompletableTimes::Once : QuestCompletableTimes::Anytime;
}

AreaModel::HelperType AreaModel::toHelperType(int number) {
    if (number == 1) return HelperType::OwnAndCandidates;
    // Every number but 1 and 2, so also 0 for an empty column, means Candidates.
    return number == 2 ? HelperType::Own : HelperType::Candidates;
}

AreaModel::SortOrder AreaModel::toSortOrder(const std::string& text) {
    return text == "asc" ? SortOrder::Ascending : SortOrder::Descending;
}

DayOfWeek AreaModel::toDayOfWeek(const std::string& text) {
    return valueOfWord(kDays, text, DayOfWeek::Sunday);
}

QuestDisplayGroup AreaModel::toDisplayGroup(int number) {
    if (number == 1) return QuestDisplayGroup::First;
    return number == 2 ? QuestDisplayGroup::Second : QuestDisplayGroup::None;
}

QuestSeparateType AreaModel::toQuestSeparateType(const std::string& text) {
    return valueOfWord(kSeparateTypes, text, QuestSeparateType::Other);
}

AreaModel::CampaignBonusType AreaModel::toCampaignBonusType(const std::string& text) {
    return valueOfWord(kBonuses, text, CampaignBonusType::None);
}

AreaModel::BonusType AreaModel::toBonusType(const std::string& text) {
    return text == "beginners" ? BonusType::Beginners : BonusType::Normal;
}

QuestStatus AreaModel::toStatus(int lockCount, int newCount, int unclearCount, int clearCount) {
    // The order decides: a single new stage makes the quest New whatever else is there. Clear
    // needs nothing locked or unclear, so 3 cleared and 2 locked stages are still Unclear, and so
    // are four zeros.
    if (newCount > 0) return QuestStatus::New;
    if (unclearCount == 0 && lockCount == 0 && clearCount > 0) return QuestStatus::Clear;
    if (unclearCount == 0 && lockCount > 0 && clearCount == 0) return QuestStatus::None;
    return QuestStatus::Unclear;
}
