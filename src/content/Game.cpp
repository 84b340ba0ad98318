#include "content/Game.h"

#include "content/Square.h"
#include "content/toolkit/Toasts.h"

namespace Content {

void Start() {
    auto& scenes = Engine::Part<Engine::Scenes>();
    scenes.Register("Square", BuildSquare);
    scenes.Register("Toolkit", BuildToolkit);
    scenes.SetActive(scenes.LoadNow("Square", scenes.Known("Square")));
    scenes.LoadNow("Toolkit", scenes.Known("Toolkit"));
    StartToasts();
}

}
