#pragma once

#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/widget/EditBox.h"

#include <functional>

namespace Battle {

// Chooses a level, a step at a time or typed. What that means says who has opened it.
class LvSettingLayer : public engine::ColorLayer, engine::EditBoxDelegate {
public:
    static LvSettingLayer* create(int level, int maxLevel) {
        return engine::make<LvSettingLayer>(level, maxLevel);
    }
    bool init(int level, int maxLevel);

    std::function<void(int level)> onChangeLv;
    std::function<void()> onClose;  // right before it goes

private:
    void didTapChengeButton(Ref* sender);  // whose tag is the step
    void didTapOkButton(Ref* sender);
    void set(int level);
    void editBoxReturn(engine::EditBox* box) override;

    engine::EditBox* levelEditBox = nullptr;
    int maxLevel = 1, currentLevel = 1;
};

}  // namespace Battle
