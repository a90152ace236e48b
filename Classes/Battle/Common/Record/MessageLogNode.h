#pragma once

#include "Classes/Battle/Common/Framework.h"
#include "libs/framework/Battle/Model/Model.h"
#include "libs/framework/Battle/Node/NodeBase.h"

#include <string>

namespace Battle {

// A line that the player can read again.
class MessageLogNode : public NodeBase {
public:
    static constexpr const char* kTypeName = "MessageLogNode";
    MessageLogNode() : NodeBase(kTypeName) {}

    std::string getMessageLog() const { return GetModel()->GetValue<std::string>("message_log"); }
    int getMessageLogType() const { return GetModel()->GetValue<int>("message_log_type"); }  // 0: spoken
    int getMessageLogIndex() const { return GetModel()->GetValue<int>("message_log_index"); }
    std::string getInvokerName() const { return GetModel()->GetValue<std::string>("invoker_name"); }
};

}  // namespace Battle
