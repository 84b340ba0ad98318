/*
 * Each builder hands a painter to `Configure`, which stores a callback that wraps the draw list in
 * a `Brush` and calls the painter with the moment of the frame. Painters keep nothing between
 * frames: every position follows from the moment alone, so frames can be drawn in any order.
 * Motion is made of whole periods or of trips that wrap around, so moment 1 looks like moment 0.
 * Within a painter the order of calls is the order of depth, with the background first.
 */
#include "content/clips/Clips.h"

#include "content/clips/Brush.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float Pi = std::numbers::pi_v<float>;
constexpr Color32 Cream(250, 246, 238);
constexpr Color32 Clay(214, 106, 74);
constexpr Color32 Gold(246, 200, 110);
constexpr Color32 Dusk(62, 52, 64);

using Painter = void (*)(const Brush&, float moment);

// Screens restart a looping clip this many frames before its end. Clips for screens have as many extra
// frames, which are never shown.
constexpr int TailFrames = 5;

// Configures a clip whose frames are drawn by `paint`. The moment goes from 0 to 1 over the clip, without the
// extra frames.
void Configure(
    VideoClip& clip, float seconds, Painter paint, const Vector2Int& size = {960, 540}, int tailFrames = 0) {
    clip.Size = size;
    clip.FrameRate = 24;
    // Eight seconds give 192 frames. The last has the moment 191/192, and the next would equal
    // frame 0, so the loop has no doubled frame.
    const int count = static_cast<int>(seconds * clip.FrameRate);
    clip.FrameCount = count + tailFrames;
    // The captures are copies because the callback outlives this call. It divides by `count`
    // without the tail: in a clip of 288 + 5 frames, the last one has the moment 292/288, so
    // painters must also cope with values slightly above 1.
    clip.DrawFrame = [paint, size, count](DrawList& list, int frame) {
        paint(Brush(list, size), static_cast<float>(frame) / static_cast<float>(count));
    };
}

// A sine wave with this number of periods in the clip.
float Swing(float moment, int times, float shift = 0) {
    // `times` is an integer so that the wave ends where it began. `shift` is counted in periods,
    // not radians: 0.25 starts at the crest.
    return std::sin((moment * static_cast<float>(times) + shift) * 2 * Pi);
}

// The x position of something that crosses the picture once per clip, from beyond the left edge to beyond the
// right one.
float Drift(const Brush& brush, float moment, float start, float width) {
    // `start` is the share of the trip that is already done at moment 0. With a start of 0.1, a
    // width of 130 and a picture of 960, the thing begins at -130 + 0.1 * 1220 = -8. The jump back
    // to the left stays unseen only if `width` is at least the reach of the thing to either side
    // of its position. The sum must not be negative, since the remainder would be negative too.
    const float part = std::fmod(moment + start, 1.0f);
    return -width + part * (brush.Size().x + 2 * width);
}

// --- A kite over the hills ---

