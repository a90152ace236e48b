#pragma once

#include "platform/engine/node/Node.h"

#include <string>

namespace engine {

enum class HAlign { left = 0, center = 1, right = 2 };
enum class VAlign { top = 0, center = 1, bottom = 2 };

struct TTFConfig {
    std::string fontFilePath;
    float fontSize = 12;
};

// A text in one of three kinds of font, switchable at any time. The size is right directly after any setter and
// needs no display; letters are only drawn into an atlas when they are shown.
class Label : public Node {
public:
    static Label* create();
    static Label* createWithSystemFont(const std::string& text, const std::string& font, float size,
                                       const Size& dimensions = {}, HAlign h = HAlign::left, VAlign v = VAlign::top);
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
    float getSystemFontSize() const { return systemFontSize; }
    virtual bool setTTFConfig(const TTFConfig& config);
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
    void setLineHeight(float height);
    float getLineHeight() const;
    int getStringNumLines() const;

    // The node's colour tints everything; this one only the letters.
    void setTextColor(const Color4B& value);
    const Color4B& getTextColor() const { return textColor; }
    // The rim does not change the measured size.
    void enableOutline(const Color4B& color, int width = 1);
    void disableOutline();
    void setBlendFunc(const BlendFunc& func) { blend = func; }
    BlendFunc getBlendFunc() const { return blend; }

    Size getContentSize() const override;
    void draw() override;

private:
    struct Layout;

    std::string string, systemFontName, bmFontPath;
    float systemFontSize = 12;
    TTFConfig ttfConfig;
    Size dimensions;
    HAlign hAlign = HAlign::left;
    VAlign vAlign = VAlign::top;
    Color4B textColor = Color4B::white;
    BlendFunc blend;
    mutable std::unique_ptr<Layout> layout;
};

}  // namespace engine
