/*
 * Reads layouts with an animation manager that plays the game's sounds. Each constructor installs
 * a new CCBIAnimationManager, and CCBIFileLoader makes a nested reader for an embedded file, so
 * sounds inside embedded layouts take the same way.
 */
#include "libs/framework/CCBI/CCBIReader.h"

#include "libs/Quorvane/Resource/DownloadedFiles.h"
#include "libs/Quorvane/Storage/Path.h"
#include "libs/framework/CCBI/CCBIAnimationManager.h"
#include "platform/engine/Names.h"
#include "platform/engine/base/Files.h"

using engine::Files;
using Quorvane::Path;

namespace Drelm::Framework::CCBI {

CCBIReader::CCBIReader(engine::LoaderTable* table, engine::LayoutMemberAssigner* assigner,
                       engine::LayoutSelectorResolver* resolver, engine::LayoutNodeListener* listener)
    : LayoutReader(table, assigner, resolver, listener) {
    setup();
}

CCBIReader::CCBIReader(engine::LayoutReader* parent) : LayoutReader(parent) {
    setup();
}

CCBIReader::CCBIReader() {
    setup();
}

void CCBIReader::setup() {
    setAnimationManager(RefPtr<CCBIAnimationManager>::adopt(new CCBIAnimationManager));
}

Node* CCBIFileLoader::readLayout(Node* node, Node*, const std::string&, const std::string& file,
                                 engine::LayoutReader* reader) {
    std::string name = reader->rootPath + file;
    // Whatever extension the layout names, the file that is read ends in ".ccbi". The extension is
    // sought in the file name alone, so that a dot in a folder's name doesn't count.
    name.erase(name.size() - Path::getExtension(Path::getFilename(name)).size());
    std::string path = Files::fullPath(name + ".ccbi");
    std::string text = Files::readText(path);
    // The downloaded file is tried only when the first path gives no text. The path changes with
    // it, since readData is given the path the text came from.
    if (text.empty()) {
        path = Quorvane::DownloadedFiles::pathOf(path);
        text = Files::readText(path);
    }
    if (text.empty()) return nullptr;

    auto nested = RefPtr<CCBIReader>::adopt(new CCBIReader(reader));
    RefPtr<engine::AnimationManager> manager = nested->animationManager();
    // Size and owner are set before readData, so they are in place while the nodes are being
    // built.
    manager->setContainerSize(node->getContentSize());
    manager->setOwner(reader->owner);
    Node* root = nested->readData(text, reader->animationManagers(), path);
    // An id of -1 means that no timeline starts by itself. Nothing is run either when reading gave
    // no root.
    if (root && manager->autoPlayId() != -1) manager->run(manager->autoPlayId());
    return root;
}

}  // namespace Drelm::Framework::CCBI