void PaintKite(const Brush& brush, float moment) {
    // The gradient may start at 150 because the hills behind, with a mean height of 190 and a
    // swing of 26, never sink below about 155 and so hide its lower edge.
    brush.Sky({252, 230, 200}, {140, 196, 226}, 150, 540);
    brush.Glow({800, 420}, 190, {255, 248, 216, 230});
    brush.Disc({800, 420}, 46, {255, 250, 226});
    brush.Cloud({Drift(brush, moment, 0.1f, 130), 440}, 110, {255, 255, 255, 220});
    brush.Cloud({Drift(brush, moment, 0.6f, 130), 340}, 80, {255, 255, 255, 180});
    brush.Hills(190, 26, 1.2f, 0.6f, {164, 198, 168});
    brush.Hills(120, 24, 0.9f, 2.4f, {126, 174, 122});

    // The kite sways sideways once while it rises and sinks twice, which gives a looping path. It
    // stays between 340 and 600 across, well to the right of the hand.
    const Vector2 kite(470 + 130 * Swing(moment, 1), 370 + 44 * Swing(moment, 2, 0.1f));
    const Vector2 hand(232, 148);
    // The string runs to the middle of the kite and is drawn first, so that the kite covers its
    // end.
    brush.Line(hand, kite, 2, {255, 255, 255, 190});
    for (int bow = 1; bow <= 5; ++bow) {
        const float way = static_cast<float>(bow) * 26;
        // The bows hang 26 pixels apart, from 72 to 176 below the middle of the kite. Each is 0.12
        // of a period ahead of the one before, so a wave seems to run along the tail.
        const Vector2 place =
            kite + Vector2(-way * 0.5f + 9 * Swing(moment, 4, 0.12f * static_cast<float>(bow)), -46 - way);
        brush.Shape({place, place + Vector2(-11, 7), place + Vector2(-11, -7)}, bow % 2 == 0 ? Gold : Clay);
        brush.Shape({place, place + Vector2(11, 7), place + Vector2(11, -7)}, bow % 2 == 0 ? Gold : Clay);
    }
    // The upper and lower corners move in opposite directions while the side corners stay, so the
    // kite seems to tilt. Both halves use the same `top` and `bottom` and therefore never come
    // apart.
    const float lean = 8 * Swing(moment, 2);
    const Vector2 top = kite + Vector2(lean, 58);
    const Vector2 bottom = kite + Vector2(-lean, -66);
    brush.Shape({top, kite + Vector2(-46, 10), bottom}, Clay);
    brush.Shape({top, kite + Vector2(46, 10), bottom}, Gold);

    // The child who holds the kite.
    brush.Hills(64, 16, 0.8f, 4.4f, {92, 142, 96});
    // The legs come first so that the body covers their upper ends. The arm ends at `hand`, where
    // the string starts too, so moving that point keeps both together.
    brush.Line({218, 74}, {222, 108}, 11, Dusk);
    brush.Line({236, 74}, {228, 108}, 11, Dusk);
    brush.Ellipse({225, 124}, {18, 28}, {86, 140, 168});
    brush.Line({232, 132}, hand, 8, {244, 206, 176});
    brush.Disc({226, 164}, 17, {244, 206, 176});
    brush.Ellipse({224, 174}, {19, 11}, {122, 76, 56});
}

// --- Paper boats on the pond ---

void PaintBoat(const Brush& brush, const Vector2& place, float size, float lean, const Color32& sail) {
    // Converts boat units to pixels and tilts them; a positive lean tips the top to the right.
    // With a size of 108 and a lean of 0.07, the tip of the sail at (0, 1.2) lands about 9 pixels
    // right of `place` and 130 above it. For such small leans this is nearly a rotation, with
    // hardly any change in size.
    const auto at = [&](float x, float y) { return place + size * Vector2(x + lean * y, y - lean * x); };
    brush.Ellipse(place - Vector2(0, size * 0.12f), Vector2(size * 1.15f, size * 0.14f), {40, 92, 116, 90});
    brush.Shape({at(-0.42f, 0.3f), at(0.42f, 0.3f), at(0, 1.2f)}, sail);
    // A faint dark layer over the right half of the sail serves as its shaded side.
    brush.Shape({at(0, 0.3f), at(0.42f, 0.3f), at(0, 1.2f)}, {0, 0, 0, 24});
    brush.Shape({at(-1, 0.46f), at(-0.62f, 0), at(0.62f, 0), at(1, 0.46f), at(0, 0.3f)}, Cream);
    brush.Shape({at(0, 0), at(0.62f, 0), at(1, 0.46f), at(0, 0.3f)}, {0, 0, 0, 20});
}

