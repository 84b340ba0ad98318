#pragma once

#include "engine/core/Error.h"
#include "protocol/common.pb.h"
#include "protocol/Protocol.h"

namespace Quenlow::Zimbary::Gameplay::Server {

// The game server refused a request. The message is from the server; the reply contains further details.
template <class T>
class ResponseException final : public Engine::Error {
public:
    ResponseException(T response, const Generated::ResponseHeader& header)
        : Error(header.errormessage())
        , _response(std::move(response)) {}

    const T& Response() const { return _response; }

private:
    T _response;
};

}
