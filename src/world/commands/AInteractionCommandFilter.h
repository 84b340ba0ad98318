/*
 * Lets filters decide whether a command may run, given the click and the command's metadata. A
 * filter derives from the base class and answers with a status, which for a refusal also holds a
 * localization key and its arguments. ValidIf builds that status from a plain condition, so a
 * simple filter needs only the condition and a reason.
 */
#pragma once

#include "localization/LocalizationKey.h"
#include "world/click/IWorldClickInfo.h"
#include "world/commands/AMetadata.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

using InputSystem::WorldClick::Data::IWorldClickInfo;
using InputSystem::WorldClick::Data::RayCastCollisionData;

// Whether a command may run now, and if not, why.
class FilterStatus {
public:
    static FilterStatus Valid() { return {}; }

    // Clears the default validity and stores the reason with its arguments, so that the text can
    // be localized later by whoever shows it.
    static FilterStatus Invalid(Localization::LocalizationKey reason, std::vector<std::string> args) {
        FilterStatus status;
        status._isValid = false;
        status._localizedReasonKey = std::move(reason);
        status._localizedArgs = std::move(args);
        return status;
    }

    bool IsValid() const { return _isValid; }

    // Has a meaning only if IsValid returns false; a valid status keeps the default key and no
    // arguments.
    const Localization::LocalizationKey& LocalizedReasonKey() const { return _localizedReasonKey; }

    const std::vector<std::string>& LocalizedArgs() const { return _localizedArgs; }

private:
    // A default status is valid, which Valid relies on; a refusal must therefore be set
    // explicitly.
    bool _isValid = true;
    Localization::LocalizationKey _localizedReasonKey;
    std::vector<std::string> _localizedArgs;
};

// Decides whether a command may run.
class AInteractionCommandFilter : public Engine::Counted {
public:
    // Const, so an implementation can't change its ordinary members while it judges a click.
    virtual FilterStatus GetStatus(
        const IWorldClickInfo& click, const MetadataCollection& metadata) const = 0;

protected:
    // Valid if the condition holds. Otherwise invalid for this reason, with the command's localization
    // parameters.
    static FilterStatus ValidIf(
        bool holds, const Localization::LocalizationKey& reason, const MetadataCollection& metadata) {
        // The metadata is read only on refusal. A command without localization parameters yields
        // an empty argument list rather than an error.
        return holds
                   ? FilterStatus::Valid()
                   : FilterStatus::Invalid(reason, AMetadata::LocalizationParameters::GetOrDefault(metadata));
    }
};

}
