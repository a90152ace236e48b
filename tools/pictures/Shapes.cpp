/*
 * Gives the signed distance from a point to an outline, mostly by folding, moving, scaling and
 * combining a few plain shapes. polygon and star compute outlines with corners, and the symbols
 * build on them and on the inline shapes of the header. A caller looks a symbol up by its text in
 * kSymbols through findSymbol, then calls the returned function with one point at a time. Nothing
 * is stored between calls, so a distance depends on the arguments alone. Here y grows downwards,
 * so the top of a picture has negative y. Joins and cuts keep the sign right, but the size of the
 * result can differ from the true distance.
 */
#include "tools/pictures/Shapes.h"

namespace pictures {

// Walks the closed outline once, keeping the smallest squared distance to an edge and counting
// crossings to learn the sign. The points may run either way round, but the list must not be
// empty. For the triangle below and the point (0, 0), the slanted sides give 0.2 and the base
// gives 1, so the result is -sqrt(0.2), about -0.447.
float polygon(float x, float y, std::initializer_list<Point> points) {
    float nearest = 1e9f;  // squared
    bool inside = false;
    // Starting from the last point makes the first pass handle the edge that closes the outline.
    Point b = *(points.end() - 1);
    for (const Point a : points) {
        const float dx = b.x - a.x, dy = b.y - a.y;
        // The share of the way from a to b at which the edge comes nearest, clamped so that a
        // point beyond either end is measured to the corner. For the triangle's base from (-1, 1)
        // to (1, 1) and the point (0, 0) it is 2 / 4 = 0.5.
        const float t =
            std::min(1.0f, std::max(0.0f, ((x - a.x) * dx + (y - a.y) * dy) / (dx * dx + dy * dy)));
        const float px = x - a.x - dx * t, py = y - a.y - dy * t;
        nearest = std::min(nearest, px * px + py * py);
        // Counts the edges crossed by a ray to the right; an odd count means inside. Comparing
        // both ends with the same > counts a corner that lies on the ray once, not twice. It also
        // skips level edges, so the division by dy is reached only when dy is not zero.
        if ((a.y > y) != (b.y > y) && x < dx * (y - a.y) / dy + a.x) inside = !inside;
        b = a;
    }
    // The root is taken once here, as squares compare in the same order as the distances
    // themselves.
    return inside ? -std::sqrt(nearest) : std::sqrt(nearest);
}

// Folds the plane into half of one ray, where the outline is a single edge from the tip to the
// notch, so the cost does not grow with the number of rays.
float star(float x, float y, int rays, float outer, float inner) {
    const float step = kPi / static_cast<float>(rays);
    // The angle is measured from straight up, which puts the first tip at the top. Adding 4 pi, a
    // whole number of sectors for whole rays, keeps it positive for fmod. With 5 rays a sector is
    // 72 degrees, so 100 degrees becomes 28.
    float angle = std::fabs(std::fmod(std::atan2(x, -y) + 4 * kPi, 2 * step));
    // The second half of a sector mirrors the first: with 5 rays, 60 degrees becomes 12.
    if (angle > step) angle = 2 * step - angle;
    const float r = length(x, y), px = r * std::cos(angle), py = r * std::sin(angle);
    const Point tip{outer, 0}, notch{inner * std::cos(step), inner * std::sin(step)};
    const float dx = notch.x - tip.x, dy = notch.y - tip.y;
    // Tells which side of the edge the point is on. The centre gives a negative value, so negative
    // means inside, and the unsigned distance from line takes its sign from this.
    const float side = ((px - tip.x) * dy - (py - tip.y) * dx) / length(dx, dy);
    return side > 0 ? line(px, py, tip, notch, 0) : -line(px, py, tip, notch, 0);
}

namespace {

float heart(float x, float y) {
    x = std::fabs(x);
    const float lobe = circle(x - 0.42f, y + 0.32f, 0.5f);
    // x is folded, so only the right half matters. The last corner lies beyond the axis on
    // purpose: an edge along x = 0 would give distances near zero in the middle of the heart.
    // drop, bell, shield and book use points at -0.1 in the same way.
    const float body =
        polygon(x, y, {{0, -0.35f}, {0.45f, 0.18f * -1}, {0.84f, -0.05f}, {0, 0.9f}, {-0.5f, 0.3f}});
    return std::min(lobe, body);
}
float drop(float x, float y) {
    return std::min(
        circle(x, y - 0.3f, 0.58f),
        polygon(std::fabs(x), y, {{-0.1f, -0.95f}, {0.02f, -0.95f}, {0.53f, 0.08f}, {-0.1f, 0.3f}}));
}
float flame(float x, float y) {
    const float body = polygon(x, y,
                               {{-0.1f, -0.98f},
                                {0.2f, -0.55f},
                                {0.38f, -0.2f},
                                {0.5f, -0.42f},
                                {0.66f, 0.05f},
                                {0.62f, 0.45f},
                                {0.3f, 0.85f},
                                {-0.3f, 0.85f},
                                {-0.64f, 0.45f},
                                {-0.62f, 0.0f},
                                {-0.35f, -0.35f}});
    constexpr float kInner = 0.36f;
    // To draw a shape smaller, divide the coordinates by the scale and multiply the distance by
    // it, or the distance would be in the wrong unit. The drop's circle of 0.58 becomes a hole of
    // radius 0.21 around y = 0.528. Taking 0.04 from the body makes it larger and rounds its outer
    // corners.
    return std::max(body - 0.04f, -kInner * drop(x / kInner, (y - 0.42f) / kInner));
}
float leaf(float x, float y) {
    const float u = (x + y) * 0.7071f,
                v = (x - y) * 0.7071f;  // along and across, pointing to the upper right
    // The overlap of two circles makes a blade with two points. v grows towards the upper right
    // and u runs across, so the blade is 1.04 - 0.62 = 0.42 wide to each side and about 0.83 long
    // each way.
    const float blade = std::max(circle(v, u - 0.62f, 1.04f), circle(v, u + 0.62f, 1.04f));
    return std::min(std::max(blade, -line(v, u, {-0.9f, 0}, {0.45f, 0}, 0.05f)),
                    line(v, u, {-1.1f, 0}, {-0.75f, 0}, 0.06f));
}
float brush(float x, float y) {
    const float u = (x - y) * 0.7071f, v = (x + y) * 0.7071f;
    // The box cuts the hair off flat at u = -0.2. The handle's round end starts at -0.19, which
    // leaves a thin gap that widens away from the middle.
    const float hair = std::max(ellipse(u + 0.5f, v, 0.5f, 0.36f), -box(u - 0.1f, v, 0.3f, 1));
    return std::min(hair, line(u, v, {-0.02f, 0}, {0.98f, 0}, 0.17f));
}
float bolt(float x, float y) {
    return polygon(
        x, y,
        {{0.25f, -0.95f}, {-0.55f, 0.12f}, {-0.05f, 0.12f}, {-0.28f, 0.95f}, {0.55f, -0.2f}, {0.06f, -0.2f}});
}
float star5(float x, float y) {
    // Moved down because the lower rays of a five-pointed star reach only 0.98 * cos(36 degrees),
    // about 0.79. With the shift it spans about -0.92 to 0.85.
    return star(x, y - 0.06f, 5, 0.98f, 0.46f);
}
float sparkle(float x, float y) {
    return star(x, y, 4, 0.98f, 0.3f);
}
float burst(float x, float y) {
    return star(x, y, 10, 0.98f, 0.6f);
}
float sun(float x, float y) {
    return std::min(star(x, y, 8, 0.98f, 0.62f), circle(x, y, 0.6f));
}
float moon(float x, float y) {
    return std::max(circle(x, y, 0.88f), -circle(x - 0.66f, y + 0.3f, 0.82f));
}
float disc(float x, float y) {
    return circle(x, y, 0.9f);
}
float ring(float x, float y) {
    // The absolute distance less a half width turns an outline into a band, here from radius 0.58
    // to 0.9. Other symbols use the same step for bows, grooves and rims.
    return std::fabs(circle(x, y, 0.74f)) - 0.16f;
}
float links(float x, float y) {  // of a chain
    const float turn = 0.7071f, along = (x + y) * turn, across = (y - x) * turn;
    // One link is the outline of a box with fully rounded ends, 0.62 long each way with its band.
    // Set at -0.42 and 0.42, the two overlap from -0.2 to 0.2 along the diagonal.
    const auto link = [&](float at) {
        return std::fabs(box(along - at, across, 0.5f, 0.34f, 0.34f)) - 0.12f;
    };
    return std::min(link(-0.42f), link(0.42f));
}
float square(float x, float y) {
    return box(x, y, 0.82f, 0.82f, 0.2f);
}
float triangle(float x, float y) {
    return polygon(x, y, {{0, -1}, {1, 1}, {-1, 1}});
}
float diamond(float x, float y) {
    return polygon(x, y, {{0, -0.95f}, {0.75f, 0}, {0, 0.95f}, {-0.75f, 0}});
}
float gem(float x, float y) {
    const float body =
        polygon(x, y, {{-0.5f, -0.7f}, {0.5f, -0.7f}, {0.95f, -0.2f}, {0, 0.88f}, {-0.95f, -0.2f}});
    // Joins the belt and the two mirrored facet lines first, then cuts them out together, so the
    // background shows through as thin lines.
    return std::max(body, -std::min(line(x, y, {-0.7f, -0.2f}, {0.7f, -0.2f}, 0.05f),
                                    line(std::fabs(x), y, {0.36f, -0.2f}, {0.02f, 0.6f}, 0.04f)));
}
float plus(float x, float y) {
    return std::min(box(x, y, 0.85f, 0.27f, 0.08f), box(x, y, 0.27f, 0.85f, 0.08f));
}
float minus(float x, float y) {
    return box(x, y, 0.85f, 0.27f, 0.08f);
}
float cross(float x, float y) {
    // The factor 0.7071 is the sine and cosine of 45 degrees, so lengths stay as they are. These
    // coordinates are also mirrored, which does not show because a plus is symmetrical.
    return plus((x + y) * 0.7071f, (x - y) * 0.7071f);
}
float check(float x, float y) {
    return std::min(line(x, y, {-0.65f, 0.05f}, {-0.2f, 0.52f}, 0.19f),
                    line(x, y, {-0.2f, 0.52f}, {0.68f, -0.5f}, 0.19f));
}
float up(float x, float y) {
    return polygon(x, y,
                   {{0, -0.9f},
                    {0.85f, 0.05f},
                    {0.33f, 0.05f},
                    {0.33f, 0.85f},
                    {-0.33f, 0.85f},
                    {-0.33f, 0.05f},
                    {-0.85f, 0.05f}});
}
float down(float x, float y) {
    return up(x, -y);
}
float left(float x, float y) {
    // Swapping the axes turns the arrow: the tip that up has at y = -0.9 is now at x = -0.9. right
    // also changes the sign of x, which moves the tip to x = 0.9.
    return up(y, x);
}
float right(float x, float y) {
    return up(y, -x);
}
float chevron(float x, float y) {
    // Folding y draws both arms from one line, with the corner at x = 0.4 pointing right.
    return line(x, std::fabs(y), {0.4f, 0}, {-0.32f, 0.72f}, 0.18f);
}
float chevronLeft(float x, float y) {
    return chevron(-x, y);
}
float sword(float x, float y) {
    const float u = (x - y) * 0.7071f, v = (x + y) * 0.7071f;  // u towards the tip at the upper right
    return std::min(
        {polygon(u, v, {{1.22f, 0}, {0.98f, 0.17f}, {-0.35f, 0.17f}, {-0.35f, -0.17f}, {0.98f, -0.17f}}),
         box(u + 0.42f, v, 0.09f, 0.46f, 0.06f), box(u + 0.75f, v, 0.3f, 0.09f),
         circle(u + 1.08f, v, 0.15f)});
}
float shield(float x, float y) {
    return polygon(std::fabs(x), y,
                   {{-0.1f, -0.92f},
                    {0, -0.92f},
                    {0.38f, -0.76f},
                    {0.78f, -0.72f},
                    {0.74f, 0.1f},
                    {0.45f, 0.62f},
                    {0, 0.95f},
                    {-0.1f, 0.95f}});
}
// Where something breaks: a line that runs to and fro.
float crack(float along) {
    // Adding 4.2, six whole periods, leaves the phase alone and keeps fmod positive for values
    // above -4.2. crack(0) is 0.13, crack(0.35) is -0.13 and crack(0.7) is 0.13 again.
    const float step = std::fabs(std::fmod(along + 4.2f, 0.7f) / 0.35f - 1);  // 1 to 0 to 1
    return 0.26f * step - 0.13f;
}
float splitShield(float x, float y) {
    constexpr float kApart = 0.13f;
    // Each half is a moved shield cut along the same zigzag, so the broken edges match and stay
    // 0.26 apart sideways. At y = 0 the left half ends at x = 0 and the right one starts at 0.26.
    // The left half also sits higher than the right.
    return std::min(std::max(shield(x + kApart, y + 0.04f), x + kApart - crack(y)),
                    std::max(shield(x - kApart, y - 0.06f), crack(y) - x + kApart));
}
// Its tip falls off.
float splitSword(float x, float y) {
    constexpr float kBreak = 0.32f;
    const auto along = [](float px, float py) { return (px - py) * 0.7071f; };
    const float tipX = x - 0.22f, tipY = y - 0.3f;
    // Measured in the fallen tip's own coordinates, so its break moves with it. The tip is kept
    // from 0.38 along the blade, while the zigzag of the standing part swings around 0.32.
    const float tilted = along(tipX, tipY) - kBreak;
    return std::min(std::max(sword(x, y), along(x, y) - kBreak - crack(x + y)),
                    std::max(sword(tipX, tipY), 0.06f - tilted));
}
float lock(float x, float y) {
    // The bow is a ring cut off below y = -0.1. The body starts at -0.12, so the two overlap
    // slightly and leave no seam.
    const float bow = std::max(std::fabs(circle(x, y + 0.28f, 0.42f)) - 0.12f, y + 0.1f);
    const float body = box(x, y - 0.38f, 0.66f, 0.5f, 0.12f);
    return std::min(bow,
                    std::max(body, -std::min(circle(x, y - 0.28f, 0.14f), box(x, y - 0.5f, 0.06f, 0.2f))));
}
float key(float x, float y) {
    return std::min({std::fabs(circle(x + 0.5f, y, 0.3f)) - 0.12f, box(x - 0.35f, y, 0.55f, 0.11f),
                     box(x - 0.55f, y - 0.2f, 0.08f, 0.2f), box(x - 0.82f, y - 0.22f, 0.08f, 0.22f)});
}
float gear(float x, float y) {
    float body = circle(x, y, 0.68f);
    // Four bars through the centre, 45 degrees apart, give eight teeth because each bar sticks out
    // at both ends.
    for (int i = 0; i < 4; ++i) {
        const float a = kPi / 4 * static_cast<float>(i), c = std::cos(a), d = std::sin(a);
        body = std::min(body, box(x * c + y * d, y * c - x * d, 0.92f, 0.17f, 0.05f));
    }
    return std::max(body, -circle(x, y, 0.28f));
}
float coin(float x, float y) {
    return std::max(circle(x, y, 0.9f), -(std::fabs(circle(x, y, 0.64f)) - 0.06f));
}
float bell(float x, float y) {
    const float dome =
        std::min(std::max(ellipse(x, y + 0.1f, 0.58f, 0.7f), y - 0.1f),
                 polygon(std::fabs(x), y, {{-0.1f, -0.05f}, {0.56f, -0.05f}, {0.86f, 0.5f}, {-0.1f, 0.5f}}));
    return std::min({dome, circle(x, y - 0.7f, 0.2f), circle(x, y + 0.82f, 0.13f)});
}
float balloon(float x, float y) {
    const float body = std::min(box(x, y + 0.18f, 0.92f, 0.64f, 0.34f),
                                polygon(x, y, {{-0.56f, 0.3f}, {0.0f, 0.3f}, {-0.6f, 0.94f}}));
    // Folding x makes one circle serve as both outer dots; the middle one has its own.
    const float dots = std::min(circle(x, y + 0.18f, 0.13f), circle(std::fabs(x) - 0.44f, y + 0.18f, 0.13f));
    return std::max(body, -dots);
}
float gift(float x, float y) {
    const float parcel =
        std::min(box(x, y - 0.42f, 0.72f, 0.48f, 0.06f), box(x, y + 0.2f, 0.86f, 0.2f, 0.06f));
    const float bow = std::fabs(ellipse(std::fabs(x) - 0.32f, y + 0.64f, 0.3f, 0.2f)) - 0.07f;
    return std::min(std::max(parcel, -(box(x, y - 0.2f, 0.09f, 0.9f))), bow);
}
float skull(float x, float y) {
    const float head = std::min(circle(x, y + 0.18f, 0.74f), box(x, y - 0.56f, 0.42f, 0.34f, 0.1f));
    const float holes = std::min({circle(std::fabs(x) - 0.3f, y + 0.1f, 0.2f),
                                  polygon(x, y, {{0, 0.12f}, {0.12f, 0.36f}, {-0.12f, 0.36f}}),
                                  box(std::fabs(x) - 0.13f, y - 0.78f, 0.035f, 0.16f)});
    return std::max(head, -holes);
}
float egg(float x, float y) {
    // Two half ellipses with the same centre and width meet without a step at y = 0.15. The upper
    // one is taller, which gives the egg its shape, from -0.9 to 0.89.
    return y < 0.15f ? ellipse(x, y - 0.15f, 0.68f, 1.05f) : ellipse(x, y - 0.15f, 0.68f, 0.74f);
}
float clock(float x, float y) {
    return std::max(circle(x, y, 0.9f),
                    -std::min({std::fabs(circle(x, y, 0.72f)) - 0.04f, line(x, y, {0, 0}, {0, -0.5f}, 0.07f),
                               line(x, y, {0, 0}, {0.34f, 0.16f}, 0.07f)}));
}
float note(float x, float y) {
    return std::min({ellipse(x + 0.48f, y - 0.62f, 0.3f, 0.23f), ellipse(x - 0.46f, y - 0.46f, 0.3f, 0.23f),
                     box(x + 0.25f, y + 0.06f, 0.08f, 0.7f), box(x - 0.69f, y + 0.2f, 0.08f, 0.7f),
                     polygon(x, y, {{-0.33f, -0.78f}, {0.77f, -0.95f}, {0.77f, -0.62f}, {-0.33f, -0.45f}})});
}
float bomb(float x, float y) {
    return std::min(
        {circle(x + 0.1f, y - 0.2f, 0.66f),
         box((x - 0.42f) * 0.7f - (y + 0.4f) * 0.7f, (x - 0.42f) * 0.7f + (y + 0.4f) * 0.7f, 0.16f, 0.2f),
         line(x, y, {0.48f, -0.48f}, {0.72f, -0.74f}, 0.05f), star(x - 0.76f, y + 0.78f, 5, 0.24f, 0.1f)});
}
float crown(float x, float y) {
    return std::min(polygon(x, y,
                            {{-0.9f, -0.5f},
                             {-0.42f, -0.05f},
                             {0, -0.75f},
                             {0.42f, -0.05f},
                             {0.9f, -0.5f},
                             {0.7f, 0.45f},
                             {-0.7f, 0.45f}}),
                    box(x, y - 0.66f, 0.7f, 0.12f, 0.04f));
}
float person(float x, float y) {
    return std::min(circle(x, y + 0.42f, 0.4f), std::max(ellipse(x, y - 0.85f, 0.76f, 0.8f), y - 0.85f));
}
float people(float x, float y) {
    // Both people are scaled as in flame: two small ones mirrored at the sides and a larger one in
    // the middle. They join into one silhouette.
    return std::min(person((std::fabs(x) - 0.42f) * 1.5f, (y + 0.1f) * 1.5f) / 1.5f,
                    person(x * 1.25f, (y - 0.15f) * 1.25f) / 1.25f);
}
float mail(float x, float y) {
    return std::max(box(x, y, 0.9f, 0.62f, 0.1f), -line(std::fabs(x), y, {0, 0.12f}, {0.85f, -0.52f}, 0.06f));
}
float book(float x, float y) {
    return std::max(
        polygon(std::fabs(x), y,
                {{-0.1f, -0.5f}, {0, -0.5f}, {0.9f, -0.7f}, {0.9f, 0.6f}, {0, 0.8f}, {-0.1f, 0.8f}}),
        -std::min(box(x, y, 0.05f, 1), line(std::fabs(x), y, {0.25f, -0.1f}, {0.7f, -0.2f}, 0.04f)));
}
float home(float x, float y) {
    const float house = std::min(polygon(x, y, {{0, -0.9f}, {0.98f, 0}, {-0.98f, 0}}),
                                 box(x, y - 0.42f, 0.68f, 0.46f, 0.05f));
    return std::max(house, -box(x, y - 0.6f, 0.18f, 0.32f));
}
float lens(float x, float y) {
    return std::min(std::fabs(circle(x + 0.2f, y + 0.2f, 0.52f)) - 0.13f,
                    line(x, y, {0.26f, 0.26f}, {0.78f, 0.78f}, 0.15f));
}
float chest(float x, float y) {
    const float body = std::min(box(x, y - 0.36f, 0.86f, 0.4f, 0.06f),
                                std::max(box(x, y + 0.2f, 0.86f, 0.5f, 0.3f), y + 0.12f));
    return std::min(std::max(body, -box(x, y - 0.1f, 0.24f, 0.2f)), box(x, y - 0.1f, 0.13f, 0.13f));
}
float potion(float x, float y) {
    return std::min(
        {circle(x, y - 0.3f, 0.6f), box(x, y + 0.4f, 0.2f, 0.36f), box(x, y + 0.78f, 0.32f, 0.1f, 0.04f)});
}
float flag(float x, float y) {
    return std::min(box(x + 0.6f, y, 0.08f, 0.92f),
                    polygon(x, y, {{-0.6f, -0.85f}, {0.8f, -0.45f}, {-0.6f, 0.0f}}));
}
float eye(float x, float y) {
    const float lid = std::max(circle(x, y - 0.62f, 1.12f), circle(x, y + 0.62f, 1.12f));
    return std::max(lid, -(std::fabs(circle(x, y, 0.3f)) - 0.07f));
}
float paw(float x, float y) {
    const float ax = std::fabs(x);
    return std::min({ellipse(x, y - 0.32f, 0.46f, 0.4f), ellipse(ax - 0.26f, y + 0.5f, 0.18f, 0.26f),
                     ellipse(ax - 0.68f, y + 0.08f, 0.17f, 0.24f)});
}
float ticket(float x, float y) {
    // The cut takes a bite from each short side and a row of slots. fmod on the folded y repeats
    // one slot every 0.24, with centres at 0.12 and 0.36 above and below the middle.
    return std::max(box(x, y, 0.92f, 0.55f, 0.05f),
                    -std::min(circle(std::fabs(x) - 0.92f, y, 0.18f),
                              box(x - 0.4f, std::fmod(std::fabs(y), 0.24f) - 0.12f, 0.03f, 0.07f)));
}
float hammer(float x, float y) {
    const float u = (x - y) * 0.7071f, v = (x + y) * 0.7071f;
    return std::min(box(u - 0.5f, v, 0.24f, 0.56f, 0.06f), box(u + 0.3f, v, 0.75f, 0.1f, 0.04f));
}
float question(float x, float y) {
    constexpr Point kHook[] = {{-0.4f, -0.46f}, {-0.28f, -0.72f}, {0, -0.82f},    {0.3f, -0.7f},
                               {0.4f, -0.42f},  {0.28f, -0.16f},  {0.05f, 0.02f}, {0, 0.26f}};
    float nearest = circle(x, y - 0.74f, 0.18f);
    // Eight points make seven strokes. The loop stops at 7 because it also reads the point after
    // i, and the round ends of the strokes fill the bends.
    for (int i = 0; i < 7; ++i) nearest = std::min(nearest, line(x, y, kHook[i], kHook[i + 1], 0.14f));
    return nearest;
}
float hook(float x, float y) {  // a crook with a lamp on it
    // Only the upper half of the ring is kept. Its ends are at x = -0.36 and 0.44, where the shaft
    // and the lamp's hanger begin, so moving the ring means moving those too.
    const float bend = std::max(std::fabs(circle(x - 0.04f, y + 0.4f, 0.4f)) - 0.12f, y + 0.4f);
    const float lamp =
        std::min(box(x - 0.44f, y - 0.2f, 0.28f, 0.3f, 0.08f), box(x - 0.44f, y + 0.16f, 0.14f, 0.08f));
    return std::min({bend, box(x + 0.36f, y - 0.26f, 0.12f, 0.68f), box(x - 0.44f, y + 0.3f, 0.06f, 0.12f),
                     std::max(lamp, -circle(x - 0.44f, y - 0.2f, 0.13f))});
}
float alert(float x, float y) {
    return std::min(polygon(x, y, {{-0.22f, -0.9f}, {0.22f, -0.9f}, {0.13f, 0.3f}, {-0.13f, 0.3f}}),
                    circle(x, y - 0.68f, 0.2f));
}
float swirl(float x, float y) {
    // The fraction of a turn grows with the radius and falls with the angle, which winds the arm.
    // The angle's jump at the left is exactly one turn, so fmod hides it; adding 3 keeps the value
    // positive.
    const float r = length(x, y), turn = std::fmod(r * 2.2f - std::atan2(y, x) / (2 * kPi) + 3, 1.0f);
    // The arm fills 0.52 of each turn. The factor 0.45 is close to 1 / 2.2 and converts turns back
    // into distance; the first term ends the spiral at radius 0.92.
    return std::max(r - 0.92f, (std::fabs(turn - 0.5f) - 0.26f) * 0.45f);
}
float snow(float x, float y) {
    float nearest = 1;
    for (int i = 0; i < 3; ++i) {
        // u runs along an arm and v to its side. Folding both draws opposite arms and both twigs
        // from one pair of lines, so three turns of 60 degrees give six arms.
        const float a = kPi / 3 * static_cast<float>(i), u = std::fabs(x * std::sin(a) - y * std::cos(a)),
                    v = std::fabs(x * std::cos(a) + y * std::sin(a));
        nearest = std::min(
            {nearest, line(v, u, {0, 0}, {0, 0.9f}, 0.08f), line(v, u, {0, 0.5f}, {0.22f, 0.74f}, 0.07f)});
    }
    return nearest;
}
float sleep(float x, float y) {
    auto z = [](float px, float py) {
        return std::min({box(px, py + 0.38f, 0.4f, 0.1f), box(px, py - 0.38f, 0.4f, 0.1f),
                         line(px, py, {0.3f, -0.36f}, {-0.3f, 0.36f}, 0.1f)});
    };
    // The same letter twice, at 1.1 and at 0.7 of its size; each distance is multiplied back by
    // its scale before the two are compared.
    return std::min(z((x + 0.3f) / 1.1f, (y - 0.3f) / 1.1f) * 1.1f,
                    z((x - 0.55f) / 0.7f, (y + 0.5f) / 0.7f) * 0.7f);
}

// Ties the text used to ask for a symbol to its function. The two may differ, as with "star" and
// star5.
struct Row {
    const char* name;
    Symbol symbol;
};

// A new symbol can be found and listed only once it has a row here. The search takes the first
// match, so a repeated name would hide the later row.
constexpr Row kSymbols[] = {
    {"alert", alert},
    {"balloon", balloon},
    {"bell", bell},
    {"bolt", bolt},
    {"bomb", bomb},
    {"book", book},
    {"brush", brush},
    {"burst", burst},
    {"check", check},
    {"chest", chest},
    {"links", links},
    {"chevron", chevron},
    {"chevron_left", chevronLeft},
    {"clock", clock},
    {"coin", coin},
    {"cross", cross},
    {"crown", crown},
    {"diamond", diamond},
    {"disc", disc},
    {"down", down},
    {"drop", drop},
    {"egg", egg},
    {"eye", eye},
    {"flag", flag},
    {"flame", flame},
    {"gear", gear},
    {"gem", gem},
    {"gift", gift},
    {"hammer", hammer},
    {"heart", heart},
    {"home", home},
    {"hook", hook},
    {"key", key},
    {"leaf", leaf},
    {"left", left},
    {"lens", lens},
    {"lock", lock},
    {"mail", mail},
    {"minus", minus},
    {"moon", moon},
    {"note", note},
    {"paw", paw},
    {"people", people},
    {"person", person},
    {"plus", plus},
    {"potion", potion},
    {"question", question},
    {"right", right},
    {"ring", ring},
    {"shield", shield},
    {"skull", skull},
    {"sleep", sleep},
    {"snow", snow},
    {"sparkle", sparkle},
    {"split_shield", splitShield},
    {"split_sword", splitSword},
    {"square", square},
    {"star", star5},
    {"sun", sun},
    {"swirl", swirl},
    {"sword", sword},
    {"ticket", ticket},
    {"triangle", triangle},
    {"up", up},
};

}  // namespace

// Compares the whole text, including case, row by row. The pointer is to a plain function, so
// there is nothing to free.
Symbol findSymbol(const std::string& name) {
    for (const Row& row : kSymbols) {
        if (name == row.name) return row.symbol;
    }
    return nullptr;
}

// Returns copies in the order of the table, which is nearly but not strictly alphabetical: "links"
// comes before "chevron".
std::vector<std::string> symbolNames() {
    std::vector<std::string> names;
    for (const Row& row : kSymbols) names.push_back(row.name);
    return names;
}

}  // namespace pictures
