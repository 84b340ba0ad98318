/*
 * Keeps the living coroutine frames in a linked list, so that they can be destroyed from outside,
 * either all or those tied to one object. The list has no lock, so threads must not use it at the
 * same time.
 */
#include "engine/tasks/Frames.h"

namespace Engine::Detail {

namespace {

Frame* firstFrame = nullptr;

}

Frame::Frame() {
    Link();
}

Frame::Frame(const Counted& object)
    : _object(&object.LifetimeOf()) {
    _object->Hold();
    Link();
}

Frame::~Frame() {
    (_previous ? _previous->_next : firstFrame) = _next;
    if (_next)
        _next->_previous = _previous;
    if (_object)
        _object->Release();
}

void Frame::Link() {
    _next = firstFrame;
    if (_next)
        _next->_previous = this;
    firstFrame = this;
}

void DestroyFramesHolding(const Counted& object) {
    // Destroying one frame can end others, so each search begins anew.
    for (Frame* frame = firstFrame; frame;) {
        // Frames made without an object hold null here and never match.
        if (frame->_object == &object.LifetimeOf()) {
            frame->_handle.destroy();
            frame = firstFrame;
        } else {
            frame = frame->_next;
        }
    }
}

void DestroyAllFrames() {
    // Ends because destroying a frame also unlinks it.
    while (firstFrame)
        firstFrame->_handle.destroy();
}

}
