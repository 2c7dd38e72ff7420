/*
 * Paints soft-edged shapes into a float picture with premultiplied alpha and encodes it as PNG or
 * JPEG. Outlines and strokes first become a mask of coverage per pixel; paintMask then finds each
 * pixel's colour and blend lays it over what is there. Glows, pictures and shading skip the mask
 * and go straight to blend. The current transform and clip are shared state: placed and inside
 * swap them for the length of a callback and then put the old ones back. Painting order matters,
 * since later calls cover earlier ones.
 */
#include "paint/Canvas.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <SDL_image.h>
#include <png.h>

namespace {

// Needs at least one stop, in rising order. Places before the first or after the last take the end
// colours. Two stops at the same place make a hard edge: the strict comparison skips the empty
// span between them, so its zero width is not divided by.
Color at(const std::vector<Paint::Stop>& stops, float place) {
    if (place <= stops.front().at) return stops.front().color;
    for (size_t i = 1; i < stops.size(); ++i)
        if (place < stops[i].at)
            return mix(stops[i - 1].color, stops[i].color, (place - stops[i - 1].at) / (stops[i].at - stops[i - 1].at));
    return stops.back().color;
}

float clamped(float value) { return std::clamp(value, 0.0f, 1.0f); }

// Unsigned arithmetic wraps on overflow, which this relies on. Zero stays zero.
uint32_t scrambled(uint32_t value) {
    value = (value ^ (value >> 16)) * 0x7feb352du;
    value = (value ^ (value >> 15)) * 0x846ca68bu;
    return value ^ (value >> 16);
}

float corner(int x, int y, uint32_t seed) {
    // Keeps the upper 24 bits, as many as a float holds exactly, so the result reaches at most
    // 16777215/16777216 and does not round up to 1. Negative places wrap when cast and are valid
    // too.
    return float(scrambled(uint32_t(x) * 0x8da6b343u ^ uint32_t(y) * 0xd8163841u ^ seed * 0xcb1ab31fu) >> 8) /
           16777216.0f;
}

} // namespace

Color mix(const Color& from, const Color& to, float share) {
    // Clamping means a share outside 0 to 1 gives one of the two colours and no overshoot.
    const float s = clamped(share), r = 1 - s;
    return {from.r * r + to.r * s, from.g * r + to.g * s, from.b * r + to.b * s, from.a * r + to.a * s};
}

Color lighter(const Color& color, float by) {
    // The target carries the colour's own alpha, so the mix leaves transparency alone. With by =
    // -0.25 each channel keeps three quarters of its value.
    return mix(color, by > 0 ? Color{1, 1, 1, color.a} : Color{0, 0, 0, color.a}, std::abs(by));
}

// Blends fixed random values at the four whole-numbered corners around the place. Floor, unlike a
// plain cast, also finds the right cell for negative places.
float noise(float x, float y, uint32_t seed) {
    const float fx = std::floor(x), fy = std::floor(y);
    const int ix = int(fx), iy = int(fy);
    float u = x - fx, v = y - fy;
    // Eases the share so that its slope is zero at both ends of a cell; straight shares would show
    // creases along the grid. A share of 0.25 becomes 0.0625 * 2.5 = 0.156.
    u = u * u * (3 - 2 * u);
    v = v * v * (3 - 2 * v);
    const float top = corner(ix, iy, seed) * (1 - u) + corner(ix + 1, iy, seed) * u;
    const float bottom = corner(ix, iy + 1, seed) * (1 - u) + corner(ix + 1, iy + 1, seed) * u;
    return top * (1 - v) + bottom * v;
}

float clouds(float x, float y, uint32_t seed, int layers) {
    float sum = 0, weight = 0.5f, total = 0;
    // A step slightly off 2 keeps the grids of the layers from lining up. Each layer also gets its
    // own seed.
    for (int i = 0; i < layers; ++i, weight /= 2, x *= 2.03f, y *= 2.03f) {
        sum += weight * noise(x, y, seed + uint32_t(i));
        total += weight;
    }
    // Dividing by the weights used keeps the range of a single layer: three layers weigh 0.5 +
    // 0.25 + 0.125 = 0.875. At least one layer is needed, or this is 0 / 0.
    return sum / total;
}

