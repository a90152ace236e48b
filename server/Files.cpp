/*
 * Finds, versions and delivers the files that devices fetch, choosing Korean pictures where they
 * exist. A request's path is first looked up among the pages, then mapped to a place in the build
 * folder; the lists of downloads come from walking the folders that a table names. Both ways use
 * the same choice of twin, so hashes are taken of the Korean bytes too. Finished lists are kept as
 * long as the object lives, one for each name and language, under a mutex.
 */
#include "server/Files.h"

#include <openssl/evp.h>
#include <zlib.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <system_error>
#include <utility>

namespace fs = std::filesystem;

namespace world {

namespace {

constexpr char kHighResolution[] = "HighResolution/";
constexpr char kKoreanPicture[] = "_ko.png";

int checksumOf(const std::string& bytes) {
    auto sum =
        crc32(0, reinterpret_cast<const unsigned char*>(bytes.data()), static_cast<uInt>(bytes.size()));
    // Drops the top bit, so that the number isn't negative as an int.
    return static_cast<int>(sum & 0x7fffffff);
}

std::string bytesOf(const std::string& path) {
    // All at once: a device waits for its lists while every file is read.
    std::ifstream stream(path, std::ios::binary | std::ios::ate);
    // Opened at its end, the stream tells the size at once. A file that can't be opened gives 0
    // here and an empty string in the end.
    const std::streamoff size = stream ? static_cast<std::streamoff>(stream.tellg()) : 0;
    std::string bytes(static_cast<std::size_t>(std::max<std::streamoff>(size, 0)), '\0');
    stream.seekg(0);
    stream.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Cut to what was really read, should the file have become shorter meanwhile.
    bytes.resize(static_cast<std::size_t>(stream.gcount()));
    return bytes;
}

std::string digestOf(const std::string& bytes) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    EVP_Digest(bytes.data(), bytes.size(), digest, &length, EVP_md5(), nullptr);
    std::string text;
    for (unsigned i = 0; i < length; ++i) {
        text += "0123456789abcdef"[digest[i] >> 4];
        text += "0123456789abcdef"[digest[i] & 15];
    }
    return text;
}

// "master_data/5/x.db" behind "master_data/": "5/x.db". False when it begins in another way.
bool dropPrefix(std::string& path, const std::string& prefix) {
    if (path.compare(0, prefix.size(), prefix) != 0) return false;
    path.erase(0, prefix.size());
    return true;
}

}  // namespace

Files::Files(std::string buildFolder, const Rows& tables)
    : folder(std::move(buildFolder)), rows(tables), pages(tables) {}

std::string Files::masterFile(const std::string& language) const {
    return folder + "masterdata/talvek_mst_" + (language == "ko" ? "ko" : "en") + ".db";
}

int Files::masterVersion(const std::string& language) const {
    return checksumOf(bytesOf(masterFile(language)));
}

std::int64_t Files::masterSize(const std::string& language) const {
    std::error_code missing;
    auto size = fs::file_size(masterFile(language), missing);
    return missing ? 0 : static_cast<std::int64_t>(size);
}

std::string Files::twin(const std::string& file, bool korean) {
    if (!korean) return file;
    fs::path own = file;
    own.replace_filename(own.stem().string() + kKoreanPicture);
    std::error_code missing;
    return fs::is_regular_file(own, missing) ? own.string() : file;
}

const Json& Files::known(const std::string& name) const {
    std::lock_guard<std::mutex> lock(mutex);
    const bool korean = isKorean;  // it may change meanwhile
    // The entry is made before it is filled, but the lock stays until it is full, so another
    // thread waits rather than seeing half a list. References into a std::map stay valid when
    // other entries are added, hence the return by reference.
    auto [found, isNew] = lists.emplace(name + (korean ? "-ko" : ""), Json::List());
    if (!isNew) return found->second;
    std::map<std::string, Json> entries;  // sorted, so that the same files have the same version
    for (const Rows::Row& row : rows.all("downloads", {{"list", name}})) {
        const std::string place = row.text("folder"), begin = row.text("begins");
        const std::string path = folder + "assets/" + (name == "high" ? kHighResolution : "") + place;
        std::error_code missing;
        // With the error code a missing folder gives an empty walk instead of an exception.
        for (const auto& file : fs::directory_iterator(path, missing)) {
            const std::string filename = file.path().filename().string();
            if (!file.is_regular_file() || filename.compare(0, begin.size(), begin) != 0) continue;
            // Korean twins aren't listed by themselves: their bytes are hashed under the plain
            // name, by which they are asked for.
            if (filename.find(kKoreanPicture) != std::string::npos) continue;
            const std::string bytes = bytesOf(twin(file.path().string(), korean));
            const std::string url = place + "/" + filename;
            entries[url] = {{"url", url},
                            {"hash", digestOf(bytes)},
                            {"size_byte", static_cast<std::int64_t>(bytes.size())}};
        }
    }
    for (const auto& entry : entries) found->second.add(entry.second);
    return found->second;
}

int Files::listVersion(const std::string& name) const {
    // At least 1, even if the checksum is 0. It is taken of the whole list's text, so hashes and
    // sizes count towards the version.
    return isListed ? std::max(checksumOf(known(name).text()), 1) : 1;
}

Json Files::list(const std::string& name) const {
    return isListed ? known(name) : Json(Json::List());
}

Json Files::highResolutionList() const {
    return known("high");
}

std::string Files::place(const std::string& path) const {
    // The added slashes let one search find ".." at the start, middle or end, while a name such as
    // "a..b.png" passes.
    if (("/" + path + "/").find("/../") != std::string::npos) return "";
    std::string name = path;
    // The version number is cut off with its slash. Without a slash find gives npos, npos + 1 is
    // 0, and the name stays whole.
    if (dropPrefix(name, "master_data/")) return folder + "masterdata/" + name.substr(name.find('/') + 1);
    if (dropPrefix(name, "images_high_resolution/")) return folder + "assets/" + kHighResolution + name;
    for (const char* prefix : {"images/foreground/", "images/background/", "images/tutorial/"}) {
        if (dropPrefix(name, prefix)) break;
    }
    return folder + "assets/" + name;
}

StandInServer::Answer Files::deliver(const std::string& path) const {
    if (std::string page = pages.find(path, isKorean); !page.empty()) {
        StandInServer::Answer answer(std::move(page));
        answer.headers["Content-Type"] = "text/html; charset=utf-8";
        return answer;
    }
    constexpr std::string_view kDigest = ".md5";
    bool isDigest = path.size() > kDigest.size() &&
                    path.compare(path.size() - kDigest.size(), kDigest.size(), kDigest) == 0;
    // The digest is taken of the file that the same path without the ending would deliver, twin
    // included.
    const std::string file =
        twin(place(isDigest ? path.substr(0, path.size() - kDigest.size()) : path), isKorean);
    std::error_code missing;
    if (!fs::is_regular_file(file, missing)) return StandInServer::Answer::error(404);
    std::string bytes = bytesOf(file);
    return StandInServer::Answer(isDigest ? digestOf(bytes) : std::move(bytes));
}

}  // namespace world
