/*
 * Reads the curve of a floor from the master data and turns a figure into points with it.
 * loadParams fills the list sorted by x, and scoreOf relies on that order when it picks a stretch.
 */
#include "Classes/models/Ranking/ScoreParamsModel.h"

#include "libs/Quorvane/Storage/SQLiteManager.h"

#include <cmath>
#include <cstdlib>

ScoreParamsModel* ScoreParamsModel::create() {
    auto* model = new ScoreParamsModel;
    model->autorelease();
    return model;
}

// Adding 0.5 before the cut rounds halves up: 2 digits of 1.236 give 123.6 + 0.5 = 124.1, cut to
// 124, so 1.24.
double ScoreParamsModel::getSignificantFigure(int digits, double value) {
    const double scale = std::pow(10, digits);
    return std::trunc(std::fma(value, scale, 0.5)) / scale;
}

bool ScoreParamsModel::loadParams(Params& params, const std::string& curves, const std::string& floors,
                                  const std::string& codeColumn, int questId, int stageId, int floorId) {
    const auto rows = Quorvane::SQLiteManager::getInstance()->getValuesForKeys(
        "SELECT a.x, a.a, a.b FROM " + curves + " a JOIN " + floors + " b ON a.param_code = b." + codeColumn +
            " WHERE b.quest_id = ? AND b.stage_id = ? AND b.floor_id = ? ORDER BY a.x",
        {Value(questId), Value(stageId), Value(floorId)});
    if (rows.empty()) return false;
    // Cleared only once there are rows, so a failed load keeps the old curve.
    params.clear();
    for (const auto& row : rows) {
        params.push_back({std::strtod(row[0].c_str(), nullptr), std::strtod(row[1].c_str(), nullptr),
                          std::strtod(row[2].c_str(), nullptr)});
    }
    return true;
}

double ScoreParamsModel::scoreOf(const Params& params, long long value) {
    const auto figure = static_cast<double>(value);
    // With stretches from 0 and from 1000, a value of 1500 takes the second.
    const Param* param = find(params, [figure](const Param& stretch) { return stretch.x <= figure; });
    return param ? std::fma(param->a, figure, param->b) : 0;
}
