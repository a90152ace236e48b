/*
 * Builds a scene around a single layout or movie so that it can be looked at alone.
 * makeLayoutPreview settles the path, sends a file ending in .lwf to the movie branch and gives
 * any other to a LayoutReader, then starts the timeline if one was named. Both branches end in
 * makeSceneWith, which lays the content over a plain colour. A timeline name has no effect on a
 * movie.
 */
#include "Classes/debug/LayoutPreview.h"

#include "platform/engine/Names.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/node/Layer.h"
#include "platform/engine/node/Scene.h"
#include "platform/engine/runtime/Director.h"

#include <algorithm>
#include <filesystem>

using engine::LogPriority;

namespace {

Scene* makeSceneWith(Node* shown) {
    Scene* scene = Scene::create();
    scene->addChild(engine::ColorLayer::create(engine::Color4B(48, 52, 64, 255)));
    scene->addChild(shown);
    return scene;
}

Scene* makeMoviePreview(const std::string& path, const Size& window) {
    engine::LWFNode* movie = engine::LWFNode::create(path);
    if (!movie) return nullptr;
    // Compares the two aspect ratios by cross-multiplying, without a division. A movie of 640 x
    // 960 in a window of 640 x 1136 gives 727040 against 614400, so it isn't the narrower one and
    // is fitted by width.
    if (movie->getMovieWidth() * window.height < movie->getMovieHeight() * window.width) {
        movie->fitForHeight(window.width, window.height);
    } else {
        movie->fitForWidth(window.width, window.height);
    }
    return makeSceneWith(movie);
}

}  // namespace

Scene* makeLayoutPreview(const std::string& file, const std::string& timeline) {
    Size window = engine::Director::getInstance()->getWinSize();
    // A path from the shell is taken as one, anything else as the name of an asset.
    std::error_code ignored;
    // With the error code, a path that can't be examined counts as not existing instead of
    // throwing.
    std::string path =
        std::filesystem::exists(file, ignored) ? std::filesystem::absolute(file).string() : file;
    if (std::filesystem::path(path).extension() == ".lwf") return makeMoviePreview(path, window);
    auto reader =
        RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader(engine::LoaderTable::getInstance()));
    Node* layout = reader->readFile(path, window);
    if (!layout) return nullptr;

    if (!timeline.empty()) {
        engine::AnimationManager* manager = reader->animationManager();
        const auto& timelines = manager->timelines();
        // Checked before run(), so that a mistyped name is answered with the list of those
        // available. A layout without timelines fails here too.
        if (std::none_of(timelines.begin(), timelines.end(),
                         [&](const engine::Timeline* each) { return each->name == timeline; })) {
            engine::log(LogPriority::error, "LayoutPreview",
                        "%s has no timeline \"%s\". It has:", path.c_str(), timeline.c_str());
            for (const engine::Timeline* each : timelines) {
                engine::log(LogPriority::error, "LayoutPreview", "    %s", each->name.c_str());
            }
            return nullptr;
        }
        manager->run(timeline.c_str());
    }

    return makeSceneWith(layout);
}
