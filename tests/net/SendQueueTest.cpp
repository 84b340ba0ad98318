/*
 * Fills the socket of a receiver that does not read, then the queue behind it, and checks that a
 * serving thread later delivers the bytes in the order they were added.
 */
#include "net/transport/SendQueue.h"

#include "engine/net/TcpConnection.h"
#include "support/Listener.h"

#include <gtest/gtest.h>

namespace {

using namespace Engine;
using Gravelwing::SendQueue;

TEST(SendQueueTest, DataForASlowReceiverWaitsInOrderUpToALimit) {
    const Listener listener;
    const auto connection = TcpConnection::Open(
        "127.0.0.1", listener.Port, std::chrono::steady_clock::now() + std::chrono::seconds(60));
    const int receiver = listener.Accept();
    SendQueue queue(*connection);

    std::string sent;
    const std::string filling(1 << 16, '.');
    // SendSome gives 0 once the socket takes no more; after that, frames can only pile up in the
    // queue.
    while (const std::size_t size = connection->SendSome(BytesOf(filling)))
        sent.append(filling, 0, size);
    for (int i = 0;; ++i) {
        // The number in front makes each frame different, so swapped frames would show.
        const std::string frame = std::to_string(i) + std::string(1000, ' ');
        if (!queue.Add(BytesOf(frame)))
            break;
        sent += frame;
        ASSERT_LT(i, 100000) << "there is no limit";
    }

    std::thread server([&] { queue.Serve(); });
    std::string received;
    std::string buffer(1 << 16, 0);
    while (received.size() < sent.size())
        received.append(buffer, 0, static_cast<std::size_t>(recv(receiver, buffer.data(), buffer.size(), 0)));
    EXPECT_TRUE(received == sent);
    EXPECT_TRUE(queue.Add(BytesOf("more")));
    queue.Close();
    server.join();
    close(receiver);
}

}
