/*
 * Estimates a table's size from its entries, which lets the client limit what waits to be sent.
 */
#include "platform/kits/realtime/Hashtable.h"

namespace engine::realtime {

std::size_t Hashtable::byteCount() const {
    std::size_t count = 0;
    for (const auto& entry : values) {
        // Key "x" with text "hello" counts 1 + 8 + 5 = 14.
        count += entry.first.size() + 8;
        if (auto* bytes = std::get_if<Bytes>(&entry.second)) count += bytes->size();
        if (auto* text = std::get_if<std::string>(&entry.second)) count += text->size();
    }
    return count;
}

}  // namespace engine::realtime
