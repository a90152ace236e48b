// Lists set and shorten hundreds of names while they scroll.
#include "platform/engine/text/Label.h"
#include "platform/engine/text/SystemFonts.h"

#include <benchmark/benchmark.h>
#include <ft2build.h>
#include FT_FREETYPE_H

#include <string>

using engine::Label;

namespace {

// Times what a label costs when its text is set, measured, shortened, wrapped or given to a new
// label, with bare FreeType for comparison. The label runs other than labelCreate make their label
// before the loop, so they time work on an existing one. The FreeType run spells out the same text
// as UTF-32 and must be changed along with this name.
const std::string kName = "炎の竜騎士バハムート・改 Lv.99";
constexpr float kRoom = 160;

engine::RefPtr<Label> makeLabel() {
    return engine::RefPtr<Label>::adopt(new Label);
}

void labelMeasure(benchmark::State& state) {
    auto label = makeLabel();
    label->setSystemFontSize(22);
    bool other = false;
    for (auto _ : state) {
        // The first pass sets the name, the next the empty string, and so on, so the text changes
        // on each pass and the time is an average of the two.
        label->setString((other = !other) ? kName : "");
        benchmark::DoNotOptimize(label->getContentSize());
    }
}
BENCHMARK(labelMeasure);

// Byte by byte, as the game does it.
void labelCutToWidth(benchmark::State& state) {
    auto label = makeLabel();
    label->setSystemFontSize(22);
    for (auto _ : state) {
        std::string name = kName;
        label->setString(name);
        // The dots count towards the width. A three-byte character takes three passes to go, and
        // the loop relies on the dots alone fitting into kRoom, since pop_back needs a string that
        // isn't empty.
        while (label->getContentSize().width > kRoom) {
            name.pop_back();
            label->setString(name + "...");
        }
        benchmark::DoNotOptimize(name);
    }
}
BENCHMARK(labelCutToWidth);

void labelCreate(benchmark::State& state) {
    for (auto _ : state) {
        auto label = makeLabel();
        label->setSystemFontName("arial");
        label->setSystemFontSize(22);
        label->setString(kName);
        benchmark::DoNotOptimize(label->getContentSize());
    }
}
BENCHMARK(labelCreate);

void labelWrapStory(benchmark::State& state) {
    auto label = makeLabel();
    label->setDimensions(400, 0);
    std::string story;
    for (int i = 0; i < 12; ++i)
        story += "「冒険の始まり」まで、あと少し。Words stay whole when a line ends.";
    for (auto _ : state) {
        label->setString(story);
        // Clearing the text makes the next setString a real change.
        label->setString("");
    }
    state.SetBytesProcessed(static_cast<std::int64_t>(state.iterations() * story.size()));
}
BENCHMARK(labelWrapStory);

// The same name with the font library alone, its letters' widths asked for each time.
void labelMeasurePlain(benchmark::State& state) {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Init_FreeType(&library);
    if (FT_New_Face(library, engine::systemFontFiles(false).back().c_str(), 0, &face) != 0)
        return state.SkipWithError("no font");
    // FreeType takes sizes in 64ths of a point, and at 72 dpi a point is a pixel, so this is 22
    // pixels, like the labels.
    FT_Set_Char_Size(face, 0, 22 * 64, 72, 72);
    const std::u32string points = U"炎の竜騎士バハムート・改 Lv.99";
    for (auto _ : state) {
        long width = 0;
        for (char32_t point : points) {
            FT_Load_Char(face, point, FT_LOAD_DEFAULT);
            width += face->glyph->advance.x;
        }
        benchmark::DoNotOptimize(width);
    }
    // This also frees the faces opened from the library.
    FT_Done_FreeType(library);
}
BENCHMARK(labelMeasurePlain);

}  // namespace