void PaintBoats(const Brush& brush, float moment) {
    brush.Sky({70, 138, 162}, {150, 204, 210}, 0, 540);
    brush.Hills(500, 12, 1.6f, 0.4f, {150, 204, 210});
    for (int ripple = 0; ripple < 9; ++ripple) {
        // The steps of 0.37 spread the rows unevenly over the trip, so the ripples do not form a
        // slanting line.
        const float shift = static_cast<float>(ripple) * 0.37f;
        const Vector2 place(
            Drift(brush, moment, std::fmod(shift, 1.0f), 160), 40 + 52 * static_cast<float>(ripple));
        brush.Ellipse(place, {120, 3}, {255, 255, 255, 60});
    }
    for (const auto& [x, y, size] :
        {std::tuple(120.0f, 90.0f, 62.0f), {220.0f, 60.0f, 44.0f}, {850.0f, 110.0f, 70.0f}}) {
        brush.Ellipse({x, y + 2 * Swing(moment, 2, x)}, {size, size * 0.36f}, {96, 156, 104});
        brush.Disc({x + 8, y + 14}, size * 0.16f, {248, 190, 200});
    }
    // The boats go from far to near: each is lower, larger and painted over those before. Bobbing
    // and leaning have the same number of periods within a boat but different shifts, so it does
    // not tip exactly when it rises. The margin of 140 covers the widest part of the largest boat,
    // its reflection, which reaches 1.15 * 108 = 124 pixels.
    PaintBoat(brush, {Drift(brush, moment, 0.15f, 140), 330 + 6 * Swing(moment, 3)}, 60,
        0.05f * Swing(moment, 3, 0.2f), {246, 218, 150});
    PaintBoat(brush, {Drift(brush, moment, 0.82f, 140), 236 + 7 * Swing(moment, 2, 0.4f)}, 84,
        0.06f * Swing(moment, 2, 0.1f), {236, 150, 128});
    PaintBoat(brush, {Drift(brush, moment, 0.45f, 140), 120 + 8 * Swing(moment, 2)}, 108,
        0.07f * Swing(moment, 2, 0.3f), {168, 206, 220});
    const Vector2 dragonfly(620 + 120 * Swing(moment, 1, 0.3f), 430 + 34 * Swing(moment, 3));
    // Sixty beats in 192 frames leave 3.2 frames for each beat, which is still enough to show as a
    // flutter. The body is drawn last and covers the place where the wings meet.
    for (const float wing : {-1.0f, 1.0f})
        brush.Ellipse(
            dragonfly + Vector2(wing * 13, 8 + 4 * Swing(moment, 60)), {16, 5}, {255, 255, 255, 170});
    brush.Ellipse(dragonfly, {4, 20}, {54, 108, 130});
}

// --- The café at night ---

void PaintNight(const Brush& brush, float moment, const Color32& below, const Color32& above) {
    brush.Sky(below, above, 0, 540);
    for (int star = 0; star < 40; ++star) {
        const auto number = static_cast<float>(star);
        // The places are computed from the number of the star rather than drawn at random, so that
        // each star stays put from frame to frame. Star 7, for example, has 962.5 across, which
        // wraps to 2.5.
        const Vector2 place(std::fmod(number * 137.5f, 960.0f), 250 + std::fmod(number * 61.8f, 280.0f));
        // The light varies between 0.1 and 1, so no star goes out entirely. Stars twinkle one, two
        // or three times per clip.
        const float light = 0.55f + 0.45f * Swing(moment, 1 + star % 3, number * 0.17f);
        brush.Disc(place, 1.4f + static_cast<float>(star % 3) * 0.6f, Color(1, 0.97f, 0.86f, light));
    }
}

void PaintSteam(const Brush& brush, const Vector2& cup, float moment) {
    for (int puff = 0; puff < 4; ++puff) {
        // Each puff rises four times per clip, a quarter of a rise after its neighbour. Its
        // opacity is zero at both ends of the rise, which hides the jump back to the cup; halfway
        // up it peaks at 0.34, with a radius of 9.5.
        const float age = std::fmod(moment * 4 + static_cast<float>(puff) * 0.25f, 1.0f);
        const Vector2 place = cup + Vector2(7 * std::sin(age * 7 + static_cast<float>(puff)), 10 + 54 * age);
        brush.Disc(place, 5 + 9 * age, Color(1, 1, 1, 0.34f * std::sin(age * Pi)));
    }
}

