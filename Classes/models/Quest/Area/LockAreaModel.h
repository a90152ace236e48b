#pragma once

#include "Classes/models/Quest/Area/EventAreaModel.h"

// A quest whose stages a key opens, so many times. Only those of the type `LockEvent` are announced.
class LockAreaModel : public EventAreaModel {
public:
    // A tile of the screen that lists them.
    class Category {
    public:
        int getId() const { return id; }
        void setId(int value) { id = value; }
        const std::string& getCategory() const { return category; }
        void setCategory(const std::string& text) { category = text; }
        const std::string& getBanner() const { return banner; }
        void setBanner(const std::string& text) { banner = text; }
        Quorvane::DateTime getStart() const { return start; }
        void setStart(const Quorvane::DateTime& date) { start = date; }
        Quorvane::DateTime getEnd() const { return end; }
        void setEnd(const Quorvane::DateTime& date) { end = date; }

    private:
        int id = 0;
        std::string category, banner;
        Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    };

    static LockAreaModel* create();
    static LockAreaModel* create(int areaId);

    static engine::Vector<LockAreaModel*> getAreas();
    static engine::Vector<LockAreaModel*> getAvailableAreas();
    static std::vector<Category> getCategories();  // those of today
    static std::vector<std::string> getKeys();     // codes of the items that open something today

    bool isVisible() override;
    bool shouldShowOnSchedule() override;
    bool canReserve() override { return isLockEvent(); }

    int getCategoryId() const { return categoryId; }
    void setCategoryId(int value) { categoryId = value; }
    int getUnlockLimit() const { return unlockLimit; }  // negative: none
    void setUnlockLimit(int value) { unlockLimit = value; }
    int getUnlockedCount() const { return unlockedCount; }
    void setUnlockedCount(int value) { unlockedCount = value; }
    int getUnlockableCount() const { return unlockLimit - unlockedCount; }

private:
    bool isLockEvent() const { return getType() == QuestType::LockEvent; }

    int categoryId = 0, unlockLimit = 0, unlockedCount = 0;
};
