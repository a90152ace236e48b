// Reads the picture lists: README.md beside this file tells their form.
#pragma once

#include "tools/pictures/Canvas.h"
#include "tools/pictures/Shapes.h"

#include <map>
#include <string>
#include <vector>

namespace pictures {

// What the words behind a picture's size say.
struct Style {
    bool hasColor = false;
    Color color, second;  // the second one defaults to a darker first
    std::string text;
    Symbol symbol = nullptr;
    unsigned seed = 0;                        // the number in the file's name, else made from the name
    float phase = 0;                          // 0 to 1 through a row of frames
    std::map<std::string, std::string> more;  // key=value

    float number(const std::string& key, float otherwise) const;
    std::string word(const std::string& key, const std::string& otherwise) const;
};

struct Picture {
    std::string name, kind, place;  // place: "file:line", for messages
    int width = 0, height = 0;
    Style style;
    std::string fingerprint;  // changes when the picture would
};

// One picture file, or a sprite sheet with several frames.
struct Output {
    std::string path;     // of the picture, or of the sheet's property list
    std::string texture;  // of a sheet: the picture's file name beside the list
    std::vector<Picture> pictures;

    bool isSheet() const { return !texture.empty(); }
    std::string texturePath() const;
    std::string fingerprint() const;
    // Takes in what another list says of the same file. Answers what both have, or "".
    std::string join(const Output& other);
};

// For other lists of this form: a line whose name stands for several, and a line's words.
std::vector<std::string> expandLine(const std::string& line);
std::vector<std::string> splitWords(const std::string& line);

// A wrong line is reported in `errors` with its place and left out.
std::vector<Output> parseList(const std::string& fileName, const std::string& text,
                              std::vector<std::string>& errors);

}  // namespace pictures
