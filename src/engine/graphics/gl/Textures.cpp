/*
 * Mirrors engine textures in OpenGL, found by texture id. Bind uploads an ordinary texture when
 * its version differs from that of the copy, while a render texture shows the picture of the
 * target that TargetOf made for it. Entries outlive their textures until RemoveStaleCopies is
 * called.
 */
#include "engine/graphics/gl/Textures.h"

namespace Engine::Gl {

namespace {

// Fills the texture that is bound to the active unit, so the caller must bind it first.
void Upload(const Engine::Texture& texture) {
    const Image& image = texture.Pixels();
    const bool isSmooth = texture.Filter() == TextureFilter::Smooth;
    // OpenGL expects the lowest row first.
    std::vector<Color32> pixels;
    pixels.reserve(image.Pixels().size());
    for (int y = image.Height() - 1; y >= 0; --y) {
        const Color32* const row = image.Pixels().data() + static_cast<std::ptrdiff_t>(y) * image.Width();
        pixels.insert(pixels.end(), row, row + image.Width());
    }
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, image.Width(), image.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
        pixels.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isSmooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, isSmooth ? GL_LINEAR : GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    // The smooth minifying filter reads mipmaps, which must be made anew from each upload.
    if (isSmooth)
        glGenerateMipmap(GL_TEXTURE_2D);
    // Mipmaps are not counted.
    UploadedBytes() += pixels.size() * sizeof(Color32);
}

void FillPixel(const Texture& texture, const Color32& color) {
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &color);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
}

}

Textures::Textures() {
    FillPixel(_white, Color32(255, 255, 255));
    FillPixel(_empty, Color32(0, 0, 0, 0));
}

// Leaves the unit active. Missing, destroyed and empty textures all become white.
void Textures::Bind(int unit, const Engine::Texture* texture) {
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));
    if (!texture || texture->IsDestroyed() || texture->Width() <= 0 || texture->Height() <= 0) {
        glBindTexture(GL_TEXTURE_2D, _white);
        return;
    }
    if (const auto* const drawn = dynamic_cast<const RenderTexture*>(texture)) {
        drawn->MarkSeen();
        // Creating its target here would change the framebuffer that is being drawn into.
        const auto target = _targets.find(drawn->Id());
        glBindTexture(GL_TEXTURE_2D, target == _targets.end() ? _empty : target->second.Drawn.Picture());
        return;
    }
    Copy& copy = _copies[texture->Id()];
    glBindTexture(GL_TEXTURE_2D, copy.Name);
    // A new entry has version 0, so the first upload relies on the texture having another version.
    if (copy.Version == texture->Version())
        return;
    copy.Original = texture;
    copy.Version = texture->Version();
    Upload(*texture);
}

// Makes an antialiased target at the first call, which changes the framebuffer bindings, so bind
// the target before drawing. The reference holds until the entry is removed.
Target& Textures::TargetOf(const RenderTexture& texture) {
    const auto found = _targets.find(texture.Id());
    if (found != _targets.end())
        return found->second.Drawn;
    const Vector2Int size(texture.Width(), texture.Height());
    return _targets.emplace(texture.Id(), DrawnCopy{&texture, Target(size, true)}).first->second.Drawn;
}

void Textures::RemoveStaleCopies() {
    // The handle no longer yields a texture once that is gone.
    std::erase_if(_copies, [](const auto& entry) { return !entry.second.Original; });
    std::erase_if(_targets, [](const auto& entry) { return !entry.second.Original; });
}

}