void PaintNightCafe(const Brush& brush, float moment) {
    PaintNight(brush, moment, {78, 70, 112}, {26, 30, 66});
    brush.Glow({168, 440}, 130, {255, 244, 206, 120});
    brush.Disc({168, 440}, 40, {255, 246, 214});
    brush.Hills(150, 20, 1.1f, 0.8f, {48, 52, 88});
    // A second gradient serves as the ground. It must follow the hills, which are filled down to
    // the lower edge of the picture.
    brush.Sky({66, 58, 76}, {84, 72, 92}, 0, 92);

    // The house, with light in its windows.
    brush.Box({390, 84, 430, 270}, {128, 84, 88});
    brush.Shape({{366, 354}, {844, 354}, {800, 420}, {410, 420}}, {76, 50, 66});
    // The flicker stays between 0.94 and 1. In the panes it changes only the green part, so the
    // light turns slightly redder as it dims.
    const float flicker = 0.97f + 0.03f * Swing(moment, 9);
    for (const float x : {424.0f, 664.0f}) {
        brush.Glow({x + 60, 190}, 190, Color(1, 0.78f, 0.44f, 0.3f * flicker));
        brush.Box({x, 130, 122, 118}, Color(1, 0.84f * flicker, 0.55f));
        brush.Box({x + 58, 130, 6, 118}, {92, 58, 62});
        brush.Box({x, 186, 122, 6}, {92, 58, 62});
    }
    brush.Box({566, 84, 78, 160}, {92, 58, 62});
    brush.Box({580, 150, 50, 80}, Color(1, 0.86f, 0.56f));
    for (int stripe = 0; stripe < 11; ++stripe) {
        // The stripes are 40 wide and lean to the right towards the top. The ellipses below them
        // have a half-width of 20, so that neighbours just touch and form a scalloped edge. With
        // an odd number of stripes, both ends have the same colour.
        const float left = 384 + 40 * static_cast<float>(stripe);
        const Color32 color = stripe % 2 == 0 ? Clay : Cream;
        brush.Shape({{left + 6, 300}, {left + 46, 300}, {left + 40, 262}, {left, 262}}, color);
        brush.Ellipse({left + 20, 262}, {20, 10}, color);
    }

    // A table, two cups, and the cat that watches them.
    brush.Ellipse({214, 128}, {86, 15}, {176, 132, 98});
    brush.Box({207, 56, 14, 68}, {112, 78, 66});
    brush.Ellipse({214, 56}, {44, 8}, {112, 78, 66});
    for (const float x : {180.0f, 242.0f}) {
        // The steam is drawn before its cup, so that the cup stays in front of it.
        PaintSteam(brush, {x, 152}, std::fmod(moment + x, 1.0f));
        brush.Shape({{x - 15, 156}, {x + 15, 156}, {x + 10, 133}, {x - 10, 133}}, Cream);
        brush.Ellipse({x, 156}, {15, 4}, {96, 62, 46});
    }
    // Both parts of the tail use the same `tail * 0.4f` at their joint, so they stay connected as
    // it sways. The body is drawn afterwards and hides the root.
    const float tail = 16 * Swing(moment, 3);
    brush.Line({326, 62}, {352, 74 + tail * 0.4f}, 9, Dusk);
    brush.Line({351, 72 + tail * 0.4f}, {360 + tail * 0.3f, 102 + tail * 0.2f}, 8, Dusk);
    brush.Ellipse({312, 76}, {24, 28}, Dusk);
    brush.Disc({300, 112}, 17, Dusk);
    for (const float ear : {-9.0f, 9.0f})
        brush.Shape({{300 + ear - 6, 122}, {300 + ear + 6, 122}, {300 + ear, 138}}, Dusk);
}

// --- The two worlds ---

constexpr Vector2Int WorldSize(752, 448);

