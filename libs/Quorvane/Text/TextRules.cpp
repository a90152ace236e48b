#include "libs/Quorvane/Text/TextRules.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstring>
#include <limits>

namespace Quorvane::text {

// Writes one filled pattern into a buffer on the stack.
class Filler {
public:
    Filler(const std::string& pattern, std::initializer_list<Argument> arguments)
        : next(arguments.begin()), last(arguments.end()) {
        const char* position = pattern.c_str();
        while (room() > 0) {
            const char* percent = std::strchr(position, '%');
            if (!percent) {
                add(position, std::strlen(position));
                break;
            }
            add(position, static_cast<std::size_t>(percent - position));
            position = percent + 1;
            if (*position == '%') {
                add("%", 1);
                ++position;
            } else if (const char* end = convert(position)) {
                position = end;
            } else {
                add("%", 1);
            }
        }
    }

    std::string result() const {
        std::string_view text(buffer, size);
        return std::string(text.substr(0, cut ? wholeCharacters(text) : size));
    }

private:
    // A conversion without its "%", taken apart.
    struct Conversion {
        char flags[6] = {};
        int width = -1;
        int precision = -1;
        char letter = 0;
    };

    std::size_t room() const { return kLongestResult - size; }

    void add(const char* text, std::size_t length) {
        if (length > room()) {
            length = room();
            cut = true;
        }
        std::memcpy(buffer + size, text, length);
        size += length;
    }

    static int readNumber(const char*& position) {
        int number = 0;
        for (; *position >= '0' && *position <= '9'; ++position) {
            if (number < 10000) number = number * 10 + (*position - '0');  // beyond any buffer
        }
        return number;
    }

    // Null when there is no conversion here.
    static const char* parse(const char* position, Conversion& conversion) {
        for (std::size_t count = 0; *position && std::strchr("-+ #0", *position); ++position) {
            if (!std::strchr(conversion.flags, *position)) conversion.flags[count++] = *position;
        }
        if (*position >= '1' && *position <= '9') conversion.width = readNumber(position);
        if (*position == '.') conversion.precision = readNumber(++position);
        while (*position && std::strchr("hlqjztL", *position)) ++position;
        conversion.letter = *position;
        return *position && std::strchr("diuoxXcsfFeEgGaApn", *position) ? position + 1 : nullptr;
    }

    // The end of the filled conversion, or null when it stays as text.
    const char* convert(const char* position) {
        if ((*position == 'd' || *position == 's') && next != last && addPlain(*position, *next)) {
            ++next;
            return position + 1;
        }
        Conversion conversion;
        const char* end = parse(position, conversion);
        if (!end || next == last) return nullptr;
        return print(conversion, *next++) ? end : nullptr;
    }

    // The two conversions that most patterns hold, without their options.
    bool addPlain(char letter, const Argument& value) {
        if (letter == 's' && value.kind == Argument::Kind::string) {
            add(value.string, std::strlen(value.string));
            return true;
        }
        if (letter == 'd' && value.kind == Argument::Kind::integer) {
            char digits[24];
            auto end = value.negative
                           ? std::to_chars(digits, std::end(digits), static_cast<long long>(value.bits))
                           : std::to_chars(digits, std::end(digits), value.bits);
            add(digits, static_cast<std::size_t>(end.ptr - digits));
            return true;
        }
        return false;
    }

    bool print(Conversion& conversion, const Argument& value) {
        switch (value.kind) {
            case Argument::Kind::floating:
                if (!std::strchr("fFeEgGaA", conversion.letter)) return false;
                print(conversion, "", conversion.letter, value.number);
                return true;
            case Argument::Kind::string:
                if (conversion.letter != 's') return false;
                if (conversion.precision >= 0) {
                    std::string_view start(
                        value.string, strnlen(value.string, static_cast<std::size_t>(conversion.precision)));
                    conversion.precision = static_cast<int>(wholeCharacters(start));
                }
                print(conversion, "", 's', value.string);
                return true;
            case Argument::Kind::integer:
                break;
        }
        switch (conversion.letter) {
            case 'd':
            case 'i':
            case 'u':  // the number that it is, whichever of the three the pattern says
                if (value.negative || value.bits <= std::numeric_limits<long long>::max()) {
                    print(conversion, "ll", 'd', static_cast<long long>(value.bits));
                } else {
                    print(conversion, "ll", 'u', value.bits);
                }
                return true;
            case 'o':
            case 'x':
            case 'X': {
                int unused = 64 - value.width * 8;
                print(conversion, "ll", conversion.letter, value.bits << unused >> unused);
                return true;
            }
            case 'c':
                if (value.negative || value.bits < 0x20 || value.bits > 0x7E) return false;
                print(conversion, "", 'c', static_cast<int>(value.bits));
                return true;
            default:
                return false;
        }
    }

