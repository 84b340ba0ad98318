#pragma once

#include "engine/ui/UiImage.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// One of the dots under a carousel: full for the picture that is shown.
class BulletImage final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _full;
    Engine::Handle<Engine::UiImage> _empty;

    void SetFull() { Show(true); }

    void SetEmpty() { Show(false); }

private:
    void Show(bool isFull) {
        _full->Node().SetActive(isFull);
        _empty->Node().SetActive(!isFull);
    }
};

}
