/*
 * Pings the server from a timer, measures the replies and reports a connection that has gone
 * silent. Install ties the feature to the client's connection and pong events and to focus
 * changes, which start and stop the ticker. Each tick sends a ping and then compares the time
 * since the last pong with the limits. The threads share the times and the retry count through
 * atomics.
 */
#include "net/transport/PingFeature.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"
#include "foundation/threading/MainThreadRunner.h"

namespace Multiplayer::Scripts::Server::GravelwingFeatures {

using Engine::Clock;
using Gravelwing::Delivery;
using Gravelwing::GravelwingClient;

namespace {

constexpr int MaximumRetries = 3;

}

Engine::Ref<PingFeature> PingFeature::Install(Engine::Ref<GravelwingClient> client,
    std::chrono::milliseconds pingInterval, std::chrono::duration<double> maxResponseTime,
    Delivery delivery) {
    const auto feature = Engine::Make<PingFeature>(client, pingInterval, maxResponseTime, delivery);
    PingFeature* ping = feature.Get();
    client->OnConnected({ping, &PingFeature::OnConnected});
    Engine::Runtime::Current().FocusChanged().Subscribe(ping, &PingFeature::OnFocusChanged);
    client->OnDisconnected({ping, &PingFeature::OnDisconnected});
    client->OnPong({ping, &PingFeature::RegisterServerReply});
    return feature;
}

PingFeature::PingFeature(Engine::Ref<GravelwingClient> client, std::chrono::milliseconds pingInterval,
    std::chrono::duration<double> maxResponseTime, Delivery delivery)
    : _client(std::move(client))
    , _maxResponseTime(maxResponseTime.count())
    , _retryTime(_maxResponseTime / 4)
    , _delivery(delivery)
    , _ticker(pingInterval, [self = Engine::Handle(this)] {
        // The timer has a handle and not a Ref, so a tick does nothing once Hold yields no
        // feature.
        if (const Engine::Ref<PingFeature> feature = self.Hold())
            feature->Tick();
    }) {}

void PingFeature::StartPinging() {
    // The silence starts again at zero, so the time spent paused doesn't count towards the
    // timeout. A reliable ping left unanswered before the pause no longer blocks SendPing either.
    if (_ticker.Start())
        _lastPongReceived = Clock::RealTime();
}

void PingFeature::StopPinging() {
    _ticker.Stop();
}

void PingFeature::SetConnectionTimeoutCallback(Engine::Callback<void()> callback) {
    const std::lock_guard lock(_lock);
    _connectionTimeoutCallback = std::move(callback);
}

void PingFeature::OnConnected(GravelwingClient& client) {
    const std::lock_guard lock(_lock);
    // Another thread may have ended the connection since.
    if (client.PlayerId())
        StartPinging();
}

void PingFeature::OnDisconnected(GravelwingClient&) {
    const std::lock_guard lock(_lock);
    _followsFocus = false;
    // The task holds a Ref, so the feature lives until it is unsubscribed. Until then the cleared
    // flag makes OnFocusChanged ignore changes that would restart the pings.
    MainThreadRunner::Run([self = Engine::Ref(this)] {
        Engine::Runtime::Current().FocusChanged().Unsubscribe(self.Get(), &PingFeature::OnFocusChanged);
    });
    _connectionTimeoutCallback = nullptr;
    StopPinging();
}

void PingFeature::OnFocusChanged(bool hasFocus) {
    const std::lock_guard lock(_lock);
    if (!_followsFocus)
        return;
    if (hasFocus)
        StartPinging();
    else
        StopPinging();
}

void PingFeature::Tick() {
    SendPing();
    CheckConnection();
}

void PingFeature::SendPing() {
    if (_delivery == Delivery::Reliable && _lastPingSent > _lastPongReceived)
        return;
    // Before the handshake, the client drops the ping, so there will be no reply.
    if (_client->PlayerId())
        _lastPingSent = Clock::RealTime();
    _client->EmitPing(_delivery);
}

void PingFeature::CheckConnection() {
    const double silence = Clock::RealTime() - _lastPongReceived;
    // With a limit of 8 seconds the retry time is 2, so an extra reliable ping goes out on the
    // first tick after 2, 4 and 6 seconds of silence. A pong resets the count.
    if (_delivery == Delivery::Unreliable && _retries < MaximumRetries &&
        silence > _retryTime * (_retries + 1)) {
        ++_retries;
        _client->EmitPing(Delivery::Reliable);
    }
    if (silence <= _maxResponseTime)
        return;
    std::unique_lock lock(_lock);
    // The copy is called after unlocking, because a callback that ends the connection may lead to
    // OnDisconnected, which takes the same lock.
    const Engine::Callback<void()> callback = _connectionTimeoutCallback;
    lock.unlock();
    if (callback)
        callback();
}

void PingFeature::RegisterServerReply() {
    const double now = Clock::RealTime();
    _lastPongReceived = now;
    _retries = 0;
    if (_lastPingSent == Never)
        return;
    const double sample = (now - _lastPingSent) * 1000;
    // The first sample is also its own previous value, so it stands unchanged. Later, a sample of
    // 200 after 100 gives 70 + 65 = 135.
    const double previous = _rttMs == 0 ? sample : _rttMs.load();
    _rttMs = 0.35 * sample + 0.65 * previous;
}

}
