#pragma once

#include "platform/engine/widget/EditBox.h"

#include <string>

// Where a code of nine digits is typed. While nobody types, it stands there in groups.
class CodeBox : public Node, engine::EditBoxDelegate {
public:
    // As large as its place, and in it.
    static CodeBox* add(Node* place, const std::string& placeholder, float fontSize);
    bool init(Node* place, const std::string& placeholder, float fontSize);

    std::string getCode() const;  // without blanks
    void closeKeyboard() { box->closeKeyboard(); }
    void setEnabled(bool on) { box->setEnabled(on); }

private:
    void editBoxEditingDidBegin(engine::EditBox* box) override;
    void editBoxEditingDidEnd(engine::EditBox* box) override;

    engine::EditBox* box = nullptr;
    std::string typed;
};
