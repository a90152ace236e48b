#pragma once

#include "Classes/View/Widget/Thumbnail/Thumbnail.h"

// A unit on a sheet that says how many there are of it, and how many are chosen. Lists use it where materials
// are picked from stacks.
class MaterialThumbnail : public Thumbnail {
public:
    static MaterialThumbnail* create(float width, float height);
    static MaterialThumbnail* create() { return create(122, 143); }
    bool init(float width, float height) override;

    bool setImageFromFile(const std::string& file) override;
    void reset() override;
    void clear() override;

private:
    void showCounts(int count, int selected);

    UILayer* sheet = nullptr;
};
