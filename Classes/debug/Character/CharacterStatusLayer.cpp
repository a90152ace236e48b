/*
 * Lays out one row of name and edit box for each requested parameter that the model has, and keeps
 * the parameter and its box together in a list. That list serves both the lookup by name and the
 * final write, in which the text of each box is parsed back into its parameter. The rows hold
 * pointers into the model, so the model must outlive this layer.
 */
#include "Classes/debug/Character/CharacterStatusLayer.h"

#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/text/Label.h"
#include "platform/engine/widget/EditBox.h"

using engine::EditBox;

namespace Battle {
namespace {

constexpr float kWidth = 500, kHeight = 450, kRow = 42;
constexpr const char* kHitPoints = "max_hp";

}  // namespace

bool CharacterStatusLayer::init(Model* character, const std::vector<const char*>& parameters) {
    if (!initWithColor(engine::Color4B::white, kWidth, kHeight)) return false;
    model = character;
    for (const char* name : parameters) {
        if (IParameter* parameter = model->GetParam(name)) addRow(parameter);
    }
    return true;
}

void CharacterStatusLayer::addRow(IParameter* parameter) {
    constexpr float kLeft = 40, kGap = 30, kFontSize = 22;
    constexpr int kLongest = 1000;
    const std::string type = parameter->GetType();
    // Rows are stacked downwards by the number already added: the first stands at 450 - 10 - 42 =
    // 398, the second at 356. This is why the row is stored only at the end.
    const Vec2 place(kLeft, kHeight - 10 - kRow * static_cast<float>(rows.size() + 1));
    auto* name = engine::Label::createWithSystemFont(parameter->GetName(), "arial", kRow);
    name->setColor(engine::Color3B::black);
    name->setAnchorPoint(Vec2());
    name->setPosition(place);
    addChild(name);
    auto* box = EditBox::create(Size(100, kRow), engine::NineSlice::create("Battle/textField.png"));
    box->setAnchorPoint(Vec2());
    box->setPosition(place + Vec2(name->getContentSize().width + kGap, 0));
    box->setFont("", kFontSize);
    box->setFontColor(engine::Color3B::white);
    box->setMaxLength(kLongest);
    box->setReturnType(engine::EditBoxReturnType::done);
    if (type == "int" || type == "float") box->setInputMode(engine::EditBoxInputMode::numeric);
    if (type == "string") box->setInputMode(engine::EditBoxInputMode::singleLine);
    box->setText(parameter->GetValueAsString());
    addChild(box);
    rows.push_back({parameter, box});
}

EditBox* CharacterStatusLayer::getEditBox(const std::string& parameter) const {
    for (const Row& row : rows) {
        if (row.parameter->GetName() == parameter) return row.box;
    }
    return nullptr;
}

// Without hit points an enemy with a further form would neither act nor change.
void CharacterStatusLayer::dataUpdate() {
    // Each row is parsed, whether its text was edited or not.
    for (const Row& row : rows) row.parameter->ParseStr(row.box->getText().c_str());
    // The lower bound of 1 applies only if the page offers max_hp, and must come after the
    // parsing, which could otherwise overwrite it. A typed 0 becomes 1.
    if (getEditBox(kHitPoints) && model->GetValue<long long>(kHitPoints) < 1)
        model->SetValue(kHitPoints, 1LL);
}

}  // namespace Battle
