#include "Classes/models/Quest/Area/AreaModel.h"

#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Area/StoryChapter.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Storage/Words.h"

using Quorvane::DateTime;
using Quorvane::DayOfWeek;

namespace {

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
    model->autorelease();
    return model;
}

bool AreaModel::isAvailable() {
    if (status == QuestStatus::None || availableStageCount <= 0) return false;
    const DateTime now = DateTime::now(true);
    return start <= now && now <= end;
}

bool AreaModel::isVisible() {
    return isAvailable();
}

QuestType AreaModel::toType(const std::string& text) {
    return valueOfWord(kTypes, text, QuestType::Normal);
}

QuestTileType AreaModel::toTileType(const std::string& text) {
    return valueOfWord(kTileTypes, text, QuestTileType::Event);
}

std::string AreaModel::fromTileType(QuestTileType type) {
    return wordOf(kTileTypes, type, "event");
}

QuestCompletableTimes AreaModel::toCompletableTimes(const std::string& text) {
    return text == "once" ? QuestCompletableTimes::Once : QuestCompletableTimes::Anytime;
}

AreaModel::HelperType AreaModel::toHelperType(int number) {
    if (number == 1) return HelperType::OwnAndCandidates;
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
    if (newCount > 0) return QuestStatus::New;
    if (unclearCount == 0 && lockCount == 0 && clearCount > 0) return QuestStatus::Clear;
    if (unclearCount == 0 && lockCount > 0 && clearCount == 0) return QuestStatus::None;
    return QuestStatus::Unclear;
}
