#include "content/things/Absence.h"

#include "engine/scene/Scene.h"

namespace Content {

using namespace Engine;

void Absence::OnStarted() {
    for (const std::string& name : _names) {
        while (const auto thing = FindNode(name)) {
            thing->SetActive(false);
            _absent.push_back(thing);
        }
    }
}

void Absence::OnDestroyed() {
    for (const Handle<SceneNode>& thing : _absent) {
        if (thing)
            thing->SetActive(true);
    }
}

}
