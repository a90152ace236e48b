#pragma once

#include "Classes/models/TotalWar/TotalWarCorpsModel.h"
#include "platform/engine/base/Value.h"

// The player's corps. The one list is My::TotalWarCorpsList(); it is changed in place.
class TotalWarCorpsListModel : public Quorvane::ModelBase {
public:
    static TotalWarCorpsListModel* create();

    const engine::Vector<TotalWarCorpsModel*>& getCorps() const { return corps; }
    // Null when there is none.
    TotalWarCorpsModel* getCorpsFromIndex(int index) const;
    TotalWarCorpsModel* getCorpsFromCorpsNo(int corpsNo) const;

    // The target keeps its number and its union units' names.
    void copyCorpsForm(int from, int to);
    // Main units of the current corps, by team number: what the server is told of a battle.
    engine::ValueMap getCurrentCorpsCharacterIdList();
    // Each corps as the server describes it; those it leaves out are emptied. Unknown numbers are skipped.
    void setCorpsFromResponse(const engine::ValueVector& corpsTexts);

    // One of them, as far as the server describes it: what it leaves out stays.
    void updateCorps(const engine::ValueMap& corpsText);
    // The same form, with the union units' totals, for the server.
    static engine::ValueMap describeCorps(const TotalWarCorpsModel& corps);

    // By corps number: changed since it was last loaded or saved.
    static std::map<int, bool> m_existsChange;
    static bool isExistsChange();

    int currentCorpsIndex = 0;
    bool isCorpsReceived = false;  // from the server, since the process began

private:
    void init();

    engine::Vector<TotalWarCorpsModel*> corps;
};
