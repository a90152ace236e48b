#include "Classes/models/Coop/CoopPlayerModel.h"

#include "Classes/models/Chat/ChatNGWordModel.h"
#include "Classes/models/Ranking/RankingTitleModel.h"
#include "Classes/models/Unit/Skill/SkillModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "Classes/models/Unit/WeaponSlot.h"
#include "libs/Quorvane/Application/ApplicationModel.h"
#include "libs/Quorvane/Application/MyBase.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <limits>

namespace {

constexpr int kNobody = -1;  // in place of a unit or a weapon

class Writer {
public:
    void number(long long value) { lines += std::to_string(value) + "\n"; }
    void real(float value) {
        char text[32];
        std::snprintf(text, sizeof text, "%g\n", static_cast<double>(value));
        lines += text;
    }
    void text(std::string value) {  // a line feed in it would move all that follows
        std::replace(value.begin(), value.end(), '\n', ' ');
        lines += value + "\n";
    }
    void unit(UnitModel* unit) {
        if (!unit) return number(kNobody);
        for (int value : {unit->getId(), unit->getLevel(), unit->getPlusLimit(), unit->getHpPlusCount(),
                          unit->getAttackPlusCount(), unit->getDefensePlusCount(), unit->getHealPlusCount(),
                          unit->getBug(), unit->getPotentialPoint(), unit->getPotentialBug()})
            number(value);
        if (SkillModel* skill = unit->getSkill()) number(skill->getLevel());
        number(unit->getExperience());
        for (UnitModel::WeaponSlot* slot : unit->getWeaponSlots()) {
            WeaponModel* weapon = slot->getWeapon();
            number(weapon ? weapon->getWeaponId() : kNobody);
            real(weapon ? weapon->getProbability() : 0);
        }
    }

    std::string lines;
};

// Behind the last line everything is empty, and `wasCut` tells it.
class Reader {
public:
    explicit Reader(const std::string& text) : lines(CoopPlayerModel::split(text, '\n')) {}

    std::string text() {
        if (next < lines.size()) return lines[next++];
        wasCut = true;
        return "";
    }
    int number() { return static_cast<int>(std::strtoll(text().c_str(), nullptr, 10)); }
    int number(int least, int most) { return std::clamp(number(), least, std::max(most, least)); }
    float real() { return std::strtof(text().c_str(), nullptr); }
    bool flag() { return number() == 1; }
    bool hasMore() const { return next < lines.size(); }
    // Null for nobody, and for a unit that the master data lack: what follows can't be read then.
    UnitModel* unit() {
        const int id = number();
        if (id == kNobody) return nullptr;
        UnitModel* unit = UnitModel::createFromId(id, number());
        if (!unit) {
            hasUnknownUnit = true;
            return nullptr;
        }
        readGrowth(unit);
        for (UnitModel::WeaponSlot* slot : unit->getWeaponSlots()) {
            const int weaponId = number();
            const float probability = std::clamp(real(), 0.0f, 100.0f);
            WeaponModel* weapon = weaponId >= 0 ? WeaponModel::createFromId(weaponId) : nullptr;
            if (!weapon) continue;
            weapon->setProbability(probability);
            slot->setType(UnitModel::WeaponSlotType::Free);
            slot->setWeapon(weapon);
        }
        return unit;
    }

    bool wasCut = false, hasUnknownUnit = false;

private:
    // Nobody's unit can have more than the player's own could.
    void readGrowth(UnitModel* unit) {
        constexpr int kPlusLimit = 99, kBugs = 99, kAny = std::numeric_limits<int>::max();
        const int extension =
            Quorvane::MyBase::application()->getConstantAsInt("LIMITBREAK_MAX_EXTENSION", 0);
        unit->setPlusLimit(number(0, kPlusLimit + extension));
        for (auto set : {&UnitModel::setHpPlusCount, &UnitModel::setAttackPlusCount,
                         &UnitModel::setDefensePlusCount, &UnitModel::setHealPlusCount})
            (unit->*set)(number(0, unit->getPlusLimit() - unit->getPlusCount()));
        unit->setBug(number(0, kBugs));
        unit->setPotentialPoint(number(0, kAny));
        unit->setPotentialBug(number(0, unit->getPotentialBugMax()));
        if (SkillModel* skill = unit->getSkill()) skill->setLevel(number(1, skill->getLevelMax()));
        unit->setExperience(number(0, kAny));
    }

