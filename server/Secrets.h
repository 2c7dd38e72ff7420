#pragma once

// What the server's proofs are made of.

// Random bytes as hexadecimal digits; never guessable.
std::string randomHex(size_t bytes);
// How tokens are kept: who reads the store can't use them.
std::string sha256Hex(const std::string& text);
std::string md5Hex(const std::string& text);
// A password's slow hash.
std::string passwordHash(const std::string& password, const std::string& salt);
// Takes as long whether the first or the last letter differs.
bool isSameSecret(const std::string& one, const std::string& other);
