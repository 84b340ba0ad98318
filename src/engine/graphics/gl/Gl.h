#pragma once

#ifndef GL_GLEXT_PROTOTYPES
#    define GL_GLEXT_PROTOTYPES
#endif
#include <GL/glcorearb.h>

#include <span>
#include <utility>

// OpenGL 3.3, core profile. Everything in this folder runs on the main thread and needs a current context.
namespace Engine::Gl {

// Owns an OpenGL object, which is known by its name.
template <void (*Create)(GLuint&), void (*Delete)(GLuint)>
class Name {
public:
    Name() { Create(_name); }

    Name(Name&& other) noexcept
        : _name(std::exchange(other._name, 0)) {}

    Name& operator=(Name&& other) noexcept {
        std::swap(_name, other._name);
        return *this;
    }

    ~Name() {
        if (_name != 0)
            Delete(_name);
    }

    operator GLuint() const { return _name; }

private:
    GLuint _name = 0;
};

using Buffer =
    Name<[](GLuint& name) { glGenBuffers(1, &name); }, [](GLuint name) { glDeleteBuffers(1, &name); }>;
using VertexArray = Name<[](GLuint& name) { glGenVertexArrays(1, &name); },
    [](GLuint name) { glDeleteVertexArrays(1, &name); }>;
using Texture =
    Name<[](GLuint& name) { glGenTextures(1, &name); }, [](GLuint name) { glDeleteTextures(1, &name); }>;
using Framebuffer = Name<[](GLuint& name) { glGenFramebuffers(1, &name); },
    [](GLuint name) { glDeleteFramebuffers(1, &name); }>;
using Renderbuffer = Name<[](GLuint& name) { glGenRenderbuffers(1, &name); },
    [](GLuint name) { glDeleteRenderbuffers(1, &name); }>;
using Program =
    Name<[](GLuint& name) { name = glCreateProgram(); }, [](GLuint name) { glDeleteProgram(name); }>;

// The number of bytes that were uploaded to the driver since the start.
std::size_t& UploadedBytes();

// Fills a buffer with new content.
template <class T>
void Upload(GLenum target, const Buffer& buffer, std::span<const T> content) {
    glBindBuffer(target, buffer);
    glBufferData(target, static_cast<GLsizeiptr>(content.size_bytes()), content.data(), GL_DYNAMIC_DRAW);
    UploadedBytes() += content.size_bytes();
}

}
