#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <functional>
#include <string>
#include <vector>

namespace Quorvane {

class Button;

// A column of texts, one of them chosen: the first at the beginning.
class SelectBox : public Node {
public:
    // The callback hears of every choice after that.
    static SelectBox* create(const std::vector<std::string>& items,
                             std::function<void(std::string)> callback);
    SelectBox();
    ~SelectBox() override;
    virtual bool init(const std::vector<std::string>& items, std::function<void(std::string)> callback);

    virtual void selected(Ref* sender);          // a button
    void selectByText(const std::string& text);  // nobody calls it yet
    std::string getSelectedItem() const;         // empty without choices

private:
    bool init() override;  // a select box has choices
    void show(Button* button);

    Vector<Button*> buttons;  // from the top
    Button* chosen = nullptr;
    std::function<void(std::string)> callback;
};

}  // namespace Quorvane
