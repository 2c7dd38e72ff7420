/*
 * Checks how VxImage decodes, refuses, crops and scales pictures. Small bitmaps are put together
 * byte by byte and PNGs are made by the engine's own writer; they are then decoded from memory or
 * shipped into the fixture's game root and loaded by name. A refused picture shows as a null
 * result, and each image that is returned goes into a unique_ptr, since the caller owns it.
 */
#include "tests/core/GameFiles.h"
#include "tests/core/PaintedPicture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// Stores the value with its lowest byte first, as bitmap headers need: 258 becomes 2, 1, 0, 0. The
// bytes must already exist, since nothing is appended.
void put(std::string& bytes, size_t place, int value, size_t count = 4) {
    for (size_t i = 0; i < count; ++i) bytes[place + i] = static_cast<char>(value >> 8 * i);
}

// The 54 bytes are the 14-byte file header and the 40-byte info header. Offset 10 says where the
// rows begin, which is 62 with an 8-byte palette; 18, 22 and 28 hold width, height and bits per
// pixel. Header fields that are not set stay zero, compression among them.
std::string bmp(int width, int height, int depth, const std::string& rows, const std::string& palette = "") {
    std::string bytes(54, '\0');
    bytes[0] = 'B';
    bytes[1] = 'M';
    put(bytes, 10, 54 + static_cast<int>(palette.size()));
    put(bytes, 18, width);
    put(bytes, 22, height);
    put(bytes, 28, depth, 2);
    return bytes + palette + rows;
}

// The height follows from the pixel count, which must be a multiple of the width. savePNG writes
// only to a path, so the bytes take a detour through a temporary file, with the process id keeping
// parallel runs apart.
std::string png(int width, const std::vector<uint32_t>& pixels) {
    std::vector<uint8_t> bytes(pixels.size() * 4);
    std::memcpy(bytes.data(), pixels.data(), bytes.size());
    const std::string path = testing::TempDir() + "picture-" + std::to_string(getpid()) + ".png";
    Image::create(width, static_cast<int>(pixels.size()) / width, bytes)->savePNG(path);
    std::ifstream file(path, std::ios::binary);
    std::string content(std::istreambuf_iterator<char>(file), {});
    std::filesystem::remove(path);
    return content;
}

std::unique_ptr<VxImage> decoded(const std::string& file) {
    // A block of its own, so that a sanitizer sees every byte read beyond it.
    const std::vector<char> block(file.begin(), file.end());
    return std::unique_ptr<VxImage>(VxImage::DecodeBMP32(block.data(), block.size()));
}

class ImageTest : public GameFiles {};

// The explicit length keeps the zero bytes, at which a plain C string would end. Blue comes first
// in each pixel, so ff 00 00 is blue and 00 00 ff is red.
const std::string kBlueRed("\xff\0\0\0\0\xff\0\0", 8); // a row of two, filled up to four bytes
const std::string kGreenBlack("\0\xff\0\0\0\0\0\0", 8);

} // namespace

