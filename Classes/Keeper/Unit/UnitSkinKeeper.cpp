/*
 * Keeps the stored skins in step with the server: which are released for a line, and which a unit
 * wears. inquireList() replaces both sets, while skinPutOn() and skinRelease() store only what
 * their answers name. They share the readers and writers at the top, which leave the transaction
 * to their callers. load() only reads the folder again and asks no server.
 */
#include "Classes/Keeper/Unit/UnitSkinKeeper.h"

#include "Classes/Keeper/Answer/Rewards.h"
#include "Classes/Keeper/Unit/ChangeUnit.h"
#include "Classes/Keeper/Unit/OwnUnits.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Unit/UnitSkinModel.h"
#include "libs/Quorvane/Storage/Transaction.h"

using Quorvane::Fields;
using Quorvane::Transaction;

namespace {

// By folder number; 0 for a unit that wears none.
std::map<int, int> readWorn(const Fields& answer) {
    std::map<int, int> skins;
    // A unit named twice keeps the later entry.
    for (const Fields& unit : answer.list("unit_current_skins"))
        skins[unit.number("folder_unit_no")] = unit.number("unit_skin_id");
    return skins;
}

void saveWorn(const std::map<int, int>& skins) {
    std::map<int, int> worn;
    for (const auto& [seq, skin] : skins) {
        // No row stands for no skin, so a 0 deletes the unit's row instead of being stored. The
        // rest is gathered and inserted in one go.
        if (skin > 0)
            worn[seq] = skin;
        else
            UnitSkinModel::deleteCurrentSkins(seq);
    }
    UnitSkinModel::insertCurrentSkins(worn);
}

void saveRelease(const Fields& record) {
    UnitSkinModel::saveSkinReleases(record.number("base_character_id"), record.number("unit_skin_id"));
}

}  // namespace

void UnitSkinKeeper::load() {
    reloadFolder();
    if (delegate) delegate->successLoad();
}

void UnitSkinKeeper::inquireList() {
    ask(
        "unit/skin_list", {}, [this](const Fields& answer) { successInquireList(answer); },
        [this](int code) {
            if (delegate) delegate->failInquireList(code);
        });
}

void UnitSkinKeeper::successInquireList(const Fields& answer) {
    Transaction writes;
    // Both sets are emptied first; otherwise a skin that the server no longer lists would stay.
    // The transaction must already be open here, so that deleting and refilling belong together.
    UnitSkinModel::deleteSkinReleases();
    UnitSkinModel::deleteCurrentSkins();
    for (const Fields& record : answer.list("unit_skin_releases")) saveRelease(record);
    saveWorn(readWorn(answer));
    writes.commit();
    if (delegate) delegate->successInquireList();
}

void UnitSkinKeeper::skinPutOn(int id) {
    engine::ValueMap parameters{{"folder_unit_no", baseUnit->getSeq()}};
    // Taking a skin off is asked for by leaving the id out, not by sending 0.
    if (id > 0) parameters["unit_skin_id"] = id;
    ask(
        "unit/skin_put_on", parameters,
        [this, dressed = baseUnit](const Fields& answer) { successPutOn(answer, dressed); },
        [this](int code) {
            if (delegate) delegate->failPutOn(code);
        });
}

void UnitSkinKeeper::successPutOn(const Fields& answer, UnitModel* dressed) {
    Transaction writes;
    const std::map<int, int> worn = readWorn(answer);
    saveWorn(worn);
    // The answer may name other units or leave this one out; the object in memory changes only if
    // its own number is there. An entry of 0 sets a null skin.
    if (const auto own = worn.find(dressed->getSeq()); own != worn.end()) {
        const engine::RefPtr<UnitSkinModel> skin =
            own->second > 0 ? UnitSkinModel::createFromId(own->second, 0) : nullptr;
        changeUnit(dressed, [skin](UnitModel* unit) { unit->setCurrentSkin(skin); });
    }
    writes.commit();
    if (delegate) delegate->successPutOn();
}

// Can be asked at any time: missing ids, an unknown skin and a missing unit are all provided for.
// The chosen item must be the very one that the skin costs.
bool UnitSkinKeeper::canSkinRelease() const {
    if (skinId <= 0 || itemId <= 0) return false;
    const UnitSkinModel* skin = UnitSkinModel::createFromId(skinId, baseUnit ? baseUnit->getBaseUnitId() : 0);
    return skin && skin->getItemId() == itemId && !skin->isUnlocked() && canPay(*skin);
}

bool UnitSkinKeeper::canPay(const UnitSkinModel& skin) {
    const ItemModel* item = ItemModel::createFromId(skin.getItemId(), false);
    // An item the player doesn't own counts as 0, which still pays for a cost of 0. An unknown
    // item never pays.
    const ItemModel* owned = item ? My::itemOf(item->getCode()) : nullptr;
    return item && (owned ? owned->getCount() : 0) >= skin.getReleaseCost();
}

// Unlike canSkinRelease(), this needs a unit to be set, since its folder number is sent.
void UnitSkinKeeper::skinRelease() {
    send(
        "unit/skin_release",
        {{"unit_skin_id", skinId}, {"folder_unit_no", baseUnit->getSeq()}, {"item_id", itemId}},
        [this](const Fields& answer) { successRelease(answer); },
        [this](int code) {
            if (delegate) delegate->failRelease(code);
        });
}

void UnitSkinKeeper::successRelease(const Fields& answer) {
    Transaction writes;
    if (answer.isMap("items")) replaceItems(answer.part("items"));
    for (const Fields& record : answer.list("unit_skin_releases")) {
        // The list can hold other players' records; without this test their skins would be stored
        // as released here.
        if (record.number("player_id") == My::player()->getId()) saveRelease(record);
    }
    writes.commit();
    if (delegate) delegate->successRelease();
}
