#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

namespace Quorvane {
class SQLiteManager;
}

// A hint for a stage or one of its floors.
class HintModel : public Quorvane::ModelBase {
public:
    static HintModel* create();
    // Fills the list with those of a stage and one of its floors; 0 for none. `type`: "complete", "failure".
    // False, and the list as it was, when there are none.
    static bool selectValues(Quorvane::SQLiteManager* db, const std::string& type, int questId, int stageId,
                             int floorId, engine::Vector<HintModel*>& hints);
    static engine::Vector<HintModel*> hintsFor(const std::vector<int>& baseCharacterIds,
                                               const engine::Vector<HintModel*>& hints);

    const std::string& getHint() const { return hint; }
    void setHint(const std::string& text) { hint = text; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& text) { filename = text; }
    int getBaseCharacterId() const { return baseCharacterId; }  // for those who have that unit; 0: for all
    void setBaseCharacterId(int value) { baseCharacterId = value; }

private:
    std::string hint, title, filename;
    int baseCharacterId = 0;
};
