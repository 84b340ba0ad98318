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

// A part of the body that stands out a little from the rest: a bumper, a lamp.
struct Fitting {
    Field Region;
    float Height = 0;
    Engine::Color Color;
};

// A car's body as it is thought of.
struct Coachwork {
    Engine::Bounds Box;
    Field Outside;
    // The hollow for those who sit in it; may reach through the outside.
    Field Room;
    // Where the outside is of glass.
    Field Windows;
    // Where it is dark, as within the wheel arches.
    Field Dark;
    // Edges of doors and lids.
    std::vector<Field> Gaps;
    std::vector<Fitting> Fittings;
    // Seats and whatever else is in it.
    Form Furniture;
    Form Wheel;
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

// A padded seat, with the middle of its cushion's top at the point.
Form MakeSeat(const Engine::Vector3& point, const Engine::Color& color);
// For whoever sits behind it.
Form MakeSteeringWheel(const Engine::Vector3& middle);

}
