#pragma once

#include "world/entities/AEntityMessage.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Messages {

// The theme of a private server's room has changed.
class PrivateServerSettingsMessage final : public AEntityMessage {
public:
    PrivateServerSettingsMessage(EntityId subject, int themeId)
        : AEntityMessage(std::move(subject))
        , ThemeId(themeId) {}

    ComponentType GetComponentType() const override;

    const int ThemeId;
};

}