float Chance::next() {
    // The step is odd, so the state runs through all 32-bit values before it repeats; scrambling
    // hides the regular steps.
    state += 0x9e3779b9u;
    return float(scrambled(state) >> 8) / 16777216.0f;
}

// The points are in the coordinates current when the paint is used, not when it is made, because
// paintMask transforms them.
Paint Paint::linear(Point from, Point to, std::vector<Stop> stops) {
    Paint paint(Color{});
    paint.kind = Kind::Linear;
    paint.from = from;
    paint.to = to;
    paint.stops = std::move(stops);
    return paint;
}

Paint Paint::down(float top, float bottom, const Color& first, const Color& last) {
    return linear({0, top}, {0, bottom}, {{0, first}, {1, last}});
}

// The centre is kept in from, and the stops are placed as shares of the radius: 0 at the centre, 1
// at the rim.
Paint Paint::radial(Point centre, float radius, std::vector<Stop> stops) {
    Paint paint(Color{});
    paint.kind = Kind::Radial;
    paint.from = centre;
    paint.radius = radius;
    paint.stops = std::move(stops);
    return paint;
}

Paint Paint::grain(float strength, float size, uint32_t seed) const {
    // Works on a copy, so the same base paint can be used again without grain or with another one.
    Paint paint = *this;
    paint.grainStrength = strength;
    paint.grainSize = size;
    paint.grainSeed = seed;
    return paint;
}

// The pixels start at zero, which is fully transparent, and the empty clip lets painting reach the
// whole picture.
Canvas::Canvas(int width, int height) : width(width), height(height), pixels(size_t(width) * size_t(height) * 4) {}

// The root of the change in area gives one factor for lengths even under uneven scaling: 4 across
// and 1 down count as 2. The absolute value lets mirrored transforms through.
float Canvas::Transform::scale() const { return std::sqrt(std::abs(a * d - b * c)); }

