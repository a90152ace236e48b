#pragma once

#include "libs/Quorvane/Model/ModelBase.h"

#include <string>

namespace Quorvane {

// The bytes of one address.
class DownloadedDataModel : public ModelBase {
public:
    static DownloadedDataModel* create();

    // Copies them; null changes nothing.
    void setData(const void* data, unsigned int size);
    // A zero byte follows that doesn't count.
    const char* getData() const { return isFilled ? bytes.c_str() : nullptr; }
    unsigned int getSize() const { return static_cast<unsigned int>(bytes.size()); }

private:
    std::string bytes;
    bool isFilled = false;
};

}  // namespace Quorvane
