/*
 * Fills in a sample store and opens it on the Android host, so that purchases can be tried without
 * money. The products come from the server's own table, the payments file lies in the data folder,
 * and a word chooses how the store answers.
 */
#include "host/Store.h"

#include "libs/Quorvane/Text/Localized.h"
#include "platform/android/AndroidHost.h"
#include "platform/android/SampleStore.h"
#include "server/Rows.h"
#include "server/Translation.h"

#include <cstdio>
#include <filesystem>
#include <map>

namespace {

// The world's tables, in which each program finds them, whoever leads the world.
class Offers {
public:
    // The tables are read at the first call and kept, but the list is built anew each time, so
    // that titles follow the current language.
    static std::vector<engine::StoreProduct> list() {
        static const Offers offers;
        return offers.told();
    }

private:
    std::vector<engine::StoreProduct> told() const {
        const bool isKorean = Quorvane::Localized::currentLanguage() == "ko";
        std::vector<engine::StoreProduct> products;
        for (const world::Rows::Row& row : rows.all("shop_products")) {
            const world::Json told = isKorean ? korean.translate(row.json()) : row.json();
            engine::StoreProduct offer;
            offer.identifier = row.text("product_id");
            offer.title = told["name"].string();
            offer.price = row.real("price");
            char price[32];
            // A price of 4.99 shows as "$4.99 (sample)". A text too long for the buffer would be
            // cut off.
            std::snprintf(price, sizeof price, "$%.2f (sample)", offer.price);
            offer.displayPrice = price;
            offer.currency = "USD";
            products.push_back(offer);
        }
        return products;
    }

    // Has to stand before `korean`, which is built from it: members are initialized in the order
    // of their declaration.
    const world::Rows rows{std::filesystem::read_symlink("/proc/self/exe").parent_path() /
                           "masterdata/rows.txt"};
    const world::Translation korean{rows};
};

}  // namespace

void openSampleStore(const std::string& dataFolder, const std::string& answer) {
    using Answer = engine::SampleStore::Answer;
    static const std::map<std::string, Answer> kAnswers{{"yes", Answer::Yes},
                                                        {"no", Answer::No},
                                                        {"fail", Answer::Fail},
                                                        {"late", Answer::Late},
                                                        {"die", Answer::Die}};
    engine::SampleStore store;
    store.file = std::filesystem::absolute(dataFolder) / "payments.txt";
    // `at` throws std::out_of_range for a word that isn't in the map.
    store.answer = kAnswers.at(answer);
    store.products = Offers::list;
    store.open(engine::AndroidHost::getInstance());
}