// Each edge adds the area it covers in its pixel and the rise for all pixels to
// its right; the running sum along a row is the exact coverage.
Canvas::Mask Canvas::maskOf(const Path& path, float margin) const {
    // These bounds start inside out, so a path without points leaves right below left and is
    // caught further down.
    float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
    std::vector<std::vector<Point>> contours;
    for (const auto& contour : path.contours) {
        contours.emplace_back();
        for (const Point& point : contour) {
            const Point p = transform(point);
            contours.back().push_back(p);
            left = std::min(left, p.x), right = std::max(right, p.x);
            top = std::min(top, p.y), bottom = std::max(bottom, p.y);
        }
    }
    Mask mask;
    // The mask is cut to the picture plus the margin. A shape just outside the picture therefore
    // still counts, and its blur can reach in.
    mask.x = std::max(-int(margin), int(std::floor(left - margin)));
    mask.y = std::max(-int(margin), int(std::floor(top - margin)));
    mask.w = std::min(width + int(margin), int(std::ceil(right + margin)) + 1) - mask.x;
    mask.h = std::min(height + int(margin), int(std::ceil(bottom + margin)) + 1) - mask.y;
    // An empty mask has no size and no cover; paintMask then paints nothing, and the shadows test
    // for it before they blur.
    if (mask.w <= 0 || mask.h <= 0 || right < left) return {};

    // Two spare cells per row: x is clamped to mask.w below, and an edge there writes to mask.w
    // and mask.w + 1.
    const int stride = mask.w + 2;
    std::vector<float> edges(size_t(stride) * size_t(mask.h));
    const auto addEdge = [&](Point p, Point q) {
        p.x -= float(mask.x), q.x -= float(mask.x), p.y -= float(mask.y), q.y -= float(mask.y);
        if (p.y == q.y) return;
        // Edges going down count up and edges going up count down. A contour inside another
        // therefore cuts a hole if it runs the other way round, and adds to it if it runs the same
        // way.
        const float sign = p.y < q.y ? 1.0f : -1.0f;
        if (sign < 0) std::swap(p, q);
        const float slope = (q.x - p.x) / (q.y - p.y);
        const int last = std::min(mask.h, int(std::ceil(q.y)));
        for (int row = std::max(0, int(p.y)); row < last; ++row) {
            const float y0 = std::max(p.y, float(row)), y1 = std::min(q.y, float(row + 1));
            if (y1 <= y0) continue;
            const float rise = sign * (y1 - y0);
            // An edge left of the mask is pushed to column 0, so its rise still reaches the pixels
            // on its right. One beyond the right side lands in the spare cells, which are not
            // summed.
            const auto inRow = [&](float x) { return std::clamp(x, 0.0f, float(mask.w)); };
            float x0 = inRow(p.x + slope * (y0 - p.y)), x1 = inRow(p.x + slope * (y1 - p.y));
            if (x0 > x1) std::swap(x0, x1);
            float* const line = &edges[size_t(row) * size_t(stride)];
            const int first = int(x0), end = int(std::ceil(x1));
            if (end <= first + 1) {
                // The edge stays within one column here. Crossing a full row from x = 2.25 to 2.75
                // gives middle = 0.5, so cells 2 and 3 get 0.5 each and the running sum reads 0.5,
                // then 1.
                const float middle = (x0 + x1) / 2 - float(first);
                line[first] += rise * (1 - middle);
                line[first + 1] += rise * middle;
                continue;
            }
            const float step = rise / (x1 - x0);
            float before = 0; // area right of the edge so far, as a share of the whole rise
            // The edge crosses several columns. Each covered value is added and taken back one
            // cell later, so it counts for its own pixel alone; the full rise follows at the end.
            // From x = 0 to 2 over a full row, the sums are 0.25, 0.75, 1.
            for (int x = first; x < end; ++x) {
                const float in = std::max(x0, float(x)), out = std::min(x1, float(x + 1));
                const float passed = step * (out - in);
                const float covered = passed * (float(x + 1) - (in + out) / 2) + before;
                line[x] += covered;
                line[x + 1] -= covered;
                before += passed;
            }
            line[end] += rise;
        }
    };
    // The modulo joins the last point to the first. Without that edge the rises in a row would not
    // cancel, and cover would run on to the right border.
    for (const auto& contour : contours)
        for (size_t i = 0; i < contour.size(); ++i) addEdge(contour[i], contour[(i + 1) % contour.size()]);

    mask.cover.resize(size_t(mask.w) * size_t(mask.h));
    for (int y = 0; y < mask.h; ++y) {
        float sum = 0;
        for (int x = 0; x < mask.w; ++x) {
            sum += edges[size_t(y) * size_t(stride) + size_t(x)];
            // The sign depends on the contour's direction, so it is dropped. Overlapping contours
            // of the same direction sum to 2 or more and are cut to 1.
            mask.cover[size_t(y) * size_t(mask.w) + size_t(x)] = std::min(1.0f, std::abs(sum));
        }
    }
    return mask;
}

