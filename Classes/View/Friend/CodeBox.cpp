/*
 * Shows a code in groups while idle and as bare text during typing. The two delegate calls switch
 * between these forms, and `typed` keeps the text as last entered. getCode works from `typed`, so
 * it does not see an edit still in progress.
 */
#include "Classes/View/Friend/CodeBox.h"

#include "Classes/View/Setting/TextField.h"
#include "Classes/models/Text/Formatter.h"
#include "platform/engine/base/Make.h"

CodeBox* CodeBox::add(Node* place, const std::string& placeholder, float fontSize) {
    return engine::make<CodeBox>(place, placeholder, fontSize);
}

bool CodeBox::init(Node* place, const std::string& placeholder, float fontSize) {
    constexpr int kDigits = 9;
    if (!Node::init()) return false;
    box = addTextField(place, placeholder, kDigits, fontSize);
    box->setInputMode(engine::EditBoxInputMode::decimal);
    box->setDelegate(this);
    place->addChild(this);
    return true;
}

std::string CodeBox::getCode() const {
    return Formatter::unformatFriendCode(typed);
}

void CodeBox::editBoxEditingDidBegin(engine::EditBox*) {
    box->setPlaceHolder("");
    box->setText(typed);
    box->moveCaretToEnd();
    box->hideDisplayLabel();
}

void CodeBox::editBoxEditingDidEnd(engine::EditBox*) {
    // Taken before the grouped form goes into the box, or the next edit would start with the
    // grouping in it.
    typed = box->getText();
    box->setText(Formatter::formatFriendCode(typed));
}
