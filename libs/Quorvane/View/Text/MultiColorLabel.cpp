/*
 * Builds a text of several colours, sizes and pictures out of separate nodes. `setString` parses
 * the text into lines of runs, and `arrange` turns each line into a child node whose own children
 * are the pieces: words, whole runs or pictures. Rows within a line are settled while it is built;
 * `placeLines` then puts the lines into the label's size and does so again when size or alignment
 * changes. The animation relies on this tree of two levels, showing one piece after another.
 */
#include "libs/Quorvane/View/Text/MultiColorLabel.h"

#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/action/InstantActions.h"
#include "platform/engine/action/TimedActions.h"
#include "platform/engine/base/Make.h"
#include "platform/engine/drawing/Sprite.h"

#include <algorithm>
#include <utility>

namespace Quorvane {
namespace {

// Shared by the actions of the pieces and the final one on the label, so that `stopAnimation`
// finds them and leaves other actions alone.
constexpr int kTypingTag = 100;
constexpr float kPieceSeconds = 0.05f;

// Of the free room, what lies left of a line or above the first one.
float shareBefore(int alignment) {
    // With 40 to spare, 0 puts none before, 2 puts all 40, and other values put 20.
    return alignment == 0 ? 0.0f : alignment == 2 ? 1.0f : 0.5f;
}

Size atLeast(const Size& size, const Size& least) {
    return Size(std::max(size.width, least.width), std::max(size.height, least.height));
}

}  // namespace

// What stands side by side, on one baseline.
struct MultiColorLabel::Row {
    struct Piece {
        Node* node;
        Size room;
        bool wraps;  // may begin a row
    };
    std::vector<Piece> pieces;
    float width = 0, height = 0;

    void add(const Piece& piece) {
        pieces.push_back(piece);
        width += piece.room.width;
        height = std::max(height, piece.room.height);
    }

