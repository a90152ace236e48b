#pragma once

#include "Classes/View/Dialog/DialogLayer.h"

// What a pack that gives something each day gives today and tomorrow, in pictures: names as `ImageStore`
// knows them. It shares its layout with home, which tells of amounts and days as well.
class PayLoginDialogLayer : public DialogLayer {
public:
    static PayLoginDialogLayer* showDialog(Ref* target, const Callback& callback, const std::string& banner,
                                           const std::string& todayBonus, const std::string& tomorrowBonus);
    bool init(const std::string& message, Ref* target, Selector selector, const Callback& callback) override;
    // Without a bonus for tomorrow the pack ends, and the next one is offered in its place.
    void setImage(const std::string& banner, const std::string& todayBonus, const std::string& tomorrowBonus);

private:
    void setPicture(const char* sprite, const std::string& image);

    Drelm::Framework::UI::UILayer* reward = nullptr;
};
