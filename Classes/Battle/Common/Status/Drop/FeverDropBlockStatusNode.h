/*
 * Names one kind of panel and the rate at which it drops in the fever. Rate, word and parsed kind
 * are virtual, and the icon and text are built through them, so a subclass that overrides these
 * changes what is shown too.
 */
#pragma once

#include "Classes/Battle/Common/Status/StatusNodeBase.h"
#include "Classes/Battle/Puzzle/Block/BlockUtility.h"

namespace Battle {

// On the board: one kind of panel comes more or less often in the fever.
class FeverDropBlockStatusNode : public StatusNodeBase {
public:
    FeverDropBlockStatusNode() : StatusNodeBase("FeverDropBlockStatusNode") {
        hidesDuplicateAbilityIcon = true;
    }

    virtual float getBlockRate() const { return real("rate"); }
    virtual std::string getBlockType() const { return text("block_type"); }
    virtual FeverBlockType getFeverBlockType(const std::string& name) const {
        return BlockUtility::getFeverBlockType(name);
    }
    // Compares the words themselves, not the kinds they are parsed to, and leaves the rates out.
    bool equals(StatusNodeBase* other) const override {
        auto* same = dynamic_cast<FeverDropBlockStatusNode*>(other);
        return same && same->getBlockType() == getBlockType();
    }
    std::string getIconName() const override;
    std::string getDescription(bool showTurns, bool showCount) override;
    bool shouldHideAbilityIcon(StatusNodeBase* other) override { return equals(other); }
};

}  // namespace Battle
