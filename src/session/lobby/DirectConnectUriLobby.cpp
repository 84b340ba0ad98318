/*
 * Decides whether a session goes to a typed server address or to the fallback lobby. SetTarget
 * stores either an address or a build suffix, or clears both, and Allocate later acts on what is
 * stored.
 */
#include "session/lobby/DirectConnectUriLobby.h"

#include "engine/values/Text.h"
#include "foundation/values/UriExtensions.h"
#include "net/server/GravelwingServer.h"

namespace Quenlow::Zimbary::Gameplay::Connection {

using namespace Engine;

namespace {

constexpr std::string_view GravelwingScheme = "gravel-wing";

}

// "PR12" becomes the suffix, while "localhost:7777?udp=7778" becomes an address. The prefix test
// is case-sensitive. If the address cannot be parsed, the exception comes before either field
// changes, so the earlier target stays.
void DirectConnectUriLobby::SetTarget(const std::string& text) {
    const bool isSuffix = text.starts_with("PR");
    _uri = isSuffix || IsBlank(text)
               ? std::nullopt
               : std::optional(Engine::Uri(std::string(GravelwingScheme) + "://" + text));
    _protocolSuffix = isSuffix ? std::optional(text) : std::nullopt;
}

Task<Ref<Server::IServer>> DirectConnectUriLobby::Allocate(Ref<UserSession> session,
    std::optional<std::string> protocolSuffix, std::optional<std::string> privateServerId) {
    // A suffix from the caller takes precedence over the typed one.
    if (!_uri)
        co_return co_await _fallback->Allocate(
            session, protocolSuffix ? protocolSuffix : _protocolSuffix, privateServerId);
    if (_uri->Scheme() != GravelwingScheme)
        throw ArgumentOutOfRangeError("Uri", "Unknown URI scheme " + _uri->Scheme());
    co_return AllocateGravelwing(*_uri);
}

Ref<Server::IServer> DirectConnectUriLobby::AllocateGravelwing(const Engine::Uri& uri) {
    const auto query = Utils::Extensions::UriExtensions::ParseQueryString(uri);
    const std::string* udp = query.Find("udp");
    // Without a "udp" entry the port is 0. The result is empty only for an entry that fails to
    // parse, so the error below can dereference udp.
    const std::optional<int> udpPort = udp ? TryParse<int>(*udp) : 0;
    if (!udpPort)
        throw FormatError("The UDP port is no number: " + *udp);
    return Make<Server::Gravelwing::GravelwingServer>(uri.Host(), uri.Port().value_or(-1), *udpPort);
}

}
