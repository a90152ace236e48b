#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>
#include <vector>

// A file that takes the place of a screen's usual one for a while: a seasonal look, music or voice.
class UIScheduleModel : public Quorvane::ModelBase {
public:
    enum class Scene : int { None, Title, MyPage, Gacha, Main, Quest };

    static UIScheduleModel* create();
    // As the master data write it; unknown texts and scenes are none.
    static Scene toScene(const std::string& text);
    static std::string fromScene(Scene scene);
    // From scene, category, file path, parameter, start and end.
    static UIScheduleModel* parse(const std::vector<std::string>& row);

    // What applies now; null when that is nothing.
    static UIScheduleModel* getCurrentInfo(Scene scene, const std::string& category);
    // All, whenever they apply, the newest first.
    static engine::Vector<UIScheduleModel*> getList(Scene scene, const std::string& category);

    Scene scene = Scene::None;
    std::string category, filepath, param;
    Quorvane::DateTime startDate = Quorvane::DateTime::min(), endDate = Quorvane::DateTime::min();
};
