#pragma once

#include "ui/thumbnails/SpriteThumbnailController.h"

namespace Quenlow::Zimbary::Gameplay::ActivitySystem::Customer {

// The balloon with the picture of the item that a guest wishes for. Its object is active only while there is
// a wish.
class WishBalloon final : public Engine::Component {
public:
    Engine::Handle<Gameplay::UI::Thumbnails::SpriteThumbnailController> _thumbnail;
    Engine::Handle<Engine::SceneNode> _showAnimation;

    // Hides the balloon if the catalogue lacks the id.
    void UpdateWish(int itemId);

    void DismissWish() { Node().SetActive(false); }
};

}
