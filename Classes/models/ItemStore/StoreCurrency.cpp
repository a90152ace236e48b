#include "Classes/models/ItemStore/StoreCurrency.h"

#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Resource/ImageStore.h"
#include "libs/Quorvane/Text/Localized.h"

StoreCurrency StoreCurrency::of(const ItemStoreProductModel& product) {
    using Currency = ItemStoreProductModel::Currency;
    const PlayerModel* player = My::player();
    const auto named = [](const char* key, const char* picture, long long amount, const char* mini = "") {
        return StoreCurrency{Quorvane::Localized::textOf("ItemStoreView", key), picture, amount, mini};
    };
    constexpr const char* kChip = "17_RaidQuest/icon/ico_raidDataTip.png";
    switch (product.getCurrency()) {
        case Currency::Ghosts:
            return named("GHOSTS", "00_common/ico_Ghost.png", player->getGhosts(),
                         "00_common/ico_GhostMini.png");
        case Currency::RaidChips:
            return named("RAID_CHIPS", "00_common/ico_datatip.png", player->getDataChips(), kChip);
        case Currency::Polygons:
            return named("POLYGONS", "00_common/ico_poly.png", player->getPolygon());
        case Currency::Bits:
            return named("BITS", "00_common/ico_bit.png", player->getBit());
        case Currency::TotalWarChips:
            return named("TOTAL_WAR_CHIPS", "00_common/ico_datatip.png", player->getTotalWarDataChips(),
                         kChip);
        case Currency::Items:
            break;
    }
    const ItemModel* item = ItemModel::createFromId(product.getCurrencyId(), true);
    const std::string picture = ImageStore::getImage(item ? item->getImageFilename() : "");
    const ItemModel* held = item ? My::itemOf(item->getCode()) : nullptr;
    return {item ? item->getName() : "", picture, held ? held->getCount() : 0};
}
