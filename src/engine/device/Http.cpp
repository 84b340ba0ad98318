#include "engine/device/Http.h"

#include "engine/core/Runtime.h"
#include "engine/net/TimeLimits.h"
#include "engine/values/Text.h"

#include <curl/curl.h>

#include <cstdlib>
#include <cstring>

namespace Engine {

namespace {

constexpr std::size_t LargestHeaders = 256 * 1024;
constexpr long MostRedirects = 10;

// One exchange. Once it is passed to Transfers::Begin, only the thread of Transfers uses it, except for Done
// and IsCancelled.
class Transfer {
public:
    std::string Method;
    std::string Url;
    std::vector<std::pair<std::string, std::string>> Headers;
    Bytes Body;
    double Timeout = 0;
    double LongestSilence = 0;
    bool FollowsRedirects = true;
    std::size_t LargestBody = 0;

    // Completed by the reply or by a cancellation on any thread, whichever comes first.
    TaskSource<std::unique_ptr<Detail::WebReply>> Done;
    std::atomic<bool> IsCancelled = false;

    Transfer() = default;
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    ~Transfer() {
        curl_easy_cleanup(_handle);
        curl_url_cleanup(_address);
        curl_slist_free_all(_headerLines);
    }

    // Creates curl's handle for the request; returns null if the address is not valid.
    CURL* Prepare();

    // Prepares the request to be sent on a new connection, if the server closed an old one before it had
    // received the whole request. Returns false if the exchange is over.
    bool PrepareAgain(CURLcode outcome);

    void Finish(CURLcode outcome);

    CURL* Handle() const { return _handle; }

private:
    template <class Value>
    void Set(CURLoption option, Value value) {
        curl_easy_setopt(_handle, option, value);
    }

    void LimitTime(double seconds);
    void PrepareRedirects();
    void PrepareMethod();
    void PrepareHeaders();
    void ParseHeaderLine(std::string_view line);
    static std::size_t Send(char* to, std::size_t, std::size_t size, void* self);
    static int Rewind(void* self, curl_off_t offset, int origin);
    static std::size_t ReceiveHeader(char* data, std::size_t, std::size_t size, void* self);
    static std::size_t ReceiveBody(char* data, std::size_t, std::size_t size, void* self);

