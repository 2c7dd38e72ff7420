// Bytes as text.
#pragma once

#include <string>
#include <string_view>

namespace engine {

std::string base64Encode(const std::string& bytes);
// Empty when the text is no base64.
std::string base64Decode(const std::string& text);
std::string percentEncode(const std::string& text);
std::string percentDecode(const std::string& text);
// Damaged UTF-8 gives the replacement character.
std::u32string decodeUtf8(std::string_view text);
std::string encodeUtf8(std::u32string_view characters);

} // namespace engine
