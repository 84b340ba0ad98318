#include "avatar/portraits/PlayerThumbnail.h"

#include "avatar/portraits/PlayerThumbGeneratorController.h"
#include "foundation/downloads/Texture2DExtensions.h"
#include "foundation/services/ServiceLocator.h"

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

using namespace Engine;

void PlayerThumbnail::LoadPlayerThumb(const ProfileSystem::IUserProfile& profile) {
    if (_spinner)
        _spinner->SetActive(true);
    const Ref<PlayerThumbRequest> request = ProfileSystem::ProfileExtensions::GetThumbRequest(profile, *this);
    // Hides another player's portrait while this one is being taken.
    if (_userId != request->UserId())
        _image->SetEnabled(false);
    _userId = request->UserId();
    // Without a generator the image stays empty.
    const auto service = Utils::ServiceLocator::TryGet<PlayerThumbService>();
    if (service && service->ThumbGenerator())
        service->ThumbGenerator()->GetPlayerThumb(request);
    else
        ReceiveThumb(*_userId, nullptr);
}

void PlayerThumbnail::ReceiveThumb(const std::string& userId, const Ref<Texture>& thumb) {
    if (_userId && *_userId != userId)
        return;
    _image->SetSprite(Utils::ImageUtils::Sprite(thumb));
    // An image without a sprite would be a plain square.
    _image->SetEnabled(thumb != nullptr);
    if (_spinner)
        _spinner->SetActive(false);
}

}
