/*
 * Keeps a list of living delegates, entered by the constructor and removed by the destructor, and
 * passes keyboard news to them.
 */
#include "platform/engine/widget/KeyboardDelegate.h"

#include <algorithm>
#include <vector>

namespace engine {

namespace {

std::vector<KeyboardDelegate*>& delegates() {
    // Never freed, so delegates destroyed at program exit still find it.
    static auto& list = *new std::vector<KeyboardDelegate*>();
    return list;
}

}  // namespace

KeyboardDelegate::KeyboardDelegate() {
    delegates().push_back(this);
}

KeyboardDelegate::~KeyboardDelegate() {
    auto& list = delegates();
    list.erase(std::remove(list.begin(), list.end(), this), list.end());
}

void KeyboardDelegate::tellAllOfKeyboard(const KeyboardInfo& info) {
    // Handlers may create or destroy delegates; the copy keeps the loop valid, and the search
    // skips those already gone.
    std::vector<KeyboardDelegate*> all = delegates();
    for (KeyboardDelegate* delegate : all) {
        const auto& list = delegates();
        if (std::find(list.begin(), list.end(), delegate) != list.end()) delegate->keyboardWillShow(info);
    }
}

}  // namespace engine
