/*
 * Tells the player which units a stage refuses and what its limits are. Each limit becomes one
 * line of text, its values turned into readable names. The text, a row of thumbnails and a title
 * are stacked by their measured sizes into one node, which is then handed to an OK dialog. The
 * caller's function is run by that dialog's callback.
 */
#include "Classes/View/Team/Picker/EntryRestriction.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Widget/Thumbnail/Thumbnail.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/StringUtil.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/text/Label.h"

#include <algorithm>

using Quorvane::Localized;

namespace {

// A limit of any other kind keeps its raw value.
std::string nameOf(const std::string& limitType, const std::string& value) {
    if (limitType == "tribe") return UnitModel::toTribeName(value);
    if (limitType == "type") return UnitModel::toTypeName(value);
    return limitType == "color" ? Localized::textOf("constants", value) : value;
}

// Gives kind, operator and values, parted by spaces. A limit value with two entries ends as
// "first, second"; the first gets no comma because nothing precedes it.
std::string describe(const StageModel::StageLimitComparer& limit) {
    std::string values;
    for (const std::string& value : Quorvane::StringUtil::split(limit.limitValue, ',')) {
        values += (values.empty() ? "" : ", ") + nameOf(limit.limitType, value);
    }
    return Localized::textOf("constants", limit.limitType) + " " +
           Localized::textOf("constants", limit.limitOperator) + " " + values;
}

engine::Label* makeLabel(const std::string& text) {
    constexpr engine::Color3B kColor(65, 66, 88);
    engine::Label* label = Quorvane::LabelFactory::create(text, 24);
    label->setColor(kColor);
    return label;
}

// Three units make a row 300 wide with thumbnails at 50, 150 and 250. The content size stays
// unscaled, so callers must apply the scale themselves.
Node* makeRow(const Vector<UnitModel*>& units) {
    constexpr float kStep = 100, kHeight = 160, kScale = 0.7f;
    Node* row = Node::create();
    row->setContentSize(Size(kStep * static_cast<float>(units.size()), kHeight));
    row->setScale(kScale);
    float x = kStep / 2;
    for (UnitModel* unit : units) {
        auto* thumbnail = Thumbnail::create();
        thumbnail->set(ThumbnailViewModel::create(unit));
        thumbnail->setPosition(x, 100);
        row->addChild(thumbnail);
        x += kStep;
    }
    return row;
}

}  // namespace

void showEntryRestriction(const Vector<UnitModel*>& refused, StageModel* stage, std::function<void()> then) {
    constexpr float kLeastWidth = 400, kTextWidth = 500, kMargin = 50;
    std::string message = Localized::textOf("TeamPickerView", "ERROR_UNIT_CANNOT_ENTRY2");
    for (const auto& limit : stage->getStageLimits()) message += "\n" + describe(limit);

    engine::Label* title = makeLabel(Localized::textOf("TeamPickerView", "ERROR_UNIT_CANNOT_ENTRY"));
    engine::Label* body = makeLabel(message);
    // Wrapping changes the label's height, so the width is set before the box is measured.
    body->setDimensions(kTextWidth, 0);
    Node* row = makeRow(refused);
    const Size rowSize = row->getContentSize() * row->getScale();
    const Size box(
        std::max({kLeastWidth, title->getContentSize().width, body->getContentSize().width, rowSize.width}),
        title->getContentSize().height + body->getContentSize().height + rowSize.height);

    Node* content = Node::create();
    content->setContentSize(box + Size(kMargin, kMargin));
    const float middle = content->getContentSize().width / 2;
    // Title hangs from the top, the others stand on their lower edge. With heights of 30, 112 and
    // 90 for title, row and body, the box is 232 high: body from 0 to 90, row to 202, title to
    // 232.
    auto place = [=](Node* node, float anchorY, float y) {
        node->setAnchorPoint(Vec2(0.5f, anchorY));
        node->setPosition(middle, y);
        content->addChild(node);
    };
    place(title, 1, box.height);
    place(row, 0, body->getContentSize().height);
    place(body, 0, 0);

    // `then` is empty by default, and calling an empty function would throw.
    auto* dialog = DialogLayer::showOKDialog("", [then](auto*, auto) {
        if (then) then();
    });
    if (dialog) dialog->setContent(content);
}
