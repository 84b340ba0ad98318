#pragma once

#include "engine/scene/Scene.h"
#include "engine/values/TypeName.h"

namespace QLCore::Ads::Utils {

// Base of components with one shared instance; T is the component's own class. Instance creates it if no
// scene has one.
template <class T>
class ComponentSingleton : public Engine::Component {
public:
    static T& Instance() {
        Engine::Handle<T>& instance = Engine::Part<Slot>().Instance;
        if (!instance)
            instance = Engine::FindAny<T>();
        if (!instance)
            instance = Engine::NewNode("ComponentSingleton - " + Engine::FullTypeName<T>()).template Add<T>();
        return *instance;
    }

    // The component that was created last becomes the shared instance. It survives scene changes if its
    // object has no parent.
    void OnCreated() override {
        Engine::Part<Slot>().Instance = static_cast<T*>(this);
        if (!Node().Parent())
            Engine::Part<Engine::Scenes>().Keep(Node());
    }

private:
    struct Slot {
        Engine::Handle<T> Instance;
    };
};

}
