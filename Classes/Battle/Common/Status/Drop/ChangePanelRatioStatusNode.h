/*
 * Holds the new rate at which one colour appears, and sorts it into buff or debuff. The colour is
 * searched for in the status word on each call, and equality, icon and text all build on that
 * result. Two of these are equal when their colours are, whatever their rates.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockAttribute.h"

namespace Battle {

// On the party: changes how often a colour comes.
class ChangePanelRatioStatusNode : public StatusNodeBase {
public:
    ChangePanelRatioStatusNode() : StatusNodeBase("ChangePanelRatioStatusNode") {
        hidesDuplicateAbilityIcon = true;
    }

    BlockAttribute getAttribute() const {
        struct Word {
            const char* name;
            BlockAttribute attribute;
        };
        static constexpr Word kWords[] = {{"red", BlockAttribute::Red},
                                          {"blue", BlockAttribute::Blue},
                                          {"green", BlockAttribute::Green},
                                          {"yellow", BlockAttribute::Yellow},
                                          {"heal", BlockAttribute::Heal}};
        for (const Word& word : kWords) {
            // Finds the name anywhere in the word, and the order of the table decides when several
            // fit: "blue_red" gives Red.
            if (text("status").find(word.name) != std::string::npos) return word.attribute;
        }
        return BlockAttribute::None;
    }
    float getAppearanceRatio() const { return real("val"); }
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<ChangePanelRatioStatusNode*>(other);
        return same && same->getAttribute() == getAttribute();
    }
    int getStatusType() const override {
        // Compared as double: the float nearest to 0.2 is slightly larger than the double, so a
        // rate of 0.2 is still a buff.
        return static_cast<double>(getAppearanceRatio()) < 0.2 ? Debuff : Buff;
    }
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;
    bool shouldHideAbilityIcon(StatusNodeBase* other) override { return equals(other); }
};

}  // namespace Battle
