#pragma once

#include "platform/engine/node/Node.h"

#include <memory>
#include <string>

namespace engine {

class Font;
struct FontAtlas;
struct TextStyle;

enum class HAlign { left = 0, center = 1, right = 2 };
enum class VAlign { top = 0, center = 1, bottom = 2 };

struct TTFConfig {
    std::string fontFilePath;
    float fontSize = 12;
};

// A text in one of three kinds of font; setting one switches to it. The size is right directly after any
// setter and needs no display; letters are only placed, and drawn into an atlas, when they are shown.
class Label : public Node {
public:
    static Label* create();
    static Label* createWithSystemFont(const std::string& text, const std::string& font, float size,
                                       const Size& dimensions = {}, HAlign h = HAlign::left,
                                       VAlign v = VAlign::top);
    static Label* createWithTTF(const TTFConfig& config, const std::string& text, HAlign h = HAlign::left);
    static Label* createWithTTF(const std::string& text, const std::string& file, float size,
                                const Size& dimensions = {}, HAlign h = HAlign::left, VAlign v = VAlign::top);
    static Label* createWithBMFont(const std::string& file, const std::string& text, HAlign h = HAlign::left);

    Label();
    ~Label() override;

    virtual void setString(const std::string& text);
    virtual const std::string& getString() const { return string; }

    // Fonts are found by file, by name, else the default face stands in.
    virtual void setSystemFontName(const std::string& name);
    const std::string& getSystemFontName() const { return systemFontName; }
    virtual void setSystemFontSize(float size);
    float getSystemFontSize() const { return systemFontSize; }  // also while another kind of font is shown
    virtual bool setTTFConfig(const TTFConfig& config);  // the line height becomes the font's own again
    const TTFConfig& getTTFConfig() const { return ttfConfig; }
    virtual bool setBMFontFilePath(const std::string& file);  // false when unreadable: the earlier font stays
    const std::string& getBMFontFilePath() const { return bmFontPath; }

    // A side of 0 is free. Text larger than its box is drawn whole.
    virtual void setDimensions(float width, float height);
    const Size& getDimensions() const { return dimensions; }
    void setAlignment(HAlign h, VAlign v);
    void setAlignment(HAlign h) { setAlignment(h, vAlign); }
    HAlign getHorizontalAlignment() const { return hAlign; }
    VAlign getVerticalAlignment() const { return vAlign; }
    void setAdditionalKerning(float space);  // TTF only, as the line height
    float getAdditionalKerning() const { return kerning; }
    void setLineHeight(float height);
    float getLineHeight() const;
    int getStringNumLines() const { return lineCount; }

    // The node's colour tints everything; this one only the letters. Bitmap fonts bring their own.
    void setTextColor(const Color4B& value) { textColor = value; }
    const Color4B& getTextColor() const { return textColor; }
    // The rim does not change the measured size. Not for bitmap fonts.
    void enableOutline(const Color4B& color, int width = 1);
    void disableOutline() { enableOutline({}, 0); }
    int getOutlineSize() const { return outlineWidth; }
    void setBlendFunc(const BlendFunc& func) { blend = func; }
    BlendFunc getBlendFunc() const { return blend; }

    void draw() override;

private:
    enum class Kind { system, ttf, bitmap };
    struct Drawing;

    void choose(Kind now, const std::string& fontName);
    TextStyle style() const;
    const std::string& shownString() const;
    void measure();
    void placeLetters();

    std::string string, systemFontName, bmFontPath;
    float systemFontSize = 12, kerning = 0, lineHeight = 0;
    TTFConfig ttfConfig;
    Font* font;  // of the present kind, found when it is set: that looks at files
    const FontAtlas* bitmapFont = nullptr;
    Kind kind = Kind::system;
    Size dimensions;
    HAlign hAlign = HAlign::left;
    VAlign vAlign = VAlign::top;
    int lineCount = 0, outlineWidth = 0;
    Color4B textColor = Color4B::white, outlineColor;
    BlendFunc blend;
    std::unique_ptr<Drawing> drawing;  // null: to be placed again
};

}  // namespace engine
