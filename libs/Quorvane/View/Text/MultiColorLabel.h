#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"
#include "platform/engine/text/Label.h"

#include <string>
#include <vector>

namespace Quorvane {

// One run of a marked-up text: letters of one look, or a picture.
struct AttributedString {
    std::string text;
    engine::Color3B color;
    float size = 0;
    engine::Color4B outlineColor;
    int outlineWidth = 0;  // above 0: there is one
    std::string source;    // the picture; empty for letters
    bool atlas = false;    // the picture is a frame of a sheet
};

// A text with its own small markup:
//
//     Use <font color="red" size="30">3</font> keys <img src="icon/key.png"/>
//
// Elements don't nest and tag names aren't read. Attributes: `color` (a name from colors.plist or "#FFD62C"),
// `size`, `outline_color`, `outline_size` (each behind the shorter name), `src` and `atlas`. Lines break at
// line feeds, and with dimensions also at spaces. Set the looks before the text: they count from the next
// `setString`.
class MultiColorLabel : public Node {
public:
    using HAlign = engine::HAlign;
    using VAlign = engine::VAlign;

    MultiColorLabel();
    ~MultiColorLabel() override;
    bool init() override;
    // With the looks of a plain label, which layouts have: it can't show markup itself. `InPlaceOf` hides
    // that one and stands where it stood.
    static MultiColorLabel* createLike(const engine::Label* look);
    static MultiColorLabel* createInPlaceOf(engine::Label* look);

    virtual void setString(const std::string& text);
    // Without the markup.
    virtual const std::string& getString() const { return plainText; }

    void setDefaultSize(float size) { defaultSize = size; }
    float getDefaultSize() const { return defaultSize; }
    void setDefaultColor(const engine::Color3B& color) { defaultColor = color; }
    const engine::Color3B& getDefaultColor() const { return defaultColor; }
    void enableOutline(const engine::Color4B& color, int width) {
        outlineColor = color;
        outlineWidth = width;
    }
    // (0, 0): lines are as long as they are. The height is only kept.
    void setDimensions(float width, float height) { dimensions = Size(width, height); }
    const Size& getDimensions() const { return dimensions; }
    bool shouldWordwrap() const { return dimensions.width != 0 || dimensions.height != 0; }
    // The rows of a line that wraps stand to one another as lines do, and are about equally long. Otherwise
    // they begin at its left edge, each as full as can be.
    void alignRows() { alignsRows = true; }
    void setLineMargin(float margin) { lineMargin = margin; }

    // These count at once.
    void setHorizontalAlignment(HAlign align);
    HAlign getHorizontalAlignment() const { return hAlign; }
    void setVerticalAlignment(VAlign align);
    VAlign getVerticalAlignment() const { return vAlign; }
    // The label is at least so large.
    void setPreferredSize(const Size& size);
    void setContentSize(const Size& size) override;

    // The pieces appear one after another: runs, or words in a wrapped text.
    void showWithAnimation(float delaySeconds);
    void stopAnimation();
    bool isRunningAnimation() const { return animated; }

    // For what players have written, names above all: it shows as it is, with wider brackets.
    static std::string withoutMarkup(std::string text);

    // How a text is read, step by step.
    static std::size_t findTagStart(const std::string& text, std::size_t from);  // npos: none
    static std::size_t findTagEnd(const std::string& text, std::size_t from);
    static std::vector<std::string> separate(const std::string& text);  // elements and what is between them
    static std::vector<std::string> separate(const std::string& text, char separator);
    static std::string getValue(const std::string& piece);
    static std::string getAttribute(const std::string& piece, const std::string& name);
    static float toSize(const std::string& value, float otherwise);
    static engine::Color3B toColor(const std::string& value, const engine::Color3B& otherwise);
    static std::string colorFromName(const std::string& name);
    std::vector<AttributedString> parse(const std::string& text) const;
    static std::vector<std::vector<AttributedString>> splitLines(std::vector<AttributedString> runs);

private:
    struct Row;

    void arrange();
    Node* makeLine(const std::vector<AttributedString>& runs) const;
    void addWords(const AttributedString& run, std::vector<Row>& rows) const;
    void addText(const AttributedString& run, const std::string& text, bool wraps,
                 std::vector<Row>& rows) const;
    void addPicture(const AttributedString& run, std::vector<Row>& rows) const;
    void placeLines();

    std::string plainText, fontName;
    std::vector<std::vector<AttributedString>> lines;
    float defaultSize = 24, lineMargin = 0;
    engine::Color3B defaultColor = engine::Color3B::white;
    engine::Color4B outlineColor = engine::Color4B::white;
    int outlineWidth = -1;  // none
    HAlign hAlign = HAlign::center;
    VAlign vAlign = VAlign::center;
    Size dimensions, preferredSize;
    bool alignsRows = false, animated = false;
};

}  // namespace Quorvane
