#include "host/Store.h"

#include "platform/android/AndroidHost.h"
#include "platform/android/SampleStore.h"
#include "server/WorldServer.h"

#include <cstdio>
#include <filesystem>
#include <map>

void openSampleStore(WorldServer& server, const std::string& dataFolder, const std::string& answer) {
    using Answer = engine::SampleStore::Answer;
    static const std::map<std::string, Answer> kAnswers{{"yes", Answer::Yes},
                                                        {"no", Answer::No},
                                                        {"fail", Answer::Fail},
                                                        {"late", Answer::Late},
                                                        {"die", Answer::Die}};
    engine::SampleStore store;
    store.file = (std::filesystem::path(dataFolder) / "payments.txt").string();
    store.answer = kAnswers.at(answer);
    const auto sold = world::Json::parse(server.ask("shop/purchase/list_products", world::Json::Map()).value);
    for (const world::Json& product : sold["list"].list()) {
        engine::StoreProduct offer;
        offer.identifier = product["product_id"].string();
        offer.title = product["name"].string();
        offer.price = product["price"].real();
        char price[32];
        std::snprintf(price, sizeof price, "$%.2f (sample)", offer.price);
        offer.displayPrice = price;
        offer.currency = "USD";
        store.products.push_back(offer);
    }
    store.open(engine::AndroidHost::getInstance());
}
