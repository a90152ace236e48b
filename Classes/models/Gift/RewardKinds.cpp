/*
 * Holds one constant table that ties each kind of reward to its word, its text key, its pictures
 * and the setter of its balance. RewardKind::of uses the number of a GiftType as the index into
 * this table, so a row's place matters as much as its content. In the rows, balance and setBalance
 * are either both set or both null. The setters are member pointers, which is why PlayerModel's
 * full definition is included here.
 */
#include "Classes/models/Gift/RewardKinds.h"

#include "Classes/models/Player/PlayerModel.h"

namespace {

using Player = PlayerModel;

// Shared by the rows of Polygon and PurchasePolygon, which look the same to the player.
constexpr const char *kPolygon = "00_common/ico_poly.png", *kLargePolygon = "00_common/poly_icon.png";

// Polygons have four purses, which answers tell together.
constexpr std::array<RewardKind, RewardKind::kCount> kKinds{{
    {GiftType::None, "", nullptr, nullptr, nullptr, nullptr, nullptr},
    {GiftType::Polygon, "polygon", "POLYGON", kPolygon, kLargePolygon, nullptr, nullptr},
    {GiftType::Bit, "bit", "BIT", "00_common/ico_bit.png", "00_common/bit_icon.png", "bits", &Player::setBit},
    {GiftType::Link, "link", "LINK", "00_common/ico_link.png", "00_common/Link_icon.png", "links",
     &Player::setLink},
    {GiftType::Unit, "unit", nullptr, nullptr, nullptr, nullptr, nullptr},
    {GiftType::Item, "item", nullptr, nullptr, nullptr, nullptr, nullptr},
    {GiftType::Ghost, "ghost", "GHOST", "00_common/ico_Ghost.png", nullptr, "ghosts", &Player::setGhosts},
    {GiftType::Title, "title", nullptr, "00_common/ico_title.png", nullptr, nullptr, nullptr},
    {GiftType::RaidChip, "raid_chip", "RAID_CHIP", "00_common/ico_datatip.png", nullptr, "raid_chips",
     &Player::setDataChips},
    {GiftType::RaidBooster, "raid_booster", "RAID_BOOSTER", "17_RaidQuest/ico_Booster.png", nullptr,
     "raid_boosters", &Player::setRaidAttackBoosters},
    {GiftType::RaidTicket, "raid_ticket", "RAID_TICKET", "17_RaidQuest/ico_Ticket.png", nullptr,
     "raid_tickets", &Player::setRaidQuestTickets},
    {GiftType::Accessor, "accessor", nullptr, nullptr, nullptr, nullptr, nullptr},
    {GiftType::PurchasePolygon, "purchase_polygon", "PURCHASE_POLYGON", kPolygon, kLargePolygon, nullptr,
     nullptr},
    {GiftType::TotalWarChip, "total_war_chip", "TOTAL_WAR_CHIP", "00_common/ico_totalwarChip.png", nullptr,
     "total_war_chips", &Player::setTotalWarDataChips},
}};

// Runs at compile time. With Bit and Link swapped, row 2 would hold Link where GiftType 2 is Bit,
// and the result is false.
constexpr bool isInOrder() {
    for (std::size_t i = 0; i < kKinds.size(); ++i) {
        if (kKinds[i].type != static_cast<GiftType>(i)) return false;
    }
    return true;
}
// A forgotten last row is caught too: the array would fill it with zeros, so its type would read
// None.
static_assert(isInOrder(), "each kind has its row, in the order of GiftType");

}  // namespace

const std::array<RewardKind, RewardKind::kCount>& RewardKind::all() {
    return kKinds;
}
