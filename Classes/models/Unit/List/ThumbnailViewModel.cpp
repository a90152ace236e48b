/*
 * Builds the thumbnail models for units and collects the nodes to be shown on them. A model may
 * stand for no unit: its thumbnail then starts hidden, its file name is empty and it is never new.
 * Text messages are made into labels and join the sprites in one list.
 */
#include "Classes/models/Unit/List/ThumbnailViewModel.h"

#include "Classes/models/Player/My.h"
#include "Classes/models/Unit/UnitModel.h"
#include "libs/Quorvane/View/LabelFactory.h"
#include "platform/engine/node/Node.h"

#include <algorithm>

ThumbnailViewModel::ThumbnailViewModel(UnitModel* unit) : unit(unit), thumbnailVisible(unit != nullptr) {}
ThumbnailViewModel::~ThumbnailViewModel() = default;

ThumbnailViewModel* ThumbnailViewModel::create(UnitModel* unit) {
    auto* model = new ThumbnailViewModel(unit);
    model->autorelease();
    return model;
}

Vector<ThumbnailViewModel*> ThumbnailViewModel::createViewModelsFrom(const Vector<UnitModel*>& units) {
    Vector<ThumbnailViewModel*> list;
    // Order and length stay those of the units, so an index fits both lists.
    for (UnitModel* unit : units) list.pushBack(create(unit));
    return list;
}

std::string ThumbnailViewModel::getFileName() const {
    return unit ? unit->getThumbnail() : "";
}

// Stacks and whoever isn't owned have no number of their own.
bool ThumbnailViewModel::isNew() const {
    const auto& captures = My::latestCaptures();
    // The test for a negative number has to stay: without it, two units that both lack a number of
    // their own could be taken for the same one.
    return unit && unit->getSeq() >= 0 &&
           std::any_of(captures.begin(), captures.end(),
                       [this](const UnitModel* captured) { return captured->getSeq() == unit->getSeq(); });
}

void ThumbnailViewModel::addMessage(Node* sprite) {
    messages.pushBack(sprite);
}

void ThumbnailViewModel::addMessage(const std::string& text) {
    auto* label = Quorvane::LabelFactory::create(text, 24);
    // Puts the anchor in the lower left corner, so a position given to the label means that
    // corner.
    label->setAnchorPoint({0, 0});
    addMessage(label);
}

void ThumbnailViewModel::clearMessages() {
    messages.clear();
}
