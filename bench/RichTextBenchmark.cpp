// Screens set marked-up texts in every list cell, and story lines as they are told.
#include "libs/Quorvane/View/LabelFactory.h"
#include "libs/Quorvane/View/Text/MultiColorLabel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/base/ReleasePool.h"

#include <benchmark/benchmark.h>

#include <string>
#include <vector>

using Quorvane::LabelFactory;
using Quorvane::MultiColorLabel;

namespace {

// Times setting a sentence of thirteen words on one label with a coloured word, and beside it on
// thirteen plain labels placed by hand. Both sides drain the release pool in each pass, so that
// objects left there do not pile up and freeing them is part of the time.
const std::vector<std::string> kWords = {"The ",  "ember ", "dragon ", "has ", "woken, ", "and ", "its ",
                                         "cave ", "is ",    "warm ",   "as ",  "summer ", "is."};
constexpr float kTextSize = 22;

void richTextSetString(benchmark::State& state) {
    engine::RefPtr<MultiColorLabel> label = engine::make<MultiColorLabel>();
    label->setDefaultSize(kTextSize);
    label->setDimensions(400, 0);
    std::string text;
    // The comparison includes the trailing space that the word has in kWords. The tag splits the
    // text into three stretches: before it, the coloured word and the rest.
    for (const std::string& word : kWords)
        text += word == "dragon " ? "<font color=\"#FF4646\">dragon </font>" : word;
    for (auto _ : state) {
        label->setString(text);
        engine::ReleasePool::drain();
    }
}
BENCHMARK(richTextSetString);

// The same words, each on a label of its own.
void richTextPlain(benchmark::State& state) {
    // This reference keeps the line alive while the pool is drained in each pass.
    engine::RefPtr<engine::Node> line = engine::Node::create();
    for (auto _ : state) {
        // Takes away the labels of the pass before, so the line does not grow.
        line->removeAllChildren();
        float x = 0;
        for (const std::string& word : kWords) {
            engine::Label* label = LabelFactory::create(word, kTextSize);
            label->setPosition(x, 0);
            // The next word starts where this one ends; the gap comes from the space within the
            // word.
            x += label->getContentSize().width;
            line->addChild(label);
        }
        engine::ReleasePool::drain();
    }
}
BENCHMARK(richTextPlain);

}  // namespace