// A line covers a pixel as far as the pixel lies within its radius. Taking the
// greatest cover over all pieces leaves no seams at the joints.
Canvas::Mask Canvas::maskOf(const std::vector<std::vector<Knot>>& lines) const {
    // The knots are already in picture coordinates with scaled radii, so no transform is applied
    // here.
    float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
    for (const auto& line : lines)
        for (const Knot& knot : line) {
            left = std::min(left, knot.at.x - knot.radius), right = std::max(right, knot.at.x + knot.radius);
            top = std::min(top, knot.at.y - knot.radius), bottom = std::max(bottom, knot.at.y + knot.radius);
        }
    Mask mask;
    mask.x = std::max(0, int(std::floor(left)) - 1);
    mask.y = std::max(0, int(std::floor(top)) - 1);
    mask.w = std::min(width, int(std::ceil(right)) + 2) - mask.x;
    mask.h = std::min(height, int(std::ceil(bottom)) + 2) - mask.y;
    if (mask.w <= 0 || mask.h <= 0 || right < left) return {};
    mask.cover.resize(size_t(mask.w) * size_t(mask.h));

    // Works on pairs of neighbouring knots; a line with a single knot adds nothing.
    for (const auto& line : lines)
        for (size_t i = 0; i + 1 < line.size(); ++i) {
            const Knot &p = line[i], &q = line[i + 1];
            // One pixel more than the radius, because the soft edge reaches half a pixel beyond
            // it.
            const float reach = std::max(p.radius, q.radius) + 1;
            const int x0 = std::max(mask.x, int(std::floor(std::min(p.at.x, q.at.x) - reach)));
            const int x1 = std::min(mask.x + mask.w, int(std::ceil(std::max(p.at.x, q.at.x) + reach)));
            const int y0 = std::max(mask.y, int(std::floor(std::min(p.at.y, q.at.y) - reach)));
            const int y1 = std::min(mask.y + mask.h, int(std::ceil(std::max(p.at.y, q.at.y) + reach)));
            // This length is squared, which suits the division for t and saves a root.
            const float dx = q.at.x - p.at.x, dy = q.at.y - p.at.y, length = dx * dx + dy * dy;
            for (int y = y0; y < y1; ++y)
                for (int x = x0; x < x1; ++x) {
                    const float px = float(x) + 0.5f - p.at.x, py = float(y) + 0.5f - p.at.y;
                    // Finds the nearest place on the piece, 0 at p and 1 at q. Clamping to the
                    // ends makes round caps, and a piece without length becomes a dot.
                    const float t = length > 0 ? clamped((px * dx + py * dy) / length) : 0;
                    // Distance from the pixel's centre to that place; a centre exactly one radius
                    // away gets half cover when the radius is at least 0.5.
                    const float away = std::hypot(px - t * dx, py - t * dy);
                    const float radius = p.radius + (q.radius - p.radius) * t;
                    // Lines thinner than a pixel get fainter, not thinner.
                    const float cover = clamped(radius - away + 0.5f) * std::min(1.0f, radius * 2);
                    float& there = mask.cover[size_t(y - mask.y) * size_t(mask.w) + size_t(x - mask.x)];
                    there = std::max(there, cover);
                }
        }
    return mask;
}

// Takes a colour that is not premultiplied and the index of a pixel within the picture, which also
// indexes the clip. Red at half cover over an empty pixel stores 0.5, 0, 0, 0.5.
void Canvas::blend(size_t pixel, const Color& color, float cover) {
    if (!clip.empty()) cover *= clip[pixel];
    const float alpha = color.a * cover;
    if (alpha <= 0) return;
    float* const p = &pixels[pixel * 4];
    p[0] = p[0] * (1 - alpha) + color.r * alpha;
    p[1] = p[1] * (1 - alpha) + color.g * alpha;
    p[2] = p[2] * (1 - alpha) + color.b * alpha;
    p[3] = p[3] * (1 - alpha) + alpha;
}

void Canvas::paintMask(const Mask& mask, const Paint& paint) {
    const Point from = transform(paint.from), to = transform(paint.to);
    // The lower limit prevents a division by zero when both ends coincide, as they do in a plain
    // paint.
    const float dx = to.x - from.x, dy = to.y - from.y, length = std::max(1e-6f, dx * dx + dy * dy);
    const float radius = std::max(1e-3f, paint.radius * transform.scale());
    for (int y = std::max(0, mask.y); y < std::min(height, mask.y + mask.h); ++y)
        for (int x = std::max(0, mask.x); x < std::min(width, mask.x + mask.w); ++x) {
            const float cover = mask.cover[size_t(y - mask.y) * size_t(mask.w) + size_t(x - mask.x)];
            if (cover <= 0.002f) continue;
            const float px = float(x) + 0.5f - from.x, py = float(y) + 0.5f - from.y;
            Color color = paint.stops.front().color;
            // Projects the pixel onto the line between the ends: 0 at from, 1 at to. Dividing by
            // the squared length does both the projection and the scaling.
            if (paint.kind == Paint::Kind::Linear) color = at(paint.stops, (px * dx + py * dy) / length);
            if (paint.kind == Paint::Kind::Radial) color = at(paint.stops, std::hypot(px, py) / radius);
            // The grain is measured in picture pixels and ignores the transform, so it keeps its
            // size when a shape is scaled. The noise shifted to -0.5 to 0.5 and doubled makes the
            // strength the greatest possible change.
            if (paint.grainStrength > 0) {
                const float grain =
                    clouds(float(x) / paint.grainSize, float(y) / paint.grainSize, paint.grainSeed, 3) - 0.5f;
                color = lighter(color, grain * paint.grainStrength * 2);
            }
            blend(size_t(y) * size_t(width) + size_t(x), color, cover);
        }
}

