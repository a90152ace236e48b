#pragma once

#include "libs/Quorvane/Application/BuildSettings.h"
#include "libs/Quorvane/Internal/BrowserWrapper.h"

#include <string>

// How the total war works, as a page; "#battle_overkill" leads to that part of it.
inline void showTotalWarHelp(const std::string& part = "") {
    Quorvane::BrowserWrapper::showWebView(Quorvane::BuildSettings::totalWarHelpPage + part);
}
