/*
 * Shows one bonus at a time in a single layout that holds a node for each type. apply() hides all
 * these nodes and reveals the one for the current bonus, with its text. With several bonuses, the
 * end of a timeline moves `index` on and applies the next one; with one bonus no end callback is
 * set and the content stays. The layout starts hidden, and show() or showAppear() reveals it.
 */
#include "Classes/View/Widget/BonusBalloon.h"

#include "libs/Quorvane/Text/Number.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/text/Label.h"

using Drelm::Framework::CCBI::CCBManager;
using Drelm::Framework::UI::UILayer;
using Quorvane::Number;

namespace {

struct TypeRow {
    const char *node, *label;
};
// The rows must stay in the order of BonusBalloon::Type, because apply() uses the type as the
// index: Energy is 5 and picks "enegy". The names are looked up in the layout, so their spelling
// has to match it.
constexpr TypeRow kTypes[] = {
    {"success", "success_rate"},
    {"experience", "experience_rate"},
    {"drop", "drop_rate"},
    {"link", "link_rate"},
    {"bit", "bit_rate"},
    {"enegy", "enegy_rate"},
    {"free_text", "free_text_label"},
};
constexpr const char* kBeginnerNodes[] = {"bit_Beginner", "exp_Beginner"};

std::string textOf(const BonusBalloon::Bonus& bonus) {
    switch (bonus.type) {
        case BonusBalloon::FreeText:
            return bonus.text;
        case BonusBalloon::Energy:
            return Number::toFractionalString(bonus.rate);
        default:
            // "%g" drops trailing zeros: 1.5 gives "1.5" and 2.0 gives "2".
            return Number::format(bonus.rate, "%g");
    }
}

}  // namespace

BonusBalloon* BonusBalloon::create(const std::vector<Bonus>& bonuses) {
    return engine::make<BonusBalloon>(bonuses);
}

BonusBalloon* BonusBalloon::create(const Bonus& bonus) {
    return create(std::vector<Bonus>{bonus});
}

bool BonusBalloon::init(const std::vector<Bonus>& list) {
    if (!Layer::init()) return false;
    bonuses = list;
    layout = CCBManager::getInstance()->readFile<UILayer>("View/Quest_EventItemBadge.ccbi");
    if (!layout) return false;
    layout->setVisible(false);
    addChild(layout);
    if (!bonuses.empty()) apply(bonuses[0]);
    // Only a list of two or more gets the callback, so the modulo in timelineEnded() never divides
    // by zero.
    if (bonuses.size() > 1)
        layout->setTimelineEndCallback([this](const std::string& name) { timelineEnded(name); });
    return true;
}

void BonusBalloon::onEnter() {
    Layer::onEnter();
    playLoop();
}

void BonusBalloon::apply(const Bonus& bonus) {
    auto setShown = [this](const char* name, bool shown) {
        if (Node* node = layout->GetUIComponent(name)) node->setVisible(shown);
    };
    // Everything goes dark first, so that nothing of the previous bonus remains beside the new
    // one.
    for (const TypeRow& row : kTypes) setShown(row.node, false);
    for (const char* name : kBeginnerNodes) setShown(name, false);
    // The type is a plain int and may lie outside the table, so this check has to precede the
    // indexing.
    if (bonus.type < 0 || bonus.type >= static_cast<int>(std::size(kTypes))) return hide();
    const TypeRow& row = kTypes[bonus.type];
    setShown(row.node, true);
    if (auto* label = layout->GetUIComponent<engine::Label>(row.label)) label->setString(textOf(bonus));
}

void BonusBalloon::playLoop() {
    layout->playTimeline(bonuses.size() < 2 ? "Repeat" : "RepeatWithFade");
}

void BonusBalloon::timelineEnded(const std::string& name) {
    if (name == "Appear") {
        // The entrance leads into a timeline of its own, and the bonus changes only when that one
        // ends.
        layout->playTimeline("ConnectToFade");
    } else if (name == "RepeatWithFade" || name == "ConnectToFade") {
        // Wraps around: with three bonuses the index goes 0, 1, 2 and then (2 + 1) % 3 = 0.
        index = (index + 1) % bonuses.size();
        apply(bonuses[index]);
    }
}

void BonusBalloon::show() {
    layout->setVisible(true);
    playLoop();
}

void BonusBalloon::showAppear() {
    layout->setVisible(true);
    layout->playTimeline("Appear");
}

void BonusBalloon::hide() {
    layout->setVisible(false);
}
