#pragma once

#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <array>
#include <set>
#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}

// A party of three, saved under its deck number. Its units are made when they are asked for.
class TeamModel : public Quorvane::ModelBase {
public:
    using Row = std::vector<std::string>;

    static TeamModel* create();
    static TeamModel* create(int deckNo);  // null when there is none
    static engine::Vector<TeamModel*> getAllTeams();

    int getSeq() const { return seq; }  // the deck number
    void setSeq(int value) { seq = value; }
    std::string getName() const;  // a deck without one has its number's
    void setName(const std::string& text) { name = text; }

    // Null for an empty place, and for a unit that is gone. The setters answer the new folder number, -1 for
    // none.
    UnitModel* getLeader() { return unitAt(0); }
    int setLeader(UnitModel* unit) { return place(0, unit); }
    UnitModel* getSecond() { return unitAt(1); }
    int setSecond(UnitModel* unit) { return place(1, unit); }
    UnitModel* getThird() { return unitAt(2); }
    int setThird(UnitModel* unit) { return place(2, unit); }
    virtual UnitModel* getUnit(int index) { return index >= 0 && index < 3 ? unitAt(index) : nullptr; }
    virtual void setUnit(int index, UnitModel* unit) {
        if (index >= 0 && index < 3) place(index, unit);
    }
    virtual int getCost();
    void clearCache();  // after a change of its units: reads them anew

    virtual bool load(int seq);
    virtual bool save();
    virtual bool selectValues(Quorvane::SQLiteManager* db, int seq);
    virtual bool replaceValues(Quorvane::SQLiteManager* db);
    // A negative number stands for all decks.
    static std::vector<Row> selectValuesInternal(Quorvane::SQLiteManager* db, int deckNo);
    static void copyValues(const Row& row, TeamModel* team);
    static bool deleteValues(Quorvane::SQLiteManager* db, int deckNo);
    static bool deleteAll();

    // Folder numbers of those in any deck. Between these two, who leaves a deck still counts.
    static std::set<int> getAllMembers();
    static void beginEdit();
    static void endEdit();

protected:
    TeamModel();
    ~TeamModel() override;

    UnitModel* unitAt(int index);
    int place(int index, UnitModel* unit);
    int costOf(int places);
    void setSeqs(const int (&seqs)[4]);
    // As it is written: null for an empty place.
    engine::Value seqToStore(int index);

private:
    struct Member {
        int seq;
        engine::RefPtr<UnitModel> unit;
    };

    static std::set<int> lockedMembers;

    std::array<Member, 4> members{{{-1, {}}, {-1, {}}, {-1, {}}, {-1, {}}}};  // the last for parties of four
    int seq = 0;
    std::string name;
};
