#include "Classes/Battle/Common/Record/MessageLogModel.h"

namespace Battle {

void MessageLogModel::InitModelParams() {
    AddParams({
        {String, "message_log", ""},
        {Int, "message_log_type", -1},  // 1 from the system, 0 spoken
        {String, "invoker_name", ""},
        {Int, "message_log_index", -1},  // from 1
    });
}

}  // namespace Battle
