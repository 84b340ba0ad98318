#include "boot/language/LanguageResolver.h"

#include "engine/core/Log.h"
#include "engine/device/DeviceInfo.h"
#include "foundation/services/ServiceLocator.h"
#include "session/accounts/Hurlon.h"
#include "session/connection/ConnectionController.h"

namespace Quenlow::Zimbary::Localization {

std::string HurlonLanguageResolver::Resolve() {
    const auto controller =
        Gameplay::Utils::ServiceLocator::Get<Gameplay::Connection::ConnectionController>();
    std::string language = controller->Hurlon()->DeviceInfoManager().GetLanguage();
    if (std::ranges::find(_supportedLanguages, language) == _supportedLanguages.end())
        language = FallbackSystemLanguage();
    Engine::Log::Info("[LanguageResolver] language detected: " + language);
    return language;
}

std::string HurlonLanguageResolver::FallbackSystemLanguage() {
    using namespace LanguageCodeConstants;
    const std::string& language = Engine::Part<Engine::DeviceInfo>().SystemLanguage();
    for (const char* known : {INDONESIAN, PORTUGUESE, SPANISH, TURKISH}) {
        if (language == known)
            return known;
    }
    return ENGLISH;
}

}
