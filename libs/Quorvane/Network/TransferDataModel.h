#pragma once

#include "platform/engine/Names.h"

#include <string>

namespace Quorvane {

// An answer of the game server. Filled once; who needs it after the handler has returned retains it.
class TransferDataModel : public Ref {
public:
    static TransferDataModel* create();
    static TransferDataModel* create(const std::string& text);
    // Leaves everything as it is when the text isn't a JSON object, or an empty one.
    void parse(const std::string& text);

    int getCode() const { return code; }  // 0: done
    std::string getIndex() const { return index; }
    std::string getKey() const { return key; }
    std::string getDate() const { return date; }
    std::string getAccessToken() const { return accessToken; }
    bool isResourceUpdateRequired() const { return resourceUpdateRequired; }
    // What an earlier request did, whose answer got lost: this one did nothing.
    bool isOfEarlierRequest() const { return ofEarlierRequest; }
    void setOfEarlierRequest(bool value) { ofEarlierRequest = value; }

    // What was asked for. Its numbers are doubles: read them with asInt() and the like. A missing key reads
    // as null; of another kind, the map or the list is empty.
    Value& getValue() { return value; }
    ValueMap& getValueAsMap() { return value.asMap(); }
    ValueVector& getValueAsVector() { return value.asVector(); }

private:
    int code = 0;
    std::string index, key;  // of the signature
    std::string date;
    std::string accessToken;
    bool resourceUpdateRequired = false;
    bool ofEarlierRequest = false;
    Value value;
};

}  // namespace Quorvane
