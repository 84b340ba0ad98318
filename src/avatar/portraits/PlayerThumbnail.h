#pragma once

#include "engine/ui/UiImage.h"
#include "world/profile/PlayerThumbRequest.h"

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

// A player's portrait on a screen.
class PlayerThumbnail final : public Engine::Component, public IThumbReceiver {
public:
    Engine::Handle<Engine::UiImage> _image;
    // Seen while the picture is being taken; may be none.
    Engine::Handle<Engine::SceneNode> _spinner;

    void LoadPlayerThumb(const ProfileSystem::IUserProfile& profile);
    void ReceiveThumb(const std::string& userId, const Engine::Ref<Engine::Texture>& thumb) override;

private:
    // Who was asked for last, if anybody.
    std::optional<std::string> _userId;
};

}
