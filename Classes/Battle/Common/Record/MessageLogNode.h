#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

// A line that the player can read again.
class MessageLogNode : public NodeBase {
public:
    enum MessageLogType { Spoken = 0, System = 1 };  // unset: -1

    static constexpr const char* kTypeName = "MessageLogNode";
    MessageLogNode() : NodeBase(kTypeName) {}

    std::string getMessageLog() const { return GetModel()->GetValue<std::string>("message_log"); }
    void setMessageLog(const std::string& text) { GetModel()->SetValue("message_log", text); }
    int getMessageLogType() const { return GetModel()->GetValue<int>("message_log_type"); }
    void setMessageLogType(int type) { GetModel()->SetValue("message_log_type", type); }
    int getMessageLogIndex() const { return GetModel()->GetValue<int>("message_log_index"); }  // from 1
    void setMessageLogIndex(int index) { GetModel()->SetValue("message_log_index", index); }
    std::string getInvokerName() const { return GetModel()->GetValue<std::string>("invoker_name"); }
    void setInvokerName(const std::string& name) { GetModel()->SetValue("invoker_name", name); }
};

}  // namespace Battle