    const std::vector<std::string> lines;
    std::size_t next = 0;
};

}  // namespace

CoopPlayerModel::CoopPlayerModel() = default;
CoopPlayerModel::~CoopPlayerModel() = default;

CoopPlayerModel* CoopPlayerModel::create() {
    auto* model = new CoopPlayerModel;
    model->autorelease();
    return model;
}

void CoopPlayerModel::setLeader(UnitModel* unit) {
    leader = unit;
}

void CoopPlayerModel::setSecond(UnitModel* unit) {
    second = unit;
}

void CoopPlayerModel::setThird(UnitModel* unit) {
    third = unit;
}

void CoopPlayerModel::setSwappedIndex(const Order& order) {
    constexpr Order kUnchanged{0, 1, 2, 3};
    const bool isOrder = std::is_permutation(order.begin(), order.end(), kUnchanged.begin());
    swappedIndex = isOrder ? order : kUnchanged;
}

std::string CoopPlayerModel::getPlayerName() const {
    return ChatNGWordModel::isNG(playerName) ? "***" : playerName;
}

std::string CoopPlayerModel::getPlayerRankingTitle() const {
    const auto* title = RankingTitleModel::getTitleOf(rankingTitleId);
    return title ? title->getTitle() : "";
}

std::string CoopPlayerModel::getPlayerRankingTitleImage() const {
    const auto* title = RankingTitleModel::getTitleOf(rankingTitleId);
    return title ? title->getImageFilename() : "";
}

// ---- As text ----

CoopPlayerModel* CoopPlayerModel::createFromLightString(const std::string& text) {
    CoopPlayerModel* player = create();
    player->convertFromLightString(text);
    return player;
}

CoopPlayerModel* CoopPlayerModel::createFromHeavyString(const std::string& text) {
    CoopPlayerModel* player = create();
    return player->convertFromHeavyString(text) ? player : nullptr;
}

std::string CoopPlayerModel::convertToLightString() {
    Writer out;
    out.text(playerName);
    out.number(leader ? leader->getId() : kNobody);
    out.number(areaId);
    out.number(stageId);
    return out.lines;
}

void CoopPlayerModel::convertFromLightString(const std::string& text) {
    Reader in(text);
    playerName = in.text();
    leader = UnitModel::createFromId(in.number());
    if (in.hasMore()) areaId = in.number();
    if (in.hasMore()) stageId = in.number();
}

std::string CoopPlayerModel::convertToHeavyString() {
    Writer out;
    out.text(peerId);
    out.number(playerId);
    out.text(playerName);
    out.text(playerCustomTitle);
    for (int value : {playerRank, rankingTitleId, rankingInGroup, rankingInTotal, bugmaxCount})
        out.number(value);
    for (UnitModel* unit : {leader.get(), second.get(), third.get()}) out.unit(unit);
    for (int value : {areaId, stageId, int(ready), int(compUnitChange)}) out.number(value);
    out.text(currentChat);
    out.text(currentStamp);
    out.number(enableLobbyChat);
    out.number(enableBattleSpeed);
    for (int index : swappedIndex) out.number(index);
    out.number(multiVersion);
    return out.lines;
}

bool CoopPlayerModel::convertFromHeavyString(const std::string& text) {
    Reader in(text);
    peerId = in.text();
    playerId = in.number();
    playerName = in.text();
    playerCustomTitle = in.text();
    for (int* value : {&playerRank, &rankingTitleId, &rankingInGroup, &rankingInTotal, &bugmaxCount})
        *value = in.number();
    leader = in.unit();
    if (!leader) return false;
    for (auto* unit : {&second, &third}) {
        *unit = in.unit();
        if (in.hasUnknownUnit) return false;
    }
    areaId = in.number();
    stageId = in.number();
    ready = in.flag();
    compUnitChange = in.flag();
    currentChat = in.text();
    currentStamp = in.text();
    enableLobbyChat = in.flag();
    enableBattleSpeed = in.flag();
    Order order;
    for (int& index : order) index = in.number();
    setSwappedIndex(order);
    if (in.wasCut) return false;
    multiVersion = in.hasMore() ? in.number() : 0;
    return true;
}

std::vector<std::string> CoopPlayerModel::split(const std::string& text, char separator) {
    std::vector<std::string> pieces;
    for (std::size_t start = 0; start < text.size();) {
        const std::size_t end = std::min(text.find(separator, start), text.size());
        pieces.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return pieces;
}
