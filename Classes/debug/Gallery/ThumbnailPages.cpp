// The pictures of units, weapons and items, with all that can stand on them.
#include "Classes/View/Widget/Badge.h"
#include "Classes/View/Widget/BonusBalloon.h"
#include "Classes/View/Widget/Thumbnail/ItemTableView.h"
#include "Classes/View/Widget/Thumbnail/MaterialThumbnail.h"
#include "Classes/View/Widget/Thumbnail/ThumbnailSimple.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnail.h"
#include "Classes/View/Widget/Thumbnail/WeaponThumbnailSmall.h"
#include "Classes/View/Widget/ViewHelper.h"
#include "Classes/debug/Gallery/GalleryPage.h"
#include "Classes/debug/Gallery/SampleUnits.h"
#include "Classes/models/Gift/GiftItemModel.h"
#include "Classes/models/Item/ItemThumbnailViewModel.h"
#include "Classes/models/Unit/List/WeaponThumbnailViewModel.h"
#include "Classes/models/Unit/UnitModel.h"
#include "Classes/models/Unit/WeaponModel.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"
#include "platform/engine/node/Layer.h"

#include <algorithm>

using gallery::makeUnit;
using Say = GalleryPage::Say;
using Status = ThumbnailViewModel::IndicateStatuses;
using SubStatus = ThumbnailViewModel::SubIndicateStatuses;

