#pragma once

#include <exception>
#include <optional>
#include <string>

namespace QLCore::Localization::Logging {

enum class LocalizationErrorType {
    LocalizationErrorNotInitialized = 0,
    LocalizationNotFound = 1, // reported by nobody
    CouldNotUpdateLocalizationAsync = 2,
    CouldNotUpdateLocalizationCache = 3,
    LanguageNotFoundInEmbeddedFile = 4,
    LocalizationEntryNotFound = 5,
    CouldNotImportRemoteLocalization = 6,
    CouldNotCheckRemoteLocalizationVersion = 7,
    CouldNotReadCache = 8,
    XmlDownloadedWasNotValid = 9,
};

// Something that went wrong with the texts, and that the library got over.
struct LocalizationError {
    Logging::LocalizationErrorType LocalizationErrorType =
        Logging::LocalizationErrorType::LocalizationErrorNotInitialized;
    std::exception_ptr Exception;
    // Only for LocalizationEntryNotFound.
    std::optional<std::string> ErrorMessage;
};

}
