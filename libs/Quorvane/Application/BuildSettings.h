#pragma once

// The secrets of a build, with the values for development. A release build replaces this file by its own; the
// content server must know the database key. Never write any of them to a log, an error report or a file.
namespace Quorvane::BuildSettings {

// 16 letters and digits: enciphers the three databases and the archives of master-data differences.
constexpr const char* databaseKey = "dev0Tessa1Rune2K";
// 16 characters: written into the main database and compared at every start.
constexpr const char* consistencyMarker = "tessarune-dev-01";
// 128 bits that encipher packed textures.
constexpr unsigned textureKey[4] = {0x1d5a70c3, 0x9be2468f, 0x3c07f1a4, 0xe86d92b5};

}  // namespace Quorvane::BuildSettings
