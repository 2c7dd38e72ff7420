// Letters that somebody has painted.
#pragma once

#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Texture2D.h"
#include "engine/Types.h"

namespace engine {

// A `.fnt` file: pictures of letters, and where in them each letter lies.
class BitmapFont {
public:
    struct Letter {
        Rect rect;      // in picture pixels from the top left
        float left = 0; // from the pen to the picture,
        float top = 0;  // and from the top of the line
        float advance = 0;
        size_t page = 0;
    };

    // Null, with a log line, when missing or damaged.
    static std::shared_ptr<BitmapFont> get(const std::string& path);
    static void purge();

    // Null when the font lacks it.
    const Letter* find(char32_t character) const;
    float kerning(char32_t first, char32_t second) const;
    float getLineHeight() const { return lineHeight; }
    Texture2D* getTexture(size_t page);

private:
    bool read(const std::string& path);
    bool readLine(const std::string& line, const std::string& folder);

    std::unordered_map<char32_t, Letter> letters;
    std::unordered_map<uint64_t, float> kernings;
    std::vector<std::string> files;
    std::vector<RefPtr<Texture2D>> textures;
    float lineHeight = 0;
};

} // namespace engine
