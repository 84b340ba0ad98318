#pragma once

#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"
#include "privateserver/PrivateServerService.h"

// Waiting for requests on the private servers' screens.
namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen {

// Opens the waiting popup. Disposing of the result closes it.
Engine::Task<Engine::Ref<Engine::IDisposable>> ShowWaitingPopup();

// Whether a screen or popup is opening or closing. While the waiting popup opens, the button that opened it
// can be pressed again; its handler tests this to ignore that press.
bool AreScreensChanging();

// Runs the work under the waiting popup, which closes however the work ends. Returns the work's result.
template <class T>
Engine::Task<T> UnderWaitingPopup(std::function<Engine::Task<T>()> work) {
    const auto popup = co_await ShowWaitingPopup();
    const Engine::Task<T> task = work();
    co_await Engine::FailureOf(task);
    popup->Dispose();
    co_return co_await task;
}

// Cancels a request that takes too long. Requests to the game server have no time limit of their own.
template <class T>
Engine::Task<T> WithinTimeLimit(Engine::Task<T> request) {
    constexpr double Timeout = 10;
    return AttachToken(std::move(request), Engine::CancelledAfter(Timeout));
}

// The private server on which the player is. None if the server is no private one, or does not answer in
// time.
Engine::Task<std::optional<Service::PrivateServerService::CurrentPrivateServerDetails>> FindCurrentServer();

}
