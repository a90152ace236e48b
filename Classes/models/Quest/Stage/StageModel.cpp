/*
 * Works out what the stage's own record implies: its cost and experience under the quest's bonus,
 * whether it can be played or is closed, and the parts of its name. The other half turns the words
 * of the master data into enums by the tables at the top, each with a fallback for unknown words.
 * Cost and experience go through `getArea`, which loads the area at the first need, so a
 * plain-looking getter may read it then. Floors are loaded in the same way.
 */
#include "Classes/models/Quest/Stage/StageModel.h"

#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Quest/Area/AreaBonus.h"
#include "Classes/models/Quest/Stage/FloorModel.h"
#include "Classes/models/Quest/Stage/HintModel.h"
#include "Classes/models/Storage/Words.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/String.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>

using Quorvane::DateTime;

namespace {

// `Normal` has no word here: it is what `toType` gives for anything else.
constexpr Word<StageType> kTypes[] = {
    {"score_attack", StageType::ScoreAttack},
    {"raid", StageType::Raid},
    {"total_war", StageType::TotalWar},
};

constexpr Word<QuestTarget> kTargets[] = {
    {"singleonly", QuestTarget::SingleOnly},
    {"multionly", QuestTarget::MultiOnly},
    {"publiconly", QuestTarget::PublicOnly},
    {"lineonly", QuestTarget::LineOnly},
};

// Used in both directions, by `toStatus` and `fromStatus`, so each status must keep a single word.
constexpr Word<QuestStatus> kStatuses[] = {
    {"new", QuestStatus::New},
    {"unclear", QuestStatus::Unclear},
    {"reset", QuestStatus::Reset},
    {"clear", QuestStatus::Clear},
};

// Three words lead to `Normal`, so the original word can't be had back from the enum.
constexpr Word<QuestDifficulty> kDifficulties[] = {
    {"beginner", QuestDifficulty::Normal},   {"normal", QuestDifficulty::Normal},
    {"senior", QuestDifficulty::Normal},     {"expert", QuestDifficulty::Expert},
    {"legend", QuestDifficulty::Legend},     {"wizard", QuestDifficulty::Wizard},
    {"cho_wiz", QuestDifficulty::ChoWiz},    {"goku_wiz", QuestDifficulty::GokuWiz},
    {"disaster", QuestDifficulty::Disaster}, {"cho_disaster", QuestDifficulty::ChoDisaster},
    {"other", QuestDifficulty::Other},
};

constexpr Word<QuestDifficultyFrame> kFrames[] = {
    {"disaster", QuestDifficultyFrame::Disaster},
    {"story", QuestDifficultyFrame::Story},
    {"omega", QuestDifficultyFrame::Omega},
    {"etc", QuestDifficultyFrame::Etc},
};

using GimmickType = GimmickModel::GimmickType;
constexpr Word<GimmickType> kGimmicks[] = {
    {"damage", GimmickType::Damage},
    {"jammer", GimmickType::Jammer},
    {"virus", GimmickType::Virus},
    {"poison", GimmickType::Poison},
    {"freeze", GimmickType::Freeze},
    {"hacking", GimmickType::Hacking},
    {"hacking_panel", GimmickType::HackingPanel},
    {"dark", GimmickType::Dark},
    {"color_gain_red", GimmickType::ColorGainRed},
    {"color_gain_blue", GimmickType::ColorGainBlue},
    {"color_gain_green", GimmickType::ColorGainGreen},
    {"color_gain_yellow", GimmickType::ColorGainYellow},
    {"durable", GimmickType::Durable},
    {"worm", GimmickType::Worm},
    {"virus_panel", GimmickType::VirusPanel},
    {"skill_turn_delay", GimmickType::SkillTurnDelay},
};

using TreasureType = StageModel::TreasureType;
// "character" and "unit" mean the same kind of treasure.
constexpr Word<TreasureType> kTreasures[] = {
    {"character", TreasureType::Unit}, {"unit", TreasureType::Unit},   {"polygon", TreasureType::Polygon},
    {"bit", TreasureType::Bit},        {"link", TreasureType::Link},   {"item", TreasureType::Item},
    {"ghost", TreasureType::Ghost},    {"title", TreasureType::Title},
};

std::string bracket(const char* key) {
    return Quorvane::Localized::textOf("StageModel", key);
}

// The quest's bonus on a value, but never less than `least`. Without such a bonus the value itself.
int withBonus(AreaModel* area, AreaModel::CampaignBonusType type, int value, int least) {
    const AreaModel::IQuestBonus* bonus = area ? area->getQuestBonus() : nullptr;
    // A quest has one bonus of one type here: one on stamina leaves the experience as it is, and
    // the other way round.
    if (!bonus || bonus->getType() != type) return value;
    // Rounds up: a cost of 15 with a factor of 0.5 is 7.5 and becomes 8. A cost of 0 stays 0 and
    // is then raised to `least`.
    return std::max(least, static_cast<int>(std::ceil(static_cast<float>(value) * bonus->getValue())));
}

}  // namespace