void Canvas::fill(const Path& path, const Paint& paint) { paintMask(maskOf(path), paint); }

void Canvas::stroke(const Path& path, float thick, const Paint& paint, bool closed) {
    const float radius = thick * transform.scale() / 2;
    std::vector<std::vector<Knot>> lines;
    for (const auto& contour : path.contours) {
        lines.emplace_back();
        for (const Point& point : contour) lines.back().push_back({transform(point), radius});
        // Repeating the first knot closes the line. A single point needs the repeat even in an
        // open path, since maskOf draws pairs; it comes out as a round dot.
        if (closed || contour.size() == 1) lines.back().push_back(lines.back().front());
    }
    paintMask(maskOf(lines), paint);
}

// Runs a Catmull-Rom curve through the points and draws it as short pieces with changing radii.
// Fewer than two points paint nothing.
void Canvas::brush(const std::vector<Point>& points, float first, float middle, float last, const Paint& paint) {
    const float scale = transform.scale() / 2;
    const size_t count = points.size();
    // Beyond either end the outermost point stands in for the missing neighbour.
    const auto point = [&](long i) { return points[size_t(std::clamp(i, 0L, long(count) - 1))]; };
    std::vector<Knot> line;
    constexpr int steps = 10;
    for (size_t i = 0; i + 1 < count; ++i)
        for (int k = 0; k <= steps; ++k) {
            const float t = float(k) / steps, t2 = t * t, t3 = t2 * t;
            const Point a = point(long(i) - 1), b = point(long(i)), c = point(long(i) + 1), d = point(long(i) + 2);
            const auto through = [&](float w, float x, float y, float z) {
                return 0.5f * (2 * x + (y - w) * t + (2 * w - 5 * x + 4 * y - z) * t2 + (3 * x - w - 3 * y + z) * t3);
            };
            // Progress counts points, not distance, so unevenly spaced points shift where the line
            // is thickest.
            const float along = (float(i) + t) / float(count - 1);
            // A half sine rises from first to middle and falls to last. With 2, 6 and 0, a quarter
            // of the way gives 2 + 4 * 0.707 = 4.83.
            const float thick = along < 0.5f ? first + (middle - first) * std::sin(along * 3.1416f)
                                             : last + (middle - last) * std::sin(along * 3.1416f);
            line.push_back({transform({through(a.x, b.x, c.x, d.x), through(a.y, b.y, c.y, d.y)}), thick * scale});
        }
    paintMask(maskOf(std::vector<std::vector<Knot>>{line}), paint);
}

// Three passes of a plain average come close to a soft round brush.
void Canvas::blurMask(Mask& mask, float radius) {
    const int reach = std::max(1, int(std::lround(radius / 2)));
    const auto pass = [reach](float* first, int count, int stride, std::vector<float>& line) {
        line.assign(size_t(count), 0);
        float sum = 0;
        // Loads the values before the window's leading end; the loop then adds one value and drops
        // one per step, so the cost does not grow with the radius.
        for (int i = 0; i < std::min(reach, count); ++i) sum += first[i * stride];
        for (int i = 0; i < count; ++i) {
            if (i + reach < count) sum += first[(i + reach) * stride];
            if (i - reach - 1 >= 0) sum -= first[(i - reach - 1) * stride];
            // The divisor stays the full window at the borders too, so what lies outside the mask
            // counts as empty. The result goes to a separate line because the sum still needs the
            // old values.
            line[size_t(i)] = sum / float(2 * reach + 1);
        }
        for (int i = 0; i < count; ++i) first[i * stride] = line[size_t(i)];
    };
    std::vector<float> line;
    for (int round = 0; round < 3; ++round) {
        // Rows are averaged with a stride of 1, columns with a stride of one row.
        for (int y = 0; y < mask.h; ++y) pass(&mask.cover[size_t(y) * size_t(mask.w)], mask.w, 1, line);
        for (int x = 0; x < mask.w; ++x) pass(&mask.cover[size_t(x)], mask.h, mask.w, line);
    }
}

