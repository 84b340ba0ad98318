#include "content/Game.h"

#include "content/Square.h"

namespace Content {

void Start() {
    auto& scenes = Engine::Part<Engine::Scenes>();
    scenes.Register("Square", BuildSquare);
    scenes.LoadNow("Square", scenes.Known("Square"));
}

}
