/*
 * Keeps the folder numbers of a deck and turns them into units late. Rows come in through
 * selectValuesInternal and copyValues, which store numbers only; unitAt makes a unit when it is
 * first asked for, and seqToStore goes back to numbers for saving. The static set lockedMembers is
 * shared by all teams: beginEdit fills it, getAllMembers adds it to its answer, and endEdit clears
 * it.
 */
#include "Classes/models/Team/TeamModel.h"

#include "Classes/models/Storage/RowReader.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Storage/SQLiteManager.h"
#include "libs/Quorvane/Text/Localized.h"

using engine::Value;
using Quorvane::SQLiteManager;

std::set<int> TeamModel::lockedMembers;

TeamModel::TeamModel() = default;
TeamModel::~TeamModel() = default;

TeamModel* TeamModel::create() {
    auto* model = new TeamModel;
    model->autorelease();
    return model;
}

TeamModel* TeamModel::create(int deckNo) {
    auto* model = create();
    return model->load(deckNo) ? model : nullptr;
}

engine::Vector<TeamModel*> TeamModel::getAllTeams() {
    engine::Vector<TeamModel*> teams;
    for (const Row& row : selectValuesInternal(SQLiteManager::getInstance(), -1)) {
        auto* team = create();
        copyValues(row, team);
        teams.pushBack(team);
    }
    return teams;
}

std::string TeamModel::getName() const {
    if (!name.empty()) return name;
    // Deck numbers count from 0 but are shown from 1: deck 0 gets the default name followed by 1.
    return Quorvane::Localized::textOf("TeamModel", "DEFAULT_PARTY_NAME") + std::to_string(seq + 1);
}

UnitModel* TeamModel::unitAt(int index) {
    Member& member = members[static_cast<std::size_t>(index)];
    // A unit that can't be made stays null here and is tried again at the next call.
    if (!member.unit && member.seq >= 0) member.unit = UnitModel::createFromSeq(member.seq);
    return member.unit;
}

int TeamModel::place(int index, UnitModel* unit) {
    members[static_cast<std::size_t>(index)] = {unit ? unit->getSeq() : -1, unit};
    return unit ? unit->getSeq() : -1;
}

int TeamModel::getCost() {
    return costOf(3);
}

int TeamModel::costOf(int places) {
    int cost = 0;
    for (int i = 0; i < places; ++i) {
        if (const UnitModel* unit = unitAt(i)) cost += unit->getCost();
    }
    return cost;
}

void TeamModel::clearCache() {
    for (Member& member : members) {
        // A unit with a negative number can't be made again from that number, so it stays.
        if (member.seq >= 0) member.unit = nullptr;
    }
}

void TeamModel::setSeqs(const int (&seqs)[4]) {
    for (std::size_t i = 0; i < members.size(); ++i) {
        if (members[i].seq != seqs[i]) members[i] = {seqs[i], nullptr};
    }
}

Value TeamModel::seqToStore(int index) {
    // Asks for the unit rather than the stored number, so a number whose unit is gone is written
    // as null.
    const UnitModel* unit = unitAt(index);
    return unit ? Value(unit->getSeq()) : Value();
}

bool TeamModel::load(int seq) {
    // A negative number would match all decks in the query, and the first of them would be loaded.
    return seq >= 0 && selectValues(SQLiteManager::getInstance(), seq);
}

bool TeamModel::save() {
    return replaceValues(SQLiteManager::getInstance());
}

bool TeamModel::selectValues(SQLiteManager* db, int seq) {
    const auto rows = selectValuesInternal(db, seq);
    if (rows.empty()) return false;
    copyValues(rows.front(), this);
    return true;
}

bool TeamModel::replaceValues(SQLiteManager* db) {
    // getName fills in the default for a deck without a name, so that text is what gets stored.
    return db->replaceValues(
        "REPLACE INTO usr.decks (deck_no, folder_unit_no_1, folder_unit_no_2, folder_unit_no_3, name) "
        "VALUES (?, ?, ?, ?, ?)",
        {seq, seqToStore(0), seqToStore(1), seqToStore(2), getName()});
}

std::vector<TeamModel::Row> TeamModel::selectValuesInternal(SQLiteManager* db, int deckNo) {
    return db->getValuesForKeys(
        "SELECT deck_no, coalesce(folder_unit_no_1, -1), coalesce(folder_unit_no_2, -1), "
        "coalesce(folder_unit_no_3, -1), coalesce(name, '') FROM usr.decks "
        "WHERE ?1 < 0 OR deck_no = ?1 ORDER BY deck_no",
        {deckNo});
}

void TeamModel::copyValues(const Row& row, TeamModel* team) {
    RowReader next(row);
    team->seq = next.number();
    // Declarators in one statement are evaluated from left to right, so the numbers come in column
    // order.
    const int leader = next.number(), second = next.number(), third = next.number();
    team->setSeqs({leader, second, third, -1});
    team->name = next.text();
}

bool TeamModel::deleteValues(SQLiteManager* db, int deckNo) {
    return db->deleteForKey("DELETE FROM usr.decks WHERE ?1 < 0 OR deck_no = ?1", {deckNo});
}

bool TeamModel::deleteAll() {
    return deleteValues(SQLiteManager::getInstance(), -1);
}

std::set<int> TeamModel::getAllMembers() {
    std::set<int> all = lockedMembers;
    for (const Row& row : selectValuesInternal(SQLiteManager::getInstance(), -1)) {
        RowReader next(row);
        next.number();
        for (int i = 0; i < 3; ++i) {
            if (const int seq = next.number(); seq >= 0) all.insert(seq);
        }
    }
    return all;
}

void TeamModel::beginEdit() {
    // Taken before the decks change: if folder number 5 is then removed from its last deck,
    // getAllMembers still returns it until endEdit.
    lockedMembers = getAllMembers();
}

void TeamModel::endEdit() {
    lockedMembers.clear();
}