StageModel::StageModel() = default;
StageModel::~StageModel() = default;

StageModel* StageModel::create() {
    auto* model = new StageModel;
    model->autorelease();
    return model;
}

AreaModel* StageModel::getArea() {
    // The weak reference goes first and is empty once its area is gone. Then the counted one is
    // used, or an area is created from the id and kept.
    if (fixedArea) return fixedArea;
    if (!area) area = AreaModel::create(areaId);
    return area;
}

void StageModel::setArea(AreaModel* model) {
    // Keeps the area alive, but `getArea` doesn't return it while a fixed area is set and living.
    area = model;
}

void StageModel::setFixedArea(AreaModel* model) {
    fixedArea = model;
}

int StageModel::getCost() {
    // Free stages then cost 1, too: the server counts so.
    return withBonus(getArea(), AreaModel::CampaignBonusType::Stamina, cost, 1);
}

int StageModel::getRankExperience() {
    // The smallest int as the lower bound means no bound at all, so unlike the cost the experience
    // may come out as 0.
    return withBonus(getArea(), AreaModel::CampaignBonusType::Experience, rankExperience,
                     std::numeric_limits<int>::min());
}

bool StageModel::isAvailable() {
    // `Reset` and `None` end in false, and so does a cleared stage that can be completed once. The
    // closing period, the lock and the rank aren't asked about here.
    if (status == QuestStatus::New || status == QuestStatus::Unclear) return true;
    return status == QuestStatus::Clear && completableTimes == QuestCompletableTimes::Anytime;
}

bool StageModel::isStageClosed() const {
    const DateTime now = DateTime::now(true);
    // Both ends belong to the period. With the default dates, both the minimum, the end lies
    // before now, so the stage isn't closed.
    return closeStartDate <= now && now <= closeEndDate;
}

engine::Vector<FloorModel*>& StageModel::getFloors() {
    // Fills the model's own list, to which callers get a reference; while it is empty, each call
    // reads again.
    if (floors.empty()) floors = FloorModel::getFloors(areaId, stageId);
    return floors;
}

void StageModel::setFloors(const engine::Vector<FloorModel*>& list) {
    floors = list;
}

std::string StageModel::getDifficultyName() const {
    const std::string left = bracket("STAGE_DIFFICULTY_BRACKET_LEFT");
    const std::string right = bracket("STAGE_DIFFICULTY_BRACKET_RIGHT");
    // The difficulty must stand at the very start. The brackets are texts from the localization,
    // so their length is taken from them and not assumed to be 1.
    if (name.compare(0, left.size(), left) != 0) return "";
    const auto end = name.find(right, left.size());
    // Another opening bracket before the first closing one means that this is no plain difficulty.
    // Without a second one `find` gives `npos`, which no position exceeds. With [ and ] as
    // brackets, "[Expert] Den" gives "[Expert]", and "[A[B] C" gives "".
    if (end == std::string::npos || end > name.find(left, left.size())) return "";
    return name.substr(0, end + right.size());
}

