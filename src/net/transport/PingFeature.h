#pragma once

#include "engine/net/PeriodicTimer.h"
#include "net/transport/Feature.h"
#include "net/transport/GravelwingClient.h"

namespace Multiplayer::Scripts::Server::GravelwingFeatures {

// Keeps a connection in use and measures its round trip: while the client is connected and the application
// has the focus, it sends a ping at each interval. A reliable ping waits until the last one has been
// answered.
class PingFeature final : public Engine::Counted, public Feature {
public:
    // Main thread. It pings for as long as the caller keeps it.
    static Engine::Ref<PingFeature> Install(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::chrono::milliseconds pingInterval, std::chrono::duration<double> maxResponseTime,
        Gravelwing::Delivery delivery);

    PingFeature(Engine::Ref<Gravelwing::GravelwingClient> client, std::chrono::milliseconds pingInterval,
        std::chrono::duration<double> maxResponseTime, Gravelwing::Delivery delivery);

    void StopPinging();

    // Takes the server's answer as a sample of the round trip.
    void RegisterServerReply();

    // The smoothed round trip in milliseconds; 0 until the first answer.
    double rttMs() const { return _rttMs; }

    // Called on the timer's thread at each interval in which the server has been silent for too long.
    void SetConnectionTimeoutCallback(Engine::Callback<void()> callback);

private:
    void StartPinging();
    void OnConnected(Gravelwing::GravelwingClient&);
    void OnDisconnected(Gravelwing::GravelwingClient&);
    void OnFocusChanged(bool hasFocus);
    void Tick();
    void SendPing();
    void CheckConnection();

    const Engine::Ref<Gravelwing::GravelwingClient> _client;
    const double _maxResponseTime;
    const double _retryTime;
    const Gravelwing::Delivery _delivery;

    // Seconds of real time.
    static constexpr double Never = -std::numeric_limits<double>::infinity();
    std::atomic<double> _lastPingSent = Never;
    std::atomic<double> _lastPongReceived = Never;
    std::atomic<double> _rttMs = 0;
    std::atomic<int> _retries = 0;

    // The connection may end on its own thread while the main thread is told of the focus.
    std::mutex _lock;
    bool _followsFocus = true;
    Engine::Callback<void()> _connectionTimeoutCallback;
    Engine::PeriodicTimer _ticker;
};

}
