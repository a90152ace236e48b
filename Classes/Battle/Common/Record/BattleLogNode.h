#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

// One entry of the battle's log: who did what, and when. See BattleLogModel.
class BattleLogNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "BattleLogNode";
    BattleLogNode() : NodeBase(kTypeName) {}

    std::string getTransactionId() const { return GetModel()->GetValue<std::string>("transaction_id"); }
    void setTransactionId(const std::string& id) { GetModel()->SetValue("transaction_id", id); }
    int getFloorNo() const { return GetModel()->GetValue<int>("floor"); }
    void setFloorNo(int floor) { GetModel()->SetValue("floor", floor); }
    int getTurn() const { return GetModel()->GetValue<int>("turn"); }
    void setTurn(int turn) { GetModel()->SetValue("turn", turn); }
    int getSeqNo() const { return GetModel()->GetValue<int>("seq"); }
    void setSeqNo(int number) { GetModel()->SetValue("seq", number); }
    void setAction(const std::string& action) { GetModel()->SetValue("action", action); }
    void setCategory(const std::string& category) { GetModel()->SetValue("category", category); }
    void setCharacterIndex(int index) { GetModel()->SetValue("index", index); }
    void setCharacterId(int id) { GetModel()->SetValue("chara_id", id); }
    void setDetail(const std::string& detail) { GetModel()->SetValue("detail", detail); }
};

}  // namespace Battle