namespace {

// One labelled state. The change gets both the view model and the unit because some marks are kept
// on the unit (favourite, bugs, level) and others on the view model (grey, chosen, ban).
struct Sample {
    const char* name;
    std::function<void(ThumbnailViewModel&, UnitModel&)> change;
};

// Built on the first call and kept for the life of the program, so the returned reference stays
// valid. The order matters: makeThumbnails derives place, unit id, colour and level arguments from
// an entry's position, so an entry inserted in the middle changes the look of those after it.
const std::vector<Sample>& samples() {
    static const std::vector<Sample> list = {
        {"as in lists", [](auto& m, auto&) { m.setRarityVisible(true); }},
        {"highest level, 150",
         [](auto& m, auto& unit) {
             m.setRarityVisible(true);
             unit.setLevel(80);
             unit.setHpPlusCount(150);
         }},
        {"HP",
         [](auto& m, auto& unit) {
             m.setStatus(Status::Hp);
             m.setRarityVisible(true);
             unit.setHpPlusCount(99);
         }},
        {"favourite",
         [](auto& m, auto& unit) {
             unit.setFavorite(true);
             m.setRarityVisible(true);
         }},
        {"EX",
         [](auto& m, auto& unit) {
             unit.setIsEXAwake(true);
             m.setRarityVisible(true);
         }},
        {"bugs",
         [](auto& m, auto& unit) {
             unit.setBug(23);
             m.setBugIconVisible(true);
         }},
        {"most bugs",
         [](auto& m, auto& unit) {
             unit.setBug(99);
             m.setBugIconVisible(true);
             m.setSubStatus(SubStatus::Bug);
         }},
        {"auto-enhance",
         [](auto& m, auto& unit) {
             unit.setConsumed(true);
             m.setAutoEnhanceIconVisible(true);
             m.setBugMaxedVisible(true);
         }},
        {"deep log",
         [](auto& m, auto& unit) {
             unit.setGainPotentialPoint(7);
             m.setDeepLogIconVisible(true);
         }},
        {"type", [](auto& m, auto&) { m.setStatus(Status::Type); }},
        {"id", [](auto& m, auto&) { m.setStatus(Status::Number); }},
        {"count", [](auto& m, auto&) { m.setStatus(Status::Count); }},
        {"grey", [](auto& m, auto&) { m.setGrayout(true); }},
        {"dark", [](auto& m, auto&) { m.setDeepGray(true); }},
        {"chosen",
         [](auto& m, auto&) {
             m.setHighlight(true);
             m.setNumber(3);
         }},
        {"not admitted", [](auto& m, auto&) { m.setBan(true); }},
        {"twice", [](auto& m, auto&) { m.duplicateId = true; }},
        {"messages",
         [](auto& m, auto&) {
             m.addMessage("IN USE");
             // A message can be a text or a sprite. Both are added to one thumbnail to show how
             // they share the room.
             m.addMessage(engine::Sprite::create("00_common/mark_New.png"));
         }},
        {"unknown", [](auto& m, auto&) { m.setThumbnailVisible(false); }},
    };
    return list;
}

// Puts a thumbnail and its caption into a grid of five columns, counted from the top left. Place 7
// is column 2 of row 1: x = 74 + 123 * 2 = 320 and y = 960 - 142 = 818, with the caption 64 lower
// at 754. The division place / 5 has to stay an integer one, or the rows would slant.
void addThumbnail(Node* page, Quorvane::ThumbnailSprite* thumbnail, const std::string& name, int place,
                  const Say& say) {
    const float x = 74 + 123 * static_cast<float>(place % 5), y = 960 - 142 * static_cast<float>(place / 5);
    thumbnail->setPosition(Vec2(x, y));
    // Captured by value, since the callbacks run long after this call: name is usually a temporary
    // made from a literal, and a reference to it would dangle by the time of a tap.
    thumbnail->setTarget([=](auto*) { say("Tapped: " + name); }, [=](auto*) { say("Held: " + name); });
    page->addChild(thumbnail);
    page->addChild(gallery::makeText(name, 15, Vec2(x, y - 64)));
}

// One counter, place, runs through the whole page. The 19 samples take places 0 to 18 and the
// special cases after them 19 to 24, which fills exactly five rows. One more entry starts a sixth
// row at y = 960 - 142 * 5 = 250.
Node* makeThumbnails(const Say& say) {
    auto* page = Node::create();
    constexpr UnitColor kColors[] = {UnitColor::Red, UnitColor::Green, UnitColor::Blue, UnitColor::Yellow,
                                     UnitColor::Colorless};
    constexpr int kIds[] = {1, 2, 3, 9, 30};
    int place = 0;
    for (const Sample& sample : samples()) {
        // The same remainder picks the column, the id and the colour, so a column shows one unit
        // in different states. Place 7 gives look 2, which is id 3 in blue, with 3 + 7 % 4 = 6 and
        // 20 + 7 = 27 as the other arguments. Both arrays need an entry for each remainder.
        const int look = place % 5;
        UnitModel* unit = makeUnit(kIds[look], kColors[look], 3 + place % 4, 20 + place);
        ThumbnailViewModel* model = ThumbnailViewModel::create(unit);
        // Applied before set(), so that the thumbnail is handed a model and a unit that are
        // already in their final state.
        sample.change(*model, *unit);
        auto* thumbnail = Thumbnail::create();
        thumbnail->set(model);
        addThumbnail(page, thumbnail, sample.name, place++, say);
    }
    auto* none = Thumbnail::create();
    // A view model without any unit. This differs from the sample "unknown", where a unit is
    // present and only its picture is switched off. The sample changes are not used here, since
    // many of them write to the unit.
    none->set(ThumbnailViewModel::create(nullptr));
    addThumbnail(page, none, "nobody", place++, say);

    auto* simple = ThumbnailSimple::create();
    // This kind takes the unit itself, with no view model between, so none of the states above can
    // be put on it.
    simple->set(makeUnit(1, UnitColor::Red, 5, 1));
    addThumbnail(page, simple, "simple", place++, say);
    auto* stack = MaterialThumbnail::create();
    ThumbnailViewModel* chosen = ThumbnailViewModel::create(makeUnit(30, UnitColor::Yellow, 3, 1));
    chosen->setSelectedCount(2);
    stack->set(chosen);
    // Only the picture shrinks. The caption is a child of the page, not of the thumbnail, and
    // keeps its size.
    stack->setScale(0.8f);
    addThumbnail(page, stack, "a stack", place++, say);
    WeaponModel* weapon = WeaponModel::create();
    weapon->setRarity(4);
    auto* large = WeaponThumbnail::create();
    large->set(WeaponThumbnailViewModel::create(weapon));
    addThumbnail(page, large, "weapon", place++, say);
    // The open slot comes first and shares its weapon with the large thumbnail above. The locked
    // one gets a view model made from null, and locked is set before the model is handed to the
    // slot.
    for (bool isLocked : {false, true}) {
        auto* slot = WeaponThumbnailSmall::create();
        auto* model = WeaponThumbnailSmallViewModel::create(isLocked ? nullptr : weapon);
        model->locked = isLocked;
        slot->set(model);
        addThumbnail(page, slot, isLocked ? "a locked slot" : "its slot", place++, say);
    }
    return page;
}

// The argument has no name because nothing here reports a tap; it is there so that the signature
// fits GalleryPage like that of makeThumbnails.
Node* makeBadges(const Say&) {
    auto* page = Node::create();
    // Puts a sample on the left and its caption at the same height on the right. The caller picks
    // the heights, leaving more room around the larger samples.
    auto add = [page](Node* node, const char* name, float y) {
        node->setPosition(Vec2(200, y));
        page->addChild(node);
        page->addChild(gallery::makeText(name, 24, Vec2(440, y)));
    };
    Badge* number = Badge::create();
    number->showCount(12);
    add(number, "12", 960);
    Badge* alert = Badge::create();
    alert->showExclamation();
    add(alert, "!", 880);
    Badge* balloon = BalloonBadge::create();
    balloon->showCount(3);
    add(balloon, "In a balloon", 800);
    add(CustomBadge::create("00_common/mark_New.png"), "A picture", 720);
    auto* beginner = engine::Sprite::create("00_common/btn_blue.png");
    // This badge is attached to another node instead of standing alone, so the button is what gets
    // placed on the page and the badge comes along with it.
    BeginnerBadge::addTo(beginner, BeginnerBadge::TopRight);
    add(beginner, "For newcomers", 620);
    // A bonus is a kind, an amount and a text. In these samples the text is filled only for
    // FreeText, whose amount is 0.
    BonusBalloon* one = BonusBalloon::create({BonusBalloon::Experience, 1.5f, ""});
    add(one, "Experience", 500);
    // A balloon has to be started by a call of its own. Here that happens after it has been placed
    // and added to the page; the one with several bonuses is started by showAppear() instead.
    one->show();
    BonusBalloon* several =
        BonusBalloon::create(std::vector<BonusBalloon::Bonus>{{BonusBalloon::Energy, 0.5f, ""},
                                                              {BonusBalloon::Drop, 2, ""},
                                                              {BonusBalloon::FreeText, 0, "Double bits"}});
    add(several, "Three in turn", 400);
    several->showAppear();
    return page;
}

// ---- Items ----

class ItemPage : public Node, Quorvane::SimpleThumbnailTableViewDelegate {
public:
    // Fills the list with items whose marks follow from the index by different remainders, so that
    // they also meet on one item. Index 13 shows it: picture 13 % 4 = 1, the golden egg; count 1 +
    // 169 = 170; 13 % 5 = 3, so AccessorEnhance; and a limit 65 hours from now.
    bool init(const Say& reported) {
        say = reported;
        static constexpr const char* kPictures[] = {"00_common/potion.png", "00_common/ico_Egg_gold.png",
                                                    "00_common/ico_poly.png", "00_common/ico_datatip.png"};
        for (int i = 0; i < 60; ++i) {
            ItemThumbnailViewModel* item = ItemThumbnailViewModel::create();
            item->setName("item " + std::to_string(i + 1));
            item->setFileName(kPictures[i % 4]);
            // Squares give counts of one to four digits, up to 1 + 59 * 59 = 3482. The third item
            // gets seven digits, to show how a long number fits.
            item->setCount(i == 2 ? 1234567 : 1 + i * i);
            item->setAbilityType(i % 5 == 3 ? ItemModel::AbilityType::AccessorEnhance
                                            : ItemModel::AbilityType::None);
            // The limits lie further off with each such item, from 5 hours at index 1 to 285 at
            // index 57, so that short and long remaining times can be compared. The visibility is
            // set for each item, with or without a limit.
            if (i % 4 == 1) item->setLimit(Quorvane::DateTime::now(true).addHours(5 * i));
            item->setLimitVisible(i % 4 == 1);
            item->setGrayoutVisible(i == 7);
            items.pushBack(item);
        }
        ItemTableView* table = ItemTableView::create(items, Size(600, 880), 10, 10);
        table->setPosition(20, 100);
        table->setDelegate(this);
        addChild(table);
        list = table;
        return true;
    }

private:
    // One more of it is chosen.
    void thumbnailTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override {
        // The cast isn't checked at run time. It holds because init() puts nothing but
        // ItemThumbnailViewModel into items; another kind of entry would need a test here and in
        // thumbnailLongTapped.
        auto* item = static_cast<ItemThumbnailViewModel*>(thumbnail);
        // A negative number counts as none chosen, so the first tap gives 1 whether the number was
        // -1 or 0, and the next one 2.
        item->setNumber(std::max(0, item->getNumber()) + 1);
        // The tap changed only the model, so the cells are told to take up the new number.
        list->updateAllUsedCells();
        say("Tapped: " + item->getName());
    }
    void thumbnailLongTapped(int index, Quorvane::ISimpleThumbnail* thumbnail) override {
        auto* shown = static_cast<ItemThumbnailViewModel*>(thumbnail);
        // The dialog wants a gift, not a view model, so an item is put together from what the
        // thumbnail shows and wrapped in a GiftItemModel. Changes to that item don't reach the
        // list.
        ItemModel* item = ItemModel::create();
        item->setName(shown->getName());
        item->setDescription("Refreshes whoever drinks it.");
        item->setCount(shown->getCount());
        item->setEnd(shown->getLimit());
        GiftItemModel* reward = GiftItemModel::create()->setType(GiftType::Item);
        reward->setItem(item);
        ViewHelper::showItemDialog(reward);
    }

    Say say;
    Vector<Quorvane::ISimpleThumbnail*> items;
    // Null until init() has made the table; the table itself is a child of the page.
    ItemTableView* list = nullptr;
};

// These objects are constructed during static initialization, so they are given a function that
// builds the page instead of a finished node. ItemPage needs the lambda because it is a class; the
// other two are functions that already fit.
const GalleryPage itemPage("Items", [](const Say& say) { return engine::make<ItemPage>(say); });
const GalleryPage thumbnails("Thumbnails", makeThumbnails);
const GalleryPage badges("Badges", makeBadges);

}  // namespace
