/*
 * Turns layout text into a tree of nodes and keeps each result, keyed by the text itself, so equal
 * texts share one read-only document. Parser builds the tree from the JSON value and puts each
 * node's properties into the order in which they must be set; spreadCascade then hands "cascade"
 * down, which needs the finished tree. Mistakes below the root are noted in the document's slips
 * and cost only the part concerned, while an unusable root fails the parse. LayoutLength::read
 * stands apart and reads single lengths.
 */
#include "platform/engine/layout/LayoutDocument.h"

#include "platform/engine/base/Json.h"
#include "platform/engine/layout/TimelineParser.h"

#include <algorithm>
#include <cstdlib>
#include <string_view>
#include <unordered_map>

namespace engine {

namespace {

// Pictures come first, since a new frame resets sizes and insets; what depends on the size comes after it,
// and a nested file last, when the embedding node has its size.
int settingOrder(const std::string& property) {
    static const std::unordered_map<std::string, int> order = [] {
        std::unordered_map<std::string, int> result;
        for (const char* name :
             {"frame",    "normal", "selected", "disabled", "texture", "insets", "fntFile", "fontName",
              "fontSize", "string", "dims",     "align",    "valign",  "size",   "anchor",  "scale",
              "rotation", "skew",   "pos",      "tag",      "cascade", "color",  "opacity", "visible"}) {
            result.emplace(name, static_cast<int>(result.size()));
        }
        result.emplace("file", 1000);
        return result;
    }();
    // Listed names rank by position, so "size" is 13 and "pos" 18. Unlisted ones share 999, after
    // all of these but still before "file".
    auto found = order.find(property);
    return found == order.end() ? 999 : found->second;
}

// Equal ranks are settled by name, so the result does not hang on the order in which the map
// yields its fields: pos, file, size and an unlisted property come out as size, pos, the unlisted
// one, file. Places are sorted first and the properties moved afterwards, because the comparison
// still reads their names.
void sortProperties(LayoutProperties& properties) {
    std::vector<std::pair<int, std::size_t>> places;
    places.reserve(properties.size());
    for (std::size_t i = 0; i < properties.size(); ++i)
        places.emplace_back(settingOrder(properties[i].first), i);
    std::sort(places.begin(), places.end(), [&](const auto& a, const auto& b) {
        return a.first != b.first ? a.first < b.first
                                  : properties[a.second].first < properties[b.second].first;
    });
    LayoutProperties sorted;
    sorted.reserve(properties.size());
    for (const auto& place : places) sorted.push_back(std::move(properties[place.second]));
    properties = std::move(sorted);
}

class Parser {
public:
    explicit Parser(LayoutDocument& document) : document(document) {}

    // Moves what it needs out of the value. False: no node can be made of it.
    bool parseNode(Value& value, LayoutNode& node, bool isFileRoot) {
        if (value.getType() == Value::Type::string) {  // "Class name"
            std::string text = value.asString();
            // Only the first space separates: "Sprite hero left" is class "Sprite" with the name
            // "hero left". Without a space the name stays empty.
            std::size_t space = text.find(' ');
            node.className = text.substr(0, space);
            if (space != std::string::npos) node.name = text.substr(space + 1);
            if (isFileRoot) node.timelines = std::make_unique<LayoutTimelines>();
            return true;
        }
        if (value.getType() != Value::Type::map) {
            document.slips.push_back("a node must be a text or an object");
            return false;
        }
        ValueMap& fields = value.asMap();
        node.className = fields["class"].asString();
        node.name = fields["name"].asString();
        if (node.className.empty()) {
            document.slips.push_back("node \"" + node.name + "\" has no class");
            return false;
        }
        Value* timelines = nullptr;
        node.properties.reserve(fields.size());
        for (auto& field : fields) {
            const std::string_view key = field.first;
            if (key == "class" || key == "name") continue;
            if (key == "children") {
                parseChildren(field.second, node);
            } else if (key == "timelines") {
                // Put off until the loop ends, so that parseTimelines gets the node with its
                // children and sorted properties, wherever the map yields this key.
                timelines = &field.second;
            } else if (key == "custom") {
                if (field.second.getType() == Value::Type::map) {
                    node.custom = std::move(field.second.asMap());
                } else {
                    document.slips.push_back("\"custom\" of node \"" + node.name + "\" must be an object");
                }
            } else {
                node.properties.emplace_back(field.first, std::move(field.second));
            }
        }
        sortProperties(node.properties);
        if (timelines) {
            node.timelines = parseTimelines(*timelines, node, document.slips);
        } else if (isFileRoot) {
            // Gives a file's root a timelines object even when the text names none; nodes further
            // down are left without.
            node.timelines = std::make_unique<LayoutTimelines>();
        }
        return true;
    }

private:
    void parseChildren(Value& value, LayoutNode& node) {
        if (value.getType() != Value::Type::vector) {
            document.slips.push_back("\"children\" of node \"" + node.name + "\" must be a list");
            return;
        }
        ValueVector& list = value.asVector();
        node.children.reserve(list.size());
        for (Value& entry : list) {
            node.children.emplace_back();
            // The child is built in place and taken out again if it fails, so its siblings still
            // load.
            if (!parseNode(entry, node.children.back(), false)) node.children.pop_back();
        }
    }

