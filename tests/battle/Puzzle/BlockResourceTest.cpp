/*
 * Checks that the picture names given out for panels exist in the loaded sprite sheets and that
 * they follow the options of the area. The options sit on an area node in the battle, and the
 * resource manager takes them into account when it builds a name. One test goes through areas and
 * colours and looks the names up in the shared frame cache; the other compares chosen names letter
 * by letter.
 */
#include "Classes/Battle/Common/Enemy/AreaNode.h"
#include "Classes/Battle/Common/Node/BattleNode.h"
#include "Classes/Battle/Puzzle/Block/BlockResourceManager.h"
#include "Classes/Battle/View/Effect/CCAnimationSprite.h"
#include "Classes/Battle/View/Resource/BattleResourceLoader.h"
#include "libs/framework/Battle/Director.h"
#include "platform/engine/drawing/SpriteFrameCache.h"
#include "tests/battle/Puzzle/BoardBox.h"

#include <cstdio>

namespace {

using Resources = BlockResourceManager;

// Whether the frame is there, or for a pattern the last one of so many.
bool isThere(const std::string& name, int last = 18) {
    char frame[128];
    // The name itself is the format. A pattern such as seq_Break_None_%05d.png becomes the frame
    // ending in 00018, while a plain name ignores the number and is looked up as it is.
    std::snprintf(frame, sizeof frame, name.c_str(), last);
    return engine::SpriteFrameCache::getInstance()->getSpriteFrameByName(frame) != nullptr;
}

// Gives the battle an area with these options, separated by commas. They are set on the model
// before the node is bound to it, and the node goes under the battle node of the current box, so
// the box has to exist already.
void setAreaOptions(BoardBox& box, const std::string& options) {
    auto* model = Battle::Director::GetInstance()->GetModelFactoryLibrary().Create("AreaModel");
    model->SetValue("options", options);
    auto* area = new Battle::AreaNode;
    area->bind(box.battle, model);
    box.battle->AddChildNow(Battle::BattleNode::getInstance(), area);
}

}  // namespace

TEST(BlockResourceTest, EveryKindHasItsPicturesInEveryArea) {
    auto* frames = engine::SpriteFrameCache::getInstance();
    // The last entry combines two options, since an area can carry several at once.
    for (const char* options : {"", "varnek", "april_dot", "april_dot,april_jewel"}) {
        BoardBox box;
        // These are there in every battle; the others come with what shows them.
        BattleResourceLoader::getInstance().forceLoad();
        for (const char* sheet : {"asset/images/battle/BomBlast/bomblast.plist",
                                  "asset/images/effect/panelchain/panelchain.plist"}) {
            frames->addSpriteFramesWithFile(sheet);
        }
        // These sheets exist per element and are loaded by hand for four colours; heal has none in
        // this list.
        for (const char* color : {"Fire", "Wood", "Aqua", "Elec"}) {
            frames->addSpriteFramesWithFile(std::string("Battle/seq_Break_SP") + color + ".plist");
        }
        setAreaOptions(box, options);
        // The numbers 1 to 5 are red, green, blue, yellow and heal. None is left out because some
        // of its names are empty.
        for (unsigned color = 1; color <= 5; ++color) {
            const auto attribute = static_cast<BlockAttribute>(color);
            // Without this a failure inside the two loops wouldn't tell which colour and which
            // area it belongs to.
            SCOPED_TRACE(Resources::getElementWord(attribute) + " " + options);
            EXPECT_TRUE(isThere(Resources::getNormalBlockSpriteFrameName(attribute)));
            EXPECT_TRUE(isThere(Resources::getNormalBlockBurstSpriteFrameName(attribute)));
            EXPECT_TRUE(isThere(Resources::getBombBlockTextureName(attribute, "under")));
            EXPECT_TRUE(isThere(Resources::getBombBlockTextureName(attribute, "top")));
            EXPECT_TRUE(isThere(Resources::getBombBlockBurstSpriteFrameName(attribute)));
            EXPECT_TRUE(isThere(Resources::getRemainBurstBlockTextureName(attribute)));
            EXPECT_TRUE(isThere(Resources::getExplosionAreaTextureName(attribute)));
            EXPECT_TRUE(isThere(Resources::getChainBlockTextureName(attribute)));
            EXPECT_NE(Resources::getColorBreakBlockLayer(attribute), nullptr);
            EXPECT_NE(Resources::getPaintBlockLayer(attribute, false), nullptr);
            EXPECT_NE(Resources::getPaintBurstLayer(attribute, false), nullptr);
            for (BlockType type : {BlockType::Normal, BlockType::Bomb, BlockType::CrackBomb}) {
                EXPECT_FALSE(Resources::getDarkPanelImage(type, attribute)->getTextureRect().size.width == 0);
            }
        }
        // The cache outlives the box. Frames left over from one area could hide that the next one
        // doesn't bring its own pictures.
        frames->removeSpriteFrames();
    }
}

TEST(BlockResourceTest, NamesFollowTheArea) {
    const auto blue = BlockAttribute::Blue, none = BlockAttribute::None, heal = BlockAttribute::Heal;
    {
        // No area is set here, so these are the plain names. The block keeps this box from
        // overlapping with the next one.
        BoardBox box;
        EXPECT_EQ(Resources::getNormalBlockSpriteFrameName(blue), "block_03.png");
        EXPECT_EQ(Resources::getNormalBlockBurstSpriteFrameName(none), "seq_Break_None_%05d.png");
        // Some colours borrow from others: the heal bomb uses the red top. Where there is no
        // picture at all, as for the explosion area without a colour, the name is empty.
        EXPECT_EQ(Resources::getBombBlockTextureName(heal, "top"), "bgi_SpecialPanel_red_top.png");
        EXPECT_EQ(Resources::getExplosionAreaTextureName(none), "");
        EXPECT_EQ(Resources::getNirraFeverBlockBurstSpriteFrameName(heal), "seq_nr_pink_%05d.png");
    }
    BoardBox box;
    // The order in the list doesn't decide. Normal panels take the jewel picture although
    // april_dot comes first, and the remains of a burst take the varnek one, with the fire picture
    // standing in for no colour.
    setAreaOptions(box, "april_dot,varnek,april_jewel");
    EXPECT_EQ(Resources::getNormalBlockSpriteFrameName(blue), "Panel_Jewel_Aqua.png");
    EXPECT_EQ(Resources::getRemainBurstBlockTextureName(none), "bgi_Bomb_Fire_varnek.png");
}
