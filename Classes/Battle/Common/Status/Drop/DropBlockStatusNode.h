#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

#include <vector>

namespace Battle {

// On the board: some of the new panels are of a special kind.
class DropBlockStatusNode : public StatusNodeBase {
public:
    DropBlockStatusNode() : StatusNodeBase("DropBlockStatusNode") { hidesDuplicateAbilityIcon = true; }

    BlockType getBlockType() const;            // Normal when none is named
    BlockAttribute getBlockAttribute() const;  // None leaves the panel's own
    bool isTargetAttribute(BlockAttribute attribute) const;
    const std::string& getColor() const { return text("color"); }

    // The chance for each new panel: 0.3 is 30 %.
    float getSelectRate() const { return real("rate"); }
    void setSelectRate(float rate) { GetModel()->SetValue("rate", rate); }
    // How many are left; below 0: no limit. At 0 a skill's status goes.
    int getMaxCount() const { return number("max_count"); }
    void setMaxCount(int count);

    int getCpDropTarget() const { return number("cp_drop_target"); }
    int getAddIndex() const { return number("add_index"); }

    // Either may be drawn: the count-down from random stream 0, the value from stream 2.
    int getCountDown() const;
    float getBlockValue() const;
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<DropBlockStatusNode*>(other);
        return same && same->getBlockType() == getBlockType() && same->getColor() == getColor();
    }
    bool checkConditionActive() override;  // an ability's starts each turn with its full count
    int getStatusType() const override;
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;
    bool shouldHideAbilityIcon(StatusNodeBase* other) override { return equals(other); }

private:
    float getBlockValueByRoulette(const std::vector<std::string>& values) const;
};

}  // namespace Battle
