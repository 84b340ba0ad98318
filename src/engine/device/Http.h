#pragma once

#include "engine/tasks/Cancellation.h"
#include "engine/tasks/Task.h"
#include "engine/values/Bytes.h"

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Engine {

enum class WebResult {
    InProgress, // not sent yet, or under way
    Success,
    ConnectionError,     // no reply, or not all of it in time
    ProtocolError,       // the reply has an error status: 400 or above
    DataProcessingError, // the reply could not be taken in
};

namespace Detail {

struct WebReply {
    WebResult Result = WebResult::InProgress;
    long Code = 0;
    std::string Error;
    // By name in lower case.
    std::map<std::string, std::string, std::less<>> Headers;
    Bytes Body;
};

}

// One HTTP exchange: filled, sent once, then read. It carries exactly the headers it is given, beside those
// that HTTP itself needs. Any number may be under way at the same time; none holds up a frame.
class WebRequest final : public Counted {
public:
    // An absolute http or https address.
    WebRequest(std::string method, std::string url);

    const std::string& Method() const { return _method; }

    const std::string& Url() const { return _url; }

    // Replaces an earlier header of this name.
    void SetHeader(std::string_view name, std::string_view value);

    void SetBody(Bytes body) { _body = std::move(body); }

    void SetBody(std::string_view text) { _body.assign(text.begin(), text.end()); }

    // Seconds for the whole exchange; 0 for no limit.
    void SetTimeout(double seconds) { _timeout = seconds; }

    // Ends the exchange if the reply's body has more bytes.
    void SetLargestBody(std::size_t size) { _largestBody = size; }

    // Whether the reply's body is wanted. On at first.
    void SetKeepsBody(bool keepsBody) { _keepsBody = keepsBody; }

    bool KeepsBody() const { return _keepsBody; }

    // Ends when the exchange has, however it went: see Result. Cancelling the token breaks the exchange off
    // and ends the task as cancelled.
    Task<> Send(CancellationToken token = {});

    WebResult Result() const { return _reply.Result; }

    // The reply's status, or 0 if none came.
    long ResponseCode() const { return _reply.Code; }

    // What went wrong, in words; empty after a success.
    const std::string& Error() const { return _reply.Error; }

    // A header of the reply, whatever the case of its name.
    std::optional<std::string> ResponseHeader(std::string_view name) const;

    // The reply's body.
    const Bytes& Data() const { return _reply.Body; }

    std::string Text() const { return std::string(TextOf(_reply.Body)); }

private:
    std::string _method;
    std::string _url;
    std::vector<std::pair<std::string, std::string>> _headers;
    Bytes _body;
    double _timeout = 0;
    std::size_t _largestBody = 64 << 20;
    bool _keepsBody = true;
    bool _isSent = false;
    Detail::WebReply _reply;
};

}
