#pragma once

#include "engine/ui/Canvas.h"
#include "foundation/device/AndroidUtils.h"

namespace Quenlow::Zimbary::Gameplay::UI {

// Makes the interface smaller where the app for phones runs on a PC.
class AndroidPCCanvasAdapter final : public Engine::Component {
public:
    void OnCreated() override {
        if (Utils::AndroidUtils::IsAndroidPC())
            Get<Engine::CanvasScaler>()->SetReferenceResolution({3200, 1800});
    }
};

}
