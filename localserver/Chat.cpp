#include "localserver/Chat.h"

#include "protocol/chat.pb.h"

namespace LocalServer {

using namespace Protocol;

Chat::Chat(Rooms& rooms) {
    rooms.On<SendChatMessage>("m", [](Player& player, Room& room, const SendChatMessage& line) {
        BroadcastChatMessage broadcast;
        broadcast.set_channel(line.channel());
        broadcast.set_senderroomuserid(player.Connection.Id);
        broadcast.set_message(line.message());
        room.Send("m", broadcast);
    });
    rooms.On<IsTypingRequest>("itm", [](Player& player, Room& room, const IsTypingRequest& typing) {
        IsTypingBroadcast broadcast;
        broadcast.set_roomuserid(player.Connection.Id);
        broadcast.set_istyping(typing.istyping());
        room.Send("itm", broadcast);
    });
}

}
