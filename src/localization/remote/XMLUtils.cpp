#include "localization/remote/XMLUtils.h"

#include "engine/values/Text.h"
#include "localization/logging/LocalizationLogger.h"

namespace QLCore::Localization::Utils {

using namespace Logging;

bool XMLUtils::IsXMLValid(std::string_view xmlText) {
    constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
    if (xmlText.starts_with(ByteOrderMark))
        xmlText.remove_prefix(ByteOrderMark.size());
    const std::string text = Engine::TrimStart(xmlText.substr(0, 256));
    const bool isElement =
        text.size() > 1 && text[0] == '<' && text[1] != '!' && !Engine::IsBlank(text.substr(1, 1));
    if (text.empty() || isElement || text.starts_with("<!--"))
        return true;
    LocalizationLogger::LogLocalizationError({LocalizationErrorType::XmlDownloadedWasNotValid,
        std::make_exception_ptr(Engine::FormatError("Data at the root level is invalid."))});
    return false;
}

}
