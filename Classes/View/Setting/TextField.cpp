#include "Classes/View/Setting/TextField.h"

#include "platform/engine/drawing/NineSlice.h"
#include "platform/engine/widget/EditBox.h"

using engine::EditBox;

EditBox* addTextField(Node* place, const std::string& placeholder, int maxLength, float fontSize,
                      engine::NineSlice* plate) {
    constexpr engine::Color3B kInk(65, 66, 88);
    const Size size = place->getContentSize();
    EditBox* field =
        EditBox::create(size, plate ? plate : engine::NineSlice::create("00_common/bgi_BasicForm.png"));
    field->setFont("00_common/FZY3B--B51-0.ttf", fontSize);
    field->setFontColor(kInk);
    field->setPlaceHolder(placeholder);
    field->setMaxLength(maxLength);
    field->setInputMode(engine::EditBoxInputMode::singleLine);
    field->setReturnType(engine::EditBoxReturnType::done);
    field->setPosition(size.width / 2, size.height / 2);
    place->addChild(field);
    return field;
}
