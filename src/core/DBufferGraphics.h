#pragma once

class DPixelFont;
class VxImage;

// How a picture is drawn: one of these,
inline constexpr int kDrawCopy = 0; // as it is; pixels of a picture with alpha are blended
inline constexpr int kDrawTransparent = 1;
inline constexpr int kDrawMirrored = 2;
// or any sum of these from 3 on, each doing its own. Then every pixel that is not wholly
// blank covers what lies below it.
inline constexpr int kDrawMirror = 2;
inline constexpr int kDrawDarken = 4;
inline constexpr int kDrawThird = 8;
inline constexpr int kDrawFlat = 0x10;         // one light tone, one dark
inline constexpr int kDrawWhiten = 0x20;       // 2 tenths of white; each doubling adds one, up to 10
inline constexpr int kDrawMix = 0x4000;        // 1 tenth of what lies below; likewise, up to 9
inline constexpr int kDrawMasked = 0x800000;   // only where the mask picture is blank
inline constexpr int kDrawLighten = 0x1000000; // dark colours turn towards what lies below
inline constexpr int kDrawGrey = 0x2000000;

// The picture that the full screens paint into, each frame anew, and that is then shown
// as a whole. The kernel holds the only one. Nothing clears it between frames. The
// origin is at the top left; colours are 0xRRGGBB.
class DBufferGraphics {
public:
    DBufferGraphics(int width, int height);
    DBufferGraphics(const DBufferGraphics&) = delete;
    DBufferGraphics& operator=(const DBufferGraphics&) = delete;

    // Transparent everywhere.
    void resetBuffer();
    // Shows what was painted, at the origin, under whatever is drawn later.
    void postScreen();
    // The same once more while nobody paints: cheaper, since the card has it already.
    void showAgain();

    // --- where may be painted ---------------------------------------------
    // Everywhere; also takes over a changed screen size.
    void resetClip();
    void setClip(int x, int y, int w, int h);

    // --- colours, points, lines, rectangles -------------------------------
    void setColor_R_G_B(int r, int g, int b);
    void setColor_RGB(int rgb);
    void setBgColor_R_G_B(int r, int g, int b);
    void setBgColor_RGB(int rgb);

    // Blends one pixel, four bytes, onto another.
    static void drawPixel(unsigned char* dst, const unsigned char* src);
    void drawPoint(int x, int y);
    void drawLine(int x1, int y1, int x2, int y2);
    // Between two corners, both inside.
    void drawRect(int x1, int y1, int x2, int y2);

    // These know no clip rectangle, only the screen.
    void fillRect(int x, int y, int w, int h);
    void fillTransRect_Black(int x, int y, int w, int h);
    void fillTransRect_White(int x, int y, int w, int h);
    void fillTransRect_Grey(int x, int y, int w, int h);
    void fillTransRect_TintGreen(int x, int y, int w, int h);
    void fillTransRect_TintBlue(int x, int y, int w, int h);
    // Every second pixel.
    void fillTransRect_Red(int x, int y, int w, int h);
    void fillTransRect_Green(int x, int y, int w, int h);
    void fillTransRect_Blue(int x, int y, int w, int h);
    void fillTransRect_TintRed(int x, int y, int w, int h);
    void fillTransRect_TintBlack(int x, int y, int w, int h);
    // Darkens all but two holes.
    void fillTransRectButRect_Black(int x, int y, int w, int h, int x1, int y1, int w1, int h1, int x2, int y2, int w2,
                                    int h2);
    // A dark glass with a bevelled edge.
    void DrawTransRect_FrameBlack(int x, int y, int w, int h);

    // --- pictures: w x h at (sx, sy) of the picture go to (dx, dy) --------
    void drawRegion(const VxImage* img, int sx, int sy, int w, int h, int flags, int dx, int dy);
    void drawImage(const VxImage* img, int x, int y, int flags);
    // The rightmost cw columns and all but the lowest ch rows.
    void drawImage(const VxImage* img, int cw, int ch, int x, int y, int flags);
    // Covers an area with copies of a region; the last ones are cut.
    void drawTileImage(const VxImage* img, int sx, int sy, int tw, int th, int x, int y, int areaW, int areaH);
    void drawRegion_UnNormal(const VxImage* img, int sx, int sy, int w, int h, int flags, int dx, int dy);
    // Twice as large.
    void drawRegion_Large(const VxImage* img, int sx, int sy, int w, int h, int flags, int dx, int dy);

    // The steps of it. A row is given in bytes.
    static void copyLinePixel(uint32_t* dst, const uint32_t* src, int bytes);
    static void drawLinePixel(uint32_t* dst, const uint32_t* src, int bytes);
    // Changes src; dst is only read, and only by the flags that mix with it.
    static void TransPoint(unsigned char src[4], const unsigned char* dst, int flags);
    // Whether the mask lets a pixel through; the column counts in bytes.
    bool isBGTrans(int row, int column, int flags) const;
    static void AveragePoint(unsigned char out[4], const unsigned char* p1, const unsigned char* p2,
                             const unsigned char* p3, const unsigned char* p4);

    // --- text: UTF-8, with "[C" and two digits for a colour and "]" for its end ---
    // Without a font nothing is drawn and everything measures 0.
    void setFont(int index);
    void setFont(DPixelFont* newFont) { font = newFont; }
    void resetFont() { setFont(0); }
    int getCurrFontHeight() const;
    int getCurrFontWidth() const;
    static int getDefaultFontHeight();
    static int getFontWidth(int index);
    int getStringWidth(const char* text) const;
    static int getStringFontWidth(const char* text, int index);
    void drawString(const char* text, int x, int y, int spacing);

    // Both end the result with a 0. n <= 0: up to the end of the text.
    static int MoreUTF8ToUCS(const char* src, int n, unsigned short* dst, int max);
    static int MoreUCSToUTF8(const unsigned short* src, int n, char* dst, int max);
    static int MoreUCSStrlen(const unsigned short* text);

    const VxImage* maskImage = nullptr; // for kDrawMasked; set by who draws, and taken away again
    std::vector<uint32_t> pixels;       // words as in VxImage; one spare row at the end
    int clipLeft = 0, clipTop = 0, clipRight, clipBottom;
    uint32_t bgColor = 0;
    uint32_t color = 0;
    uint32_t baseColor = 0; // `color` without the colours within a text
    const int width, height;
    const DPixelFont* font = nullptr;

private:
    uint32_t* rowAt(int y) { return pixels.data() + static_cast<ptrdiff_t>(y) * screenWidth; }
    bool cutToScreen(int& x, int& y, int& w, int& h) const;
    template <class Change>
    void changeRect(int x, int y, int w, int h, Change change);
    void stipple(int x, int y, int w, int h, uint32_t rgb);
    bool drawGlyph(unsigned short code, int& penX, int& penY, int lineStart, int spacing);

    // What the screen shows of the buffer: the length of a row, and how many of them.
    int screenWidth, screenHeight;
    RefPtr<Texture2D> texture;
};
