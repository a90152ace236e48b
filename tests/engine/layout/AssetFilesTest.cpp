// Reads every resource file that the project writes by hand. What a file gets
// wrong is only logged while the game runs, so each such line fails here.
#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/base/ReleasePool.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "platform/engine/drawing/TextureCache.h"
#include "platform/engine/effect/ParticleSystem.h"
#include "platform/engine/layout/LWFNode.h"
#include "platform/engine/layout/LayoutDocument.h"
#include "platform/engine/layout/LayoutReader.h"
#include "platform/engine/layout/NodeLoader.h"
#include "platform/engine/text/Label.h"
#include "tests/engine/layout/LayoutFixture.h"

#include <algorithm>
#include <filesystem>

namespace {

// The kind of engine node that stands in for a game class; standIn turns it into a loader.
enum class Base { node, layer, sprite, particles };

// The game's own classes in layouts. Plain nodes stand in for them here, so
// that a missing picture is reported and not replaced. A class that only one
// screen registers belongs here too.
const std::pair<const char*, Base> gameClasses[] = {
    {"AppleIcon", Base::node},
    {"AsyncSprite", Base::sprite},
    {"BannerStage", Base::layer},
    {"BattleQuestResultItem", Base::layer},
    {"BugIcon", Base::node},
    {"CCAddSprite", Base::sprite},
    {"CCCameraNode", Base::node},
    {"CCLocalizedSprite", Base::sprite},
    {"CCParticleSystemQuadForCCB", Base::particles},
    {"EventStageHeader", Base::layer},
    {"IndicateStatusSwitcher", Base::node},
    {"ItemThumbnail", Base::layer},
    {"MarqueeLabel", Base::node},
    {"MaterialUnit", Base::layer},
    {"MaterialUnit10", Base::layer},
    {"MultiColorLabel", Base::node},
    {"NormalUISpriteButton", Base::sprite},
    {"PartyMemberItem", Base::layer},
    {"PotentialIcon", Base::node},
    {"Thumbnail", Base::layer},
    {"ThumbnailSimple", Base::layer},
    {"TotalWarCorpsMemberItem", Base::node},
    {"UILayer", Base::layer},
    {"UINodeButton", Base::node},
    {"UISpriteButton", Base::sprite},
    {"UnitHabitats", Base::node},
    {"UnitTab", Base::node},
    {"WeaponThumbnail", Base::layer},
    {"WeaponThumbnail_Small", Base::layer},
};

// Makes a new loader on each call. Base::node leaves the switch and gets the plain loader at the
// end.
RefPtr<engine::NodeLoader> standIn(Base base) {
    switch (base) {
        case Base::layer:
            return RefPtr<engine::LayerLoader>::adopt(new engine::LayerLoader);
        case Base::sprite:
            return RefPtr<engine::SpriteLoader>::adopt(new engine::SpriteLoader);
        case Base::particles:
            return RefPtr<engine::ParticleSystemLoader>::adopt(new engine::ParticleSystemLoader);
        case Base::node:
            break;
    }
    return RefPtr<engine::NodeLoader>::adopt(new engine::NodeLoader);
}

// Finds the node that a track means by its number, searching depth first. 0 is the node that owns
// the timelines, and null means that no node has the number. The result points into the given
// tree, so it is good only as long as the document lives.
const engine::LayoutNode* findAnimated(const engine::LayoutNode& layout, int index) {
    if (index == 0) return &layout;
    for (const engine::LayoutNode& child : layout.children) {
        if (child.animatedIndex == index) return &child;
        // A child with timelines of its own can be the target, as it was compared above, but the
        // search doesn't go inside: the numbers in there belong to the child's own timelines.
        const engine::LayoutNode* found = child.timelines ? nullptr : findAnimated(child, index);
        if (found) return found;
    }
    return nullptr;
}

// A node that fades takes its children along, or says that it doesn't.
void checkFades(const engine::LayoutNode& node) {
    // Children come before the early return, because a node without timelines may still hold
    // layouts that have some.
    for (const engine::LayoutNode& child : node.children) checkFades(child);
    if (!node.timelines) return;
    for (const engine::AnimationTrack& track : node.timelines->tracks) {
        if (track.property != engine::AnimatedProperty::opacity) continue;
        const engine::LayoutNode* faded = findAnimated(node, track.node);
        // ASSERT leaves only this call of checkFades, before faded is used; the callers go on with
        // the other nodes.
        ASSERT_NE(faded, nullptr);
        const auto& properties = faded->properties;
        // Only the presence of the key counts: "cascade": false passes as well, since it says that
        // the children are meant to stay.
        const bool saysSo = std::any_of(properties.begin(), properties.end(),
                                        [](const auto& property) { return property.first == "cascade"; });
        EXPECT_TRUE(saysSo || faded->children.empty())
            << "a timeline fades " << faded->className << " \"" << faded->name
            << "\", whose children need \"cascade\": true, or false to stay";
    }
}

// Reads a layout twice: as a document, whose tracks and properties checkFades needs, and through a
// reader that builds the nodes. If parsing gives null, only the fade check is skipped, and the
// reader must still return a root.
void checkLayout(const std::string& path) {
    const auto document = engine::LayoutDocument::parse(engine::Files::readText(path), nullptr);
    if (document) checkFades(document->root);
    auto reader = RefPtr<engine::LayoutReader>::adopt(new engine::LayoutReader);
    RefPtr<Node> root = reader->readFile(path, Size(640, 1136));
    EXPECT_NE(root, nullptr);
    // Starting each timeline applies its first keys without a step, so slips that are logged on
    // the way reach the caller's log check. root has to stay alive through this loop.
    for (auto& entry : *reader->animationManagers()) {
        for (engine::Timeline* timeline : entry.second->timelines()) entry.second->run(timeline->id);
    }
}

// Tells the kinds of list apart by their keys: "frames" marks a sprite sheet and "max" a particle
// system. Other lists only have to be readable and not empty.
void checkPropertyList(const std::string& path) {
    ValueMap list = engine::Files::readValueMap(path);
    EXPECT_FALSE(list.empty());
    if (list.count("frames")) {
        engine::SpriteFrameCache::getInstance()->addSpriteFramesWithFile(path);
        // Takes the frames out again, so that a layout read later can't find a picture just
        // because this sheet was checked before it.
        engine::SpriteFrameCache::getInstance()->removeSpriteFramesFromFile(path);
    } else if (list.count("max")) {
        engine::ParticleSystem::create(path);
    }
}

void checkMovie(const std::string& path) {
    // The handler returns a string, so it has to use EXPECT; ASSERT works only in functions that
    // return void. The path goes back unchanged.
    auto lookForPicture = [](const std::string& picture, const std::string&, const std::string&) {
        EXPECT_TRUE(engine::Files::exists(picture)) << "no picture " << picture;
        return picture;
    };
    EXPECT_NE(engine::LWFNode::create(path, lookForPicture), nullptr);
}

}  // namespace