void PaintTown(const Brush& brush, float moment) {
    brush.Sky({252, 232, 202}, {158, 204, 230}, 150, 448);
    brush.Glow({640, 350}, 150, {255, 248, 216, 220});
    brush.Disc({640, 350}, 34, {255, 250, 226});
    brush.Cloud({Drift(brush, moment, 0.2f, 110), 380}, 88, {255, 255, 255, 215});
    brush.Cloud({Drift(brush, moment, 0.7f, 110), 318}, 60, {255, 255, 255, 170});
    brush.Hills(210, 18, 1.3f, 0.4f, {170, 198, 188});

    struct Home {
        float X;
        Vector2 Size;
        Color32 Wall;
        Color32 Roof;
    };

    for (const Home& home : {Home{110, {84, 82}, {236, 196, 150}, {186, 96, 74}},
             Home{214, {96, 60}, {176, 200, 206}, {92, 104, 122}},
             Home{326, {82, 104}, {240, 220, 176}, {196, 118, 82}},
             Home{432, {92, 66}, {222, 164, 146}, {120, 82, 84}},
             Home{544, {100, 78}, {196, 212, 180}, {104, 116, 96}}})
        brush.House({home.X, 150}, home.Size, home.Wall, home.Roof, {250, 242, 210});
    for (int puff = 0; puff < 5; ++puff) {
        // The smoke starts just above the roof of the third house, so these coordinates have to
        // follow if that house moves. Each puff rises three times per clip and has faded to
        // nothing when it starts again.
        const float age = std::fmod(moment * 3 + static_cast<float>(puff) * 0.2f, 1.0f);
        brush.Disc({346 + 34 * age, 312 + 62 * age}, 6 + 11 * age, Color(1, 1, 1, 0.5f * (1 - age)));
    }
    brush.Hills(160, 12, 1, 2.1f, {143, 182, 132});
    brush.Hills(80, 16, 0.8f, 4, {107, 153, 107});
    for (int bird = 0; bird < 3; ++bird) {
        const auto number = static_cast<float>(bird);
        // The birds fly about 37 pixels apart, 0.045 of a trip of 832, and each is 22 higher than
        // the one behind it.
        const Vector2 place(Drift(brush, moment, 0.4f + number * 0.045f, 40), 300 + 22 * number);
        // The wing tips move between 2 pixels below the body and 12 above it.
        const float wing = 5 + 7 * Swing(moment, 14, number * 0.3f);
        brush.Line(place, place + Vector2(-13, wing), 3, Dusk);
        brush.Line(place, place + Vector2(13, wing), 3, Dusk);
    }
}

// A sleepwalker in pyjamas and a nightcap, with outstretched arms.
void PaintSleepwalker(const Brush& brush, const Vector2& foot, float step) {
    constexpr Color32 Skin(160, 196, 138);
    constexpr Color32 Pyjamas(120, 138, 190);
    // `foot` is the point on the ground between the feet, and `step` goes from -1 to 1. The feet
    // swing in opposite directions: at 1 they are 14 to either side, at -1 they have crossed to 4
    // beyond the middle.
    brush.Line(foot + Vector2(-5, 26), foot + Vector2(-5 - 9 * step, 0), 10, Pyjamas);
    brush.Line(foot + Vector2(5, 26), foot + Vector2(5 + 9 * step, 0), 10, Pyjamas);
    brush.Ellipse(foot + Vector2(0, 42), {16, 24}, Pyjamas);
    // The arm and the hand share the term with `step`, so the hand stays on the end of the arm.
    // Both point to the right, the way `Drift` moves the figure.
    brush.Line(foot + Vector2(4, 52), foot + Vector2(36, 50 + 3 * step), 8, Pyjamas);
    brush.Disc(foot + Vector2(39, 50 + 3 * step), 5, Skin);
    brush.Disc(foot + Vector2(2, 78), 17, Skin);
    brush.Line(foot + Vector2(6, 78), foot + Vector2(14, 78), 2.5f, Dusk);
    brush.Shape({foot + Vector2(-16, 86), foot + Vector2(18, 88), foot + Vector2(-22, 118)}, Clay);
    brush.Disc(foot + Vector2(-23, 116 + 2 * step), 6, Cream);
}

void PaintSleepless(const Brush& brush, float moment) {
    PaintNight(brush, moment, {94, 82, 132}, {28, 30, 70});
    brush.Glow({560, 340}, 170, {255, 244, 206, 130});
    brush.Disc({560, 340}, 48, {255, 246, 214});
    brush.Hills(200, 18, 1.3f, 0.4f, {70, 70, 112});
    for (int house = 0; house < 5; ++house) {
        const auto number = static_cast<float>(house);
        // Each window is lit for half of the time and switches on twice per clip. The offset of
        // 0.31 makes the houses change at different moments: the first goes dark at 0.25, the
        // second already at 0.095.
        const bool isLit = std::fmod(moment * 2 + number * 0.31f, 1.0f) < 0.5f;
        // The remainder varies the heights without a table: 64, 98, 92, 86 and 80.
        brush.House({110 + 108 * number, 150}, {86, 64 + 20 * std::fmod(number * 1.7f, 2.0f)}, {62, 58, 96},
            {44, 40, 72}, isLit ? Color32(252, 206, 120) : Color32(40, 38, 68));
    }
    brush.Hills(150, 12, 1, 2.1f, {54, 64, 92});
    // The start also shifts the step, so that the three do not walk in unison. The mist comes
    // after them and veils their feet.
    for (const float start : {0.0f, 0.42f, 0.68f})
        PaintSleepwalker(brush, {Drift(brush, moment, start, 60), 74}, Swing(moment, 10, start));
    for (int mist = 0; mist < 4; ++mist)
        brush.Ellipse({Drift(brush, moment, 0.25f * static_cast<float>(mist), 230),
                          44 + 18 * static_cast<float>(mist % 2)},
            {230, 22}, {214, 220, 240, 46});
}

