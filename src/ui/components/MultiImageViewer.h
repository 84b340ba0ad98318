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
    // Shown until there are pictures.
    Engine::Handle<Engine::SceneNode> _spinner;

    // Shows the first picture. There may be more pictures than bullets.
    void SetThumbs(Thumbs thumbs);

    void OnCreated() override;

    // Its pictures may have come while it was hidden, and while it is hidden it doesn't change them.
    void OnEnabled() override { RestartCycle(); }

private:
    void RestartCycle();
    void SetHasPictures(bool hasPictures);
    void Step(int offset);

    void StepBack() { Step(-1); }

    void StepForward() { Step(1); }

    void Show(std::size_t index);
    // The bullet of the current picture, or none if there are too few.
    Engine::Handle<BulletImage> CurrentBullet() const;
    Engine::Routine Cycle();

    Thumbs _thumbs;
    std::size_t _currentIndex = 0;
    Engine::RoutineHandle _cycle;
};

}
