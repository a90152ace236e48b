#pragma once

#include "Classes/models/Gift/GiftItemModel.h"
#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/RefPtr.h"

#include <string>

// An entry of the gift box.
class GiftModel : public Quorvane::ModelBase {
public:
    GiftModel();
    ~GiftModel() override;
    static GiftModel* create();

    const std::string& getGiftId() const { return giftId; }
    void setGiftId(const std::string& text) { giftId = text; }
    GiftItemModel* getItem() const { return item; }
    void setItem(GiftItemModel* reward);
    // The old reward stays when the master data lack the new one's unit, item or weapon. A title may be
    // unknown, and another kind of reward is none of ours, but a gift all the same.
    void setItem(const std::string& type, const GiftItemModel::Numbers& numbers);
    void setItem(const std::string& type, int value, int count) { setItem(type, {value, count}); }

    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getSummary() const { return summary; }
    void setSummary(const std::string& text) { summary = text; }
    const std::string& getDescription() const { return description; }
    void setDescription(const std::string& text) { description = text; }
    // Dates as the server writes them: when it was put there, and until when it can be opened.
    const std::string& getReceipt() const { return receipt; }
    void setReceipt(const std::string& text) { receipt = text; }
    const std::string& getExpire() const { return expire; }
    void setExpire(const std::string& text) { expire = text; }
    bool isChecked() const { return checked; }  // the player has seen it
    void setChecked(bool value) { checked = value; }
    bool isReceived() const { return received; }
    void setReceived(bool value) { received = value; }

private:
    std::string giftId;
    engine::RefPtr<GiftItemModel> item;
    std::string title, summary, description, receipt, expire;
    bool checked = false, received = false;
};