    CURL* _handle = nullptr;
    CURLU* _address = nullptr;
    curl_slist* _headerLines = nullptr;
    std::array<char, CURL_ERROR_SIZE> _error = {};
    std::string _statusLine;
    bool _isSentAgain = false;
    std::size_t _sent = 0;
    std::size_t _headerSize = 0;
    std::size_t _bodySize = 0;
    Detail::WebReply _reply;
    OutsideWork _work;
};

// The hosts that are reached without a proxy: those that the environment names, and this machine.
const std::string& HostsWithoutProxy() {
    static const std::string hosts = [] {
        const char* set = std::getenv("no_proxy");
        if (!set)
            set = std::getenv("NO_PROXY");
        // A star means every host, but only if it stands alone.
        if (set && std::string_view(set) == "*")
            return std::string(set);
        return (set && *set ? std::string(set) + "," : "") + "localhost,127.0.0.1,::1";
    }();
    return hosts;
}

CURL* Transfer::Prepare() {
    _handle = curl_easy_init();
    _address = curl_url();
    Set(CURLOPT_ERRORBUFFER, _error.data());
    // This refuses addresses without a scheme.
    if (const CURLUcode code = curl_url_set(_address, CURLUPART_URL, Url.c_str(), CURLU_URLENCODE)) {
        std::strncpy(_error.data(), curl_url_strerror(code), _error.size() - 1);
        return nullptr;
    }
    Set(CURLOPT_CURLU, _address);
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
    // As usual, the environment may name certificates that are trusted besides the system's.
    if (const char* certificates = std::getenv("SSL_CERT_FILE"))
        Set(CURLOPT_CAINFO, certificates);
    Set(CURLOPT_NOSIGNAL, 1L);
    // An aborted transfer does not wait for a running name lookup.
    Set(CURLOPT_QUICK_EXIT, 1L);
    if (Timeout > 0)
        LimitTime(Timeout);
    if (LongestSilence > 0) {
        const long seconds = std::max(1L, std::lround(LongestSilence));
        Set(CURLOPT_CONNECTTIMEOUT, seconds);
        Set(CURLOPT_LOW_SPEED_TIME, seconds);
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    }
    Set(CURLOPT_HEADERFUNCTION, &ReceiveHeader);
    Set(CURLOPT_HEADERDATA, this);
    Set(CURLOPT_WRITEFUNCTION, &ReceiveBody);
    Set(CURLOPT_WRITEDATA, this);
    PrepareRedirects();
    PrepareMethod();
    PrepareHeaders();
    return _handle;
}

void Transfer::PrepareRedirects() {
    char* scheme = nullptr;
    curl_url_get(_address, CURLUPART_SCHEME, &scheme, 0);
    Set(CURLOPT_REDIR_PROTOCOLS_STR, EqualsIgnoringCase(scheme, "https") ? "https" : "http,https");
    curl_free(scheme);
    Set(CURLOPT_FOLLOWLOCATION, FollowsRedirects ? 1L : 0L);
    Set(CURLOPT_MAXREDIRS, MostRedirects);
}

void Transfer::LimitTime(double seconds) {
    Set(CURLOPT_TIMEOUT_MS, std::max(1L, static_cast<long>(std::min(seconds, 1e6) * 1000)));
}

// Servers close connections that were idle for a while, perhaps just when the next request begins. curl sends
// most such requests again by itself, but not if sending the body fails.
bool Transfer::PrepareAgain(CURLcode outcome) {
    long newConnections = 0;
    curl_easy_getinfo(_handle, CURLINFO_NUM_CONNECTS, &newConnections);
    if (outcome != CURLE_SEND_ERROR || newConnections > 0 || _headerSize > 0 ||
        std::exchange(_isSentAgain, true))
        return false;
    if (Timeout > 0) {
        double elapsed = 0;
        curl_easy_getinfo(_handle, CURLINFO_TOTAL_TIME, &elapsed);
        LimitTime(Timeout - elapsed);
    }
    Set(CURLOPT_FRESH_CONNECT, 1L);
    _sent = 0;
    return true;
}

// The usual methods have options of their own: curl then changes the method where a redirect requires it.
void Transfer::PrepareMethod() {
    const auto size = static_cast<curl_off_t>(Body.size());
    if (Method == "HEAD") {
        Set(CURLOPT_NOBODY, 1L);
    } else if (Method == "PUT") {
        Set(CURLOPT_UPLOAD, 1L);
        Set(CURLOPT_INFILESIZE_LARGE, size);
        Set(CURLOPT_READFUNCTION, &Send);
        Set(CURLOPT_READDATA, this);
        Set(CURLOPT_SEEKFUNCTION, &Rewind);
        Set(CURLOPT_SEEKDATA, this);
    } else if (Method == "POST" || !Body.empty()) {
        Set(CURLOPT_POSTFIELDSIZE_LARGE, size);
        Set(CURLOPT_POSTFIELDS, size ? reinterpret_cast<const char*>(Body.data()) : "");
        if (Method != "POST")
            Set(CURLOPT_CUSTOMREQUEST, Method.c_str());
    } else if (Method != "GET") {
        Set(CURLOPT_CUSTOMREQUEST, Method.c_str());
    }
}

void Transfer::PrepareHeaders() {
    // A name with a colon alone removes a header that curl would add; a name with a semicolon sends an empty
    // header.
    for (const char* unwanted : {"Accept:", "Expect:", "Content-Type:"})
        _headerLines = curl_slist_append(_headerLines, unwanted);
    for (const auto& [name, value] : Headers)
        _headerLines =
            curl_slist_append(_headerLines, (value.empty() ? name + ";" : name + ": " + value).c_str());
    Set(CURLOPT_HTTPHEADER, _headerLines);
}

std::size_t Transfer::Send(char* to, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    const std::size_t count = std::min(size, transfer.Body.size() - transfer._sent);
    std::copy_n(transfer.Body.data() + transfer._sent, count, to);
    transfer._sent += count;
    return count;
}

int Transfer::Rewind(void* self, curl_off_t offset, int origin) {
    auto& transfer = *static_cast<Transfer*>(self);
    if (origin != SEEK_SET || offset < 0 || static_cast<std::size_t>(offset) > transfer.Body.size())
        return CURL_SEEKFUNC_FAIL;
    transfer._sent = static_cast<std::size_t>(offset);
    return CURL_SEEKFUNC_OK;
}

std::size_t Transfer::ReceiveHeader(char* data, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    transfer._headerSize += size;
    if (transfer._headerSize > LargestHeaders)
        return 0;
    transfer.ParseHeaderLine({data, size});
    return size;
}

void Transfer::ParseHeaderLine(std::string_view line) {
    if (line.starts_with("HTTP/")) {
        // A status line begins a new reply. After a redirect, the headers of the redirecting reply are
        // dropped.
        _statusLine = Trim(line);
        _reply.Headers.clear();
        return;
    }
    const std::size_t colon = line.find(':');
    if (colon == std::string_view::npos)
        return;
    const auto [header, isFirst] =
        _reply.Headers.try_emplace(ToLower(Trim(line.substr(0, colon))), Trim(line.substr(colon + 1)));
    if (!isFirst)
        header->second += ", " + Trim(line.substr(colon + 1));
}

std::size_t Transfer::ReceiveBody(char* data, std::size_t, std::size_t size, void* self) {
    auto& transfer = *static_cast<Transfer*>(self);
    transfer._bodySize += size;
    if (transfer._bodySize > transfer.LargestBody)
        return 0;
    const ByteView received = BytesOf({data, size});
    transfer._reply.Body.insert(transfer._reply.Body.end(), received.begin(), received.end());
    return size;
}

void Transfer::Finish(CURLcode outcome) {
    curl_easy_getinfo(_handle, CURLINFO_RESPONSE_CODE, &_reply.Code);
    // Where a redirect leads that was not followed.
    const char* elsewhere = nullptr;
    curl_easy_getinfo(_handle, CURLINFO_REDIRECT_URL, &elsewhere);
    const bool isSuccess = _reply.Code < 400 && !elsewhere;
    switch (outcome) {
    case CURLE_OK:
        _reply.Result = isSuccess ? WebResult::Success : WebResult::ProtocolError;
        _reply.Error = isSuccess ? "" : _statusLine;
        break;
    case CURLE_WRITE_ERROR: // a receiving function above has refused data
        _reply.Result = WebResult::DataProcessingError;
        _reply.Error = "The reply is too large.";
        break;
    case CURLE_TOO_MANY_REDIRECTS:
        _reply.Result = WebResult::ProtocolError;
        _reply.Error = "The address leads from one redirect to the next.";
        break;
    default:
        _reply.Result = WebResult::ConnectionError;
        _reply.Error = _error[0] ? _error.data() : curl_easy_strerror(outcome);
    }
    Done.TrySetResult(std::make_unique<Detail::WebReply>(std::move(_reply)));
}

// Runs all exchanges on a thread of its own: Part<Transfers>().
class Transfers {
public:
    Transfers()
        : _curl(curl_multi_init(), &curl_multi_cleanup)
        , _thread([this] { Serve(); }) {}

