#include "Classes/Battle/Common/Status/FieldStatusNodeBase.h"

#include "Classes/Battle/Common/Status/StatusNodeBase.h"

namespace Battle {

void FieldStatusNodeBase::replaceOlder(const StatusNodeBase& newcomer, const NodeBase& field) {
    auto value = [](const StatusNodeBase& status, const char* name) {
        return status.GetModel()->GetValue<int>(name);
    };
    for (auto* status : field.GetChildren<StatusNodeBase>()) {
        const bool sameSkill = value(*status, "skill_serial") == value(newcomer, "skill_serial");
        const bool sameSide = value(*status, "invoker_type") == value(newcomer, "invoker_type");
        if (!sameSkill && sameSide) status->deleteNodeImmediately();
    }
}

}  // namespace Battle