// --- Mavrix ---

void PaintMavrix(const Brush& brush, float moment) {
    PaintNight(brush, moment, {120, 66, 128}, {34, 24, 74});
    const Vector2 planet(480, 250);
    const float angle = moment * 2 * Pi;
    const Vector2 place = planet + Vector2(330 * std::cos(angle), 96 * std::sin(angle));
    // Kept as a function because the rocket is painted either before or after the planet,
    // depending on where it is in its orbit.
    const auto paintRocket = [&] {
        // The direction is the derivative of the orbit, so the nose follows the path. All parts
        // are placed along `way` and `side` and turn with it.
        const Vector2 way = glm::normalize(Vector2(-330 * std::sin(angle), 96 * std::cos(angle)));
        const Vector2 side(-way.y, way.x);
        const float flame = 34 + 10 * Swing(moment, 40);
        brush.Shape({place - way * 26.0f + side * 11.0f, place - way * 26.0f - side * 11.0f,
                        place - way * (26 + flame)},
            Gold);
        brush.Shape({place - way * 30.0f + side * 30.0f, place + side * 12.0f, place - way * 24.0f}, Clay);
        brush.Shape({place - way * 30.0f - side * 30.0f, place - side * 12.0f, place - way * 24.0f}, Clay);
        // The body comes after the flame and the fins to cover their inner ends. Its corners run
        // around the outline, as `Shape` needs.
        brush.Shape(
            {place - way * 28.0f + side * 14.0f, place - way * 28.0f - side * 14.0f,
                place + way * 14.0f - side * 15.0f, place + way * 48.0f, place + way * 14.0f + side * 15.0f},
            Cream);
        brush.Disc(place + way * 10.0f, 8, {92, 152, 190});
    };
    // The upper half of the orbit is the far one. The order changes when the rocket is 330 pixels
    // to the side of the planet, beyond even the glow with its radius of 230, so the switch cannot
    // be seen.
    const bool isBehind = std::sin(angle) > 0;
    if (isBehind)
        paintRocket();
    brush.Glow(planet, 230, {246, 170, 150, 110});
    brush.Disc(planet, 132, {232, 132, 116});
    brush.Ellipse(planet + Vector2(-30, 54), {74, 17}, {244, 168, 140});
    brush.Ellipse(planet + Vector2(34, -8), {84, 15}, {212, 104, 104});
    brush.Ellipse(planet + Vector2(-22, -66), {62, 13}, {244, 168, 140});
    for (const Vector2& crater : {Vector2(-62, 6), {58, 62}, {22, -84}})
        brush.Ellipse(planet + crater, {15, 11}, {196, 92, 98});
    if (!isBehind)
        paintRocket();
}

}

void BuildKiteClip(VideoClip& clip) {
    Configure(clip, 8, PaintKite);
}

void BuildBoatsClip(VideoClip& clip) {
    Configure(clip, 8, PaintBoats);
}

void BuildNightCafeClip(VideoClip& clip) {
    Configure(clip, 8, PaintNightCafe);
}

void BuildTownClip(VideoClip& clip) {
    // The result has 288 frames that make up the loop and 5 more as its tail.
    Configure(clip, 12, PaintTown, WorldSize, TailFrames);
}

void BuildSleeplessClip(VideoClip& clip) {
    Configure(clip, 12, PaintSleepless, WorldSize, TailFrames);
}

void BuildMavrixClip(VideoClip& clip) {
    // The size is the default one, written out only because the tail follows it in the parameter
    // list.
    Configure(clip, 6, PaintMavrix, {960, 540}, TailFrames);
}

}
