#pragma once

#include "audio/triggers/AAudioTrigger.h"
#include "flow/themes/ThemeOperationHandles.h"
#include "world/items/PrivateServerThemeItem.h"

namespace Quenlow::Zimbary::Gameplay::Audio {

// Plays the music of the world's theme, and another one with each change of it. In a scene that is tried out
// by itself it plays its own.
class BackgroundMusicTrigger final : public AAudioTrigger {
public:
    // Only counts without a theme.
    bool _playOnStart = true;
    bool _stopOnDestroy = true;

    void OnStarted() override;
    void OnDestroyed() override;
    void PlayAudio() override;

private:
    using Theme = Engine::Ref<ItemSystem::Theme::PrivateServerThemeItem>;

    void ApplyTheme(const Theme& theme);
    // Plays it unless the token is cancelled: then a newer theme has come, or the trigger has gone.
    Engine::Task<> ApplyThemeAsync(Theme theme, Engine::CancellationToken token);

    Engine::Ref<ThemeOperationHandles> _themeHandles;
    Engine::CancellationSource _cancellation;
};

}
