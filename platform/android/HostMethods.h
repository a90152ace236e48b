#pragma once

#include <string>

namespace engine {

class AndroidHost;

// The whole name of one of the application's Java classes.
std::string helper(const std::string& name);

// Defines every static method that the game's bridges call. The rest of this header are its parts, one a
// subject.
void defineHostMethods(AndroidHost& host);

void defineNetworkMethods(AndroidHost& host);  // requests, downloads, digests and ciphers
void defineFileMethods(AndroidHost& host);
void defineDeviceMethods(AndroidHost& host);   // device facts, clipboard, notifications, location
void defineWebMethods(AndroidHost& host);      // web pages, browser, links
void defineServiceMethods(AndroidHost& host);  // crash reports, attribution, sign-ins, store

// A page of the web, in the desktop's browser.
void openPage(const std::string& url);

// As the device's own messages, which come and go by themselves.
void showNotice(AndroidHost& host, const std::string& text);

// A signature with T in place of Ljava/lang/String;
std::string signature(const std::string& brief);

}  // namespace engine
