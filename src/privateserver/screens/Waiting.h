#pragma once

#include "engine/tasks/FailureOf.h"
#include "engine/tasks/Waits.h"
#include "privateserver/PrivateServerService.h"

// What the screens about private servers have in common while the player waits.
namespace Quenlow::Zimbary::Gameplay::PrivateServer::Screen {

// Opens the waiting popup, in its turn, and gives what closes it.
Engine::Task<Engine::Ref<Engine::IDisposable>> ShowWaitingPopup();

// Does the work under the waiting popup, which closes however the work ends, and gives its result.
template <class T>
Engine::Task<T> UnderWaitingPopup(std::function<Engine::Task<T>()> work) {
    const auto popup = co_await ShowWaitingPopup();
    const Engine::Task<T> task = work();
    co_await Engine::FailureOf(task);
    popup->Dispose();
    co_return co_await task;
}

// Room requests have no time limit of their own. For a screen, they have failed after this time.
template <class T>
Engine::Task<T> WithinTimeLimit(Engine::Task<T> request) {
    constexpr double LongestWait = 10;
    return AttachToken(std::move(request), Engine::CancelledAfter(LongestWait));
}

// On which private server the player is. None if it is no private one, or doesn't say so in time.
Engine::Task<std::optional<Service::PrivateServerService::CurrentPrivateServerDetails>> FindCurrentServer();

}