void Canvas::shadow(const Path& path, float dx, float dy, float blur, const Color& color) {
    const float scale = transform.scale();
    // The margin leaves room for the blur to spread: a radius of 10 has a reach of 5, so three
    // passes spread 15 pixels, and the margin is 18.
    Mask mask = maskOf(path, blur * scale * 1.6f + 2);
    if (mask.cover.empty()) return;
    blurMask(mask, blur * scale);
    // The offset is scaled but not turned, so shadows fall the same way on the picture however the
    // shape is rotated. The shape's own area is darkened too, so it is filled afterwards.
    mask.x += int(std::lround(dx * scale));
    mask.y += int(std::lround(dy * scale));
    paintMask(mask, color);
}

void Canvas::innerShadow(const Path& path, float dx, float dy, float blur, const Color& color) {
    const float scale = transform.scale();
    const Mask shape = maskOf(path, blur * scale * 1.6f + 2);
    if (shape.cover.empty()) return;
    Mask soft = shape;
    blurMask(soft, blur * scale);
    const int sx = int(std::lround(dx * scale)), sy = int(std::lround(dy * scale));
    Mask mask = shape;
    for (int y = 0; y < mask.h; ++y)
        for (int x = 0; x < mask.w; ++x) {
            // Reads the blurred shape from where the shadow came from. Its inverse is strong near
            // the edge and fades to nothing deep inside, and multiplying by the shape keeps it
            // from spilling out. It goes on after the fill.
            const int fx = std::clamp(x - sx, 0, mask.w - 1), fy = std::clamp(y - sy, 0, mask.h - 1);
            mask.cover[size_t(y) * size_t(mask.w) + size_t(x)] *=
                1 - soft.cover[size_t(fy) * size_t(mask.w) + size_t(fx)];
        }
    paintMask(mask, color);
}

void Canvas::glow(float x, float y, float rx, float ry, const Color& color) {
    placed(x, y, rx, ry, 0, [&] {
        // Scaling by rx and ry turns the ellipse into a unit circle, whose axes are then measured
        // in pixels. Just their lengths are used, so the glow stays upright.
        const Point centre = transform({0, 0}), edge = transform({1, 0}), side = transform({0, 1});
        const float w = std::hypot(edge.x - centre.x, edge.y - centre.y),
                    h = std::hypot(side.x - centre.x, side.y - centre.y);
        for (int py = std::max(0, int(centre.y - h)); py < std::min(height, int(centre.y + h) + 1); ++py)
            for (int px = std::max(0, int(centre.x - w)); px < std::min(width, int(centre.x + w) + 1); ++px) {
                // Distance as a share of the radius. The falloff below is 1 at the centre, 0.5
                // halfway and 0 at the rim, with no visible ring where it ends.
                const float away = std::hypot((float(px) + 0.5f - centre.x) / w, (float(py) + 0.5f - centre.y) / h);
                if (away < 1)
                    blend(size_t(py) * size_t(width) + size_t(px), color, (1 - away) * (1 - away) * (1 + 2 * away));
            }
    });
}

