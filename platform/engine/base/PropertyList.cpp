/*
 * Parses an XML property list into a Value by recursive descent. parsePropertyList sets one Reader
 * on the text; nextTag finds a tag, readValue turns it into a value, and dictionaries and arrays
 * go back and forth between the two for their content. A value method is entered with its opening
 * tag already read and, on success, leaves the cursor `at` past the closing one. A fault keeps its
 * first message, is returned as false through the chain and ends in the error text with its place.
 */
#include "platform/engine/base/PropertyList.h"

#include "platform/engine/base/Text.h"

#include <charconv>
#include <limits>

namespace engine {
namespace {

// Bounds the recursion through dictionaries and arrays: 200 open at once are read, one more is a
// fault. Empty `<dict/>` and `<array/>` don't count.
constexpr int kDeepest = 200;

// Only the XML that property lists use: elements, texts, entities, comments and CDATA; attributes are
// skipped.
class Reader {
public:
    explicit Reader(const std::string& text) : text(text) {}

    bool readAll(Value& out) {
        Tag tag;
        if (!nextTag(tag)) return false;
        bool wrapped = tag.name == "plist";
        // `<plist>` with nothing after it reports the early end found by nextTag, since fail keeps
        // the first message; `<plist/>` reports an empty list.
        if (wrapped && (tag.closes || tag.empty || !nextTag(tag))) return fail("an empty property list");
        if (!readValue(tag, out)) return false;
        // What follows the value, or `</plist>`, isn't looked at.
        return !wrapped || readClosing("plist");
    }

    std::size_t position() const { return at; }
    const char* fault() const { return problem; }

private:
    struct Tag {
        std::string_view name;
        bool closes = false;  // </name>
        bool empty = false;   // <name/>
    };

    bool fail(const char* what) {
        if (!*problem) problem = what;
        return false;
    }

    // compare stops at the end of the text but throws when `at` is beyond it, so `at` may equal
    // the size at most.
    bool startsWith(std::string_view wanted) const { return text.compare(at, wanted.size(), wanted) == 0; }

    bool skipPast(std::string_view end) {
        std::size_t found = text.find(end, at);
        if (found == std::string::npos) return fail("a tag without its end");
        at = found + end.size();
        return true;
    }

    // The next tag; between tags only spaces, comments and declarations may stand.
    bool nextTag(Tag& tag) {
        for (;;) {
            std::size_t next = text.find_first_not_of(" \t\r\n", at);
            if (next == std::string::npos) {
                at = text.size();
                return fail("the text ends too early");
            }
            at = next;
            if (startsWith("\xEF\xBB\xBF")) {
                at += 3;
            } else if (startsWith("<!--")) {
                // Tested before `<!`, as a comment may contain '>' and ends only at `-->`.
                if (!skipPast("-->")) return false;
            } else if (startsWith("<?") || startsWith("<!")) {
                if (!skipPast(">")) return false;
            } else if (text[at] == '<') {
                return readTag(tag);
            } else {
                return fail("text outside of a value");
            }
        }
    }

    // Sets all fields, so a Tag can be used again. The name ends at the first space or slash:
    // `<plist version="1.0">` gives plist, `<true/>` gives true with `empty` set.
    bool readTag(Tag& tag) {
        std::size_t start = at + 1;
        std::size_t end = text.find('>', start);
        if (end == std::string::npos) return fail("a tag without its end");
        std::string_view inside(text.data() + start, end - start);
        tag.closes = !inside.empty() && inside.front() == '/';
        tag.empty = !inside.empty() && inside.back() == '/';
        if (tag.closes) inside.remove_prefix(1);
        tag.name = inside.substr(0, inside.find_first_of(" \t\r\n/"));
        at = end + 1;
        return true;
    }

    bool readClosing(std::string_view name) {
        Tag tag;
        std::size_t start = at;
        if (!nextTag(tag)) return false;
        if (tag.closes && tag.name == name) return true;
        // Back to where the closing tag was expected, so the error points there.
        at = start;
        return fail("a closing tag is missing");
    }

    bool readValue(const Tag& tag, Value& out) {
        if (tag.closes) return fail("a closing tag in place of a value");
        if (tag.name == "dict") return readMap(tag, out);
        if (tag.name == "array") return readArray(tag, out);
        std::string content;
        // `<string/>` has no text to read and no closing tag: `content` stays empty.
        if (!tag.empty && !readText(tag.name, content)) return false;
        if (tag.name == "string" || tag.name == "data" || tag.name == "date") {
            out = Value(std::move(content));
        } else if (tag.name == "integer") {
            long long number = Value(std::move(content)).asLong();
            bool isSmall =
                number >= std::numeric_limits<int>::min() && number <= std::numeric_limits<int>::max();
            out = isSmall ? Value(static_cast<int>(number)) : Value(number);
        } else if (tag.name == "real") {
            out = Value(Value(std::move(content)).asDouble());
        } else if (tag.name == "true" || tag.name == "false") {
            out = Value(tag.name == "true");
        } else {
            return fail("an unknown kind of value");
        }
        return true;
    }

