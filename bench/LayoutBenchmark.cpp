// Reading a layout of 40 nodes: the first time, and as one of many copies, beside the JSON parser alone. As
// the game reads it, with named nodes in a UI layer, it stands beside parsing the text and making the same
// nodes in code.
#include "Classes/Launch/CCBIAutoLoader.h"
#include "libs/framework/CCBI/CCBManager.h"
#include "libs/framework/UI/UILayer.h"
#include "platform/engine/action/ActionManager.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Json.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/base/Thread.h"
#include "platform/engine/base/Value.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/layout/LayoutDocument.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/runtime/Director.h"
#include "platform/engine/text/Label.h"

#include <benchmark/benchmark.h>

#include <filesystem>
#include <vector>

namespace {

// A dialog as the game has them: 13 rows of a picture, a text and an anchor.
const std::string& dialogText() {
    // Built on the first call and kept, so callers can hold the reference and later calls cost
    // next to nothing.
    static const std::string text = [] {
        std::string rows;
        // Three children per row make 39 nodes, and the layer around them is the fortieth. Row 3,
        // for example, has icon_3 at "3%+40" and title_3 at a height of 30. The separator goes
        // before each row but the first, as JSON allows no comma at the end.
        for (int i = 0; i < 13; ++i) {
            std::string n = std::to_string(i);
            rows += (i ? ",\n  " : "") + (R"({"class": "Sprite", "name": "icon_)" + n +
                                          R"(", "frame": "00_common/ok.png", "pos": ["50%", ")" + n +
                                          R"(%+40"], "scale": 0.5},
  {"class": "Label", "name": "title_)" + n +
                                          R"(", "string": "Row )" + n +
                                          R"(", "fontSize": 24, "pos": [120, )" + n +
                                          R"(0], "anchor": [0, 0.5], "color": [255, 240, 200]},
  "Node anchor_)" + n + "\"");
        }
        // Both timelines animate icon_1, so the rows must keep a node of that name. The first one
        // is marked auto and the second is not.
        return R"({"class": "Layer", "size": ["100%", "100%"], "children": [)" + rows + R"(],
 "timelines": [{"name": "Default Timeline", "auto": true, "length": 0.1, "keys": {"icon_1": {"scale": [[0, 1]]}}},
  {"name": "open", "length": 0.3, "keys": {"icon_1": {"opacity": [[0, 0], [0.3, 255, "sineOut"]]}}}]})";
    }();
    return text;
}

