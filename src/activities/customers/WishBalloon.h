#pragma once

#include "ui/thumbnails/SpriteThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

// The balloon with the picture of what a guest would like to have. Its object is active only while there is
// something to see.
class WishBalloon final : public Engine::Component {
public:
    Engine::Handle<Gameplay::UI::Thumbnails::SpriteThumbnailController> _thumbnail;
    Engine::Handle<Engine::SceneNode> _showAnimation;

    // An id that the catalogue does not know is no wish.
    void UpdateWish(int itemId);

    void DismissWish() { Node().SetActive(false); }
};

}
