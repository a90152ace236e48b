#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A picture or sound that the calendar puts in its place for a while: of the title screen, the main screen,
// or the music. Times are the server's; each call reads the master data anew.
class AssetScheduleModel : public Quorvane::ModelBase {
public:
    enum class Type { Title, Background, Bgm, TitleCall };

    static AssetScheduleModel* create();
    // As the master data write it, "" for an unknown type.
    static std::string fromType(Type type);

    // Those that haven't ended, the first to start first.
    static engine::Vector<AssetScheduleModel*> getSchedules(Type type);
    // Those of them that go on now. Of several, the last to start is the current one; null without one.
    static engine::Vector<AssetScheduleModel*> getAvailableAssets(Type type);
    static AssetScheduleModel* getCurrentAsset(Type type);
    static AssetScheduleModel* getNextAsset(Type type);

    Type getType() const { return type; }
    void setType(Type value) { type = value; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& name) { filename = name; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }

private:
    Type type = Type::Title;
    std::string filename;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::min();
};