    Transfers(const Transfers&) = delete;
    Transfers& operator=(const Transfers&) = delete;

    ~Transfers() {
        _isEnding = true;
        curl_multi_wakeup(_curl.get());
        _thread.join();
        for (const auto& transfer : _running)
            curl_multi_remove_handle(_curl.get(), transfer->Handle());
    }

    void Begin(std::shared_ptr<Transfer> transfer) {
        {
            const std::lock_guard lock(_lock);
            _added.push_back(std::move(transfer));
        }
        curl_multi_wakeup(_curl.get());
    }

    // Aborts the exchange when the token is cancelled.
    CancellationRegistration Attach(
        const CancellationToken& token, const std::shared_ptr<Transfer>& transfer) {
        return token.Register([curl = _curl, weak = std::weak_ptr(transfer)] {
            if (const auto cancelled = weak.lock()) {
                cancelled->IsCancelled = true;
                curl_multi_wakeup(curl.get());
                cancelled->Done.TrySetCancelled();
            }
        });
    }

private:
    void Serve() {
        while (!_isEnding) {
            BeginAdded();
            std::erase_if(_running, [this](const auto& transfer) {
                return transfer->IsCancelled &&
                       (curl_multi_remove_handle(_curl.get(), transfer->Handle()), true);
            });
            int count = 0;
            curl_multi_perform(_curl.get(), &count);
            while (const CURLMsg* message = curl_multi_info_read(_curl.get(), &count))
                Finish(message->easy_handle, message->data.result);
            curl_multi_poll(_curl.get(), nullptr, 0, 10000, nullptr);
        }
    }

