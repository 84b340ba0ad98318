#include "engine/tasks/Waits.h"

#include "engine/core/Clock.h"
#include "engine/core/Runtime.h"

namespace Engine {

namespace Detail {

void WaitList::Pass() {
    if (!_first)
        return;
    _next = _first;
    _end = _last;
    while (Wait* wait = _next) {
        _next = wait == _end ? nullptr : wait->_nextInList;
        bool hasCome = true;
        if (!wait->_token.IsCancelled()) {
            try {
                hasCome = wait->HasCome();
            } catch (...) {
                wait->_failure = std::current_exception();
            }
        }
        if (!hasCome)
            continue;
        wait->Unlink();
        wait->_frame.resume();
    }
    _end = nullptr;
}

void Wait::Begin(WaitPlace place) {
    _list = &WaitsAt(place);
    _previous = _list->_last;
    (_previous ? _previous->_nextInList : _list->_first) = this;
    _list->_last = this;
    Start();
}

void Wait::Unlink() {
    if (!_list)
        return;
    // A pass under way must not step onto a wait that has gone.
    if (_list->_next == this)
        _list->_next = _list->_end == this ? nullptr : _nextInList;
    if (_list->_end == this)
        _list->_end = _previous;
    (_previous ? _previous->_nextInList : _list->_first) = _nextInList;
    (_nextInList ? _nextInList->_previous : _list->_last) = _previous;
    _list = nullptr;
    _previous = _nextInList = nullptr;
}

void NextFrameWait::Start() {
    _began = Clock::FrameNumber();
}

bool NextFrameWait::HasCome() {
    return Clock::FrameNumber() > _began;
}

void DelayWait::Start() {
    _began = Clock::FrameNumber();
    _due = (_isScaled ? Clock::Time() : Clock::UnscaledTime()) + _seconds;
}

bool DelayWait::HasCome() {
    return Clock::FrameNumber() > _began && (_isScaled ? Clock::Time() : Clock::UnscaledTime()) >= _due;
}

}

Task<> DelayTask(double seconds, CancellationToken token) {
    co_await Delay(seconds, token);
}

Task<> RealDelayTask(double seconds, CancellationToken token) {
    co_await RealDelay(seconds, token);
}

Task<> WaitUntilTask(std::function<bool()> condition, CancellationToken token) {
    co_await WaitUntil(std::move(condition), token);
}

}
