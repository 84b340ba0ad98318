/*
 * Sends one request and sorts its outcome into a receiving, checksum or signature error.
 * SendRequestAsync first rules out a failed transfer and only then, if the safety check is on,
 * examines the reply. Each failure sets its flag and message before the log handler is called, so
 * the handler gets the same text that callers read later.
 */
#include "foundation/downloads/WebSafeRequest.h"

#include "engine/core/Log.h"
#include "foundation/downloads/HttpUtils.h"
#include "foundation/downloads/WebRequestExtensions.h"
#include "foundation/downloads/WebRequestValidator.h"

namespace Utils::HttpSafeRequest {

using Quenlow::Zimbary::Gameplay::Utils::WebRequestExtensions;
using Quenlow::Zimbary::Gameplay::Utils::DownloadAPI::WebRequestValidator;

namespace {

// Writes the prefix, message and URL, then the request's own error text on a new line. The callers
// differ only in the spacing before the line break.
void LogWarning(
    const Engine::WebRequest& request, const std::string& errorMessage, std::string_view lineEnd) {
    Engine::Log::Warning(
        "WebSafeRequest - " + errorMessage + std::string(lineEnd) + request.Url() + "\n" + request.Error());
}

// A check that throws counts as failed.
template <class Check>
bool Passes(const Check& check) {
    try {
        return check();
    } catch (const std::exception&) {
        return false;
    }
}

}

void DefaultWebSafeRequestLogHandler::LogSignatureError(
    const Engine::WebRequest& request, const std::string& errorMessage) {
    LogWarning(request, errorMessage, "  \n");
}

void DefaultWebSafeRequestLogHandler::LogReceivingDataError(
    const Engine::WebRequest& request, const std::string& errorMessage) {
    LogWarning(request, errorMessage, " \n");
}

void DefaultWebSafeRequestLogHandler::LogChecksumError(
    const Engine::WebRequest& request, const std::string& errorMessage) {
    LogWarning(request, errorMessage, " \n");
}

// A missing handler is replaced here, so the methods below can use _logHandler without a null
// check.
WebSafeRequest::WebSafeRequest(Engine::Ref<Engine::WebRequest> request, std::string publicKey,
    bool doSafetyCheck, Engine::Ref<IWebSafeRequestLogHandler> logHandler)
    : _request(std::move(request))
    , _publicKey(std::move(publicKey))
    , _doSafetyCheck(doSafetyCheck)
    , _logHandler(logHandler ? std::move(logHandler) : Engine::Make<DefaultWebSafeRequestLogHandler>()) {}

Engine::Task<> WebSafeRequest::SendRequestAsync() {
    bool isSent = false;
    try {
        co_await _request->Send();
        isSent = true;
    } catch (const std::exception&) {
        // Recorded below like a missing reply.
    }
    // An empty body counts as a receiving error here, even with the safety check off, while
    // WebRequestExtensions::ValidateResponse accepts it. The safety check therefore always has
    // data to work on.
    if (!isSent || HttpUtils::HasConnectionError(*_request) || _request->Data().empty())
        RecordReceivingDataError();
    else if (_doSafetyCheck)
        CheckSafety();
}

void WebSafeRequest::RecordReceivingDataError() {
    _errorMessage = "Error while Receiving: " + _request->Error();
    _isReceivingDataError = true;
    _logHandler->LogReceivingDataError(*_request, _errorMessage);
}

// Stops at the first failure, so at most one of the two flags is set and the handler is called
// once.
void WebSafeRequest::CheckSafety() {
    _isChecksumError = !Passes([this] { return WebRequestValidator::IsChecksumValid(*_request); });
    if (_isChecksumError) {
        _errorMessage = WebRequestExtensions::CHECKSUM_ERROR_MESSAGE;
        _logHandler->LogChecksumError(*_request, _errorMessage);
        return;
    }
    // A missing signature header or a malformed key throws inside the check and so ends up as a
    // signature error too.
    _isSignatureError =
        !Passes([this] { return WebRequestValidator::IsSignatureValid(*_request, _publicKey); });
    if (_isSignatureError) {
        _errorMessage = WebRequestExtensions::SIGNATURE_ERROR_MESSAGE;
        _logHandler->LogSignatureError(*_request, _errorMessage);
    }
}

}
