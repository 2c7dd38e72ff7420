// Bytes as text.
#pragma once

#include <string>

namespace engine {

std::string base64Encode(const std::string& bytes);
// Empty when the text is no base64.
std::string base64Decode(const std::string& text);
std::string percentEncode(const std::string& text);
std::string percentDecode(const std::string& text);

} // namespace engine