    void BeginAdded() {
        std::vector<std::shared_ptr<Transfer>> added;
        {
            const std::lock_guard lock(_lock);
            added.swap(_added);
        }
        for (auto& transfer : added) {
            if (CURL* handle = transfer->Prepare()) {
                curl_multi_add_handle(_curl.get(), handle);
                _running.push_back(std::move(transfer));
            } else {
                transfer->Finish(CURLE_URL_MALFORMAT);
            }
        }
    }

    void Finish(CURL* handle, CURLcode outcome) {
        curl_multi_remove_handle(_curl.get(), handle);
        const auto found = std::ranges::find_if(
            _running, [handle](const auto& transfer) { return transfer->Handle() == handle; });
        if ((*found)->PrepareAgain(outcome)) {
            curl_multi_add_handle(_curl.get(), handle);
            return;
        }
        (*found)->Finish(outcome);
        _running.erase(found);
    }

    std::shared_ptr<CURLM> _curl;
    std::atomic<bool> _isEnding = false;
    std::mutex _lock;
    std::vector<std::shared_ptr<Transfer>> _added;
    // While the thread runs, only the thread uses this list.
    std::vector<std::shared_ptr<Transfer>> _running;
    std::thread _thread;
};

}

WebRequest::WebRequest(std::string method, std::string url)
    : _method(std::move(method))
    , _url(std::move(url)) {}

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    // A line break would begin a header of its own.
    constexpr std::string_view Breaks("\r\n\0", 3);
    if (name.empty() || name.find_first_of(Breaks) != name.npos || name.find_first_of(":; ") != name.npos)
        throw ArgumentError("name");
    if (value.find_first_of(Breaks) != value.npos)
        throw ArgumentError("value");
    std::erase_if(_headers, [name](const auto& header) { return EqualsIgnoringCase(header.first, name); });
    _headers.emplace_back(name, value);
}

std::optional<std::string> WebRequest::ResponseHeader(std::string_view name) const {
    const auto found = _reply.Headers.find(ToLower(name));
    return found == _reply.Headers.end() ? std::nullopt : std::optional(found->second);
}

Task<> WebRequest::Send(CancellationToken token) {
    if (std::exchange(_isSent, true))
        throw InvalidOperationError("The request has been sent already.");
    token.ThrowIfCancelled();
    auto transfer = std::make_shared<Transfer>();
    transfer->Method = _method;
    transfer->Url = _url;
    transfer->Headers = std::move(_headers);
    transfer->Body = std::move(_body);
    transfer->Timeout = _timeout * Part<TimeLimits>().Factor;
    transfer->LongestSilence = _longestSilence * Part<TimeLimits>().Factor;
    transfer->FollowsRedirects = _followsRedirects;
    transfer->LargestBody = _largestBody;
    const auto reply = transfer->Done.Task();
    const CancellationRegistration registration = Part<Transfers>().Attach(token, transfer);
    Part<Transfers>().Begin(std::move(transfer));
    try {
        _reply = std::move(*co_await reply);
    } catch (const CancelledError&) {
        _reply.Result = WebResult::ConnectionError;
        _reply.Error = "The request was cancelled.";
        throw;
    }
}

}
