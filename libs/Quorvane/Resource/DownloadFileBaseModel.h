#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

namespace Quorvane {

// One remote file and where it goes on the device. Any thread.
class DownloadFileBaseModel : public ModelBase {
public:
    DownloadFileBaseModel(std::string url, std::string path) : url(std::move(url)), path(std::move(path)) {}

    std::string getUrl() const;
    void setUrl(const std::string& url);
    // Absolute; also the file's key in its list.
    std::string getPath() const;
    void setPath(const std::string& path);

    // With spaces, control characters and everything beyond ASCII as "%20". What is encoded already stays.
    std::string getSanitizedUrl() const;

private:
    std::string url, path;
};

}  // namespace Quorvane
