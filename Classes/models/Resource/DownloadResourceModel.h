#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

// One file that the content server delivers: where it comes from and how large it is. The main database lists
// them all by short path, the file's name with its folder: "Units/Unit0001.png".
class DownloadResourceModel : public Quorvane::ModelBase {
public:
    static DownloadResourceModel* create();

    // The short path, for `insert`.
    const std::string& getPath() const { return path; }
    void setPath(const std::string& text) { path = text; }
    const std::string& getUrl() const { return url; }
    void setUrl(const std::string& text) { url = text; }
    int getSize() const { return size; }
    void setSize(int bytes) { size = bytes; }

    // Each stops at the first hundred that can't be written and answers false; those before it stay.
    static bool insert(const engine::Vector<DownloadResourceModel*>& models);
    static bool completeDownload(const std::vector<std::string>& paths);
    static bool makeUseHighResolution(const std::vector<int>& unitIds);

private:
    std::string path, url;
    int size = 0;
};
