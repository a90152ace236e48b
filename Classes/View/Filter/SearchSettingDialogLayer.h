#pragma once

#include "Classes/View/Setting/SettingDialogLayer.h"
#include "Classes/models/Unit/FilterInfo.h"

class CheckBox;

// What the search of a list looks at, and whether its box is always open.
class SearchSettingDialogLayer : public SettingDialogLayer {
public:
    // `decided` hears of OK only, and may be empty. Null without its layout.
    static SearchSettingDialogLayer* showDialog(SearchCheck target, std::function<void(SearchCheck)> decided);

private:
    friend class SettingDialogLayer;
    bool build(const engine::Color4B& background) override;
    void closed(ButtonID button) override;
    void choose(SearchCheck target);

    ToggleButton* alwaysOpen = nullptr;
    std::vector<CheckBox*> boxes;  // in the order of SearchCheck
    SearchCheck selected = SearchCheck::Name;
    std::function<void(SearchCheck)> decided;
};
