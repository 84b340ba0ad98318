#pragma once

#include "animation/Animator.h"
#include "engine/physics/Collider.h"

// Doors for test scenes. They open on the local player's device only.
namespace Quenlow::Zimbary {

// Sets bool parameters of animators while the local player is in its trigger.
class ADoorPrototype : public Engine::Component {
public:
    void OnTriggerEntered(Engine::Collider& collider) final { SetOpen(collider, true); }

    void OnTriggerLeft(Engine::Collider& collider) final { SetOpen(collider, false); }

protected:
    struct Part {
        Engine::Handle<Engine::Animator> Animator;
        std::string_view Parameter;
    };

    virtual std::vector<Part> Parts() const = 0;

private:
    void SetOpen(const Engine::Collider& collider, bool isOpen) const {
        if (collider.Node().Tag() != "Player")
            return;
        for (const Part& part : Parts())
            part.Animator->SetBool(Engine::Animator::Hash(part.Parameter), isOpen);
    }
};

class PushDoorsPrototype final : public ADoorPrototype {
public:
    Engine::Handle<Engine::Animator> pushDoorHandleLeft;
    Engine::Handle<Engine::Animator> pushDoorHandleRight;

protected:
    std::vector<Part> Parts() const override {
        return {{pushDoorHandleLeft, "pushDoorLeftOpening"}, {pushDoorHandleRight, "pushDoorRightOpening"}};
    }
};

class SlidingDoorsPrototype final : public ADoorPrototype {
public:
    Engine::Handle<Engine::Animator> slidingDoorHandleLeft;
    Engine::Handle<Engine::Animator> slidingDoorHandleRight;

protected:
    std::vector<Part> Parts() const override {
        return {{slidingDoorHandleLeft, "slidingDoorLeftOpening"},
            {slidingDoorHandleRight, "slidingDoorRightOpening"}};
    }
};

class SafeDoorPrototype final : public ADoorPrototype {
public:
    Engine::Handle<Engine::Animator> animetedSafeDoorAnimation;
    Engine::Handle<Engine::Animator> animatedOpenSafeButton;

protected:
    std::vector<Part> Parts() const override {
        return {{animetedSafeDoorAnimation, "playSafeDoorOpening"},
            {animatedOpenSafeButton, "safeDoorButtonPressed"}};
    }
};

class SecretDoorPrototype final : public ADoorPrototype {
public:
    Engine::Handle<Engine::Animator> animetedSecretDoorAnimation;

protected:
    std::vector<Part> Parts() const override { return {{animetedSecretDoorAnimation, "opening"}}; }
};

}
