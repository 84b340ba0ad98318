#include "session/connection/ConnectionErrorHelper.h"

#include "engine/values/Text.h"
#include "session/connection/VersionUpdateHelper.h"
#include "ui/toasts/ToastService.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using Engine::Contains;
using ToastSystem::DefaultToastType;
using ToastSystem::ToastService;
using Utils::ServiceLocator;

namespace {

constexpr const char* NO_AVAILABLE_SLOT_MESSAGE_ERROR = "NoAvailableSlotMessageError";
constexpr const char* CONNECTION_FAIL_MESSAGE_KEY = "ConnectionFailMessageKey";

}

void ConnectionErrorHelper::HandleConnectionError(const std::string& error) {
    if (error.empty())
        return;
    if (Contains(error, "GAME_SERVER_PROTOCOL_VERSION_MISMATCH") ||
        Contains(error, "TARGET_PROTOCOL_MISMATCH"))
        VersionUpdateHelper::ShowUpdatePopup();
    else if (Contains(error, "NO_AVAILABLE_SLOT"))
        ServiceLocator::Get<ToastService>()->ShowToast(
            DefaultToastType::Default, {NO_AVAILABLE_SLOT_MESSAGE_ERROR, "NO_AVAILABLE_SLOT"});
    else
        ServiceLocator::Get<ToastService>()->ShowToast(DefaultToastType::Default,
            {CONNECTION_FAIL_MESSAGE_KEY, "Failed to connect for unknown reason."});
}

}
