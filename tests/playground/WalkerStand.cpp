/*
 * Makes the person who walks through the other stands. Walker hands itself to the CharacterMotor
 * as its controller, and the motor asks it for rotation and velocity, which both come from the
 * keys through Way. The stand's one push holds w down, and Check compares the distance covered
 * with speed times time.
 */
#include "engine/input/Input.h"
#include "physics/CharacterMotor.h"
#include "Stand.h"

using namespace Engine;

namespace {

// Walks by the keys w, a, s and d.
class Walker final : public Component, public IMotorController {
public:
    float _speed = 2.5f;

    void OnCreated() override {
        // The motor must be on the node before Walker is added.
        _motor = Get<CharacterMotor>();
        _motor->SetController(Handle<IMotorController>(this));
    }

    void UpdateRotation(Quaternion& rotation, float deltaTime) override {
        // Without a key there is no direction to look in, so the rotation stays as it is. At 360
        // degrees a second, half a turn takes half a second.
        if (const Vector3 way = Way(); way != Vector3(0))
            rotation = RotateTowards(rotation, LookRotation(way), 360 * deltaTime);
    }

    void UpdateVelocity(Vector3& velocity, float deltaTime) override {
        const GroundReport& ground = _motor->Ground();
        // On stable ground the velocity is set anew each time, so the person stops as soon as the
        // keys are released. The factor Length(Way()) is 0 or about 1. In the air the keys have no
        // effect, and the fall gains 30 units a second each second.
        velocity = ground.IsStable ? _motor->AlongSurface(Way(), ground.Normal) * Length(Way()) * _speed
                                   : velocity + Vector3(0, -30, 0) * deltaTime;
    }

private:
    static Vector3 Way() {
        const auto key = [](const char* name) { return Part<Input>().At(name).Value(); };
        // Opposite keys cancel out, and two keys at a right angle give no more speed than one.
        return Normalized(
            Vector3(key("<Keyboard>/d") - key("<Keyboard>/a"), 0, key("<Keyboard>/w") - key("<Keyboard>/s")));
    }

    Handle<CharacterMotor> _motor;
};

void Build(SceneNode& place) {
    // Greeter finds its visitor by this name and looks at the Cap below it, so both names must
    // stay.
    SceneNode& person = place.AddChild("Person");
    person.SetTag("Player");
    auto& capsule = person.Add<CapsuleCollider>();
    capsule.SetRadius(0.35f);
    capsule.SetHeight(1.8f);
    // Half the height, which puts the feet at the origin.
    capsule.SetCenter({0, 0.9f, 0});
    person.Add<CharacterMotor>();
    person.Add<Walker>();
    Content::AddShape(
        person, "Body", Part<Primitives>().Capsule(), {214, 120, 92}, {{0, 0.9f, 0}, {0.7f, 0.9f, 0.7f}});
    Content::AddBox(person, "Cap", {70, 90, 130}, {{0, 1.6f, 0.3f}, {0.5f, 0.08f, 0.4f}});
}

void Check(SceneNode& place) {
    const Vector3 way = place.FindDescendant("Person")->Transform().LocalPosition();
    EXPECT_NEAR(way.x, 0, 0.3f);
    EXPECT_NEAR(way.y, 0, 0.05f);
    // The key is down from 0.5 to 3 s, and 2.5 s * 2.5 units a second = 6.25.
    EXPECT_NEAR(way.z, 6.25f, 0.3f) << "The way through the door and onto the mat.";
}

}

// A person who walks through the middle of the playground.
Stand WalkerStand() {
    return {"Walker", {0, 0, -5}, Build, {{"<Keyboard>/w", 0.5, 3}}, Check};
}
