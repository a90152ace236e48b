#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/base/Vector.h"

#include <string>

// One of the two parts of the title that a player shows, and whether the signed-in player has it.
class CustomTitleModel : public Quorvane::ModelBase {
public:
    enum class Type { Normal, Limited };

    static CustomTitleModel* create();
    static CustomTitleModel* create(int id);  // null when there is none
    // By id.
    static engine::Vector<CustomTitleModel*> getFirstTitles(Type type);
    static engine::Vector<CustomTitleModel*> getSecondTitles(Type type);
    static engine::Vector<CustomTitleModel*> getAllTitles();  // nobody calls it yet
    // What the signed-in player has.
    static bool insertPlayerTitles(const engine::ValueVector& ids);
    static bool deleteFromDB();

    static Type toType(const std::string& text);
    static std::string fromType(Type type);

    int getId() const { return id; }
    void setId(int value) { id = value; }
    Type getType() const { return type; }
    void setType(Type value) { type = value; }
    const std::string& getTitle() const { return title; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getDetail() const { return detail; }
    void setDetail(const std::string& text) { detail = text; }
    bool isAchieved() const { return achieved; }
    void setAchieved(bool value) { achieved = value; }

private:
    static engine::Vector<CustomTitleModel*> select(const std::string& condition,
                                                    const engine::ValueVector& values);

    int id = 0;
    Type type = Type::Normal;
    std::string title, detail;
    bool achieved = false;
};
