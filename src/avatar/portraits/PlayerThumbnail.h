#pragma once

#include "engine/ui/UiImage.h"
#include "world/profile/PlayerThumbRequest.h"

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// A player's portrait on a screen.
class PlayerThumbnail final : public Engine::Component, public IThumbReceiver {
public:
    Engine::Handle<Engine::UiImage> _image;
    // Shown while the portrait is being taken; may be none.
    Engine::Handle<Engine::SceneNode> _spinner;

    void LoadPlayerThumb(const ProfileSystem::IUserProfile& profile);
    void ReceiveThumb(const std::string& userId, const Engine::Ref<Engine::Texture>& thumb) override;

private:
    // The player whose portrait was requested last.
    std::optional<std::string> _userId;
};

}
