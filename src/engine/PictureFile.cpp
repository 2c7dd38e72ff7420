#include "engine/PictureFile.h"

#include "engine/AsyncTaskPool.h"
#include "engine/FileUtils.h"

namespace engine {

namespace {

// A painted screen is opaque all over and comes anew in every frame, so it is only copied.
// Answers how many pixels from the first on were, in whole runs.
size_t copyWhileOpaque(const uint8_t* from, uint8_t* to, size_t pixels) {
    constexpr size_t kRun = 256;
    size_t done = 0;
    for (; done + kRun <= pixels; done += kRun) {
        uint32_t all = ~0u;
        for (size_t i = done; i < done + kRun; ++i) {
            uint32_t pixel;
            memcpy(&pixel, from + i * 4, 4);
            all &= pixel;
        }
        if (all >> 24 != 255) break;
        if (from != to) memcpy(to + done * 4, from + done * 4, kRun * 4);
    }
    return done;
}

struct PictureSize {
    int width = 0, height = 0;
};

int wordAt(const std::string& file, size_t place) {
    return static_cast<uint8_t>(file[place]) << 8 | static_cast<uint8_t>(file[place + 1]);
}

PictureSize sizeOfPNG(const std::string& file) {
    constexpr size_t kWidth = 16, kHeight = 20, kHeaderEnd = 24;
    if (file.size() < kHeaderEnd || wordAt(file, kWidth) || wordAt(file, kHeight)) return {};
    return {wordAt(file, kWidth + 2), wordAt(file, kHeight + 2)};
}

// The segment that starts the frame has the size; others may stand before it.
PictureSize sizeOfJPEG(const std::string& file) {
    size_t place = 2;
    while (place + 9 <= file.size() && static_cast<uint8_t>(file[place]) == 0xff) {
        const int marker = static_cast<uint8_t>(file[place + 1]);
        const bool startsFrame = marker >= 0xc0 && marker <= 0xcf && marker != 0xc4 && marker != 0xc8 && marker != 0xcc;
        if (startsFrame) return {wordAt(file, place + 7), wordAt(file, place + 5)};
        place += marker == 0xff ? 1 : 2 + static_cast<size_t>(wordAt(file, place + 2)); // fill bytes may stand between
    }
    return {};
}

PictureSize sizeOf(const std::string& file) {
    if (file.starts_with("\x89PNG")) return sizeOfPNG(file);
    return file.starts_with("\xff\xd8") ? sizeOfJPEG(file) : PictureSize();
}

// Decoded once, by whoever comes first: a thread of the pool, or the main one when it needs it now.
class Job {
public:
    explicit Job(std::string file) : file(std::move(file)) {}
    void finish() {
        std::call_once(done, [this] { decode(); });
    }

    PictureLoader::Picture picture;

private:
    void decode() {
        Pixels& pixels = picture.pixels;
        if (!decodePicture(file.data(), file.size(), &pixels)) pixels = {};
        std::string().swap(file);
        uint8_t* const rgba = pixels.rgba.data();
        picture.coverage = pixels.hasAlpha ? premultiply(rgba, rgba, pixels.rgba.size() / 4) : Coverage{true, false};
    }

    std::string file;
    std::once_flag done;
};

// By path, until they are taken.
std::unordered_map<std::string, std::shared_ptr<Job>>& jobs() {
    static auto& all = *new std::unordered_map<std::string, std::shared_ptr<Job>>(); // outlives static textures
    return all;
}

} // namespace

Coverage premultiply(const uint8_t* from, uint8_t* to, size_t pixels) {
    const size_t copied = copyWhileOpaque(from, to, pixels);
    uint32_t all = ~0u, any = copied ? ~0u : 0;
    for (size_t i = copied; i < pixels; ++i) {
        uint32_t pixel;
        memcpy(&pixel, from + i * 4, 4);
        const uint32_t alpha = pixel >> 24;
        all &= pixel;
        any |= pixel;
        // Two channels at a time, each divided by 255 and rounded.
        uint32_t redBlue = (pixel & 0xff00ff) * alpha + 0x800080;
        redBlue = ((redBlue + ((redBlue >> 8) & 0xff00ff)) >> 8) & 0xff00ff;
        uint32_t green = ((pixel >> 8) & 0xff) * alpha + 0x80;
        green = (green + (green >> 8)) & 0xff00;
        pixel = redBlue | green | (alpha << 24);
        memcpy(to + i * 4, &pixel, 4);
    }
    return {all >> 24 == 255, any >> 24 == 0};
}

bool PictureLoader::begin(const std::string& path, int* width, int* height) {
    constexpr int kLargestSide = 16384; // larger ones are damaged headers
    std::string file;
    if (!FileUtils::getInstance()->readFile(path, &file)) return false;
    const PictureSize size = sizeOf(file);
    if (size.width < 1 || size.height < 1 || std::max(size.width, size.height) > kLargestSide) return false;
    *width = size.width;
    *height = size.height;
    const auto job = std::make_shared<Job>(std::move(file));
    jobs()[path] = job;
    AsyncTaskPool::getInstance()->enqueue([job] { job->finish(); });
    return true;
}

PictureLoader::Picture PictureLoader::take(const std::string& path) {
    std::shared_ptr<Job> job;
    if (auto begun = jobs().extract(path)) {
        job = std::move(begun.mapped());
    } else {
        std::string file;
        FileUtils::getInstance()->readFile(path, &file);
        job = std::make_shared<Job>(std::move(file));
    }
    job->finish();
    return std::move(job->picture);
}

void PictureLoader::drop(const std::string& path) { jobs().erase(path); }

} // namespace engine
