#pragma once

#include "libs/Quorvane/Model/ModelBase.h"
#include "libs/Quorvane/Time/DateTime.h"
#include "platform/engine/base/Vector.h"

#include <string>

// A picture that tells of something: a notice that opens at home, or an advertisement on the title screen.
class EventInformationModel : public Quorvane::ModelBase {
public:
    static EventInformationModel* create();
    // The notices that the server has told of last, to be filled and read in place.
    static engine::Vector<EventInformationModel*>& getInformations();
    // What the title screen advertises now, the most important first.
    static engine::Vector<EventInformationModel*> getExternalContents();

    int getId() const { return id; }
    void setId(int value) { id = value; }
    Quorvane::DateTime getStart() const { return start; }
    void setStart(const Quorvane::DateTime& date) { start = date; }
    Quorvane::DateTime getEnd() const { return end; }
    void setEnd(const Quorvane::DateTime& date) { end = date; }
    const std::string& getMessage() const { return message; }
    void setMessage(const std::string& text) { message = text; }
    const std::string& getFilename() const { return filename; }
    void setFilename(const std::string& file) { filename = file; }
    const std::string& getUrl() const { return url; }
    void setUrl(const std::string& text) { url = text; }
    // "webview" or "default_browser"
    const std::string& getBrowserType() const { return browserType; }
    void setBrowserType(const std::string& text) { browserType = text; }
    // How often a notice opens: "every_day", "every_time" for each login, else once.
    const std::string& getDisplayType() const { return displayType; }
    void setDisplayType(const std::string& text) { displayType = text; }
    int getPriority() const { return priority; }
    void setPriority(int value) { priority = value; }

private:
    int id = 0, priority = 0;
    Quorvane::DateTime start = Quorvane::DateTime::min(), end = Quorvane::DateTime::max();
    std::string message, filename, url, browserType, displayType;
};
