#pragma once

#include "platform/engine/Names.h"
#include "platform/engine/node/Node.h"

#include <string>

namespace Drelm::Framework::UI {
class UILayer;
}
namespace engine {
class Label;
class Sprite;
}  // namespace engine

// The number that pops up where a panel bursts: how many there were so far, or what the panel counts for. The
// last one of a long chain also gets a badge, from "nice" to "fantastic".
//
// The option "CHAIN" asks for running counts, and shows the badge sooner.
class BlockNumber : public Node {
public:
    static void loadFontFile();  // when the battle loads: layers for a whole board
    static void destroy();       // when it ends
    static bool isChainOption();

    static BlockNumber* create();  // null without its layout
    bool init() override;

    void showNumber(int count);
    void showNumberResult(int count);  // with the badge
    // What one panel counts for, against a plain one; below 0: nothing is shown.
    void showNewNumberResult(float value, bool isHeal, bool withResult, int count);
    void showColorBreakNumber(int count);   // nobody calls it yet
    void adjustmentResultPos(float width);  // keeps the badge on a screen of this width
    void close();                           // fades out and goes

    static std::string getNumberName(int count);  // fonts
    static std::string getNumberFontName(float value, bool isHeal);
    static std::string getResultName(int count);  // badges, and their timelines

private:
    using UILayer = Drelm::Framework::UI::UILayer;

    void play(bool withResult, int newCount);
    void showText(engine::Label* label, const std::string& font, const std::string& text);
    void endTimeLine(const std::string& name);
    void keepOnBoard();

    UILayer* numberLayer = nullptr;
    UILayer* resultLayer = nullptr;
    engine::Label* attackLabel = nullptr;
    engine::Label* integerLabel = nullptr;
    engine::Label* fractionalLabel = nullptr;
    engine::Sprite* resultSprite = nullptr;
    float screenWidth = 640;
    int count = 0;
};
