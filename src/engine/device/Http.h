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
    ProtocolError,       // the reply has an error status (400 or above), or a redirect that is not followed
    DataProcessingError, // the reply is larger than allowed
};

namespace Detail {

struct WebReply {
    WebResult Result = WebResult::InProgress;
    long Code = 0;
    std::string Error;
    // The keys are the names in lower case.
    std::map<std::string, std::string, std::less<>> Headers;
    Bytes Body;
};

}

// One HTTP request and its reply. It can be sent only once, and carries exactly the headers that are set,
// beside those that HTTP itself needs. Any number of requests may run at the same time; none blocks a frame.
class WebRequest final : public Counted {
public:
    // The url is an absolute http or https address.
    WebRequest(std::string method, std::string url);

    const std::string& Method() const { return _method; }

    const std::string& Url() const { return _url; }

    // Replaces an earlier header of this name.
    void SetHeader(std::string_view name, std::string_view value);

    void SetBody(Bytes body) { _body = std::move(body); }

    void SetBody(std::string_view text) { _body.assign(text.begin(), text.end()); }

    // Limits the whole exchange to this many seconds; 0 means no limit.
    void SetTimeout(double seconds) { _timeout = seconds; }

    // Ends the exchange if nothing arrives for this many seconds, to whole seconds; 0 means no limit.
    void SetLongestSilence(double seconds) { _longestSilence = seconds; }

    // By default, redirects are followed, though never from https to http. Requests that carry secrets must
    // not follow any: a redirect would take the secrets to another host.
    void SetFollowsRedirects(bool follows) { _followsRedirects = follows; }

    // Sets the largest size of the reply's body, in bytes. A larger body ends the exchange with
    // DataProcessingError.
    void SetLargestBody(std::size_t size) { _largestBody = size; }

    // The task ends when the exchange has ended, even if that failed: see Result. Cancelling the token aborts
    // the exchange and ends the task as cancelled.
    Task<> Send(CancellationToken token = {});

    WebResult Result() const { return _reply.Result; }

    // The reply's status code, or 0 without a reply.
    long ResponseCode() const { return _reply.Code; }

    // The message of the error; empty after a success.
    const std::string& Error() const { return _reply.Error; }

    // A header of the reply, or none. The case of the name does not matter.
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
    double _longestSilence = 0;
    bool _followsRedirects = true;
    std::size_t _largestBody = 64 << 20;
    bool _isSent = false;
    Detail::WebReply _reply;
};

}
