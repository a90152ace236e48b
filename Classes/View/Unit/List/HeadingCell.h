#pragma once

#include "Classes/models/Unit/List/ThumbnailViewModel.h"

#include <string>

// A row over the whole width of a list of units: whom the next rows show, and how many they are. It has no
// unit.
class HeadingCell : public ThumbnailViewModel {
public:
    enum class Color { Orange, Blue };
    static constexpr float kHeight = 29;

    // An empty text: what the layout says.
    static HeadingCell* create(Color color, const std::string& text, int count, const Size& size);

    const std::string& getText() const { return text; }
    int getCount() const { return count; }
    std::string getFileName() const override { return ""; }
    bool isTouchEnabled() const override { return false; }
    bool useDefaultThumbnail() const override { return false; }
    Node* createExtraCell() override;
    Size getExtraCellSize() const override { return size; }

protected:
    HeadingCell(Color color, const std::string& text, int count, const Size& size);

private:
    Color color;
    std::string text;
    int count;
    Size size;
};
