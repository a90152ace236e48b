// Fills the build's assets folder: copies the project's files, draws the pictures, plays the sounds and
// writes the effects that the lists name.
//   build_assets SOURCE_FOLDER TARGET_FOLDER
// Touches only what changed since the last run, so it runs with every build.
#include "tools/effects/EffectList.h"
#include "tools/pictures/Painters.h"
#include "tools/pictures/PictureList.h"
#include "tools/sounds/SoundList.h"

#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <functional>
#include <set>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;
using namespace pictures;

namespace {

// Brings the target folder up to date in one run. main walks the source folder once, copying plain
// files at once and collecting the lists, which gather then parses and joins into outputs. Two
// records steer the work: before tells what the last run left, now grows with what this run wants.
// A file whose origin is equal in both and which still exists is left alone; other outputs become
// jobs for a few threads. After these are joined, files missing from now are removed and the
// record is written.
constexpr const char* kPictureFolder = "pictures";  // in the source folder; not copied
constexpr const char* kSoundFolder = "sounds";
constexpr const char* kEffectFolder = "effects";
constexpr const char* kRecordFile = ".made-files";  // in the target folder: what was made, and from what

// Gives an empty string when the file can't be opened.
std::string readFile(const fs::path& path) {
    std::ifstream stream(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(stream), {}};
}

// Stands for a file's content without reading it: two states count as equal when time and size
// both match. Throws if the file doesn't exist.
std::string timeAndSize(const fs::path& path) {
    return std::to_string(fs::last_write_time(path).time_since_epoch().count()) + " " +
           std::to_string(fs::file_size(path));
}

// Layouts and texts lie in their area's folder, but the code knows them without it: "View/Gift/Row.ccbi"
// becomes "View/Row.ccbi", "localized/en/Gift/GiftView.plist" becomes "localized/en/GiftView.plist". Only
// total war's layouts keep their folder.
fs::path withoutArea(const fs::path& name) {
    // The first part, for texts also the second, and the file name are kept, so deeper folders
    // vanish too: "View/A/B/Row.ccbi" becomes "View/Row.ccbi". The size checks leave names alone
    // that have no folder to drop.
    const std::vector<fs::path> parts(name.begin(), name.end());
    const bool isLayout = parts.size() > 2 && parts[0] == "View" && parts[1] != "TotalWar";
    const bool isText = parts.size() > 3 && parts[0] == "localized";
    if (isLayout) return parts[0] / parts.back();
    return isText ? parts[0] / parts[1] / parts.back() : name;
}

struct Sheet {
    int width = 0, height = 0;
    struct Place {
        int x, y;
    };
    // places[i] belongs to the i-th frame given to arrange; make relies on this.
    std::vector<Place> places;
};

// Rows of frames in the order of the list, with room for their rims.
Sheet arrange(const std::vector<Picture>& frames) {
    constexpr int kGap = 2;
    double area = 0;
    int widest = 1;
    for (const Picture& frame : frames) {
        area += (frame.width + kGap) * (frame.height + kGap);
        widest = std::max(widest, frame.width);
    }
    // Aims at a roughly square sheet, with some extra width for space lost at row ends. Ten frames
    // of 30 by 30 give an area of 10240, a root of 101 and a limit of 116, so three fit in a row.
    // The widest frame is the least limit, so each frame fits.
    const int limit = std::max(widest, static_cast<int>(std::sqrt(area) * 1.15));
    Sheet sheet;
    int x = 0, y = 0, rowHeight = 0;
    for (const Picture& frame : frames) {
        if (x > 0 && x + frame.width > limit) {
            y += rowHeight + kGap;
            x = rowHeight = 0;
        }
        sheet.places.push_back({x, y});
        sheet.width = std::max(sheet.width, x + frame.width);
        rowHeight = std::max(rowHeight, frame.height);
        sheet.height = std::max(sheet.height, y + rowHeight);
        x += frame.width + kGap;
    }
    return sheet;
}

Canvas draw(const Picture& picture) {
    Canvas canvas(picture.width, picture.height);
    findPainter(picture.kind)(canvas, picture.style);
    return canvas;
}

bool make(const Output& output, const fs::path& target) {
    fs::create_directories((target / output.path).parent_path());
    if (!output.isSheet()) return draw(output.pictures.front()).save(target / output.path);
    // Without frames the sheet would be 0 by 0, so nothing is written and the job counts as done.
    if (output.pictures.empty()) return true;
    const Sheet sheet = arrange(output.pictures);
    Canvas canvas(sheet.width, sheet.height);
    std::ostringstream list;
    // The JSON is put together by hand and names go in as they are, so they must not contain
    // quotes or backslashes.
    list << "{\"texture\": \"" << output.texture << "\", \"rims\": true, \"frames\": {";
    for (std::size_t i = 0; i < output.pictures.size(); ++i) {
        const Picture& frame = output.pictures[i];
        draw(frame).copyWithRimTo(canvas, sheet.places[i].x, sheet.places[i].y);
        list << (i ? ",\n" : "\n") << "\"" << frame.name << "\": [" << sheet.places[i].x << ", "
             << sheet.places[i].y << ", " << frame.width << ", " << frame.height << "]";
    }
    list << "}}\n";
    std::ofstream(target / output.path, std::ios::binary) << list.str();
    return canvas.save(target / output.texturePath());
}

struct Job {
    std::string path;
    std::function<bool()> make;
};

// What the target folder holds: file -> what it was made from.
using Record = std::map<std::string, std::string>;

// Two lines per file: its path, then its origin. A missing record gives an empty map, which makes
// this run produce everything anew. A path without its second line is dropped.
Record readRecord(const fs::path& path) {
    Record record;
    std::ifstream stream(path);
    for (std::string file, origin; std::getline(stream, file) && std::getline(stream, origin);)
        record[file] = origin;
    return record;
}

// What all lists of a kind name together. A sheet or a bank may stand in several of them; nothing else may.
template <class File, class Parse>
std::vector<File> gather(std::vector<fs::path>& lists, const Parse& parse, std::vector<std::string>& errors) {
    // Folders are walked in no fixed order. Sorting makes the result, and which of two clashing
    // lines comes first, the same on each machine.
    std::sort(lists.begin(), lists.end());
    std::vector<File> files;
    std::map<std::string, std::size_t> places;
    for (const fs::path& list : lists) {
        for (File& file : parse(list.string(), readFile(list), errors)) {
            // The index is where the file will stand if it is new. For a known path emplace
            // changes nothing and returns the earlier entry, so join adds to that one; the name it
            // returns, if not empty, is reported as a clash.
            const auto [known, isNew] = places.emplace(file.path, files.size());
            if (isNew) {
                files.push_back(std::move(file));
            } else if (const std::string twice = files[known->second].join(file); !twice.empty()) {
                errors.push_back(list.string() + ": " + twice + " is already made by another line");
            }
        }
    }
    return files;
}

}  // namespace

