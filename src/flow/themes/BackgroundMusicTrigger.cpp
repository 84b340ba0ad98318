#include "flow/themes/BackgroundMusicTrigger.h"

#include "assets/AddressableExtensions.h"
#include "audio/AudioServiceExtensions.h"
#include "flow/GameController.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

using namespace Engine;
using AddressableExtras::AddressableExtensions;
using ItemSystem::Theme::PrivateServerThemeItem;
using Utils::ServiceLocator;

void BackgroundMusicTrigger::OnStarted() {
    AAudioTrigger::OnStarted();
    const auto controller = ServiceLocator::TryGet<Main::GameController>();
    if (!controller) {
        if (_playOnStart)
            PlayAudio();
        return;
    }
    if (const int theme = controller->CurrentTheme())
        ApplyTheme(ServiceLocator::Get<ItemSystem::ItemService>()->TryGetItem<PrivateServerThemeItem>(theme));
    controller->ThemeChangedEvent().Subscribe(this, &BackgroundMusicTrigger::ApplyTheme);
}

void BackgroundMusicTrigger::PlayAudio() {
    AudioService()->PlayBackgroundMusic(*_audioData, false);
}

void BackgroundMusicTrigger::ApplyTheme(const Theme& theme) {
    if (!theme)
        return;
    _cancellation.Cancel();
    _cancellation = CancellationSource();
    ApplyThemeAsync(theme, _cancellation.Token()).Forget();
}

Task<> BackgroundMusicTrigger::ApplyThemeAsync(Theme theme, CancellationToken token) {
    // A theme without music keeps the current music.
    if (!theme->ThemeBgm.IsRuntimeKeyValid())
        co_return;
    const auto queue = ServiceLocator::Get<AddressableExtras::AddressableLoadQueue>();
    const auto music = co_await AddressableExtensions::Load(*queue, this, theme->ThemeBgm, token);
    if (token.IsCancelled()) {
        music.Dispose();
        co_return;
    }
    if (_themeHandles)
        _themeHandles->Dispose();
    _themeHandles = Make<ThemeOperationHandles>(
        AddressableExtras::LoadedAsset<Texture>(), AddressableExtras::LoadedAsset<Material>(), music);
    // The music that a player has heard on the first screen goes on in the world.
    AudioServiceExtensions::ContinueBackgroundMusic(*AudioService(), *music.Value());
}

void BackgroundMusicTrigger::OnDestroyed() {
    _cancellation.Cancel();
    if (_stopOnDestroy && AudioService())
        AudioService()->StopAllBackgroundMusic();
    if (_themeHandles)
        _themeHandles->Dispose();
}

}
