#include "engine/net/Address.h"

#include "engine/core/Error.h"

#include <cstring>
#include <netdb.h>
#include <netinet/in.h>

namespace Engine {

std::vector<Address> Address::Find(const std::string& host, int port) {
    if (port < 0 || port > 65535)
        throw ArgumentOutOfRangeError("port");
    addrinfo wanted = {};
    wanted.ai_socktype = SOCK_STREAM; // otherwise there is one result for each kind of socket
    addrinfo* first = nullptr;
    const int error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &first);
    if (error == EAI_NONAME || error == EAI_NODATA)
        return {};
    if (error != 0)
        throw IoError("Could not look up " + host + ": " + gai_strerror(error));

    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> all(first, &freeaddrinfo);
    std::vector<Address> found;
    for (const addrinfo* entry = first; entry; entry = entry->ai_next) {
        Address& address = found.emplace_back();
        std::memcpy(&address._address, entry->ai_addr, entry->ai_addrlen);
        address._length = entry->ai_addrlen;
    }
    return found;
}

int Address::Port() const {
    return ntohs(IsIPv6() ? reinterpret_cast<const sockaddr_in6&>(_address).sin6_port
                          : reinterpret_cast<const sockaddr_in&>(_address).sin_port);
}

Address Address::WithPort(int port) const {
    Address address = *this;
    const std::uint16_t number = htons(static_cast<std::uint16_t>(port));
    if (IsIPv6())
        reinterpret_cast<sockaddr_in6&>(address._address).sin6_port = number;
    else
        reinterpret_cast<sockaddr_in&>(address._address).sin_port = number;
    return address;
}

bool operator==(const Address& a, const Address& b) {
    if (a._address.ss_family != b._address.ss_family || a.Port() != b.Port())
        return false;
    if (a.IsIPv6()) {
        return std::memcmp(&reinterpret_cast<const sockaddr_in6&>(a._address).sin6_addr,
                   &reinterpret_cast<const sockaddr_in6&>(b._address).sin6_addr, sizeof(in6_addr)) == 0;
    }
    return reinterpret_cast<const sockaddr_in&>(a._address).sin_addr.s_addr ==
           reinterpret_cast<const sockaddr_in&>(b._address).sin_addr.s_addr;
}

}