void Canvas::draw(const Canvas& picture, float x, float y, float w, float h, float opacity) {
    // Two corners define an upright target rectangle. If the transform mirrors, the steps become
    // negative and the picture is read backwards.
    const Point corner = transform({x, y}), end = transform({x + w, y + h});
    const float stepX = float(picture.width) / (end.x - corner.x), stepY = float(picture.height) / (end.y - corner.y);
    for (int py = std::max(0, int(std::min(corner.y, end.y)));
         py < std::min(height, int(std::max(corner.y, end.y)) + 1); ++py)
        for (int px = std::max(0, int(std::min(corner.x, end.x)));
             px < std::min(width, int(std::max(corner.x, end.x)) + 1); ++px) {
            // The half pixels convert between centres and indices, so a picture drawn at its own
            // size on whole pixels is copied without blur.
            const float sx = (float(px) + 0.5f - corner.x) * stepX - 0.5f,
                        sy = (float(py) + 0.5f - corner.y) * stepY - 0.5f;
            const int ix = int(std::floor(sx)), iy = int(std::floor(sy));
            float sum[4] = {};
            // Weighs the four nearest pixels, k % 2 choosing the column and k / 2 the row. At sx =
            // 2.25 column 2 weighs 0.75 and column 3 weighs 0.25. Neighbours outside the picture
            // count as transparent, which softens its border.
            for (int k = 0; k < 4; ++k) {
                const int cx = ix + k % 2, cy = iy + k / 2;
                if (cx < 0 || cy < 0 || cx >= picture.width || cy >= picture.height) continue;
                const float weight =
                    (k % 2 ? sx - float(ix) : 1 - sx + float(ix)) * (k / 2 ? sy - float(iy) : 1 - sy + float(iy));
                for (int c = 0; c < 4; ++c)
                    sum[c] +=
                        weight * picture.pixels[(size_t(cy) * size_t(picture.width) + size_t(cx)) * 4 + size_t(c)];
            }
            // The sums are premultiplied but blend expects plain colours, so they are divided by
            // alpha; the test keeps that from dividing by zero.
            if (sum[3] > 0.002f)
                blend(size_t(py) * size_t(width) + size_t(px),
                      {sum[0] / sum[3], sum[1] / sum[3], sum[2] / sum[3], sum[3]}, opacity);
        }
}

void Canvas::drawShape(const Canvas& picture, float dx, float dy, const Color& color) {
    // The offset is in whole picture pixels and ignores the transform; the other picture's alpha
    // serves as cover.
    const int sx = int(std::lround(dx)), sy = int(std::lround(dy));
    for (int y = std::max(0, sy); y < std::min(height, picture.height + sy); ++y)
        for (int x = std::max(0, sx); x < std::min(width, picture.width + sx); ++x)
            blend(size_t(y) * size_t(width) + size_t(x), color,
                  picture.pixels[(size_t(y - sy) * size_t(picture.width) + size_t(x - sx)) * 4 + 3]);
}

void Canvas::inside(const Path& path, const std::function<void()>& paint) {
    const Mask mask = maskOf(path);
    std::vector<float> outer = std::move(clip);
    // Starts fully shut, so an empty path lets nothing through. Nested clips multiply: half cover
    // within half cover leaves a quarter.
    clip.assign(size_t(width) * size_t(height), 0);
    for (int y = std::max(0, mask.y); y < std::min(height, mask.y + mask.h); ++y)
        for (int x = std::max(0, mask.x); x < std::min(width, mask.x + mask.w); ++x) {
            const size_t pixel = size_t(y) * size_t(width) + size_t(x);
            clip[pixel] = mask.cover[size_t(y - mask.y) * size_t(mask.w) + size_t(x - mask.x)] *
                          (outer.empty() ? 1 : outer[pixel]);
        }
    paint();
    clip = std::move(outer);
}

void Canvas::placed(float x, float y, float scaleX, float scaleY, float degrees, const std::function<void()>& paint) {
    // The copy is needed both to restore afterwards and because the lines below overwrite the
    // values they are computed from.
    const Transform outer = transform;
    const float turn = degrees * 3.14159265f / 180, cosine = std::cos(turn), sine = std::sin(turn);
    const Point origin = outer({x, y});
    // Scales first, then turns, then moves, all within the outer system. As y points down,
    // positive degrees turn clockwise: with 10, 20, scale 2 and 90 degrees, the point 1, 0 lands
    // at 10, 22.
    transform.a = (outer.a * cosine + outer.c * sine) * scaleX;
    transform.b = (outer.b * cosine + outer.d * sine) * scaleX;
    transform.c = (outer.c * cosine - outer.a * sine) * scaleY;
    transform.d = (outer.d * cosine - outer.b * sine) * scaleY;
    transform.x = origin.x;
    transform.y = origin.y;
    paint();
    transform = outer;
}