    template <class T>
    void print(const Conversion& conversion, const char* length, char letter, T value) {
        char format[40];
        int end = std::snprintf(format, sizeof format, "%%%s", conversion.flags);
        auto append = [&](const char* part, int number) {
            end += std::snprintf(format + end, sizeof format - static_cast<std::size_t>(end), part, number);
        };
        if (conversion.width >= 0) append("%d", conversion.width);
        if (conversion.precision >= 0) append(".%d", conversion.precision);
        std::snprintf(format + end, sizeof format - static_cast<std::size_t>(end), "%s%c", length, letter);

#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wformat-nonliteral"
        int written = std::snprintf(buffer + size, room() + 1, format, value);
#pragma GCC diagnostic pop
        if (written < 0) return;
        cut = cut || static_cast<std::size_t>(written) > room();
        size += std::min(static_cast<std::size_t>(written), room());
    }

    const Argument* next;
    const Argument* last;
    std::size_t size = 0;
    bool cut = false;
    char buffer[kLongestResult + 1];
};

std::string fill(const std::string& pattern, std::initializer_list<Argument> arguments) {
    return Filler(pattern, arguments).result();
}

std::size_t wholeCharacters(std::string_view text) {
    std::size_t start = text.size();
    for (int back = 0; back < 4 && start > 0; ++back) {
        auto byte = static_cast<unsigned char>(text[--start]);
        if ((byte & 0xC0) == 0x80) continue;
        std::size_t length = byte >= 0xF0 ? 4 : byte >= 0xE0 ? 3 : byte >= 0xC0 ? 2 : 1;
        return start + length > text.size() ? start : text.size();
    }
    return text.size();
}

std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> fields;
    std::size_t position = 0;
    if (!separator.empty()) {
        for (std::size_t hit; (hit = text.find(separator, position)) != text.npos;) {
            fields.emplace_back(text.substr(position, hit - position));
            position = hit + separator.size();
        }
    }
    fields.emplace_back(text.substr(position));
    return fields;
}

std::string replace(std::string_view text, std::string_view from, std::string_view to) {
    std::string result;
    std::size_t position = 0;
    if (!from.empty()) {
        for (std::size_t hit; (hit = text.find(from, position)) != text.npos;) {
            result += text.substr(position, hit - position);
            result += to;
            position = hit + from.size();
        }
    }
    return result += text.substr(position);
}

std::string groupThousands(std::string_view digits) {
    std::size_t sign = !digits.empty() && digits[0] == '-';
    std::string result;
    result.reserve(digits.size() + digits.size() / 3);
    for (std::size_t i = 0; i < digits.size(); ++i) {
        if (i > sign && (digits.size() - i) % 3 == 0) result += ',';
        result += digits[i];
    }
    return result;
}

std::string encodeUrl(std::string_view text, bool spaceAsPlus) {
    constexpr char hex[] = "0123456789abcdef";
    std::string result;
    result.reserve(text.size() * 3);
    for (char character : text) {
        auto byte = static_cast<unsigned char>(character);
        bool letter = (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z');
        if (letter || (byte >= '0' && byte <= '9') || (byte && std::strchr("-._~", byte))) {
            result += character;
        } else if (byte == ' ' && spaceAsPlus) {
            result += '+';
        } else {
            result += {'%', hex[byte >> 4], hex[byte & 15]};
        }
    }
    return result;
}

bool isAllDigits(std::string_view text) {
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

std::string toUpper(std::string text) {
    for (char& c : text) {
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
    }
    return text;
}

std::string toLower(std::string text) {
    for (char& c : text) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    }
    return text;
}

}  // namespace Quorvane::text
