/*
 * Carries out the game's file helper methods with std::filesystem: lists folders, takes paths
 * apart, and creates, removes and copies. Listings are gathered in a set, so they come out sorted
 * and without duplicates, and paths() then puts the folder as the game gave it before each name.
 * Failures mostly stay silent: the game gets an empty list, false or nothing at all.
 */
#include "platform/android/AndroidHost.h"
#include "platform/android/HostMethods.h"
#include "platform/engine/base/Files.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace fs = std::filesystem;

namespace engine {
namespace {

// A lone "/" stays, since removing it would turn the root into an empty, relative path.
std::string withoutSlash(std::string path) {
    while (path.size() > 1 && path.back() == '/') path.pop_back();
    return path;
}

// "save" and "a.txt" give "save/a.txt", and so do "save/" and "a.txt". An empty folder adds no
// slash, which would make the name absolute.
std::string join(const std::string& folder, const std::string& name) {
    if (folder.empty()) return name;
    return folder.back() == '/' ? folder + name : folder + "/" + name;
}

// The names of the files directly in a folder. An extension is given with or without its dot; "" takes them
// all.
void collectNames(const std::string& folder, std::string extension, std::set<std::string>& names) {
    // "png" and ".png" then mean the same, and a name such as "mapng" doesn't pass for a picture.
    if (!extension.empty() && extension[0] != '.') extension = "." + extension;
    std::error_code error;
    // A folder that is missing or can't be read ends the loop at once. increment() reports errors
    // through the code, where ++ would throw.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        std::error_code ignored;
        if (!entry->is_regular_file(ignored)) continue;
        std::string name = entry->path().filename().string();
        // The length is compared first, because the subtraction would wrap around for a name
        // shorter than the extension. Upper and lower case count as different.
        bool fits = name.size() >= extension.size() &&
                    name.compare(name.size() - extension.size(), std::string::npos, extension) == 0;
        if (fits) names.insert(name);
    }
}

Value paths(const std::string& folder, const std::set<std::string>& names) {
    ValueVector list;
    for (const std::string& name : names) list.push_back(join(folder, name));
    return list;
}

Value filesIn(const Arguments& a) {
    std::set<std::string> names;
    // The same handler serves both signatures; the number of arguments tells whether an extension
    // was given.
    collectNames(a[0].asString(), a.size() > 1 ? a[1].asString() : "", names);
    return paths(a[0].asString(), names);
}

// Relative to the folder of assets, as the file search finds them. Who names no extension hears of folders,
// too.
Value filesInAssets(const Arguments& a) {
    std::set<std::string> names;
    // The assets folder serves the lookup alone; the result is built from the game's own argument
    // and so stays relative.
    const std::string folder = join(Files::assetsPath(), a[0].asString());
    collectNames(folder, a.size() > 1 ? a[1].asString() : "", names);
    std::error_code missing;
    if (a.size() == 1) {
        for (const auto& entry : fs::directory_iterator(folder, missing)) {
            if (entry.is_directory()) names.insert(entry.path().filename().string());
        }
    }
    return paths(a[0].asString(), names);
}

std::string directory(const std::string& given) {
    std::string path = withoutSlash(given);
    std::size_t slash = path.rfind('/');
    // "/save/a.txt" gives "/save" and "a.txt" gives "". For "/a.txt" the slash is at 0, and the
    // minimum of 1 keeps it, so the result is "/".
    return slash == std::string::npos ? "" : withoutSlash(path.substr(0, std::max<std::size_t>(slash, 1)));
}

std::string filename(const std::string& given) {
    std::string path = withoutSlash(given);
    // Without a slash, npos + 1 wraps to 0 and the whole path is the name.
    return path.substr(path.rfind('/') + 1);
}

std::string filenameWithoutExtension(const std::string& path) {
    std::string name = filename(path);
    std::size_t dot = name.rfind('.');
    // "a.tar.gz" loses its last part and becomes "a.tar". A dot at the start marks a hidden file,
    // not an extension, so ".config" stays whole.
    return dot == std::string::npos || dot == 0 ? name : name.substr(0, dot);
}

void removeDirectory(const std::string& path) {
    std::error_code error;
    // Resolving dots and doubled parts in the text first shows what a path amounts to: "/a/.." is
    // the root, too, and is refused like "/". An empty path is refused as well.
    fs::path whole = fs::absolute(path, error).lexically_normal();
    if (path.empty() || error || whole == "/") return;
    fs::remove_all(withoutSlash(path), error);  // without its slash a link is removed, not what it leads to
}

}  // namespace

void defineFileMethods(AndroidHost& host) {
    const std::string files = helper("IOHelper");

    host.define(files, "getFilesIn", signature("(T)[T"), filesIn);
    // Java tells overloads apart by their signature, so each needs a definition of its own.
    host.define(files, "getFilesIn", signature("(TT)[T"), filesIn);
    host.define(files, "getFilesInAssets", signature("(T)[T"), filesInAssets);
    host.define(files, "getFilesInAssets", signature("(TT)[T"), filesInAssets);
    host.define(files, "getDirectory", signature("(T)T"),
                [](const Arguments& a) { return directory(a[0].asString()); });
    host.define(files, "getFilename", signature("(T)T"),
                [](const Arguments& a) { return filename(a[0].asString()); });
    host.define(files, "getFilenameWithoutExtension", signature("(T)T"),
                [](const Arguments& a) { return filenameWithoutExtension(a[0].asString()); });
    host.define(files, "existsDirectory", signature("(T)Z"), [](const Arguments& a) {
        std::error_code ignored;
        return fs::is_directory(a[0].asString(), ignored);
    });
    host.define(files, "createDirectory", signature("(T)V"), [](const Arguments& a) {
        std::error_code ignored;
        // Creates missing parents as well; a folder that exists already is no error.
        fs::create_directories(withoutSlash(a[0].asString()), ignored);
        return Value();
    });
    host.define(files, "removeDirectory", signature("(T)V"), [](const Arguments& a) {
        removeDirectory(a[0].asString());
        return Value();
    });
    host.define(files, "copyFile", signature("(TT)V"), [](const Arguments& a) {
        std::error_code error;
        // Copies under another name in the target's folder and renames at the end. The rename
        // replaces the target in one step, so a copy that breaks off leaves the earlier target as
        // it was. Overwriting is allowed because such a copy may have left its half behind.
        std::string target = a[1].asString(), half = target + ".part";
        fs::copy_file(a[0].asString(), half, fs::copy_options::overwrite_existing, error);
        if (!error) fs::rename(half, target, error);
        // The method returns nothing, so the game learns of a failure just by looking at the
        // target.
        if (error) fs::remove(half, error);
        return Value();
    });
}

}  // namespace engine
