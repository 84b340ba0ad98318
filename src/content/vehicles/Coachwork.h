#pragma once

#include "content/avatar/sculpting/Form.h"

// What cars are modelled from. A car looks along +z, and its wheels stand at height 0.
namespace Content::Vehicles {

using Sculpting::Field;
using Sculpting::Form;

// A disc with round edges, upright as a wheel is, and half as thick.
Field Disc(const Engine::Vector3& center, float radius, float halfWidth, float rounding);

// The same shape all the way through the car, as seen from its side: y and z.
Field FromSide(const Engine::Vector2& center, const Engine::Vector2& halfSize, float rounding);
// As seen from ahead: x and y.
Field FromAhead(const Engine::Vector2& center, const Engine::Vector2& halfSize, float rounding);

// The same on both sides of the car alone, as doors are.
Field OnSides(Field shape);

// A part of the body that stands out a little from the rest: a bumper, a lamp.
struct Fitting {
    Field Region;
    float Height = 0;
    Engine::Color Color;
};

inline constexpr Engine::Color LampColor(1, 0.95f, 0.8f);
inline constexpr Engine::Color TailLampColor(0.82f, 0.16f, 0.13f);
inline constexpr Engine::Color BumperColor(0.3f, 0.3f, 0.33f);
inline constexpr Engine::Color ChromeColor(0.86f, 0.84f, 0.8f);

// Where the wheels are.
struct Gear {
    float WheelRadius = 0.3f;
    // Half the distance between the wheels of an axle, and how far the axles are ahead.
    float Track = 0.7f;
    float FrontAxle = 1;
    float RearAxle = -1;
};

// A car's body as it is thought of.
struct Coachwork {
    // Holds all of it.
    Engine::Bounds Box;
    Field Outside;
    // The hollow for those who sit in it; may reach through the outside.
    Field Room;
    // Where the outside is of glass.
    Field Windows;
    // Where it is dark, as within the wheel arches.
    Field Dark;
    // Where the outside keeps a colour of its own, if anywhere.
    Field Accent;
    Engine::Color AccentColor;
    // Edges of doors and lids.
    std::vector<Field> Gaps;
    std::vector<Fitting> Fittings;
    // Seats and whatever else is in it.
    Form Furniture;
    // Panes that are no part of the outside.
    Form Screen;
    Form Wheel;

    // Gives a shape room for its wheels, with arches that stand out a little, and hollows it out.
    void Hull(const Field& shape, const Field& room, const Gear& gear);
};

// What is drawn of a car.
struct BodyForms {
    // Takes the car's colour.
    Form Paint;
    // Has colours of its own.
    Form Trim;
    Form Glass;
    // Around its own middle, with its outer side at +x.
    Form Wheel;
};

// Takes a moment: for worker threads.
BodyForms Build(const Coachwork& coachwork);

struct WheelShape {
    float Radius = 0.3f;
    float Width = 0.2f;
    int Spokes = 5;
    // Of the tyre's radius.
    float Rim = 0.66f;
    // Deep grooves for rough ground.
    bool HasKnobs = false;
};

Form MakeWheel(const WheelShape& shape);

// The same somewhere else, and in the size of that place.
Form Moved(Form form, const Engine::Matrix4& placement);

// A part of a surface that is seen from both sides.
Form MakeScreen(const Field& surface, const Field& part, const Engine::Bounds& box);

enum class Headrest { With, Without };

// A padded seat, with the middle of its cushion's top at the point. Without a headrest its back is low, too.
Form MakeSeat(const Engine::Vector3& point, const Engine::Color& color, Headrest headrest = Headrest::With);
// For whoever sits behind it.
Form MakeSteeringWheel(const Engine::Vector3& middle);

}
