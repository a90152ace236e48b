#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

namespace Battle {

class UnitNode;

// Asks whether a unit is to use its skill, or says that it isn't charged yet.
class SkillDialogLayer : public DialogLayer {
public:
    static SkillDialogLayer* create(UnitNode* unit);  // null when its layout is missing

    void setInvokeCallBack(std::function<void(UnitNode*)> callback) { invoke = std::move(callback); }
    void setCloseCallBack(std::function<void()> callback) { closed = std::move(callback); }
    void close() { cancelDialog(); }

private:
    UnitNode* unitNode = nullptr;
    std::function<void(UnitNode*)> invoke;
    std::function<void()> closed;
};

}  // namespace Battle
