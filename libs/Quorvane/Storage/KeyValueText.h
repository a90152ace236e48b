#pragma once

#include "platform/engine/Names.h"

#include <map>
#include <string>
#include <vector>

namespace Quorvane {

// A small map of texts kept in a file of the writable folder: a line for each entry, key and value with a tab
// between them. Neither may hold a tab or a line feed. Every call reads the file, every change writes it
// anew; whoever shares a file between threads locks around the calls.
class KeyValueText : public Ref {
public:
    static KeyValueText* create(const char* name);

    std::map<std::string, std::string> getAllData() const;
    void setValue(const char* key, const char* value);
    // "" when the key is missing.
    std::string getValue(const char* key) const;

    // Drops an empty last field: "a,b," gives two and "" none.
    static std::vector<std::string> split(const std::string& text, char separator);

private:
    explicit KeyValueText(std::string path) : path(std::move(path)) {}

    std::string path;
};

}  // namespace Quorvane
