/*
 * Turns layout text into a node tree. `read` parses the text or follows its link; `build` then
 * makes a node with the loader of its class, sets its properties, builds its children and only
 * then adds it to its parent. A stack of Place objects tells which file and node are being read,
 * for log lines and for noticing files that embed themselves. A Scope holds the root, manager and
 * assigner that names and animations belong to, and changes at each file root and each node with
 * timelines of its own. Nested files come back here through a second reader.
 */
#include "platform/engine/layout/LayoutReader.h"

#include "platform/engine/base/Files.h"
#include "platform/engine/base/Log.h"
#include "platform/engine/drawing/SpriteFrame.h"
#include "platform/engine/layout/AnimationManager.h"
#include "platform/engine/layout/LayoutDocument.h"
#include "platform/engine/layout/NodeLoader.h"
#include "platform/engine/node/Node.h"

namespace engine {

namespace {

// What is being read, innermost first: files nest, and so do nodes.
struct Place {
    // Links itself in on construction and out on destruction, so places must be locals that end in
    // reverse order. The chain is a plain static, which keeps all reading on one thread.
    Place(const std::string* path, const LayoutNode* node) : path(path), node(node), outer(current) {
        current = this;
    }
    ~Place() { current = outer; }

    const std::string* path;
    // Null for the entry of a file. The entries of its nodes share the file's path pointer.
    const LayoutNode* node;
    Place* outer;
    static Place* current;
    static int files;
};

Place* Place::current = nullptr;
int Place::files = 0;

// Reads without a path may embed each other without end.
constexpr int mostNestedFiles = 32;
const char* const withoutPath = "a nested layout";

bool isBeingRead(const std::string& path) {
    // Texts without a path all carry this one name, so a match would prove nothing. Only the depth
    // limit stops those.
    if (path == withoutPath) return false;
    for (const Place* place = Place::current; place; place = place->outer) {
        // Entries of nodes repeat their file's path, so comparing the file entries is enough.
        if (!place->node && *place->path == path) return true;
    }
    return false;
}

// Counts the calls of `read` that are open. A followed link counts as a level too, since the
// linking file's call is still open.
struct FileCount {
    FileCount() { ++Place::files; }
    ~FileCount() { --Place::files; }
};

}  // namespace

LoaderTable::LoaderTable() {
    auto add = [this](const char* className, NodeLoader* loader) {
        registerLoader(className, loader);
        // The table holds its own reference by now; this gives up the one from `new`.
        loader->release();
    };
    add("Node", new NodeLoader);
    add("Layer", new LayerLoader);
    add("ColorLayer", new ColorLayerLoader);
    add(layoutClass::layout, new LayoutFileLoader);
    add(layoutClass::sprite, new SpriteLoader);
    add(layoutClass::nineSlice, new NineSliceLoader);
    add(layoutClass::label, new LabelLoader);
    add(layoutClass::bitmapLabel, new BitmapLabelLoader);
    add(layoutClass::menuItemImage, new MenuItemImageLoader);
    add(layoutClass::particleSystem, new ParticleSystemLoader);
}

LoaderTable* LoaderTable::getInstance() {
    static LoaderTable* instance = new LoaderTable;
    return instance;
}

void LoaderTable::registerLoader(const char* className, NodeLoader* loader) {
    // A null loader is ignored and leaves an earlier entry in place.
    if (loader) loaders.insert(className, loader);
}

void LoaderTable::unregisterLoader(const char* className) {
    loaders.erase(className);
}

NodeLoader* LoaderTable::getLoader(const std::string& className) const {
    return loaders.at(className);
}

struct LayoutReader::State {
    RefPtr<LoaderTable> table;
    LayoutMemberAssigner* assigner = nullptr;
    LayoutSelectorResolver* resolver = nullptr;
    LayoutNodeListener* listener = nullptr;
    RefPtr<AnimationManager> manager = RefPtr<AnimationManager>::adopt(new AnimationManager);
    ManagerMap ownManagers;
    // Points to another reader's map while `readData` runs with a shared one.
    ManagerMap* managers = &ownManagers;
};

// The layout that the nodes being built belong to.
struct LayoutReader::Scope {
    std::shared_ptr<const LayoutDocument> document;
    Node* root;  // null while the file's root is being made
    AnimationManager* manager;
    LayoutMemberAssigner* assigner;
};

LayoutReader::LayoutReader(LoaderTable* table, LayoutMemberAssigner* assigner,
                           LayoutSelectorResolver* resolver, LayoutNodeListener* listener)
    : state(std::make_unique<State>()) {
    state->table = table;
    state->assigner = assigner;
    state->resolver = resolver;
    state->listener = listener;
}

LayoutReader::LayoutReader(LayoutReader* parent)
    : LayoutReader(parent->state->table, parent->state->assigner, parent->state->resolver,
                   parent->state->listener) {
    rootPath = parent->rootPath;
    owner = parent->owner;
}

LayoutReader::LayoutReader() : LayoutReader(LoaderTable::getInstance()) {}

LayoutReader::~LayoutReader() = default;

AnimationManager* LayoutReader::animationManager() const {
    return state->manager;
}
void LayoutReader::setAnimationManager(AnimationManager* manager) {
    state->manager = manager;
}
ManagerMap* LayoutReader::animationManagers() const {
    return state->managers;
}

Size LayoutReader::parentSize(const Node* parent) const {
    return parent ? parent->getContentSize() : state->manager->getContainerSize();
}

// The innermost place decides the prefix: inside a node a line reads like `menu.ccbi: Node "logo":
// unknown property "foo"`, between nodes it has the path alone.
void LayoutReader::reportSlip(const std::string& text) {
    const Place* place = Place::current;
    if (!place) {
        logAssertion("layout: %s", text.c_str());
    } else if (!place->node) {
        logAssertion("%s: %s", place->path->c_str(), text.c_str());
    } else {
        const LayoutNode& node = *place->node;
        logAssertion("%s: %s \"%s\": %s", place->path->c_str(), node.className.c_str(), node.name.c_str(),
                     text.c_str());
    }
}

Node* LayoutReader::readFile(std::string name, Size parentSize) {
    static const std::string extension = ".ccbi";
    // The length is checked first because the subtraction below would wrap around for a name
    // shorter than the extension. "menu" becomes "menu.ccbi"; "menu.ccbi" stays.
    if (name.size() < extension.size() ||
        name.compare(name.size() - extension.size(), extension.size(), extension) != 0) {
        name += extension;
    }
    std::string path = Files::fullPath(name);
    std::string text = Files::readText(path);
    if (text.empty()) {
        logAssertion("%s: the layout is missing or empty", path.c_str());
        return nullptr;
    }
    // Must precede `read`: the file's root has no parent, so its shares are resolved against this
    // size.
    state->manager->setContainerSize(parentSize);
    // The string made by the conditional lives until `read` returns, so a Place can keep its
    // address.
    Node* root = read(text, path.empty() ? withoutPath : path);
    if (root && state->manager->autoPlayId() != -1) state->manager->run(state->manager->autoPlayId());
    return root;
}

Node* LayoutReader::readData(const std::string& text, ManagerMap* shared, const std::string& path) {
    ManagerMap* before = state->managers;
    // Managers found during this read go into the caller's map. Afterwards `animationManagers`
    // gives this reader's own map again.
    if (shared) state->managers = shared;
    Node* root = read(text, path.empty() ? withoutPath : path);
    state->managers = before;
    return root;
}

Node* LayoutReader::read(const std::string& text, const std::string& path) {
    FileCount count;
    Files::Glance glance;  // copies of a picture or of a nested layout lie close together
    // Has to come before this file's own Place, or the file would find itself. The slip is
    // therefore logged against the file that embeds it.
    if (isBeingRead(path)) {
        reportSlip(path + " embeds itself");
        return nullptr;
    }
    Place place(&path, nullptr);
    // The count already includes this call: 32 open files pass, the 33rd is refused.
    if (Place::files > mostNestedFiles) {
        reportSlip("layouts embed each other without end");
        return nullptr;
    }
    std::string error;
    std::shared_ptr<const LayoutDocument> document = LayoutDocument::parse(text, &error);
    if (!document) {
        reportSlip(error);
        return nullptr;
    }
    if (!document->link.empty()) {
        // Links start from `rootPath`, not from the folder of the linking file.
        std::string target = Files::fullPath(rootPath + document->link);
        std::string linked = Files::readText(target);
        if (linked.empty()) {
            reportSlip("no layout \"" + document->link + "\"");
            return nullptr;
        }
        // This file's place stays on the stack meanwhile, so two files that link to each other are
        // caught by `isBeingRead`.
        return read(linked, target);
    }
    for (const std::string& slip : document->slips) reportSlip(slip);
    // The null root in the scope is what tells `build` that it is at a file's root.
    return build(document->root, nullptr, {document, nullptr, state->manager, nullptr});
}

Node* LayoutReader::build(const LayoutNode& source, Node* parent, const Scope& scope) {
    Place place(Place::current->path, &source);
    // Reading another layout inside `makeNode` may take this one from the table.
    RefPtr<NodeLoader> loader = state->table->getLoader(source.className);
    if (!loader) {
        reportSlip("no corresponding node loader for " + source.className);
        return nullptr;
    }
    // The same loader may serve nodes inside this one.
    const ValueMap* customBefore = std::exchange(loader->currentCustomProperties, &source.custom);
    // Puts the outer node's custom properties back on every way out, early returns included.
    // Declared after `loader`, so it runs while the loader is still held.
    struct Restore {
        NodeLoader* loader;
        const ValueMap* before;
        ~Restore() { loader->currentCustomProperties = before; }
    } restore{loader, customBefore};

    RefPtr<Node> node = loader->makeNode(parent, this);
    if (!node) return nullptr;
    // Set before the properties, because LayoutFileLoader copies the name from this node to the
    // nested root.
    if (!source.name.empty()) node->setName(source.name);
    if (!source.custom.empty()) {
        if (auto taker = dynamic_cast<LayoutMemberAssigner*>(node.get())) {
            for (const auto& value : source.custom)
                taker->assignCustomProperty(node, value.first.c_str(), value.second);
        }
    }
    // Only compared, never followed. A loader that returns a different node has put the root of a
    // nested file in its place.
    const Node* made = node;
    node = loader->setProperties(node, parent, source.properties, this);
    bool isNestedFile = node != made, isFileRoot = !scope.root;
    // Comes before the null check, so the assigner also hears of a node that failed. A file's root
    // is no member of its own layout.
    if (!isFileRoot && scope.assigner && !source.name.empty()) {
        scope.assigner->assignMember(scope.root, source.name.c_str(), node);
    }
    if (!node) return nullptr;
    // Index 0 is the layout's root, handled below with its own manager; -1 means not animated. A
    // nested root is animated here by the outer layout's timelines, besides having its own.
    if (source.animatedIndex > 0) {
        readFrames(source.animatedIndex, node, parent, loader, scope);
        scope.manager->setAnimatedNode(source.animatedIndex, node);
    }

    // A node with timelines is a layout of its own: names and events below it are its.
    RefPtr<AnimationManager> ownManager;
    // A file's root uses the reader's manager and an inner node with timelines gets a new one. A
    // nested root gets none here, since the nested reader has loaded one for it.
    if (isFileRoot) {
        ownManager = scope.manager;
    } else if (source.timelines && !isNestedFile) {
        ownManager = RefPtr<AnimationManager>::adopt(new AnimationManager);
        ownManager->setContainerSize(parentSize(parent));
        ownManager->useSoundsOf(state->manager);
    }
    Scope ownScope{scope.document, node, ownManager, nullptr};
    if (ownManager) {
        // Hooks given to the reader win; otherwise the layout's root serves if it implements them.
        ownScope.assigner =
            state->assigner ? state->assigner : dynamic_cast<LayoutMemberAssigner*>(node.get());
        auto resolver = state->resolver ? state->resolver : dynamic_cast<LayoutSelectorResolver*>(node.get());
        // Goes before `readFrames` and the children, which work on this manager's tracks. The
        // timelines lie inside the document, so its shared pointer goes along with the bare one.
        ownManager->load({scope.document, source.timelines.get()}, node, resolver);
        readFrames(0, node, parent, loader, ownScope);
        ownManager->setAnimatedNode(0, node);
        // If a file's root is itself a nested file, the nested reader has already entered that
        // node with its manager in this map, and that entry has to stay.
        if (!isNestedFile) state->managers->insert(node, ownManager);
    }
    // Children that fail are logged and left out; their siblings are still built.
    for (const LayoutNode& child : source.children) build(child, node, ownManager ? ownScope : scope);
    if (parent) parent->addChild(node);

    // A nested root heard this from the nested reader. The reader's own listener below is told
    // again, this time with the outer loader.
    if (!isNestedFile) {
        if (auto listener = dynamic_cast<LayoutNodeListener*>(node.get())) listener->nodeLoaded(node, loader);
    }
    if (state->listener) state->listener->nodeLoaded(node, loader);
    // The timeline of a file's root is left to `readFile` or to the caller of `readData`, which
    // start it when the whole tree stands.
    if (ownManager && !isFileRoot && ownManager->autoPlayId() != -1)
        ownManager->run(ownManager->autoPlayId());
    if (!parent) {
        // Without a parent only the local RefPtr surely holds the node. The extra reference,
        // released later by the pool, lets it outlive this function.
        node->retain();
        node->autorelease();
    }
    return node;
}

void LayoutReader::readFrames(int animatedIndex, Node* node, Node* parent, NodeLoader* loader,
                              const Scope& scope) {
    const std::vector<AnimationTrack>& tracks = scope.manager->tracks();
    for (std::size_t t = 0; t < tracks.size(); ++t) {
        if (tracks[t].node != animatedIndex || tracks[t].frames.empty()) continue;
        auto sprites = dynamic_cast<SpriteLoader*>(loader);
        for (const FrameName& name : tracks[t].frames) {
            SpriteFrame* frame =
                sprites ? sprites->readFrame(node, parent, "frame", name.sheet, name.file, this) : nullptr;
            // Null is stored too, because keys refer to frames by index: if the second of three
            // frames is missing, index 2 must still reach the third.
            scope.manager->trackFrames()[t].push_back(frame);
        }
    }
}

}  // namespace engine
