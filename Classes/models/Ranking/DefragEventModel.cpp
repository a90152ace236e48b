#include "Classes/models/Ranking/DefragEventModel.h"

DefragEventModel* DefragEventModel::create() {
    auto* model = new DefragEventModel;
    model->autorelease();
    return model;
}

DefragEventModel::DefragSerifModel* DefragEventModel::DefragSerifModel::create() {
    auto* model = new DefragSerifModel;
    model->autorelease();
    return model;
}

// Stand-in: from here on nothing is read from the master data yet. There is no such event.
DefragEventModel* DefragEventModel::createFromId(int) {
    return nullptr;
}

DefragEventModel* DefragEventModel::getAvailableDefragEvent() {
    return nullptr;
}

long long DefragEventModel::getGaugeStartPoint(int) const {
    return 0;
}

long long DefragEventModel::getGaugeMaxPoint(int) const {
    return 0;
}

int DefragEventModel::getMaxGauge() const {
    return 0;
}

engine::Vector<DefragEventModel::DefragSerifModel*> DefragEventModel::getSerifs(int, int, long long) const {
    return {};
}

std::vector<DefragEventModel::Bonus> DefragEventModel::getBonuses() {
    return {};
}

std::vector<DefragEventModel::Bonus> DefragEventModel::getUnitBonuses() {
    return {};
}

std::vector<DefragEventModel::Bonus> DefragEventModel::getQuestBonuses() {
    return {};
}

std::vector<DefragEventModel::Bonus> DefragEventModel::getOtherBonuses() {
    return {};
}

long long DefragEventModel::getBonusPoint(UnitModel*) {
    return 0;
}

long long DefragEventModel::getBonusPoint(StageModel*) {
    return 0;
}

bool DefragEventModel::selectBonuses(Quorvane::SQLiteManager*) {
    return true;
}

std::string DefragEventModel::encodeBonusTarget(const std::string&) {
    return "";
}

std::string DefragEventModel::encodeBonus(const Bonus&) {
    return "";
}

std::string DefragEventModel::encodeStageDifficulty(int) {
    return "";
}

void DefragEventModel::deleteAutoPlayDefragResult() {}

DefragEventModel::BonusTarget DefragEventModel::Bonus::toTarget(const std::string&) {
    return BonusTarget::Type;
}

std::string DefragEventModel::Bonus::getValue(UnitModel*) const {
    return "";
}

bool DefragEventModel::Bonus::compare(UnitModel*) const {
    return false;
}