std::string dialogFile() {
    // The static runs this setup once per process, whichever benchmark comes first: the thread and
    // the assets path are set before a layout is read. gameDialogFile calls this function for that
    // setup alone.
    static const std::string path = [] {
        engine::setMainThread();
        engine::Files::setAssetsPath(
            (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets/").string());
        std::string name = (std::filesystem::temp_directory_path() / "tessarune-bench.ccbi").string();
        engine::Files::writeBytes(name, dialogText());
        return name;
    }();
    return path;
}

void readOnce(const std::string& path) {
    auto reader = engine::RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader);
    benchmark::DoNotOptimize(reader->readFile(path, engine::Size(640, 1136)));
    // The reader is let go before the pool is drained, so that neither keeps the nodes of this
    // pass alive into the next one. Without the drain, autoreleased objects would pile up over the
    // iterations.
    reader = nullptr;
    engine::ReleasePool::drain();
}

void layoutReadFirst(benchmark::State& state) {
    std::string path = dialogFile();
    for (auto _ : state) {
        // Dropping the kept documents makes this pass read and parse the file anew, which is the
        // difference from layoutReadAgain.
        engine::LayoutDocument::forgetAll();
        readOnce(path);
    }
}
BENCHMARK(layoutReadFirst)->Unit(benchmark::kMicrosecond);

void layoutReadAgain(benchmark::State& state) {
    std::string path = dialogFile();
    // Nothing is forgotten between passes, so after the first one the document kept from before
    // can be used.
    for (auto _ : state) readOnce(path);
}
BENCHMARK(layoutReadAgain)->Unit(benchmark::kMicrosecond);

void layoutJsonAlone(benchmark::State& state) {
    const std::string& text = dialogText();
    for (auto _ : state) {
        // The value is made and destroyed inside the loop, so freeing the parsed tree is part of
        // the time. The text is already in memory, so reading a file is not.
        engine::Value value;
        benchmark::DoNotOptimize(engine::parseJson(text, value, engine::JsonNumbers::wholeAsInteger));
    }
}
BENCHMARK(layoutJsonAlone)->Unit(benchmark::kMicrosecond);

// ---- As the game does it ----

std::string gameDialogFile() {
    static const std::string path = [] {
        dialogFile();
        // Comes before the first readForGame, since callers get their path from this function.
        // Being inside the static's initializer, it runs once.
        Drelm::Framework::CCBI::CCBIAutoLoader::Init();
        std::string text = dialogText();
        // find stops at the first "Layer", which is the class of the root because that stands
        // before the rows. The 5 is the length of the word replaced; the class becomes "UILayer",
        // the type that readForGame asks for.
        text.replace(text.find("Layer"), 5, "UILayer");
        std::string name = (std::filesystem::temp_directory_path() / "tessarune-bench-game.ccbi").string();
        engine::Files::writeBytes(name, text);
        return name;
    }();
    return path;
}

void readForGame(const std::string& path) {
    using Drelm::Framework::UI::UILayer;
    // The layer is not kept here, so the drain that follows can free it with its children, and
    // many passes don't add up in memory.
    benchmark::DoNotOptimize(Drelm::Framework::CCBI::CCBManager::getInstance()->readFile<UILayer>(path));
    engine::ReleasePool::drain();
    engine::Director::getInstance()->getActionManager()->update(0);  // forgets the timelines that have begun
}

void layoutGameReadFirst(benchmark::State& state) {
    std::string path = gameDialogFile();
    for (auto _ : state) {
        engine::LayoutDocument::forgetAll();
        readForGame(path);
    }
}
BENCHMARK(layoutGameReadFirst)->Unit(benchmark::kMicrosecond);

void layoutGameReadAgain(benchmark::State& state) {
    std::string path = gameDialogFile();
    for (auto _ : state) readForGame(path);
}
BENCHMARK(layoutGameReadAgain)->Unit(benchmark::kMicrosecond);

void layoutGameMadeByHand(benchmark::State& state) {
    // The path is needed for the text, and the call also sets the assets path on which the picture
    // below depends.
    std::string path = gameDialogFile();
    for (auto _ : state) {
        engine::Value value;
        // The parsed value is not used to make the nodes. It is there so that this run pays for
        // reading and parsing as layoutGameReadFirst does, and what remains between the two is the
        // cost of the layout reader itself.
        engine::parseJson(engine::Files::readText(path), value, engine::JsonNumbers::wholeAsInteger);
        auto* layer = Drelm::Framework::UI::UILayer::create();
        for (int i = 0; i < 13; ++i) {
            float y = static_cast<float>(i * 10);
            auto* icon = engine::Sprite::create("00_common/ok.png");
            // 320 is half of the width of 640 that readOnce passes, matching the "50%" in the
            // text.
            icon->setPosition(320, y + 40);
            icon->setScale(0.5f);
            layer->addChild(icon);
            auto* title =
                engine::Label::createWithSystemFont("Row " + std::to_string(i), "Droid Sans Fallback", 24);
            title->setPosition(120, y);
            title->setAnchorPoint(engine::Vec2(0, 0.5f));
            title->setColor(engine::Color3B(255, 240, 200));
            layer->addChild(title);
            // Takes the place of the row's "Node anchor_" entry, without its name.
            layer->addChild(engine::Node::create());
        }
        engine::ReleasePool::drain();
    }
}
BENCHMARK(layoutGameMadeByHand)->Unit(benchmark::kMicrosecond);

// ---- All that the game has ----

const std::vector<std::string>& gameLayouts() {
    static const std::vector<std::string> paths = [] {
        // Called for its setup: the assets path must be set before the search below uses it.
        gameDialogFile();
        std::vector<std::string> found;
        for (const auto& entry :
             std::filesystem::recursive_directory_iterator(engine::Files::assetsPath() + "View")) {
            // The search goes through the subfolders too, and other kinds of files are passed
            // over. The list is kept, so all runs go through the layouts in the same order.
            if (entry.path().extension() == ".ccbi") found.push_back(entry.path().string());
        }
        return found;
    }();
    return paths;
}

void layoutAllReadFirst(benchmark::State& state) {
    for (const std::string& path : gameLayouts())
        readForGame(path);  // the pictures are in memory from here on
    for (auto _ : state) {
        // Forgets once per pass, not once per layout, so a document that several layouts share
        // could still be reused within the pass.
        engine::LayoutDocument::forgetAll();
        for (const std::string& path : gameLayouts()) readForGame(path);
    }
}
BENCHMARK(layoutAllReadFirst)->Unit(benchmark::kMillisecond);

void layoutAllJsonAlone(benchmark::State& state) {
    std::vector<std::string> texts;
    // The files are read before the timing starts, which leaves the parser's work alone in the
    // loop.
    for (const std::string& path : gameLayouts()) texts.push_back(engine::Files::readText(path));
    for (auto _ : state) {
        for (const std::string& text : texts) {
            engine::Value value;
            benchmark::DoNotOptimize(engine::parseJson(text, value, engine::JsonNumbers::wholeAsInteger));
        }
    }
}
BENCHMARK(layoutAllJsonAlone)->Unit(benchmark::kMillisecond);

}  // namespace