    LayoutDocument& document;
};

// "cascade" rules whatever lies below in the file, down to a node that says otherwise.
void spreadCascade(LayoutNode& node, const Value* inherited) {
    // inherited points into the properties of this node or an ancestor. It stays valid because
    // those lists are no longer changed once the walk has gone on to the children.
    const auto own = std::find_if(node.properties.begin(), node.properties.end(),
                                  [](const auto& property) { return property.first == "cascade"; });
    if (own != node.properties.end()) {
        inherited = &own->second;
    } else if (inherited) {
        // Appended at the end, so the list has to be sorted again to bring "cascade" to its rank.
        node.properties.emplace_back("cascade", *inherited);
        sortProperties(node.properties);
    }
    for (LayoutNode& child : node.children) spreadCascade(child, inherited);
}

// bytes counts the length of the source texts, not the memory of the parsed trees.
struct Cache {
    static constexpr std::size_t mostBytes = 8 << 20;  // about what all layouts of the game take together

    std::unordered_map<std::string, std::shared_ptr<const LayoutDocument>> documents;
    std::size_t bytes = 0;
};

Cache& cache() {
    // Never deleted, so it can still be used while other static objects are destroyed at exit.
    static Cache* instance = new Cache;
    return *instance;
}

}  // namespace

std::shared_ptr<const LayoutDocument> LayoutDocument::parse(const std::string& text, std::string* error) {
    Cache& known = cache();
    auto found = known.documents.find(text);
    if (found != known.documents.end()) return found->second;

    Value value;
    if (!parseJson(text, value, JsonNumbers::wholeAsInteger, error)) return nullptr;
    auto document = std::make_shared<LayoutDocument>();
    // A text that is just a string can be a link or a root node: "menu.ccbi" becomes the link and
    // leaves the root empty, while "Sprite hero" goes to parseNode.
    std::string link = value.getType() == Value::Type::string ? value.asString() : "";
    if (link.size() > 5 && link.compare(link.size() - 5, 5, ".ccbi") == 0) {
        document->link = std::move(link);
    } else if (!Parser(*document).parseNode(value, document->root, true)) {
        // parseNode notes a slip before each false it returns, so the list is not empty here.
        if (error) *error = document->slips.back();
        return nullptr;
    }
    spreadCascade(document->root, nullptr);
    // Empties the whole cache instead of choosing entries. Documents already handed out live on
    // through their shared pointers.
    if (known.bytes + text.size() > Cache::mostBytes) forgetAll();
    known.bytes += text.size();
    known.documents.emplace(text, document);
    return document;
}

void LayoutDocument::forgetAll() {
    cache().documents.clear();
    cache().bytes = 0;
}

// A number is plain points; a text is a percentage with an optional signed offset, so "50%+10"
// gives share 0.5 and points 10. On false, out may already be partly filled, so go by the result.
bool LayoutLength::read(const Value& value, LayoutLength& out) {
    out = {};
    if (value.getType() != Value::Type::string) {
        out.points = value.asFloat();
        return value.getType() == Value::Type::integer || value.getType() == Value::Type::longInteger ||
               value.getType() == Value::Type::doubleFloating || value.getType() == Value::Type::floating;
    }
    std::string text = value.asString();
    char* rest = nullptr;
    float percent = std::strtof(text.c_str(), &rest);
    if (rest == text.c_str() || *rest != '%') return false;
    out.share = percent / 100;
    const char* offset = rest + 1;
    if (*offset == '\0') return true;
    out.points = std::strtof(offset, &rest);
    // The sign is required, since strtof alone would also take "50%10" or "50% 10". Nothing may
    // follow the number.
    return (*offset == '+' || *offset == '-') && rest != offset && *rest == '\0';
}

}  // namespace engine
