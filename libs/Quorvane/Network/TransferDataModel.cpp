/*
 * Turns the text of a server's answer into an object in the release pool, whose fields the getters
 * then read. A text that can't be used still gives an object, with its defaults.
 */
#include "libs/Quorvane/Network/TransferDataModel.h"

#include "libs/Quorvane/Network/CCJSONConverter.h"

namespace Quorvane {

TransferDataModel* TransferDataModel::create() {
    auto* model = new TransferDataModel;
    model->autorelease();
    return model;
}

TransferDataModel* TransferDataModel::create(const std::string& text) {
    TransferDataModel* model = create();
    model->parse(text);
    return model;
}

void TransferDataModel::parse(const std::string& text) {
    ValueMap answer = CCJSONConverter::dictionaryFrom(text);
    if (answer.empty()) return;
    code = answer["code"].asInt();
    index = answer["index"].asString();
    key = answer["key"].asString();
    date = answer["date"].asString();
    accessToken = answer["access_token"].asString();
    resourceUpdateRequired = answer["resource_update_required"].asBool();
    // The local map isn't needed any more, so the value is moved instead of copied.
    value = std::move(answer["value"]);
}

}  // namespace Quorvane
