#pragma once

#include "core/Bytes.h"

// A picture in memory, from which the frame buffer draws. Its pixels are words with red
// in the lowest byte, then green, blue and alpha. Whoever loads one deletes it.
class VxImage {
public:
    // Blank.
    VxImage(int width, int height);
    VxImage(const VxImage&) = delete;
    VxImage& operator=(const VxImage&) = delete;

    // All of these are null when the file is missing, damaged or of another format.
    // kind is that of ChessReadFile; Create adds ".bmp" to the name.
    static VxImage* Create(const char* name, int kind);
    static VxImage* CreateByFileName(const char* name, int kind);
    // A part of a picture of the game root, stretched to dw x dh.
    static VxImage* CreateShrinkImageByFileName(const char* name, int sx, int sy, int sw, int sh, int dw, int dh);
    static VxImage* CreateBMPShrinkImageByFileName(const char* name, float divisor, int isEngineFormat);

    static VxImage* DecodeBMP32(const char* file, unsigned long length);
    static VxImage* DecodeCCImage(const Image* image);
    static VxImage* DecodeShrinkCCImage(const Image* image, int sx, int sy, int sw, int sh, int dw, int dh);

    // Looks for the colour that stands for "nothing" in pictures without alpha.
    void computeBMPAlpha();

    std::vector<uint32_t*> rows; // from the top
    short width;
    short height;
    std::vector<uint32_t> pixels;
    bool hasTransparency = true; // some pixel may let through what lies below
    int hasAlpha = 0;            // the file had an alpha of its own

private:
    VxImage* stretched(int sx, int sy, int sw, int sh, int dw, int dh) const;
};

inline void DelImage(VxImage* image) { delete image; }

// Below "globalres/": a BMP without its ending, and any other picture with it.
inline VxImage* CreateLocalImage(const char* name) { return VxImage::Create(name, 1); }
inline VxImage* CreateLocalImageFile(const char* name) { return VxImage::CreateByFileName(name, 1); }
// In the game root, without the ending.
VxImage* CreateImage(const char* name, int isJpeg);
VxImage* CreateScaleImage(const char* name, float scale, int kind);
