/*
 * Asks the player before a locked stage is opened or a stage with limited tries is played, and
 * tells him when it can't be done. canUnlock checks beforehand, askForUnlock puts the question,
 * and both find the item to pay with through choose, so they come to the same one. Nothing is paid
 * here: a yes merely runs the caller's function. Refusals go through refuse, which lets the host
 * of a room decide whether to close it.
 */
#include "Classes/View/Team/Picker/UnlockQuestion.h"

#include "Classes/View/Dialog/DialogLayer.h"
#include "Classes/View/Quest/Area/QuestTimes.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/LockAreaModel.h"
#include "Classes/models/Quest/Stage/StageModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"
#include "libs/Quorvane/Text/Number.h"
#include "libs/Quorvane/Text/String.h"
#include "libs/Quorvane/View/QuorSprite.h"

#include <algorithm>
#include <utility>

using Quorvane::Localized;
using Quorvane::String;

namespace {

std::string text(const std::string& key) {
    return Localized::textOf("TeamPickerView", key);
}

// Polygons are listed among the costs like an item, but the player's stock of them is a number on
// the player, and their name is a text of its own.
bool isPolygon(const ItemModel* cost) {
    return cost->getCode() == "polygon";
}

std::string nameOf(const ItemModel* cost) {
    return isPolygon(cost) ? Localized::textOf("AreaListView", "POLYGON") : cost->getName();
}

// A lent key may lie beside an entry of the player's own that is used up.
long long ownedOf(const ItemModel* cost) {
    if (isPolygon(cost)) return My::player()->getPolygon();
    // The largest entry counts, not the sum: entries of 0 and 1 give 1, and entries of 2 and 3
    // give 3.
    long long most = 0;
    for (const ItemModel* item : My::items()) {
        if (item->getCode() == cost->getCode()) most = std::max<long long>(most, item->getCount());
    }
    return most;
}

// The first that the player can pay, and how much of it he has. Null when he can't.
std::pair<ItemModel*, long long> choose(const Vector<ItemModel*>& costs) {
    // The order of the costs decides. If a key is asked twice and the player has one, and next
    // come 5 polygons of which he has 8, the result is the polygons with 8.
    for (ItemModel* cost : costs) {
        // A cost of nothing ends the search at once. Callers recognise it by its count, as the 0
        // owned says nothing about the player's stock.
        if (cost->getCount() <= 0) return {cost, 0};
        const long long owned = ownedOf(cost);
        if (owned >= cost->getCount()) return {cost, owned};
    }
    return {nullptr, 0};
}

DialogLayer* ask(const std::string& message, const std::function<void()>& agreed, Node* content = nullptr) {
    auto* dialog = DialogLayer::showOKCancelDialog(message, [agreed](auto*, DialogLayer::ButtonID button) {
        // A cancel does nothing at all. `agreed` is called unchecked, so it must not be empty.
        if (button == DialogLayer::OK) agreed();
    });
    if (dialog && content) dialog->setContent(content);
    return dialog;
}

// A host may keep his room after all. Alone there is nothing to choose.
void refuse(const std::string& message, const std::function<void()>& told, bool closesRoom) {
    if (closesRoom) {
        // With a room, `told` runs on OK alone and must not be empty; without one it may be.
        ask(message, told);
    } else {
        DialogLayer::showOKDialog(message, [told](auto*, auto) {
            if (told) told();
        });
    }
}

// The picture of what it costs. With more to read below it, it stands higher in a larger box.
Node* makePicture(const ItemModel* cost, bool isLimited, bool isFreeUnusable) {
    constexpr float kWidth = 480;
    auto* picture = Quorvane::QuorSprite::create(
        isPolygon(cost) ? "00_common/ico_poly.png" : ImageStore::getImage(cost->getImageFilename()));
    // Height and picture belong together. Limited with unusable free unlocks gives a box of 330
    // with the picture at 180 + 80 = 260; with neither it is 250 and 150 + 30 = 180.
    const float height = isFreeUnusable ? (isLimited ? 330 : 300) : (isLimited ? 300 : 250);
    const float rise = isFreeUnusable ? 80 : isLimited ? 40 : 30;
    Node* box = Node::create();
    box->setContentSize(Size(kWidth, height));
    picture->setPosition(kWidth / 2, (isLimited ? 180.0f : 150.0f) + rise);
    box->addChild(picture);
    return box;
}

}  // namespace

void tellWhatUnlocks(StageModel* stage, const std::function<void()>& told, bool closesRoom) {
    constexpr int kKeyMissing = 2914;
    const char* key = closesRoom ? "ERROR_UNLOCK_ITEM_SHORTAGE_MULTI" : "ERROR_UNLOCK_ITEM_SHORTAGE";
    const Vector<ItemModel*> costs = stage->getUnlockCosts();
    // Names the first cost even if there are others. A stage without costs gets a general text.
    const std::string message =
        costs.empty() ? Localized::textOf(kKeyMissing) : String::format(nameOf(costs.front()), text(key));
    refuse(message, told, closesRoom);
}

