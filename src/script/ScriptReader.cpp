#include "script/ScriptReader.h"

namespace {
constexpr int kTagSize = 2;
}

short ScriptReader::shortValue() {
    skip(kTagSize);
    return bareShort();
}

int ScriptReader::intValue() {
    skip(kTagSize);
    return bareInt();
}

std::string ScriptReader::text() {
    skip(kTagSize);
    const size_t end = image.find('\0', position);
    if (end == std::string_view::npos) damaged = true;
    if (damaged) return {};
    const std::string value(image.substr(position, end - position));
    position = end + 1;
    return value;
}

std::vector<short> ScriptReader::list() {
    std::vector<short> values;
    for (int left = shortValue(); left > 0 && !damaged; --left) values.push_back(bareShort());
    return values;
}

void ScriptReader::seek(long long offset) {
    if (offset < 0 || offset > static_cast<long long>(image.size())) damaged = true;
    position = damaged ? image.size() : static_cast<size_t>(offset);
}

unsigned ScriptReader::littleEndian(int bytes) {
    const size_t start = position;
    skip(bytes);
    if (damaged) return 0;
    unsigned value = 0;
    for (int i = bytes - 1; i >= 0; --i) value = value << 8 | static_cast<unsigned char>(image[start + i]);
    return value;
}
