/*
 * Puts "_" and the current language code before the last dot of the name, and answers that name
 * only if such a file exists.
 */
#include "libs/Quorvane/Text/LocalizedPicture.h"

#include "libs/Quorvane/Text/Localized.h"
#include "platform/engine/base/Files.h"

std::string Quorvane::localizedPicture(const std::string& file) {
    const std::size_t ending = file.rfind('.');
    if (ending == std::string::npos) return file;
    const std::string own = file.substr(0, ending) + "_" + Localized::currentLanguage() + file.substr(ending);
    return engine::Files::exists(own) ? own : file;
}
