#pragma once

#include "engine/net/PeriodicTimer.h"
#include "net/transport/Feature.h"
#include "net/transport/GravelwingClient.h"

namespace Multiplayer::Scripts::Server::GravelwingFeatures {

// Sends pings to keep a connection alive and to measure its round-trip time: one at each interval, while the
// client is connected and the application has the focus. A reliable ping is sent only after the last one was
// answered.
class PingFeature final : public Engine::Counted, public Feature {
public:
    // Main thread only. The feature is active while the caller holds the result.
    static Engine::Ref<PingFeature> Install(Engine::Ref<Gravelwing::GravelwingClient> client,
        std::chrono::milliseconds pingInterval, std::chrono::duration<double> maxResponseTime,
        Gravelwing::Delivery delivery);

    PingFeature(Engine::Ref<Gravelwing::GravelwingClient> client, std::chrono::milliseconds pingInterval,
        std::chrono::duration<double> maxResponseTime, Gravelwing::Delivery delivery);

    void StopPinging();

    // Updates the round-trip time with the server's reply to the last ping.
    void RegisterServerReply();

    // The smoothed round-trip time in milliseconds; 0 before the first reply.
    double rttMs() const { return _rttMs; }

    // Sets what is called at each interval, on the timer's thread, once the server hasn't answered a ping for
    // too long.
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

    // In seconds of real time.
    static constexpr double Never = -std::numeric_limits<double>::infinity();
    std::atomic<double> _lastPingSent = Never;
    std::atomic<double> _lastPongReceived = Never;
    std::atomic<double> _rttMs = 0;
    std::atomic<int> _retries = 0;

    // Guards the members below, because the connection may end on its own thread while the focus changes on
    // the main thread.
    std::mutex _lock;
    bool _followsFocus = true;
    Engine::Callback<void()> _connectionTimeoutCallback;
    Engine::PeriodicTimer _ticker;
};

}
