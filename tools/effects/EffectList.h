// Reads the lists of effects: README.md beside this file tells their form.
#pragma once

#include <string>
#include <vector>

namespace effects {

struct EffectFile {
    std::string path, text;
    std::string join(const EffectFile&) { return path; }  // nothing to add
};

// A wrong line is reported in `errors` with its place and left out.
std::vector<EffectFile> parseList(const std::string& fileName, const std::string& text,
                                  std::vector<std::string>& errors);

}  // namespace effects
