// The grammar of skill texts, walked without copying anything: what SkillParserBase and SkillValue have in
// common.
#pragma once

#include <charconv>
#include <iterator>
#include <string_view>
#include <utility>

namespace Battle::SkillTextScanner {

inline bool isBlank(char byte) {
    return static_cast<signed char>(byte) <= ' ';  // plain char has no sign on some devices
}

inline std::string_view trimmed(std::string_view text) {
    while (!text.empty() && isBlank(text.front())) text.remove_prefix(1);
    while (!text.empty() && isBlank(text.back())) text.remove_suffix(1);
    return text;
}

// use(content), without the brackets around it.
template <class Use>
void forEachBlock(std::string_view text, Use&& use) {
    int depth = 0;
    std::size_t start = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '[') {
            if (depth <= 0) start = i + 1;
            ++depth;
        } else if (text[i] == ']' && --depth <= 0) {
            use(text.substr(start, i - start));
        }
    }
}

// use(item, colon), untrimmed; the colon ends the item's key, npos without one.
template <class Use>
void forEachItem(std::string_view block, Use&& use) {
    int depth = 0;
    std::size_t start = 0, colon = std::string_view::npos;
    for (std::size_t i = 0; i < block.size(); ++i) {
        char byte = block[i];
        if (byte == '[') {
            ++depth;
        } else if (byte == ']') {
            --depth;
        } else if (depth == 0 && byte == ':') {
            if (colon == std::string_view::npos) colon = i - start;
        } else if (depth == 0 && byte == ',') {
            use(block.substr(start, i - start), colon);
            start = i + 1;
            colon = std::string_view::npos;
        }
    }
    use(block.substr(start), colon);
}

// Trimmed.
inline std::pair<std::string_view, std::string_view> keyAndValue(std::string_view item, std::size_t colon) {
    if (colon == std::string_view::npos) return {{}, trimmed(item)};
    return {trimmed(item.substr(0, colon)), trimmed(item.substr(colon + 1))};
}

// use(key, value): a later value replaces an earlier one. What has no key gets "child00", "child01" ...; the
// first also comes under "".
template <class Use>
void forEachValue(std::string_view block, Use&& use) {
    int children = 0;
    forEachItem(block, [&](std::string_view item, std::size_t colon) {
        auto [key, value] = keyAndValue(item, colon);
        if (!key.empty()) {
            use(key, value);
            return;
        }
        if (children == 0) use(key, value);
        char name[16] = "child0";
        char* end = std::to_chars(name + (children < 10 ? 6 : 5), std::end(name), children).ptr;
        use(std::string_view(name, static_cast<std::size_t>(end - name)), value);
        ++children;
    });
}

}  // namespace Battle::SkillTextScanner
