// What screens put together from thumbnails: other players, materials, rewards, and what units do.
#include "Classes/View/Dialog/RewardDialogLayer.h"
#include "Classes/View/Widget/Panel/FriendListItem.h"
#include "Classes/View/Widget/Panel/MaterialUnitPanel10.h"
#include "Classes/View/Widget/Panel/UnitTagLayer.h"
#include "Classes/View/Widget/SpiralSprite.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/Gallery/SampleUnits.h"
#include "Classes/models/Friend/FriendModel.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/node/Layer.h"

#include <cmath>

using Say = GalleryPage::Say;
using UnitTag = UnitModel::UnitTag;

namespace {

Node* makeFriends(const Say&) {
    auto* page = Node::create();
    // The loop picks a helper by the numeric value of the view type, so those values must stay
    // below the five units made here.
    const Vector<UnitModel*> units = gallery::makeUnits(5);
    float y = 940;
    for (auto type : {FriendListItem::ViewType::Friends, FriendListItem::ViewType::HelpResult,
                      FriendListItem::ViewType::Applications}) {
        FriendModel* entry = FriendModel::create();
        PlayerModel* player = PlayerModel::create();
        player->setName("Pip of the long valley");
        player->setRank(148);
        entry->setPlayer(player);
        entry->setHelper(units[static_cast<std::size_t>(type)]);
        entry->setType(HelperType::Friend);
        entry->setUnread(true);
        // Each kind of row gets another age: a type with the value 2 was last played eight hours
        // ago, one with the value 0 just now.
        entry->setLastPlay(Quorvane::DateTime::now(true).addHours(-4 * static_cast<int>(type)));
        FriendListItem* item = FriendListItem::create(type);
        item->setData(entry);
        item->setPosition(320, y);
        page->addChild(item);
        y -= 210;
    }
    int count = 0;
    // Sums of powers of two, so that tags with one, two, three and five sources appear. Each sum
    // is shown large on the left and small on the right.
    for (int sources : {1, 1 + 4, 1 + 2 + 16, 31}) {
        for (bool isSmall : {false, true}) {
            // Only the third tag made gets false here: the large one with the sources 1 + 4.
            UnitTag* tag = UnitTag::create(sources, "Breaks ice", "00_common/mark_Favorite.png", count != 2);
            auto* plate = UnitTagLayer::create(tag, isSmall);
            // Whole-number division puts each pair on one line: counts 4 and 5 both give 2, so y
            // is 320 - 112 = 208.
            plate->setPosition(isSmall ? 440 : 200, 320 - 56 * static_cast<float>(count / 2));
            page->addChild(plate);
            ++count;
        }
    }
    return page;
}

class MaterialsPage : public Node {
public:
    bool init(const Say& reported) {
        say = reported;
        five = MaterialUnitPanel::create();
        five->setPosition(320, 890);
        // Both panels report to the same two methods, so a tap in either one refills both.
        five->setTarget(this, &MaterialsPage::tapped, &MaterialsPage::held);
        hundred = MaterialUnitPanel10::create();
        hundred->setPosition(320, 490);
        hundred->setTarget(this, &MaterialsPage::tapped, &MaterialsPage::held);
        hundred->setAutoSelectCallback(
            [this](bool, bool, bool, bool, bool, bool, bool, bool, SelectMaterialType type) {
                say("Choose by kind " + std::to_string(static_cast<int>(type)));
            });
        hundred->setSkillBadgeVisible(true);
        addChild(five);
        addChild(hundred);
        // Comes last because it fills both panels through their pointers, which have to be set by
        // then.
        update();
        return true;
    }

private:
    void update() {
        // The units are made anew each time from count alone. The same list goes to both panels,
        // which therefore show the same party and the same cost, 3600 for the first three units.
        const Vector<UnitModel*> units = gallery::makeUnits(count);
        five->setUnits(units, {1, 12, 99}, true);
        five->setUnitAttributes(ThumbnailViewModel::createViewModelsFrom(units));
        five->setCost(1200 * count);
        hundred->setUnits(units, true);
        hundred->setCost(1200 * count);
    }
    // Up to there they are filled.
    void tapped(int place) {
        // Places count from zero. A tap on place 4 reports place 5 and leaves five units; a tap on
        // place 0 brings the panels back to one.
        say("Tapped place " + std::to_string(place + 1));
        count = place + 1;
        update();
    }
    void held(int place) { say("Held place " + std::to_string(place + 1)); }

    Say say;
    MaterialUnitPanel* five = nullptr;
    MaterialUnitPanel10* hundred = nullptr;
    int count = 3;
};

Node* makeRewards(const Say& say) {
    auto* page = Node::create();
    // Holds its own copy of say, as the buttons and the dialog call it long after makeRewards has
    // returned. The inner function copies it once more for the time when the dialog closes.
    const auto show = [say](GiftItemModel* reward) {
        RewardDialogLayer::show(reward, [say] { say("Closed"); });
    };
    page->addChild(gallery::makeButton("Bits", Vec2(170, 900), [show] {
        show(GiftItemModel::create()->setType(GiftType::Bit)->setQuantity(500));
    }));
    page->addChild(gallery::makeButton("A unit", Vec2(470, 900), [show] {
        GiftItemModel* reward = GiftItemModel::create()->setType(GiftType::Unit)->setQuantity(1);
        // The list made here is a temporary that lasts to the end of the statement, so the unit
        // has to be handed over within it.
        reward->setUnit(gallery::makeUnits(1)[0]);
        show(reward);
    }));
    auto* spiral = SpiralSprite::create("debug/hero_2.png");
    spiral->setPosition(320, 500);
    spiral->setCenterRate(Vec2(0.5f, 0.5f));
    spiral->setTwistRange(0.5f);
    // The function is mutable because time lives in it and grows from call to call. The interval 0
    // runs it on every frame. The twist swings between -4 and 4 and repeats after about 6.3
    // seconds. It is scheduled on the spiral itself, so the pointer it holds is good for as long
    // as it runs.
    spiral->schedule(
        [spiral, time = 0.0f](float seconds) mutable {
            time += seconds;
            spiral->setTwist(4 * std::sin(time));
        },
        0, "twist");
    page->addChild(spiral);
    page->addChild(gallery::makeText("Twisted", 24, Vec2(320, 300)));
    return page;
}

GalleryPage friends("Friends and tags", makeFriends);
GalleryPage materials("Materials", [](const Say& say) { return engine::make<MaterialsPage>(say); });
GalleryPage rewards("Rewards", makeRewards);

}  // namespace