TEST_F(ImageTest, BitmapsOfEveryDepthAreRead) {
    const uint32_t blue = rgba(0, 0, 255), red = rgba(255, 0, 0), green = rgba(0, 255, 0), black = rgba(0, 0, 0);
    const std::string palette("\xff\0\0\0\0\0\xff\0", 8);
    // Rows are stored from the bottom up, so the second stored row comes out first unless the
    // height is negative. At 16 bits each colour has five bits: 0x001f is blue and 0x7c00 red. The
    // fourth byte of a 32-bit pixel, 07 here, does not count as alpha.
    const struct {
        std::string file;
        std::vector<uint32_t> pixels;
    } cases[] = {
        {bmp(2, 2, 24, kBlueRed + kGreenBlack), {green, black, blue, red}},
        {bmp(2, -2, 24, kBlueRed + kGreenBlack), {blue, red, green, black}},
        {bmp(2, 1, 8, std::string("\1\0\0\0", 4), palette), {red, blue}},
        {bmp(2, 1, 32, std::string("\xff\0\0\x07\0\xff\0\0", 8)), {blue, green}},
        {bmp(2, 1, 16, std::string("\x1f\0\0\x7c", 4)), {blue, red}},
        {bmp(2, 1, 4, std::string("\x11\0\0\0", 4)), {0, 0}},
        {bmp(2, 1, 8, std::string("\xff\0\0\0", 4), palette), {black, blue}}, // not in the palette
    };
    for (const auto& c : cases) {
        const std::unique_ptr<VxImage> image = decoded(c.file);
        ASSERT_TRUE(image) << &c - cases;
        EXPECT_EQ(image->pixels, c.pixels) << &c - cases;
        EXPECT_EQ(image->hasAlpha, 0);
        EXPECT_FALSE(image->hasTransparency);
    }
    const std::unique_ptr<VxImage> pink = decoded(bmp(1, 1, 32, std::string("\xff\0\xff\0", 4)));
    ASSERT_TRUE(pink);
    EXPECT_TRUE(pink->hasTransparency); // it stands for "nothing"
}

TEST_F(ImageTest, DamagedPicturesAreRefused) {
    const std::string whole = bmp(2, 2, 24, kBlueRed + kGreenBlack);
    // The whole file has 54 + 16 = 70 bytes, so every length from 0 to 69 is tried, cuts inside
    // the header included.
    for (size_t length = 0; length < whole.size(); ++length) EXPECT_FALSE(decoded(whole.substr(0, length))) << length;
    // Each pair is a header offset and a false value. An offset of 55 leaves 15 of the 16 row
    // bytes, and a width of 3 needs two rows of 12 bytes, 24 in all.
    const std::pair<size_t, int> lies[] = {{10, 55}, {10, -1},        {10, 0x7fffffff}, {18, 3},
                                           {18, 0},  {18, INT32_MIN}, {18, 0x7fffffff}, {22, 3},
                                           {22, -3}, {22, INT32_MIN}, {28, 0},          {28, 0xffff}};
    for (const auto& [place, value] : lies) {
        std::string file = whole;
        put(file, place, value, place == 28 ? 2 : 4);
        EXPECT_FALSE(decoded(file)) << place << ' ' << value;
    }
    // Signature and header chunk of a PNG end at byte 33, so 40 bytes still announce a size but
    // hold no complete pixel data.
    ship("game/cut.png", png(2, {1, 2, 3, 4}).substr(0, 40));
    ship("game/text.png", "no picture");
    ship("game/empty.bmp", "");
    EXPECT_FALSE(VxImage::CreateByFileName("cut.png", 0));
    EXPECT_FALSE(VxImage::CreateByFileName("text.png", 0));
    EXPECT_FALSE(VxImage::CreateByFileName("missing.png", 0));
    EXPECT_FALSE(VxImage::Create("empty", 0));
    EXPECT_FALSE(VxImage::Create("missing", 0));
    EXPECT_FALSE(CreateScaleImage("missing.png", 1, 0));
}

TEST_F(ImageTest, DecodedPicturesKnowWhetherTheyAreOpaque) {
    const uint32_t half = rgba(9, 8, 7, 128);
    ship("game/opaque.png", png(2, {rgba(1, 2, 3), rgba(4, 5, 6)}));
    ship("globalres/half.png", png(2, {rgba(1, 2, 3), half}));
    const std::unique_ptr<VxImage> opaque(VxImage::CreateByFileName("opaque.png", 0)),
        mixed(CreateLocalImageFile("half.png"));
    ASSERT_TRUE(opaque && mixed);
    // hasAlpha says that the format carries an alpha channel, hasTransparency that some pixel
    // makes use of it.
    EXPECT_EQ(opaque->hasAlpha, 1);
    EXPECT_FALSE(opaque->hasTransparency);
    EXPECT_TRUE(mixed->hasTransparency);
    EXPECT_THAT(mixed->pixels, ElementsAre(rgba(1, 2, 3), half));
    funConst->EncryptResource = true; // nodes could not read containers
    EXPECT_TRUE(std::unique_ptr<VxImage>(VxImage::CreateByFileName("opaque.png", 0)));
}