    bool readMap(const Tag& tag, Value& out) {
        out = Value(ValueMap());
        if (tag.empty) return true;
        if (++depth > kDeepest) return fail("nested too deeply");
        ValueMap& map = out.asMap();
        Tag next;
        while (nextTag(next)) {
            if (next.closes && next.name == "dict") {
                --depth;
                return true;
            }
            if (next.closes || next.name != "key") return fail("a key is missing");
            std::string key;
            if (!next.empty && !readText("key", key)) return false;
            // `next` now becomes the value's tag. A repeated key fills the same slot, so the last
            // value replaces the earlier one; a key right before `</dict>` fails in readValue.
            if (!nextTag(next) || !readValue(next, map[std::move(key)])) return false;
        }
        return false;
    }

    bool readArray(const Tag& tag, Value& out) {
        out = Value(ValueVector());
        if (tag.empty) return true;
        if (++depth > kDeepest) return fail("nested too deeply");
        ValueVector& vector = out.asVector();
        Tag next;
        while (nextTag(next)) {
            if (next.closes && next.name == "array") {
                --depth;
                return true;
            }
            vector.emplace_back();
            if (!readValue(next, vector.back())) return false;
        }
        return false;
    }

    // Up to and past the closing tag, spaces kept.
    bool readText(std::string_view name, std::string& out) {
        // Entities are decoded, CDATA is copied raw and comments are dropped; another tag must be
        // the closing one, so `<string>a<b/></string>` is a fault.
        while (at < text.size()) {
            std::size_t next = text.find_first_of("<&", at);
            if (next == std::string::npos) break;
            out.append(text, at, next - at);
            at = next;
            if (text[at] == '&') {
                readEntity(out);
            } else if (startsWith("<![CDATA[")) {
                std::size_t start = at + 9;
                if (!skipPast("]]>")) return false;
                // `start` is past the 9 characters of `<![CDATA[`, and `at` past the 3 of `]]>`:
                // with `at` going from 0 to 15, `<![CDATA[a<b]]>` yields 15 - 3 - 9 = 3
                // characters, `a<b`.
                out.append(text, start, at - 3 - start);
            } else if (startsWith("<!--")) {
                if (!skipPast("-->")) return false;
            } else {
                return readClosing(name);
            }
        }
        return fail("a text without its end");
    }

    // Always moves on by at least one character, otherwise readText would loop on the same
    // ampersand.
    void readEntity(std::string& out) {
        static const struct {
            std::string_view entity;
            char character;
        } known[] = {{"&amp;", '&'}, {"&lt;", '<'}, {"&gt;", '>'}, {"&quot;", '"'}, {"&apos;", '\''}};
        for (const auto& row : known) {
            if (startsWith(row.entity)) {
                out += row.character;
                at += row.entity.size();
                return;
            }
        }
        if (startsWith("&#")) {
            bool hexadecimal = text.compare(at + 2, 1, "x") == 0;
            const char* start = text.data() + at + (hexadecimal ? 3 : 2);
            std::uint32_t point = 0;
            auto result = std::from_chars(start, text.data() + text.size(), point, hexadecimal ? 16 : 10);
            // `&#65;` and `&#x41;` both give A. Numbers past 0x10FFFF and surrogates are no
            // characters; such an entity stays in the text as written.
            bool valid = point <= 0x10FFFF && !(point >= 0xD800 && point < 0xE000);
            // At the very end of the text this reads the string's closing zero, which isn't ';'.
            if (result.ec == std::errc() && *result.ptr == ';' && valid) {
                appendUtf8(out, point);
                at = static_cast<std::size_t>(result.ptr + 1 - text.data());
                return;
            }
        }
        out += '&';  // a bare ampersand stands for itself
        ++at;
    }

    const std::string& text;
    std::size_t at = 0;
    int depth = 0;
    const char* problem = "";
};

}  // namespace

bool parsePropertyList(const std::string& text, Value& out, std::string* error) {
    Reader reader(text);
    if (reader.readAll(out)) return true;
    out = Value();
    if (error) *error = std::string(reader.fault()) + " at " + describePlace(text, reader.position());
    return false;
}

}  // namespace engine
