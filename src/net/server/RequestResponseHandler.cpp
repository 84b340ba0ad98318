/*
 * Finds the header field of a protobuf message by reflection.
 */
#include "net/server/RequestResponseHandler.h"

namespace Quenlow::Zimbary::Gameplay::Server {

const google::protobuf::FieldDescriptor& GetHeader(
    const google::protobuf::Message& message, const google::protobuf::Descriptor& headerDescriptor) {
    const google::protobuf::FieldDescriptor* field = message.GetDescriptor()->FindFieldByName("header");
    // For a scalar field message_type() is null, so that fails here too.
    if (!field || field->message_type() != &headerDescriptor)
        throw Engine::InvalidOperationError("Cannot find a header");
    return *field;
}

}