TEST_F(ImageTest, PicturesAreStretchedByTheNearestPixel) {
    // Every pixel holds its own column in red and its row in green, so a result tells where it was
    // taken from. At half size, row 7 and column 9 must come from row 14 and column 18.
    std::vector<uint32_t> pixels(100 * 60);
    for (size_t i = 0; i < pixels.size(); ++i)
        pixels[i] = rgba(static_cast<int>(i % 100), static_cast<int>(i / 100), 0);
    ship("game/big.png", png(100, pixels));
    const std::unique_ptr<VxImage> half(CreateScaleImage("big.png", 0.5f, 0));
    ASSERT_TRUE(half);
    EXPECT_EQ(half->width, 50);
    EXPECT_EQ(half->height, 30);
    EXPECT_EQ(half->rows[7][9], rgba(18, 14, 0));
    EXPECT_FALSE(CreateScaleImage("big.png", 0, 0));
    // A width of 100 * 1e9 does not fit an int, so the size has to be checked before memory is
    // taken.
    EXPECT_FALSE(CreateScaleImage("big.png", 1e9f, 0));

    // Takes the 4 by 2 area at (10, 20) and makes it 2 wide and 4 high: columns 10 and 12 remain,
    // and rows 20 and 21 appear twice each.
    const std::unique_ptr<VxImage> part(VxImage::CreateShrinkImageByFileName("big.png", 10, 20, 4, 2, 2, 4));
    ASSERT_TRUE(part);
    EXPECT_THAT(part->pixels, ElementsAre(rgba(10, 20, 0), rgba(12, 20, 0), rgba(10, 20, 0), rgba(12, 20, 0),
                                          rgba(10, 21, 0), rgba(12, 21, 0), rgba(10, 21, 0), rgba(12, 21, 0)));
    // The area has to lie wholly inside the 100 by 60 picture: 1 + 100 and 1 + 60 are each one too
    // far. Empty areas and empty results are refused as well.
    const int refused[][6] = {{-1, 0, 1, 1, 1, 1}, {0, -1, 1, 1, 1, 1}, {1, 0, 100, 1, 1, 1}, {0, 1, 1, 60, 1, 1},
                              {0, 0, 0, 1, 1, 1},  {0, 0, 1, 0, 1, 1},  {0, 0, 1, 1, 0, 1},   {0, 0, 1, 1, 1, 0}};
    for (const auto& r : refused)
        EXPECT_FALSE(VxImage::CreateShrinkImageByFileName("big.png", r[0], r[1], r[2], r[3], r[4], r[5]));

    ship("game/big.bmp", bmp(2, 2, 24, kBlueRed + kGreenBlack));
    const std::unique_ptr<VxImage> small(VxImage::CreateBMPShrinkImageByFileName("big.bmp", 2, 0));
    // Sizes are divided and rounded down: 100 / 3 is 33 and 60 / 3 is 20. A divisor of 60 still
    // leaves one row.
    const std::unique_ptr<VxImage> third(VxImage::CreateBMPShrinkImageByFileName("big.png", 3, 1));
    ASSERT_TRUE(small && third);
    EXPECT_THAT(small->pixels, ElementsAre(rgba(0, 255, 0)));
    EXPECT_EQ(third->width, 33);
    EXPECT_EQ(third->height, 20);
    const std::unique_ptr<VxImage> least(VxImage::CreateBMPShrinkImageByFileName("big.png", 60, 1));
    ASSERT_TRUE(least);
    EXPECT_EQ(least->height, 1);
    EXPECT_FALSE(VxImage::CreateBMPShrinkImageByFileName("big.bmp", 0, 0));
}
