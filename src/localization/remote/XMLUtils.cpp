/*
 * Judges a text by its beginning alone. The error object is logged but not thrown, so callers must
 * test the result.
 */
#include "localization/remote/XMLUtils.h"

#include "engine/values/Xml.h"
#include "localization/logging/LocalizationLogger.h"

namespace QLCore::Localization::Utils {

using namespace Logging;

bool XMLUtils::IsXMLValid(std::string_view xmlText) {
    if (Engine::BeginsAsXml(xmlText))
        return true;
    LocalizationLogger::LogLocalizationError({LocalizationErrorType::XmlDownloadedWasNotValid,
        std::make_exception_ptr(Engine::FormatError("Data at the root level is invalid."))});
    return false;
}

}
