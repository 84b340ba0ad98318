#pragma once

#include "engine/ui/UiImage.h"
#include "ui/buttons/TweenButton.h"
#include "ui/components/BulletImage.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Shows several pictures in turn, by itself or by two arrows, with a bullet for each.
class MultiImageViewer final : public Engine::Component {
public:
    using Thumbs = std::vector<Engine::Ref<Engine::Texture>>;

    Engine::Handle<Engine::RawImage> _holder;
    bool _automatic = false;
    Engine::Handle<Tools::TweenButton> _left;
    Engine::Handle<Tools::TweenButton> _right;
    // Seconds for each picture.
    int _timeToCycle = 0;
    std::vector<Engine::Handle<BulletImage>> _bullets;
    // Turns until there are pictures.
    Engine::Handle<Engine::SceneNode> _spinner;

    // Begins with the first picture. There may be more of them than bullets.
    void SetThumbs(Thumbs thumbs);

    void OnCreated() override;

private:
    void ShowPictures(bool areThere);
    void Step(int way);

    void StepBack() { Step(-1); }

    void StepForward() { Step(1); }

    void Show(std::size_t index);
    // None for a picture without one.
    Engine::Handle<BulletImage> CurrentBullet() const;
    Engine::Routine Cycle();

    Thumbs _thumbs;
    std::size_t _currentIndex = 0;
    Engine::RoutineHandle _cycle;
};

}