int main(int argc, char** argv) {
    if (argc != 3) {
        std::fprintf(stderr, "usage: %s SOURCE_FOLDER TARGET_FOLDER\n", argv[0]);
        return 2;
    }
    const fs::path source = argv[1], target = argv[2];
    fs::create_directories(target);
    const Record before = readRecord(target / kRecordFile);
    Record now;
    std::vector<std::string> errors;

    std::vector<fs::path> pictureLists, soundLists, effectLists;
    std::map<std::string, std::string> copied;  // where a file went -> where it lies
    for (fs::recursive_directory_iterator it(source), end; it != end; ++it) {
        const std::string name = it->path().lexically_relative(source).generic_string();
        if (it->is_directory()) continue;
        const std::string folder = name.substr(0, name.find('/'));
        // No list means a plain file to copy. In the three list folders just the .txt files count;
        // others are passed over.
        auto* lists = folder == kPictureFolder  ? &pictureLists
                      : folder == kSoundFolder  ? &soundLists
                      : folder == kEffectFolder ? &effectLists
                                                : nullptr;
        if (lists) {
            if (it->path().extension() == ".txt") lists->push_back(it->path());
            continue;
        }
        if (it->path().filename() == "CMakeLists.txt" || it->path().filename() == "README.md") continue;
        const std::string place = withoutArea(name).generic_string();
        // The first file found keeps the place. The clash is noted and the run goes on, so one run
        // reports several errors, but it ends with code 1.
        if (!copied.emplace(place, name).second) {
            errors.push_back(name + ": " + copied[place] +
                             " has the same name, and the game can't tell them apart");
            continue;
        }
        // The source name is part of the origin, so a file that moves to another area is copied
        // again even if its place stays the same.
        const std::string origin = name + " " + timeAndSize(it->path());
        // Entered before the check for changes: an unchanged file missing from now would be
        // removed at the end.
        now[place] = origin;
        auto earlier = before.find(place);
        if (earlier != before.end() && earlier->second == origin && fs::exists(target / place)) continue;
        fs::create_directories((target / place).parent_path());
        fs::copy_file(it->path(), target / place, fs::copy_options::overwrite_existing);
    }

    // Pictures are drawn again when their line changed, or this program did.
    const std::string program = timeAndSize("/proc/self/exe");
    std::vector<Job> todo;
    // A real file takes the place of a made one.
    const auto plan = [&](const std::string& path, const std::string& fingerprint,
                          const std::vector<std::string>& files, std::function<bool()> make) {
        const std::string origin = program + " " + fingerprint;
        bool isFresh = true;
        for (const std::string& file : files) {
            now[file] = origin;
            const auto earlier = before.find(file);
            // One stale or missing file is enough to run the job again, as a sheet's list and
            // texture have to fit together.
            isFresh &= earlier != before.end() && earlier->second == origin && fs::exists(target / file);
        }
        if (!isFresh) todo.push_back({path, std::move(make)});
    };
    for (const Output& output : gather<Output>(pictureLists, parseList, errors)) {
        // now already holds the copied files, so a path found there is taken and the line is
        // skipped. The loops for sounds and effects do the same and also give way to what was
        // planned before them.
        if (now.count(output.path)) continue;
        std::vector<std::string> files{output.path};
        if (output.isSheet()) files.push_back(output.texturePath());
        // output and target are captured by value, because the gathered vector is gone by the time
        // the jobs run.
        plan(output.path, output.fingerprint(), files, [output, target] { return make(output, target); });
    }
    for (const sounds::SoundFile& file : gather<sounds::SoundFile>(soundLists, sounds::parseList, errors)) {
        if (now.count(file.path)) continue;
        plan(file.path, file.fingerprint, {file.path}, [file, target] { return file.save(target); });
    }
    for (const effects::EffectFile& file :
         gather<effects::EffectFile>(effectLists, effects::parseList, errors)) {
        if (now.count(file.path)) continue;
        plan(file.path, std::to_string(std::hash<std::string>()(file.text)), {file.path}, [file, target] {
            fs::create_directories((target / file.path).parent_path());
            std::ofstream stream(target / file.path, std::ios::binary);
            stream << file.text;
            return stream.good();
        });
    }
    std::atomic<std::size_t> next{0};
    std::atomic<bool> failed{false};
    std::vector<std::thread> threads;
    // hardware_concurrency may return 0, hence the max with 1. With nothing to do there are no
    // threads at all.
    const std::size_t workers =
        std::min<std::size_t>({todo.size(), 4, std::max(1u, std::thread::hardware_concurrency())});
    for (std::size_t i = 0; i < workers; ++i) {
        threads.emplace_back([&] {
            for (std::size_t index; (index = next++) < todo.size();) {
                if (!todo[index].make()) {
                    std::fprintf(stderr, "cannot write %s\n", todo[index].path.c_str());
                    failed = true;
                }
            }
        });
    }
    for (std::thread& thread : threads) thread.join();

    // Goes by the old record, so files in the target folder that this program didn't enter there
    // are left alone.
    for (const auto& entry : before) {
        if (!now.count(entry.first)) fs::remove(target / entry.first);
    }
    // An unchanged record is not rewritten and keeps its time. It is a sorted map, so equal
    // content gives equal text.
    if (now != before) {
        std::ofstream record(target / kRecordFile, std::ios::binary);
        for (const auto& entry : now) record << entry.first << "\n" << entry.second << "\n";
    }
    for (const std::string& error : errors) std::fprintf(stderr, "%s\n", error.c_str());
    return errors.empty() && !failed ? 0 : 1;
}
