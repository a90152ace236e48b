#pragma once

#include <cstddef>
#include <cstdint>
#include <ctime>
#include <optional>
#include <string>

// The C library's calendar in the process's time zone, for DateTime and Time.
namespace Quorvane {

constexpr std::size_t kDateTextLength = 19;

std::int64_t deviceSeconds();
std::tm localFields(std::int64_t seconds);
std::string formatLocal(std::int64_t seconds, const std::string& format);

// "2017-04-01 15:00:00". Master rows bring several dates each, so these two do without patterns. Nothing for
// a text that is no date, or lies before 1970.
std::optional<std::int64_t> readLocalDate(const std::string& text);
std::string writeLocalDate(std::int64_t seconds);

}  // namespace Quorvane
