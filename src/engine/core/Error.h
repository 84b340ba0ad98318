#pragma once

#include <stdexcept>
#include <string>
#include <utility>

namespace Engine {

// Base of the engine's exceptions. what() is the message alone, without the type.
class Error : public std::runtime_error {
public:
    explicit Error(const std::string& message)
        : std::runtime_error(message) {}
};

// A caller passed an argument that cannot be used; Parameter names it.
class ArgumentError : public Error {
public:
    explicit ArgumentError(std::string parameter, const std::string& message = "Value cannot be used.")
        : Error(message + " (Parameter '" + parameter + "')")
        , _parameter(std::move(parameter)) {}

    const std::string& Parameter() const { return _parameter; }

private:
    std::string _parameter;
};

// A required argument is null.
class ArgumentNullError : public ArgumentError {
public:
    explicit ArgumentNullError(std::string parameter)
        : ArgumentError(std::move(parameter), "Value cannot be null.") {}
};

// A number, index or enumerator lies outside what is allowed.
class ArgumentOutOfRangeError : public ArgumentError {
public:
    explicit ArgumentOutOfRangeError(std::string parameter,
        const std::string& message = "Specified argument was out of the range of valid values.")
        : ArgumentError(std::move(parameter), message) {}
};

// The object is not in a state that allows the call.
class InvalidOperationError : public Error {
public:
    using Error::Error;
};

// A map has no entry under the key.
class KeyNotFoundError : public Error {
public:
    using Error::Error;
};

// Text or bytes do not have the form that they should have.
class FormatError : public Error {
public:
    using Error::Error;
};

// A value was read as a type that it does not have.
class CastError : public Error {
public:
    using Error::Error;
};

// An empty handle was used, or one whose object has been destroyed.
class MissingReferenceError : public Error {
public:
    using Error::Error;
};

// A file, a store or the network failed.
class IoError : public Error {
public:
    using Error::Error;
};

// The work was cancelled. This is not logged as a failure.
class CancelledError : public Error {
public:
    CancelledError()
        : Error("The operation was canceled.") {}
};

}
