#pragma once

#include "Classes/models/Unit/UnitColor.h"
#include "libs/Quorvane/View/List/ThumbnailSprite.h"

namespace Drelm::Framework::UI {
class UILayer;
}
class UnitModel;

// The picture of a unit in its frame, and nothing else.
class ThumbnailSimple : public Quorvane::ThumbnailSprite {
public:
    static ThumbnailSimple* create(float width, float height);
    static ThumbnailSimple* create() { return create(100, 100); }
    bool init(float width, float height) override;

    virtual void set(UnitModel* unit);  // null: the empty picture
    bool setImageFromFile(const std::string& file) override;
    virtual void clear();
    virtual void resetStatus();  // the three numbers
    void setFrame(UnitColor color, bool exAwake);
    void setFrame(const std::string& file, const std::string& highlightFile);

    // Of the unit that shows.
    int unitId = 0, levelMax = 1, seq = 1;

private:
    Drelm::Framework::UI::UILayer* layout = nullptr;
};
