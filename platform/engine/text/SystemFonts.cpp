#include "platform/engine/text/SystemFonts.h"

#include <unistd.h>

namespace engine {
namespace {

constexpr const char* kFolder = "/usr/share/fonts/truetype/";

struct Row {
    const char* regular;
    const char* bold;
};

// Each row adds letters that the rows above lack.
constexpr Row kFonts[] = {
    {"tlwg/Loma.ttf", "tlwg/Loma-Bold.ttf"},  // Latin, Thai
    {"wqy/wqy-microhei.ttc", nullptr},        // Japanese, Korean, Chinese, signs
};

}  // namespace

std::vector<std::string> systemFontFiles(bool bold) {
    std::vector<std::string> files;
    for (const Row& row : kFonts) {
        std::string file = std::string(kFolder) + (bold && row.bold ? row.bold : row.regular);
        if (access(file.c_str(), R_OK) == 0) files.push_back(file);
    }
    return files;
}

}  // namespace engine
