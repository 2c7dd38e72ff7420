#pragma once

// What the drawing flags do to the colours of a picture on its way into the frame
// buffer: battles show the state of a unit by them.
class PixelEffect {
public:
    explicit PixelEffect(int flags);

    // Colours go through as they are.
    bool isPlain() const { return plain; }

    // `below` is the pixel that the result covers. It covers it wholly.
    uint32_t apply(uint32_t pixel, uint32_t below) const {
        int red = pixel & 0xff, green = pixel >> 8 & 0xff, blue = pixel >> 16 & 0xff;
        if (darken) {
            red /= 2;
            blue /= 2;
            green = (red + blue) / 2 + green / 2;
        }
        if (third) {
            red /= 3;
            green /= 3;
            blue /= 3;
        }
        if (grey) red = green = blue = (red + green + blue) / 3;
        if (flat) red = green = blue = red + green + blue > 599 ? 240 : 160;
        return 0xff000000 | mixed(blue, below >> 16 & 0xff) << 16 | mixed(green, below >> 8 & 0xff) << 8 |
               mixed(red, below & 0xff);
    }

private:
    uint32_t mixed(int colour, int below) const {
        colour = colour * leftByWhite / 10 + 255 * (10 - leftByWhite) / 10;
        colour = colour * leftByBelow / 10 + below * (10 - leftByBelow) / 10;
        if (lighten && colour < below) colour = 3 * colour / 10 + 7 * below / 10;
        return static_cast<uint32_t>(colour);
    }

    bool plain, darken, third, grey, flat, lighten;
    // Tenths of a colour that stay when white, then what lies below, is mixed in.
    int leftByWhite = 10;
    int leftByBelow = 10;
};
