#pragma once

// The messages between the game and its realtime server. There is a schema file for each subject in this
// folder: `#include "protocol/login.pb.h"` provides the classes of login.proto. Accessors are in lower case:
// the field `userToken` is read by usertoken() and set by set_usertoken().
//
// Refer to the classes through one of the aliases below, with the qualifier (`Generated::Money`), because the
// game has types of its own called `Money`, `Inventory`, `Dna` and `PrivateProfile`.
namespace com::quenlow::zimbary::serialization::protobuf {}

namespace Quenlow::Zimbary::Gameplay::Server {

namespace Generated = com::quenlow::zimbary::serialization::protobuf;

}

// An alias for code that handles chat and timed activities.
namespace Multiplayer::Scripts::Serialization {

namespace Protobuf = com::quenlow::zimbary::serialization::protobuf;

}