TEST(AssetFilesTest, EveryResourceFileReadsWithoutASlip) {
    AppBox app;
    engine::LoaderTable* table = engine::LoaderTable::getInstance();
    // The table is shared by the whole process, so the loop at the end of the test takes these
    // names out again for the tests that follow.
    for (const auto& entry : gameClasses) table->registerLoader(entry.first, standIn(entry.second));

    std::map<std::string, std::function<void(const std::string&)>> checks = {
        {".ccbi", checkLayout},
        {".plist", checkPropertyList},
        {".lwf", checkMovie},
        {".fnt",
         [](const std::string& path) { EXPECT_TRUE(engine::Label::create()->setBMFontFilePath(path)); }},
    };
    std::string root = AppBox::assetsFolder();
    int files = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root)) {
        // The extension includes its dot and is compared exactly; files of other kinds are passed
        // over and not counted.
        auto check = checks.find(entry.path().extension().string());
        if (check == checks.end() || !entry.is_regular_file()) continue;
        std::string path = entry.path().string();
        SCOPED_TRACE(std::filesystem::relative(path, root).string());
        // Lines left from the file before would otherwise be blamed on this one. Each line logged
        // during the check becomes a failure of its own, and the trace above names the file.
        engine::clearRecentLogLines();
        check->second(path);
        for (const std::string& line : engine::recentLogLines()) ADD_FAILURE() << line;
        // Nodes that the check left in the pool are freed now and don't pile up over the whole
        // folder. This has to come before the texture cleanup, which can't drop a texture that a
        // node still uses.
        engine::ReleasePool::drain();
        if (++files % 50 == 0) engine::TextureCache::getInstance()->removeUnusedTextures();
    }
    for (const auto& entry : gameClasses) table->unregisterLoader(entry.first);
}
