#pragma once

#include "audio/triggers/AAudioTrigger.h"
#include "flow/themes/ThemeOperationHandles.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays the music of the world's theme and follows changes of the theme. Without a GameController, as in a
// test scene, it plays its own music.
class BackgroundMusicTrigger final : public AAudioTrigger {
public:
    // Only used without a GameController.
    bool _playOnStart = true;
    bool _stopOnDestroy = true;

    void OnStarted() override;
    void OnDestroyed() override;
    void PlayAudio() override;

private:
    using Theme = Engine::Ref<ItemSystem::Theme::PrivateServerThemeItem>;

    void ApplyTheme(const Theme& theme);
    // Loads and plays the theme's music. The token is cancelled when a newer theme comes or the trigger is
    // destroyed.
    Engine::Task<> ApplyThemeAsync(Theme theme, Engine::CancellationToken token);

    Engine::Ref<ThemeOperationHandles> _themeHandles;
    Engine::CancellationSource _cancellation;
};

}
