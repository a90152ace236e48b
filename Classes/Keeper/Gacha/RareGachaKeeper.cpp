#include "Classes/Keeper/Gacha/RareGachaKeeper.h"

#include "Classes/models/Gacha/GachaElement.h"
#include "Classes/models/Guide/TutorialStep.h"
#include "Classes/models/Item/ItemModel.h"
#include "Classes/models/Mission/MissionModel.h"
#include "Classes/models/Player/My.h"
#include "Classes/models/Player/PlayerModel.h"
#include "Classes/models/Quest/Area/AreaModel.h"
#include "platform/engine/base/Make.h"

namespace {

bool isForPolygons(const GachaModel::Element& element) {
    return element.getDrawResourceType() == GachaModel::Element::DrawResourceType::Polygon;
}

}  // namespace

RareGachaKeeper* RareGachaKeeper::create(GachaModel* gacha) {
    if (TutorialRareGachaKeeper::isDue()) return TutorialRareGachaKeeper::create(gacha);
    return engine::make<RareGachaKeeper>(gacha);
}

int RareGachaKeeper::canDraw(Element* element) const {
    const ItemModel* tickets = My::itemOf(element->getItemCode());
    const long long held = isForPolygons(*element) ? My::player()->getPolygon()
                           : tickets               ? tickets->getCount()
                                                   : 0;
    return refusalOf(held, *element, element->getType() == GachaType::Rare ? kSpareUnits : 0);
}

void RareGachaKeeper::draw(Element* element) {
    sendDraw(pathFor(*element), element);
}

std::string RareGachaKeeper::pathFor(const Element& element) const {
    if (model->isPickupSelectGacha()) return "gacha/choosepossibility/draw";
    if (model->isNominateGacha()) return "gacha/nominate/draw";
    return isForPolygons(element) ? "gacha/rare/draw" : "gacha/ticket/draw";
}

// The server counts it, too, but tells that with the next login.
void RareGachaKeeper::drawn(const Fields&) {
    MissionModel* guide = My::challengingGuideMission();
    if (isForPolygons(*selectedElement) && guide->getMissionId() > 0 &&
        guide->getAchievementCriterionType() == AchievementCriterionType::RareGachaCompleted)
        guide->setProgress(guide->getProgressMax());
}

void RareGachaKeeper::track(int cost) {
    if (isForPolygons(*selectedElement)) trackPolygons(cost);
    GachaKeeper::track(cost);
}

TutorialRareGachaKeeper* TutorialRareGachaKeeper::create(GachaModel* gacha) {
    return engine::make<TutorialRareGachaKeeper>(gacha);
}

bool TutorialRareGachaKeeper::isDue() {
    constexpr int kFirstWithDraws = 5;
    return !My::player()->isTutorialCompleted() && AreaModel::getTutorialVersion(true) >= kFirstWithDraws;
}

std::string TutorialRareGachaKeeper::pathFor(const Element& element) const {
    const std::string path = RareGachaKeeper::pathFor(element);
    return path == "gacha/ticket/draw" ? "gacha/rare/draw" : path;
}

void TutorialRareGachaKeeper::drawn(const Fields& answer) {
    RareGachaKeeper::drawn(answer);
    My::player()->setTutorialProgress(TutorialStep::TeamMissing);
}