// Passes pixel centres in picture coordinates, untouched by the transform; the clip still applies.
void Canvas::shade(const std::function<Color(float, float)>& colorAt) {
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            blend(size_t(y) * size_t(width) + size_t(x), colorAt(float(x) + 0.5f, float(y) + 0.5f), 1);
}

void Canvas::harden(float alpha, bool dotted) {
    for (size_t i = 0; i < pixels.size(); i += 4) {
        const int place = int(i / 4);
        // The sum of column and row is odd on every second pixel, which gives a checkerboard.
        const bool stays = pixels[i + 3] >= alpha && (!dotted || (place % width + place / width) % 2);
        // Dividing by its own alpha makes a pixel opaque without changing its hue: 0.2 at alpha
        // 0.5 becomes 0.4 at alpha 1. The threshold must be above 0. The share is taken before the
        // loop overwrites alpha.
        const float share = stays ? 1 / pixels[i + 3] : 0;
        for (size_t channel = 0; channel < 4; ++channel) pixels[i + channel] *= share;
    }
}

void Canvas::gray() {
    // The weights add up to 1, so premultiplied values can be mixed directly and the gray does not
    // exceed alpha.
    for (size_t i = 0; i < pixels.size(); i += 4)
        pixels[i] = pixels[i + 1] = pixels[i + 2] = 0.3f * pixels[i] + 0.55f * pixels[i + 1] + 0.15f * pixels[i + 2];
}

bool Canvas::isOpaque() const {
    // The lowest alpha that straight rounds to 255.
    constexpr float kOpaque = 254.5f / 255;
    for (size_t i = 3; i < pixels.size(); i += 4)
        if (pixels[i] < kOpaque) return false;
    return true;
}

std::vector<uint8_t> Canvas::straight(int channels) const {
    std::vector<uint8_t> bytes;
    bytes.reserve(pixels.size() / 4 * size_t(channels));
    for (size_t i = 0; i < pixels.size(); i += 4) {
        // Divides alpha back out, since the encoders expect plain colours; empty pixels become
        // black. With three channels alpha is dropped, not blended onto a background.
        const float alpha = pixels[i + 3];
        for (size_t c = 0; c < 3; ++c)
            bytes.push_back(uint8_t(clamped(alpha > 0 ? pixels[i + c] / alpha : 0) * 255 + 0.5f));
        if (channels == 4) bytes.push_back(uint8_t(clamped(alpha) * 255 + 0.5f));
    }
    return bytes;
}

std::string Canvas::png() const {
    const std::vector<uint8_t> bytes = straight(4);
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    // An upper bound for the encoded size. Writing replaces it with the real size, to which the
    // string is then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, bytes.data(), 0, nullptr))
        throw std::runtime_error(image.message);
    file.resize(size);
    return file;
}

std::string Canvas::jpg() const {
    std::vector<uint8_t> bytes = straight(3);
    // The memory stream cannot grow, so the buffer gets the raw size plus room for headers in
    // small pictures.
    std::string file(bytes.size() + 65536, '\0');
    // The surface borrows the bytes, which must outlive it.
    SDL_Surface* const surface =
        SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), width, height, 24, width * 3, SDL_PIXELFORMAT_RGB24);
    SDL_RWops* const memory = SDL_RWFromMem(file.data(), int(file.size()));
    const bool written = surface && memory && IMG_SaveJPG_RW(surface, memory, 0, 88) == 0;
    // The position tells how much was written and must be read before the stream is closed; the 0
    // passed to the save call keeps it open until then.
    if (written) file.resize(size_t(SDL_RWtell(memory)));
    if (memory) SDL_RWclose(memory);
    SDL_FreeSurface(surface);
    if (!written) throw std::runtime_error(IMG_GetError());
    return file;
}
