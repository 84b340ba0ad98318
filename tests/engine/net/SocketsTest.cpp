/*
 * Runs the TCP and UDP classes against plain system sockets on the loopback interface, so that
 * both ends of the traffic are in the test's hands. The tests send in both directions, then end,
 * close or time out one side and check how a waiting or later call reports it. Deadlines of 60
 * seconds keep a broken build from hanging, while a deadline of now forces the timeout.
 */
#include "engine/core/Error.h"
#include "engine/net/TcpConnection.h"
#include "engine/net/UdpSocket.h"
#include "support/Listener.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <unistd.h>

namespace {

using namespace Engine;
using std::chrono::steady_clock;

steady_clock::time_point InSeconds(int seconds) {
    return steady_clock::now() + std::chrono::seconds(seconds);
}

TEST(TcpConnection, CarriesBytesBothWaysUntilTheOtherSideEnds) {
    const Listener listener;
    const auto connection = TcpConnection::Open("127.0.0.1", listener.Port, InSeconds(60));
    const int peer = listener.Accept();

    connection->Send(BytesOf("ping"));
    std::array<char, 8> heard = {};
    // TCP may hand over the bytes in pieces, so MSG_WAITALL waits for all four. The zeroed array
    // then ends the text for the string comparison.
    EXPECT_EQ(recv(peer, heard.data(), 4, MSG_WAITALL), 4);
    EXPECT_STREQ(heard.data(), "ping");

    EXPECT_EQ(send(peer, "pong", 4, 0), 4);
    Bytes buffer(100);
    const std::size_t size = connection->Receive(buffer, InSeconds(60));
    EXPECT_EQ(TextOf({buffer.data(), size}), "pong");

    close(peer);
    // Zero bytes mean the orderly end of the stream, not a failure.
    EXPECT_EQ(connection->Receive(buffer), 0u);
    // Sending must not raise a signal. The first send may succeed, but a later one fails.
    EXPECT_THROW(
        {
            for (int i = 0; i < 1000; ++i)
                connection->Send(Bytes(100000));
        },
        IoError);
}

TEST(TcpConnection, ClosingWakesTheReader) {
    const Listener listener;
    const auto connection = TcpConnection::Open("localhost", listener.Port, InSeconds(60));
    // Starts at 1 so that the 0 expected below can only come from Receive.
    std::size_t received = 1;
    std::thread reader([&] {
        Bytes buffer(1);
        received = connection->Receive(buffer);
    });
    // The reader may be waiting already or may not have called Receive yet; both orders must give
    // 0.
    connection->Close();
    reader.join();
    EXPECT_EQ(received, 0u);
}

TEST(TcpConnection, GivesUpAtTheDeadline) {
    // The listener accepts no connection, and its queue is full after the first one.
    const Listener full(0);
    const auto first = TcpConnection::Open("127.0.0.1", full.Port, InSeconds(60));
    EXPECT_THROW(TcpConnection::Open("127.0.0.1", full.Port, steady_clock::now()), IoError);

    Bytes buffer(1);
    // Nothing is ever sent on this connection, so only the deadline can end the call.
    EXPECT_THROW(first->Receive(buffer, steady_clock::now()), IoError);
}

TEST(TcpConnection, AFailureToConnectGivesItsReason) {
    const RefusingPort refusing;
    try {
        TcpConnection::Open("127.0.0.1", refusing.Number, InSeconds(60));
        FAIL();
    } catch (const IoError& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("refused"));
    }
    // A port has 16 bits and ends at 65535, so 70000 is a wrong argument and not a failed
    // connection.
    EXPECT_THROW(TcpConnection::Open("127.0.0.1", 70000, InSeconds(60)), ArgumentOutOfRangeError);
}

TEST(UdpSocket, CarriesDatagramsUntilClosed) {
    const int peer = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address = {};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    // The port is still 0 here, which lets the system choose a free one; getsockname then reads
    // the choice back.
    ASSERT_EQ(bind(peer, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
    socklen_t length = sizeof address;
    getsockname(peer, reinterpret_cast<sockaddr*>(&address), &length);
    const Address peerAddress = Address::Find("127.0.0.1", ntohs(address.sin_port)).at(0);

    UdpSocket datagrams(UdpSocket::Family::IPv4);
    datagrams.SendTo(peerAddress, BytesOf("where are you?"));
    std::array<char, 32> heard = {};
    // This also overwrites address with that of the sender, which is where the two replies below
    // go. The text has 14 characters.
    EXPECT_EQ(
        recvfrom(peer, heard.data(), heard.size(), 0, reinterpret_cast<sockaddr*>(&address), &length), 14);
    sendto(peer, "here", 4, 0, reinterpret_cast<sockaddr*>(&address), length);
    sendto(peer, "", 0, 0, reinterpret_cast<sockaddr*>(&address), length);

    Bytes buffer(10);
    Address sender;
    EXPECT_EQ(datagrams.Receive(buffer, sender), 4u);
    EXPECT_EQ(sender, peerAddress);
    EXPECT_EQ(datagrams.Receive(buffer, sender), 0u) << "an empty datagram is not the end";

    // The result is optional: 0 is a datagram without content, and no value means that the socket
    // was closed.
    std::thread reader([&] { EXPECT_EQ(datagrams.Receive(buffer, sender), std::nullopt); });
    datagrams.Close();
    reader.join();
    close(peer);
}

TEST(Address, AnUnknownHostHasNone) {
    EXPECT_TRUE(Address::Find("no such host", 80).empty());
    EXPECT_TRUE(Address::Find("::1", 80).at(0).IsIPv6());
}

}
