#pragma once

#include <string>

namespace engine {

// The application's secret key: 32 random bytes, made when first asked for. Any thread. A phone's key store
// would hold it; here it lies in a file beside the data folder ("<data folder>.key") that only its owner can
// read. So it protects a copied database, not a copied home folder. "" when the file can be neither read nor
// made.
std::string secretKey();
// Another one, in a file of its own.
std::string secretKey(const std::string& path);

// Enciphers and signs with AES-256-GCM, as Base64.
std::string seal(const std::string& key, const std::string& text);
// False, and nothing in `text`, when it was sealed with another key or changed since.
bool unseal(const std::string& key, const std::string& sealed, std::string& text);

}  // namespace engine
