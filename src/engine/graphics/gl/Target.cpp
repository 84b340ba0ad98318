/*
 * Keeps framebuffers of one fixed size to draw into, and hands out the result as a colour texture,
 * a depth texture or an image. With smooth edges, drawing goes into multisampled buffers, and
 * Resolve must copy the colours before the texture shows them. Without, drawing reaches the
 * texture directly. The methods change global OpenGL bindings, so call Bind again before drawing
 * after a Resolve.
 */
#include "engine/graphics/gl/Target.h"

namespace Engine::Gl {

namespace {

constexpr int Samples = 4;

}

std::size_t& UploadedBytes() {
    static std::size_t bytes = 0;
    return bytes;
}

Target::Target(const Vector2Int& size, bool hasSmoothEdges)
    : _size(size)
    , _hasSmoothEdges(hasSmoothEdges) {
    // Without mipmaps, the default minifying filter would leave the texture incomplete, so a plain
    // linear one is set.
    glBindTexture(GL_TEXTURE_2D, _picture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size.x, size.y, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, _resolved);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _picture, 0);

    int samples = 0;
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
    if (hasSmoothEdges) {
        glGetIntegerv(GL_MAX_SAMPLES, &samples);
        // A driver that allows 2 samples gets 2, and one that allows 8 still gets 4.
        samples = std::min(samples, Samples);
        glBindRenderbuffer(GL_RENDERBUFFER, _color);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_RGBA8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _color);
    } else {
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _picture, 0);
    }
    glBindRenderbuffer(GL_RENDERBUFFER, _depth);
    // Colour and depth need the same number of samples, or the framebuffer is incomplete. Zero
    // samples give ordinary storage, which fits the texture.
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, GL_DEPTH_COMPONENT24, size.x, size.y);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, _depth);
    // The scissor test would limit clearing.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    Resolve();
}

void Target::Bind(const Rect& part) const {
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
    // Rounding both edges, not the size, lets neighbours meet without a gap: parts from 0 to 100.4
    // and from 100.4 to 200 become 0 to 100 and 100 to 200.
    const Vector2Int low = glm::round(part.Min());
    const Vector2Int size = Vector2Int(glm::round(part.Max())) - low;
    glViewport(low.x, low.y, size.x, size.y);
    // The scissor rectangle limits clearing; the viewport does not.
    glScissor(low.x, low.y, size.x, size.y);
}

void Target::Clear() const {
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
    glDisable(GL_SCISSOR_TEST);
    // glClear leaves depths alone while writing them is turned off.
    glDepthMask(GL_TRUE);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

void Target::Resolve() const {
    if (_hasSmoothEdges) {
        // The scissor test would limit the copy, too.
        glDisable(GL_SCISSOR_TEST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, _drawn);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _resolved);
        glBlitFramebuffer(0, 0, _size.x, _size.y, 0, 0, _size.x, _size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _resolved);
}

void Target::BindDepth() {
    glBindTexture(GL_TEXTURE_2D, _depthPicture);
    // The depth texture is created at the first call and reused afterwards.
    if (!std::exchange(_hasDepthPicture, true)) {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, _size.x, _size.y, 0, GL_DEPTH_COMPONENT,
            GL_UNSIGNED_INT, nullptr);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glBindFramebuffer(GL_FRAMEBUFFER, _depthTarget);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _depthPicture, 0);
        // This framebuffer has no colour attachment to draw into.
        glDrawBuffer(GL_NONE);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _drawn);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, _depthTarget);
    // OpenGL copies depths only with GL_NEAREST, and the scissor test, if enabled, limits the
    // copy.
    glBlitFramebuffer(0, 0, _size.x, _size.y, 0, 0, _size.x, _size.y, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, _drawn);
}

Image Target::ReadPixels() const {
    Resolve();
    std::vector<Color32> pixels(static_cast<std::size_t>(_size.x) * static_cast<std::size_t>(_size.y));
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, _size.x, _size.y, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    // OpenGL returns the lowest row first.
    Image image(_size.x, _size.y);
    for (int y = 0; y < _size.y; ++y) {
        // With a height of 3, row 0 of the image comes from row 2 of the pixels.
        const auto row = pixels.begin() + static_cast<std::ptrdiff_t>(_size.y - 1 - y) * _size.x;
        std::copy_n(row, _size.x, &image.At(0, y));
    }
    return image;
}

}
