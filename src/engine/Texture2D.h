// Pictures on the graphics card.
#pragma once

#include <set>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/Image.h"
#include "engine/Ref.h"
#include "engine/Types.h"

namespace engine {

// A picture on the graphics card. Made anew by itself after a lost context.
class Texture2D : public Ref {
public:
    // Straight alpha, row 0 at the top; the bytes are copied.
    static Texture2D* createWithData(const void* rgba, int width, int height);
    static Texture2D* createWithImage(const Image* image);
    // Transparent, to be drawn into.
    static Texture2D* createTarget(int width, int height);
    ~Texture2D() override;

    // The same size as before is updated in place: cheap enough for every frame.
    void updateWithData(const void* rgba, int width, int height);
    void updateArea(const void* rgba, int x, int y, int width, int height);
    // Straight alpha, row 0 at the top; null without a graphics context.
    Image* readImage();
    int getPixelsWide() const { return width; }
    int getPixelsHigh() const { return height; }
    Size getContentSize() const { return {static_cast<float>(width), static_cast<float>(height)}; }
    const std::string& getPath() const { return path; }
    // No pixel lets anything through.
    bool isOpaque() const { return opaque; }
    // Off: sharp pixels when enlarged.
    void setSmooth(bool on);
    unsigned getGLName() const { return glName; }
    // What a missing picture shows.
    static Texture2D* placeholder();
    static Texture2D* white();

private:
    friend class TextureCache;
    friend class Renderer;
    Texture2D();
    // Binds it, after handing over what has changed.
    void bind();
    void upload();
    void forgetContext();
    bool reload();
    void touchRows(int from, int to);
    static std::vector<Texture2D*>& all();

    unsigned glName = 0;
    int width = 0, height = 0;
    bool smooth = true;
    bool opaque = false;
    bool blank = false;
    bool target = false;            // drawn into: its pixels are on the card alone
    std::string path;               // reloaded from here after a lost context
    std::vector<uint8_t> kept;      // or from here, for pictures without a file; premultiplied
    int dirtyFrom = 0, dirtyTo = 0; // rows that the card does not have yet
    unsigned usedInFrame = 0;
    size_t place = 0; // in all()
};

// Textures by the file they came from, after the search paths were asked. A missing
// or damaged picture gives the placeholder and one log line, never null.
class TextureCache {
public:
    Texture2D* addImage(const std::string& path);
    Texture2D* addImage(Image* image, const std::string& key);
    // Null when not loaded.
    Texture2D* getTextureForKey(const std::string& path) const;
    void removeTextureForKey(const std::string& path);
    void removeUnusedTextures();
    void removeAllTextures();
    int getTextureCount() const { return static_cast<int>(textures.size()); }

private:
    std::unordered_map<std::string, RefPtr<Texture2D>> textures;
    std::set<std::string> reported;
};

} // namespace engine