std::string StageModel::getNameWithoutDifficulty() const {
    const std::string left = bracket("STAGE_DIFFICULTY_BRACKET_LEFT");
    const std::string right = bracket("STAGE_DIFFICULTY_BRACKET_RIGHT");
    if (name.compare(0, left.size(), left) != 0) return name;
    const auto end = name.find(right);
    // Cuts right behind the bracket and trims nothing: "[Expert] Den" becomes " Den", with the
    // space. A name without a closing bracket comes back whole.
    return end == std::string::npos ? name : name.substr(end + right.size());
}

StageType StageModel::toType(const std::string& text) {
    return valueOfWord(kTypes, text, StageType::Normal);
}

QuestTarget StageModel::toTarget(const std::string& text) {
    return valueOfWord(kTargets, text, QuestTarget::Everyone);
}

QuestCompletableTimes StageModel::toCompletableTimes(const std::string& text) {
    // Any word but "once", even an empty one, lets the stage be repeated.
    return text == "once" ? QuestCompletableTimes::Once : QuestCompletableTimes::Anytime;
}

QuestStatus StageModel::toStatus(const std::string& text) {
    return valueOfWord(kStatuses, text, QuestStatus::None);
}

std::string StageModel::fromStatus(QuestStatus status) {
    return wordOf(kStatuses, status);
}

QuestChatType StageModel::toChatType(const std::string& text) {
    return text == "strategy" ? QuestChatType::Strategy : QuestChatType::Normal;
}

QuestDifficulty StageModel::toQuestDifficulty(const std::string& text) {
    // An unknown word gives `Undefined`, which differs from `Other`: that one has a word of its
    // own.
    return valueOfWord(kDifficulties, text, QuestDifficulty::Undefined);
}

QuestDifficultyFrame StageModel::toQuestDifficultyFrame(const std::string& text) {
    return valueOfWord(kFrames, text, QuestDifficultyFrame::None);
}

StageModel::ClosedStageViewType StageModel::toClosedStageViewType(int number) {
    return number == 1 ? ClosedStageViewType::Hidden : ClosedStageViewType::Visible;
}

GimmickModel::GimmickType StageModel::toGimmickType(const std::string& text) {
    return valueOfWord(kGimmicks, text, GimmickType::Undefined);
}

GimmickModel::GimmickImportance StageModel::toGimmickImportance(const std::string& text) {
    // The case matters: "high" would give `Normal`.
    return text == "High" ? GimmickModel::GimmickImportance::High : GimmickModel::GimmickImportance::Normal;
}

StageModel::TreasureType StageModel::toTreasureType(const std::string& text) {
    return valueOfWord(kTreasures, text, TreasureType::None);
}

std::vector<StageModel::Treasure> StageModel::toTreasures(const std::string& type, const std::string& values,
                                                          const std::string& bugs,
                                                          const std::string& potentialPoints) {
    using Quorvane::String;
    auto pieceOf = [](const std::vector<std::string>& pieces, std::size_t index, int otherwise) {
        // The lists of bugs and points may be shorter than the list of values, or have pieces that
        // aren't numbers; the fallback then stands in.
        if (index >= pieces.size() || !String::isDigit(pieces[index])) return otherwise;
        return std::atoi(pieces[index].c_str());
    };
    const auto allBugs = String::separate(bugs, ','), allPoints = String::separate(potentialPoints, ',');
    std::vector<Treasure> treasures;
    for (const std::string& value : String::separate(values, ',')) {
        // Taken before the push, so it is the position of this value, and the same position is
        // read in the other two lists. Values "101,102" with bugs "3" and points "5" give 101 with
        // bug 3 and 5 points, then 102 with bug 1 and 0 points.
        const std::size_t index = treasures.size();
        treasures.push_back({toTreasureType(type), std::atoi(value.c_str()), pieceOf(allBugs, index, 1),
                             pieceOf(allPoints, index, 0), 0});
    }
    return treasures;
}