bool canUnlock(StageModel* stage, const std::function<void()>& told, bool closesRoom) {
    const bool isFree = My::player()->getCountOfFreeUnlockable() > 0 && stage->isFreeUnlockable();
    // A free unlock comes before everything else: neither the price nor the area's limit is looked
    // at.
    if (isFree) return true;
    const ItemModel* cost = choose(stage->getUnlockCosts()).first;
    const auto* area = LockAreaModel::create(stage->getAreaId());
    // A negative limit means there is none. The limit matters only if something is to be paid, so
    // a cost of 0 passes, and a player who can't pay hears of the missing item instead.
    if (cost && cost->getCount() > 0 && area && area->getUnlockLimit() >= 0 &&
        area->getUnlockableCount() <= 0) {
        refuse(closesRoom ? text("ERROR_UNLOCK_COUNT_SHORTAGE_MULTI")
                          : Localized::textOf("CoopRoomView", "ERROR_UNLOCK_COUNT_SHORTAGE"),
               told, closesRoom);
        return false;
    }
    if (!cost) tellWhatUnlocks(stage, told, closesRoom);
    // True for a cost of 0 as well, since the item itself is there.
    return cost;
}

DialogLayer* askForUnlock(StageModel* stage, const std::function<void()>& agreed, bool offersFree) {
    const Vector<ItemModel*> costs = stage->getUnlockCosts();
    const auto [cost, owned] = choose(costs);
    // Used up as the battle begins, or only when it is won.
    const std::string ending = stage->getArea()->isConsumedLimitCountOnCrack() ? "" : "_CONSUME_BY_CLEAR";
    // When free unlocks aren't offered they count as 0, and the question doesn't mention them.
    const int freeUnlocks = offersFree ? My::player()->getCountOfFreeUnlockable() : 0;
    if (cost && cost->getCount() <= 0) {
        // Nothing to pay, nothing to ask. The stage is opened before `agreed` runs, which happens
        // within this call, and the null returned means that no dialog is up.
        stage->setLocked(false);
        agreed();
        return nullptr;
    }
    // Stands before the check for a missing cost, so a player who can't pay may still use a free
    // unlock.
    if (freeUnlocks > 0 && stage->isFreeUnlockable())
        return ask(Quorvane::Number::format(freeUnlocks, text("CONFIRM_UNLOCK_FREE" + ending)), agreed);
    if (!cost) {
        tellWhatUnlocks(stage);
        return nullptr;
    }

    const auto* area = LockAreaModel::create(stage->getAreaId());
    // Free unlocks left at this point can't be used on this stage, or the question above would
    // have been asked.
    const bool isLimited = area && area->getUnlockLimit() >= 0, isFreeUnusable = freeUnlocks > 0;
    // The key is put together from three parts. A limited area with unusable free unlocks that
    // counts on winning gives CONFIRM_UNLOCK_IGNORE_FREE_CONSUME_BY_CLEAR; each combination needs
    // its text.
    const std::string pattern = text(std::string(isLimited ? "CONFIRM_UNLOCK" : "CONFIRM_UNLOCK_UNLIMITED") +
                                     (isFreeUnusable ? "_IGNORE_FREE" : "") + ending);
    auto line = [&, name = nameOf(cost)](long long count) {
        return String::format(name, std::to_string(count), text("UNLOCK_ITEM_COUNT"));
    };
    // The limited pattern takes the unlocks left, the price and the stock, in this order; the
    // other one begins with the price.
    return ask(isLimited ? String::format(std::to_string(area->getUnlockableCount()), line(cost->getCount()),
                                          line(owned), pattern)
                         : String::format(line(cost->getCount()), line(owned), pattern),
               agreed, makePicture(cost, isLimited, isFreeUnusable));
}

// How often it was played may have changed since the list was made.
void askForChallenge(const StageModel* listed, AreaModel* area, const std::function<void()>& agreed) {
    StageModel* stage = StageModel::create(listed->getAreaId(), listed->getStageId(), area);
    // Without a fresh stage nothing is shown and `agreed` doesn't run.
    if (!stage) return;
    if (stage->isReachLimit()) {
        DialogLayer::showOKDialog(
            String::format(toPlayersHour(stage->getResetTime()), text("ERROR_CHALLENGE_LIMIT")), nullptr);
        return;
    }
    const char* key = stage->getArea()->isConsumedLimitCountOnCrack()
                          ? "CONFIRM_CHALLENGE_LIMIT"
                          : "CONFIRM_CHALLENGE_LIMIT_CONSUME_BY_CLEAR";
    // Tries left before this one: with a limit of 3 and one played, the player reads 2.
    ask(Quorvane::Number::format(stage->getLimitCount() - stage->getPlayCount(), text(key)), agreed);
}
