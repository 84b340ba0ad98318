#pragma once

// The messages that the game exchanges with its realtime server: one schema file for each domain, in this
// folder.
// `#include "protocol/login.pb.h"` gives the classes of login.proto. Their accessors are lower case
// throughout: the field `userToken` is read by usertoken() and written by set_usertoken().
//
// Use the classes by one of the names below and keep the qualifier (`Generated::Money`): the game has types
// of its own called `Money`, `Inventory`, `Dna` and `PrivateProfile`.
namespace com::quenlow::zimbary::serialization::protobuf {}

namespace Quenlow::Zimbary::Gameplay::Server {

namespace Generated = com::quenlow::zimbary::serialization::protobuf;

}

// For the messages of chat and of timed activities.
namespace Multiplayer::Scripts::Serialization {

namespace Protobuf = com::quenlow::zimbary::serialization::protobuf;

}
