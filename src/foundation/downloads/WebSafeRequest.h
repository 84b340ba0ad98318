#pragma once

#include "engine/device/Http.h"

namespace Utils::HttpSafeRequest {

// Receives the errors of a request.
class IWebSafeRequestLogHandler {
public:
    virtual ~IWebSafeRequestLogHandler() = default;
    virtual void LogSignatureError(const Engine::WebRequest& request, const std::string& errorMessage) = 0;
    virtual void LogReceivingDataError(
        const Engine::WebRequest& request, const std::string& errorMessage) = 0;
    virtual void LogChecksumError(const Engine::WebRequest& request, const std::string& errorMessage) = 0;
};

// Writes the errors to the log as warnings.
class DefaultWebSafeRequestLogHandler final : public Engine::Counted, public IWebSafeRequestLogHandler {
public:
    void LogSignatureError(const Engine::WebRequest& request, const std::string& errorMessage) override;
    void LogReceivingDataError(const Engine::WebRequest& request, const std::string& errorMessage) override;
    void LogChecksumError(const Engine::WebRequest& request, const std::string& errorMessage) override;
};

// Sends a request and, if wanted, validates the publisher's signature of the reply. The task never fails:
// afterwards the errors can be read here, and the log handler receives them.
class WebSafeRequest final : public Engine::Counted {
public:
    // The request must not have been sent yet. Without a log handler, errors are written to the log.
    WebSafeRequest(Engine::Ref<Engine::WebRequest> request, std::string publicKey, bool doSafetyCheck,
        Engine::Ref<IWebSafeRequestLogHandler> logHandler = nullptr);

    // Ends when the reply has arrived and was validated. To be called once.
    Engine::Task<> SendRequestAsync();

    Engine::WebRequest& Request() const { return *_request; }

    bool IsReceivingDataError() const { return _isReceivingDataError; }

    bool IsChecksumError() const { return _isChecksumError; }

    bool IsSignatureError() const { return _isSignatureError; }

    // Empty if there was no error.
    const std::string& ErrorMessage() const { return _errorMessage; }

private:
    void RecordReceivingDataError();
    void CheckSafety();

    const Engine::Ref<Engine::WebRequest> _request;
    const std::string _publicKey;
    const bool _doSafetyCheck;
    const Engine::Ref<IWebSafeRequestLogHandler> _logHandler;
    bool _isReceivingDataError = false;
    bool _isChecksumError = false;
    bool _isSignatureError = false;
    std::string _errorMessage;
};

}