    // Into the last row, or a new one when that is full.
    static void place(const Piece& piece, float roomiest, std::vector<Row>& rows) {
        // An empty row is never full, so a word wider than the limit gets a row to itself instead
        // of opening new ones without end. `rows` must hold at least one row.
        const bool isFull = !rows.back().pieces.empty() && rows.back().width + piece.room.width > roomiest;
        // A piece that may not wrap stays in the row even when it goes over the limit.
        if (piece.wraps && isFull) rows.emplace_back();
        rows.back().add(piece);
    }
    static float widest(const std::vector<Row>& rows) {
        float width = 0;
        for (const Row& row : rows) width = std::max(width, row.width);
        return width;
    }
    // As many rows, but about equally long: one last word alone looks forgotten.
    static void balance(std::vector<Row>& rows) {
        // Packs the same pieces again with a limit just below the widest row, as long as that
        // needs no more rows. Widths 50, 50, 50, 10 in a room of 150 give rows of 150 and 10. A
        // limit of 149 makes them 100 and 60; a limit of 99 would need three rows, so it stops
        // there.
        while (rows.size() > 1) {
            const float width = widest(rows);
            std::vector<Row> narrower(1);
            for (const Row& row : rows) {
                for (const Piece& piece : row.pieces) place(piece, width - 1, narrower);
            }
            // Pieces that can't wrap may keep a row as wide as before. Without the second test the
            // loop would then never end.
            if (narrower.size() > rows.size() || widest(narrower) >= width) return;
            rows = std::move(narrower);
        }
    }
    // The space after the last word would push the row aside.
    void trim() {
        // Pictures yield no label here and are left alone, as is a row without pieces.
        auto* word = pieces.empty() ? nullptr : dynamic_cast<engine::Label*>(pieces.back().node);
        std::string text = word ? word->getString() : "";
        if (text.empty() || text.back() != ' ') return;
        text.pop_back();
        // The word's width is taken out with the space and put back without it: a row of 100 whose
        // last word shrinks from 30 to 25 becomes 95.
        width -= word->getContentSize().width;
        word->setString(text);
        width += word->getContentSize().width;
    }
};

MultiColorLabel::MultiColorLabel() = default;
MultiColorLabel::~MultiColorLabel() = default;

bool MultiColorLabel::init() {
    setAnchorPoint(Vec2(0.5f, 0.5f));
    return Node::init();
}

MultiColorLabel* MultiColorLabel::createLike(const engine::Label* look) {
    auto* label = engine::make<MultiColorLabel>();
    label->setDefaultColor(look->getColor());
    label->setDefaultSize(look->getSystemFontSize());
    label->setHorizontalAlignment(look->getHorizontalAlignment());
    label->setVerticalAlignment(look->getVerticalAlignment());
    label->setAnchorPoint(look->getAnchorPoint());
    label->setDimensions(look->getDimensions().width, look->getDimensions().height);
    return label;
}

// The given label stays in its parent, hidden. It must have a parent, whose opacity now reaches
// the new label as well.
MultiColorLabel* MultiColorLabel::createInPlaceOf(engine::Label* look) {
    MultiColorLabel* label = createLike(look);
    label->setPosition(look->getPosition());
    label->setCascadeOpacityEnabled(true);
    look->getParent()->setCascadeOpacityEnabled(true);
    look->getParent()->addChild(label);
    look->setVisible(false);
    return label;
}

void MultiColorLabel::setString(const std::string& text) {
    // The parsed lines are kept, so `arrange` can rebuild the nodes without the text.
    lines = splitLines(parse(text));
    arrange();
}

// ---- Layout ----

void MultiColorLabel::arrange() {
    // Set before the lines are made, because `addText` reads it.
    fontName = LabelFactory::fontName();
    removeAllChildren();
    plainText.clear();
    for (const auto& line : lines) {
        addChild(makeLine(line));
        for (const AttributedString& run : line) plainText += run.text;
        plainText += '\n';
    }
    // Drops the break after the last line together with those of empty lines at the end. If
    // nothing but breaks was there, the text becomes empty.
    plainText.erase(plainText.find_last_not_of('\n') + 1);

    // An empty line is as high as the one below it.
    Size size(0, lineMargin * static_cast<float>(lines.size() - 1));
    float below = 0;
    // Goes from the bottom up, so the height below is known when an empty line needs it: 20, 0, 30
    // become 20, 30, 30. Several empty lines hand the height on, and one at the very end stays
    // flat.
    for (auto line = getChildren().end(); line != getChildren().begin();) {
        Size own = (*--line)->getContentSize();
        if (own.height <= 0) (*line)->setContentSize(own = Size(own.width, below));
        below = own.height;
        size = Size(std::max(size.width, own.width), size.height + own.height);
    }
    setContentSize(atLeast(size, preferredSize));
}

Node* MultiColorLabel::makeLine(const std::vector<AttributedString>& runs) const {
    std::vector<Row> rows(1);
    for (const AttributedString& run : runs) {
        // With wrapping, a run that has text is split into words even if it names a source;
        // otherwise a source makes it a picture.
        if (shouldWordwrap() && !run.text.empty())
            addWords(run, rows);
        else if (run.source.empty())
            addText(run, run.text, false, rows);
        else
            addPicture(run, rows);
    }
    // Trimming comes last: while rows are being balanced, a word at the end of one may move into
    // the middle of another and needs its space there.
    if (alignsRows) {
        Row::balance(rows);
        for (Row& row : rows) row.trim();
    }
    Node* line = Node::create();
    line->setCascadeOpacityEnabled(true);
    Size size(Row::widest(rows), 0);
    for (const Row& row : rows) size.height += row.height;
    line->setContentSize(size);
    // y grows upwards, so the first row gets the highest foot. Rows of 30 and 20 stand at 20 and
    // 0.
    float foot = size.height;
    for (const Row& row : rows) {
        foot -= row.height;
        float left = alignsRows ? (size.width - row.width) * shareBefore(static_cast<int>(hAlign)) : 0;
        for (const Row::Piece& piece : row.pieces) {
            // Added to the piece's own position, which `addText` has shifted for outlined text.
            piece.node->setPosition(piece.node->getPosition() + Vec2(left, foot));
            piece.node->setCascadeOpacityEnabled(true);
            line->addChild(piece.node);
            left += piece.room.width;
        }
    }
    return line;
}

// Only spaces end a word, so texts without them stay in one row.
void MultiColorLabel::addWords(const AttributedString& run, std::vector<Row>& rows) const {
    for (std::size_t start = 0, end; start < run.text.size(); start = end) {
        // The space stays with the word before it: "ab cd" gives "ab " and "cd". When no space is
        // left, the minimum picks the last character and the word runs to the end.
        end = std::min(run.text.find(' ', start), run.text.size() - 1) + 1;
        addText(run, run.text.substr(start, end - start), true, rows);
    }
}

void MultiColorLabel::addText(const AttributedString& run, const std::string& text, bool wraps,
                              std::vector<Row>& rows) const {
    engine::Label* label = LabelFactory::create(text, run.size, fontName);
    label->setTextColor(engine::Color4B(run.color));
    label->setAnchorPoint(Vec2());
    Size room = label->getContentSize();
    if (run.outlineWidth > 0) {
        LabelFactory::enableOutline(label, run.outlineColor, run.outlineWidth);
        // Outlined letters stand closer together: words do so too, other texts keep their room.
        if (wraps) room = label->getContentSize();
        // Centres the outlined label on its room. A text of 40 by 20 that grows to 44 by 24 moves
        // by -2 both ways, so the outline reaches over the edges. For words the difference is
        // zero.
        label->setPosition((Vec2(room) - Vec2(label->getContentSize())) * 0.5f);
    }
    Row::place({label, room, wraps}, dimensions.width, rows);
}

void MultiColorLabel::addPicture(const AttributedString& run, std::vector<Row>& rows) const {
    using engine::Sprite;
    Sprite* picture = run.atlas ? Sprite::createWithSpriteFrameName(run.source) : Sprite::create(run.source);
    picture->setAnchorPoint(Vec2());
    // Goes straight into the current row without a look at the limit.
    rows.back().add({picture, picture->getContentSize(), false});
}

// ---- Places of the lines ----

void MultiColorLabel::setHorizontalAlignment(HAlign align) {
    hAlign = align;
    placeLines();
}

void MultiColorLabel::setVerticalAlignment(VAlign align) {
    vAlign = align;
    placeLines();
}

void MultiColorLabel::setPreferredSize(const Size& size) {
    preferredSize = size;
    // Can only enlarge the label here; a smaller size takes effect when `arrange` next measures
    // the text.
    setContentSize(atLeast(getContentSize(), size));
}

void MultiColorLabel::setContentSize(const Size& size) {
    Node::setContentSize(size);
    placeLines();
}

void MultiColorLabel::placeLines() {
    const Size size = getContentSize();
    float height = lineMargin * static_cast<float>(getChildrenCount() - 1);
    for (Node* line : getChildren()) height += line->getContentSize().height;
    // The top edge of the first line. In a height of 100, lines of 60 in all start at 100, 80 or
    // 60 for a share of 0, a half or 1.
    float top = height + (size.height - height) * (1 - shareBefore(static_cast<int>(vAlign)));
    for (Node* line : getChildren()) {
        const Size own = line->getContentSize();
        line->setPosition((size.width - own.width) * shareBefore(static_cast<int>(hAlign)), top - own.height);
        top -= own.height + lineMargin;
    }
}

// ---- Appearing piece by piece ----

void MultiColorLabel::showWithAnimation(float delay) {
    // Clears a running animation first, whose leftover actions would show pieces too early.
    stopAnimation();
    animated = true;
    for (Node* line : getChildren()) {
        for (Node* piece : line->getChildren()) {
            piece->setVisible(false);
            auto* appear = engine::Sequence::create(engine::DelayTime::create(delay), engine::Show::create());
            appear->setTag(kTypingTag);
            piece->runAction(appear);
            // The delay runs on across lines: starting from 0, the third piece appears after 0.1
            // seconds, even if it begins a new line.
            delay += kPieceSeconds;
        }
    }
    auto* end = engine::Sequence::create(engine::DelayTime::create(delay),
                                         engine::CallFunc::create([this] { animated = false; }));
    end->setTag(kTypingTag);
    runAction(end);
}

// Shows at once whatever is still hidden. The flag is cleared here because the action that would
// do it is stopped too.
void MultiColorLabel::stopAnimation() {
    animated = false;
    stopActionByTag(kTypingTag);
    for (Node* line : getChildren()) {
        for (Node* piece : line->getChildren()) {
            piece->stopActionByTag(kTypingTag);
            piece->setVisible(true);
        }
    }
}

}  // namespace Quorvane
