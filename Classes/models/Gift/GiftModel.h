#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

// An entry of the gift box.
class GiftModel : public Quorvane::ModelBase {
public:
    static GiftModel* create();

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    GiftItemModel* getItem() const { return item; }
    void setItem(GiftItemModel* reward) { item = reward; }

private:
    std::string title;
    engine::RefPtr<GiftItemModel> item;
};
