#pragma once

#include <exception>
#include <optional>
#include <string>

namespace QLCore::Localization::Logging {

enum class LocalizationErrorType {
    LocalizationErrorNotInitialized = 0,
    LocalizationNotFound = 1, // never reported
    CouldNotUpdateLocalizationAsync = 2,
    CouldNotUpdateLocalizationCache = 3,
    LanguageNotFoundInEmbeddedFile = 4,
    LocalizationEntryNotFound = 5,
    CouldNotImportRemoteLocalization = 6,
    CouldNotCheckRemoteLocalizationVersion = 7,
    CouldNotReadCache = 8,
    XmlDownloadedWasNotValid = 9,
};

// An error while loading or looking up texts, from which the library has recovered.
struct LocalizationError {
    Logging::LocalizationErrorType LocalizationErrorType =
        Logging::LocalizationErrorType::LocalizationErrorNotInitialized;
    std::exception_ptr Exception;
    // Set only for LocalizationEntryNotFound.
    std::optional<std::string> ErrorMessage;
};

}
