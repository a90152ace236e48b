/*
 * Copies what a bursting panel is worth, and where it stands, into a plain record, and turns lists
 * of records into JSON and back. The copied values stay as they were even if the panel changes its
 * kind afterwards. JSON carries four whole-number fields only, so a parsed record has its defaults
 * everywhere else, with a null block pointer. append and parseJson have to agree on the member
 * names.
 */
#include "Classes/Battle/Puzzle/Burst/BurstBlockInfo.h"

#include "Classes/Battle/Puzzle/Block/Block.h"
#include "libs/framework/Battle/JsonText.h"
#include "libs/framework/Battle/Message.h"

#include <cJSON.h>

void BurstBlockInfo::init(Block* newBlock) {
    const Battle::BlockData& data = newBlock->data;
    block = newBlock;
    blockType = newBlock->getBlockType();
    crackerType = newBlock->crackedBy;
    attribute = newBlock->getBlockAttribute();
    unitIndex = static_cast<std::int8_t>(data.getUnitIndex());
    value = static_cast<float>(data.getBlockValue());
    isVisible = newBlock->isVisibleOnPuzzleBoard();
    countDown = static_cast<int>(data.getCountDown());
    position = newBlock->getPosition();
    const Node* board = newBlock->getParent();
    // A panel without a parent has no node to convert by, so its own position is taken as it is.
    worldPosition = board ? board->convertToWorldSpace(position) : position;
    rotation = newBlock->getRotation();
    // Without the flag the data's own figures are ignored, and the record gets the same 1 and 0 as
    // its defaults.
    enhanceValue = data.enhanced ? data.enhanceValue : 1;
    virusValueRate = data.getVirus() ? data.virusValueRate : 0;
    virusValueFix = data.getVirus() ? data.virusValueFix : 0;
}

namespace Drelm::Framework::Battle {

using Bursts = std::vector<BurstBlockInfo>;

void ParameterValue<Bursts>::append(std::string& json, const Bursts& bursts) {
    auto member = [&json](const char* name, int value) {
        json += name;
        appendWhole(json, value);
    };
    json += '[';
    for (const BurstBlockInfo& burst : bursts) {
        // The first record is told by its address, the start of the vector's storage, and goes
        // without a leading comma. An empty list gives just the two brackets.
        member(&burst == bursts.data() ? "{\"burstStatus\":" : ",{\"burstStatus\":", burst.burstStatus);
        member(",\"crackerType\":", static_cast<int>(burst.crackerType));
        member(",\"blockType\":", static_cast<int>(burst.blockType));
        member(",\"attribute\":", static_cast<int>(burst.attribute));
        json += '}';
    }
    json += ']';
}

void ParameterValue<Bursts>::parseJson(Bursts& bursts, const cJSON* array) {
    bursts.clear();
    for (const cJSON* element = array ? array->child : nullptr; element; element = element->next) {
        BurstBlockInfo& burst = bursts.emplace_back();
        burst.burstStatus = static_cast<std::uint16_t>(memberInt(element, "burstStatus", 0));
        burst.crackerType = static_cast<BlockType>(memberInt(element, "crackerType", 0));
        burst.blockType = static_cast<BlockType>(memberInt(element, "blockType", 0));
        burst.attribute = static_cast<BlockAttribute>(memberInt(element, "attribute", 0));
    }
}

namespace {

// The variable only makes the registration run during static initialisation.
[[maybe_unused]] const bool readable =
    Message::addReadableType(ParameterValue<Bursts>::type,
                             [](const char* name) -> IParameter* { return new Parameter<Bursts>(name, {}); });

}  // namespace

}  // namespace Drelm::Framework::Battle
