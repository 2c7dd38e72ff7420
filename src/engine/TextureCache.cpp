/*
 * Shares one texture among all who ask for the same file or key. Each entry holds a reference, so
 * a texture stays until it is removed here; whoever still holds it then keeps it, but the next
 * addImage makes another.
 */
#include "engine/FileUtils.h"
#include "engine/Log.h"
#include "engine/PictureFile.h"
#include "engine/Texture2D.h"

namespace engine {

Texture2D* TextureCache::addImage(const std::string& path) {
    const std::string file = FileUtils::getInstance()->fullPathForFilename(path);
    if (file.empty()) {
        // Logged once per path, but not stored in textures: a file that turns up later is found.
        if (reported.insert(path).second) log("The picture \"%s\" is missing", path.c_str());
        return Texture2D::placeholder();
    }
    const auto found = textures.find(file);
    if (found != textures.end()) return found->second;
    int width = 0, height = 0;
    if (!PictureLoader::begin(file, &width, &height)) {
        log("The picture %s is damaged", file.c_str());
        // Stored, so the damaged file is not tried again while the entry lasts.
        return textures[file] = Texture2D::placeholder();
    }
    // Its pixels come when it is first drawn.
    Texture2D* texture = new Texture2D();
    texture->autorelease();
    texture->width = width;
    texture->height = height;
    texture->path = file;
    textures[file] = texture;
    return texture;
}

// An entry under this key wins, and the image is then ignored.
Texture2D* TextureCache::addImage(Image* image, const std::string& key) {
    const auto found = textures.find(key);
    if (found != textures.end()) return found->second;
    Texture2D* texture = Texture2D::createWithImage(image);
    textures[key] = texture;
    return texture;
}

Texture2D* TextureCache::getTextureForKey(const std::string& path) const {
    auto found = textures.find(path);
    if (found == textures.end()) found = textures.find(FileUtils::getInstance()->fullPathForFilename(path));
    return found == textures.end() ? nullptr : found->second.get();
}

void TextureCache::removeTextureForKey(const std::string& path) {
    if (textures.erase(path) == 0) textures.erase(FileUtils::getInstance()->fullPathForFilename(path));
}

void TextureCache::removeUnusedTextures() {
    // A count of 1 is the cache's own reference. Entries with the placeholder stay, because it
    // holds one more for itself.
    std::erase_if(textures, [](const auto& entry) { return entry.second->getReferenceCount() == 1; });
}

void TextureCache::removeAllTextures() { textures.clear(); }

} // namespace engine
