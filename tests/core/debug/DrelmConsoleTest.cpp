/*
 * Changes picture files on disk and has a console command reload the sprites made from them.
 * Sprites tell by their size which picture they show, as the small and the large one differ. The
 * command only accepts files of the console's folder, and its effect comes with the next step of
 * the app.
 */
#include "Classes/debug/DrelmConsole.h"
#include "Classes/debug/TarnholmMacros.h"
#include "platform/engine/base/Files.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Scene.h"
#include "tests/support/AppBox.h"

namespace {

// Reaches into the commands of the base class and runs a callback directly, without a connection.
// An unknown name does nothing, which the last part relies on.
class OpenConsole : public DrelmConsole {
public:
    void type(const std::string& name, const std::string& arguments) {
        auto command = commands.find(name);
        if (command != commands.end()) command->second.callback(0, arguments);
    }
};

}  // namespace

TEST(DrelmConsoleTest, ReloadShowsAChangedPictureOfItsFolder) {
    AppBox app;
    auto picture = [](const char* name) { return engine::Files::readBytes(name); };
    std::string small = picture("extensions/sliderThumb.png"), large = picture("debug/hero_1.png");
    std::string inside = app.write("console/hero.png", small), outside = app.write("other.png", small);
    auto* hero = engine::Sprite::create(inside);
    auto* other = engine::Sprite::create(outside);
    app.scene()->addChild(hero);
    app.scene()->addChild(other);
    Size before = hero->getContentSize();
    app.write("console/hero.png", large);
    app.write("other.png", large);

    OpenConsole console;
    console.addReloadSpriteCommand();
    console.changeWritablePath(app.dataFolder() + "console/");
    // Neither a path that leaves the folder nor a missing file may change a sprite, although
    // other.png has a new picture by now.
    console.type("reload", "../other.png");
    console.type("reload", "missing.png");
    app.step();
    EXPECT_EQ(other->getContentSize(), before);
    console.type("reload", "hero.png");
    EXPECT_EQ(hero->getContentSize(), before);  // not on the console's thread
    app.step();
    EXPECT_EQ(hero->getContentSize(), Size(320, 320));

    // The small picture is back on disk, so an unchanged size proves that the command is gone.
    console.remove("reload");
    app.write("console/hero.png", small);
    console.type("reload", "hero.png");
    app.step();
    EXPECT_EQ(hero->getContentSize(), Size(320, 320));

    Quorvane::TarnholmMacros::writeSceneTree();
    EXPECT_TRUE(AppBox::logged("Sprite"));
}
