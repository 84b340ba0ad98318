#include "engine/graphics/gl/Painter.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/BakedPoses.h"
#include "engine/graphics/BuiltInShaders.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/Environment.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"

namespace Engine::Gl {

namespace {

// The uniform block "Frame" as shaders read it; see FrameCode in Programs.cpp.
struct Frame {
    Matrix4 ToClip;
    Matrix4 ToShadow;
    Vector4 Eye;
    Vector4 ToSun;
    Vector4 SunColor;
    Vector4 SkyLight;
    Vector4 GroundLight;
    Vector4 FogColor;
    Vector4 FogRange;
    Vector4 SceneryPlane;
    // Four to a vector, like their places on the two axes.
    std::array<Vector4, ClearView::MostGaps / 4> GapsX;
    std::array<Vector4, ClearView::MostGaps / 4> GapsZ;
    std::array<Vector4, ClearView::MostGaps / 4> GapRests;
};

Vector4 AsVector(const Color& color) {
    return {color.R, color.G, color.B, color.A};
}

std::array<Vector4, 3> RowsOf(const Matrix4& matrix) {
    const Matrix4 rows = glm::transpose(matrix);
    return {rows[0], rows[1], rows[2]};
}

// Makes shaders read an attribute, or a row of it, from the bound buffer once for each instance.
void SetPerInstance(Attribute attribute, std::size_t row, int size, std::size_t stride, std::size_t offset) {
    const auto index = static_cast<GLuint>(attribute) + static_cast<GLuint>(row);
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(
        index, size, GL_FLOAT, GL_FALSE, static_cast<GLsizei>(stride), reinterpret_cast<const void*>(offset));
    glVertexAttribDivisor(index, 1);
}

void SetClip(const CompiledShader& shader, const std::optional<Rect>& clip) {
    for (GLenum side = 0; side < 4; ++side) {
        if (clip)
            glEnable(GL_CLIP_DISTANCE0 + side);
        else
            glDisable(GL_CLIP_DISTANCE0 + side);
    }
    if (clip)
        glUniform4f(shader.Clip, clip->X, clip->Y, clip->X + clip->Width, clip->Y + clip->Height);
}

}

Painter::Painter(std::unique_ptr<Gl::Context> context)
    : _context(std::move(context))
    , _plainSurface(Make<Material>())
    , _plainSky(Make<Material>(Part<BuiltInShaders>().Sky()))
    , _plainScreen(Make<Material>(Part<BuiltInShaders>().Screen()))
    , _plainSpot(Make<Material>(Part<BuiltInShaders>().Spot()))
    , _wall(Make<Material>(Part<BuiltInShaders>().Sky())) {
    _plainScreen->SetBlending(Blending::Transparent);
    glBindTexture(GL_TEXTURE_2D, _shadowMap);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, ShadowSide, ShadowSide, 0, GL_DEPTH_COMPONENT,
        GL_UNSIGNED_INT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glBindFramebuffer(GL_FRAMEBUFFER, _shadowTarget);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _shadowMap, 0);
    glDrawBuffer(GL_NONE);
    glReadBuffer(GL_NONE);
    glCullFace(GL_BACK);
    glDepthFunc(GL_LEQUAL);
}

Target& Painter::TargetOf(const RenderTexture* texture) {
    if (texture)
        return _textures.TargetOf(*texture);
    const auto& device = Part<DeviceInfo>();
    const Vector2Int size(std::max(device.ScreenWidth(), 1), std::max(device.ScreenHeight(), 1));
    if (!_screen || _screen->Size() != size || _screen->HasSmoothEdges() != _hasSmoothEdges)
        _screen.emplace(size, _hasSmoothEdges);
    return *_screen;
}

void Painter::CountDrawCall(std::size_t indexCount, std::size_t instanceCount) {
    ++DrawCalls;
    Triangles += indexCount / 3 * instanceCount;
}

void Painter::SetFrame(const Matrix4& toClip, const Vector3& eye, const Light* sun, const Matrix4& toShadow,
    const Camera* camera) {
    const auto& environment = Part<Environment>();
    Frame frame{};
    frame.ToClip = toClip;
    frame.ToShadow = toShadow;
    frame.Eye = Vector4(eye, 1);
    // Nothing is left out by default. Some drivers apply clip distances even while they are disabled.
    frame.SceneryPlane = {0, 0, 0, 1};
    frame.GapsX.fill(Vector4(std::numeric_limits<float>::max()));
    const Handle<ClearView> view = camera ? camera->Get<ClearView>() : nullptr;
    _shining = view && view->_showsHiddenBody ? view->_ownBody : LayerMask{};
    _leavesOutScenery = view && view->LeavesOutScenery();
    if (_leavesOutScenery) {
        frame.SceneryPlane = {view->_cut.Normal, view->_cut.Distance};
        for (std::size_t i = 0; i < view->_gaps.size(); ++i) {
            const ClearView::Gap& gap = view->_gaps[i];
            const auto part = static_cast<glm::length_t>(i % 4);
            frame.GapsX[i / 4][part] = gap.Place.x;
            frame.GapsZ[i / 4][part] = gap.Place.z;
            frame.GapRests[i / 4][part] = gap.Rest;
        }
    }
    if (sun) {
        frame.ToSun = Vector4(-sun->Transform().Forward(), 0);
        frame.SunColor = AsVector(sun->Color());
    }
    frame.SkyLight = AsVector(environment.SkyLight());
    frame.GroundLight = AsVector(environment.GroundLight());
    if (environment.FogColor()) {
        frame.FogColor = AsVector(*environment.FogColor());
        frame.FogRange = {environment.FogStart(),
            1 / std::max(environment.FogEnd() - environment.FogStart(), 0.001f), 0, 0};
    }
    glBindBuffer(GL_UNIFORM_BUFFER, _frame);
    glBufferData(GL_UNIFORM_BUFFER, sizeof frame, &frame, GL_DYNAMIC_DRAW);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _frame);
}

void Painter::UploadBones(const Picture& picture, Uploaded<Rows>& bones) {
    if (picture.BoneMatrices.empty())
        return;
    std::vector<Rows> rows;
    rows.reserve(picture.BoneMatrices.size());
    for (const Matrix4& bone : picture.BoneMatrices)
        rows.push_back(RowsOf(bone));
    UploadIfChanged(bones, std::move(rows));
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(Unit::Bones));
    glBindTexture(GL_TEXTURE_BUFFER, _bones);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, bones.Copy);
}

bool Painter::ShinesThrough(const Picture::MeshItem& item) const {
    return _shining.Bits != 0 && _shining.Has(item.Owner->Node().Layer());
}

std::vector<Painter::Batch> Painter::MakeBatches(std::vector<const Picture::MeshItem*>& items,
    std::span<const Picture::MeshItem* const> alone, Instances& instances, bool isDepthOnly) {
    const auto keyOf = [&](const Picture::MeshItem* item) {
        // Figures come last, since decals do not cover them, and then what shines through all else. For
        // shadows, the material does not matter.
        return std::tuple(!isDepthOnly && ShinesThrough(*item), item->IsFigure(),
            isDepthOnly ? 0 : item->Material->Id(), item->Mesh->Id(), item->SubMesh,
            item->Poses ? item->Poses->Id() : 0, item->IsMirrored, item->Rest);
    };
    std::ranges::stable_sort(items, {}, keyOf);
    std::vector<Batch> batches;
    std::vector<Rows> placements;
    std::vector<Vector3> moments;
    const auto add = [&](const Picture::MeshItem* item, bool mayJoin) {
        const auto isShared = [isDepthOnly](const Picture::MeshItem* one) {
            return one->BoneCount == 0 && (isDepthOnly || one->Owner->PropertyBlock().IsEmpty());
        };
        const bool joins = mayJoin && !batches.empty() && isShared(item) && isShared(batches.back().First) &&
                           keyOf(batches.back().First) == keyOf(item);
        if (joins)
            ++batches.back().Count;
        else
            batches.push_back({item, placements.size(), moments.size(), 1});
        placements.push_back(RowsOf(item->Placement));
        if (item->Poses)
            moments.push_back(item->Moment);
    };
    for (const Picture::MeshItem* const item : items)
        add(item, true);
    for (const Picture::MeshItem* const item : alone)
        add(item, false);
    UploadIfChanged(instances.Placements, std::move(placements));
    UploadIfChanged(instances.Moments, std::move(moments));
    return batches;
}

template <class T>
void Painter::UploadIfChanged(Uploaded<T>& uploaded, std::vector<T> content) {
    if (content == uploaded.Content)
        return;
    uploaded.Content = std::move(content);
    Upload<T>(GL_ARRAY_BUFFER, uploaded.Copy, uploaded.Content);
}

void Painter::Bind(const BakedPoses& poses) {
    PosesCopy& copy = _poses[poses.Id()];
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(Unit::Poses));
    glBindTexture(GL_TEXTURE_BUFFER, copy.Name);
    if (copy.Original)
        return;
    copy.Original = &poses;
    std::vector<Rows> rows;
    rows.reserve(poses.Matrices().size());
    for (const Matrix4& matrix : poses.Matrices())
        rows.push_back(RowsOf(matrix));
    Upload<Rows>(GL_TEXTURE_BUFFER, copy.Rows, rows);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, copy.Rows);
}

void Painter::SetPlacements(std::size_t first) {
    for (std::size_t row = 0; row < 3; ++row)
        SetPerInstance(
            Attribute::Placement, row, 4, sizeof(Rows), first * sizeof(Rows) + row * sizeof(Vector4));
}

void Painter::DrawMeshes(
    std::span<const Batch> batches, const Instances& instances, bool hasShadows, Pass pass) {
    const bool isDepthOnly = pass == Pass::Depths;
    // The material and the variant of the previous batch; no material if that batch had values of its own.
    const Material* lastMaterial = nullptr;
    Variant lastVariant;
    for (const Batch& batch : batches) {
        const Picture::MeshItem& item = *batch.First;
        const Meshes::Copy& mesh = _meshes.Bind(*item.Mesh);
        const auto subMesh = static_cast<std::size_t>(item.SubMesh);
        const std::size_t first = mesh.SubMeshes[subMesh];
        const std::size_t count = mesh.SubMeshes[subMesh + 1] - first;
        if (count == 0)
            continue;
        const bool hasBones = mesh.HasBones && item.BoneCount > 0;
        const bool hasBakedPoses = mesh.HasBones && item.Poses;
        const Variant variant{.HasBones = hasBones,
            .HasBakedPoses = hasBakedPoses,
            .HasShadows = hasShadows,
            .HasFog = !isDepthOnly && Part<Environment>().FogColor(),
            .IsHidden = pass == Pass::Hidden,
            .IsDepthOnly = isDepthOnly};
        const Material& material = isDepthOnly ? *_plainSurface : *item.Material;
        const bool hasOwnValues = !isDepthOnly && !item.Owner->PropertyBlock().IsEmpty();
        if (hasOwnValues || &material != lastMaterial || variant != lastVariant)
            UseMaterial(material, variant, isDepthOnly ? nullptr : item.Owner);
        lastMaterial = hasOwnValues ? nullptr : &material;
        lastVariant = variant;
        const CompiledShader& shader = *_boundShader;
        glUniform1f(shader.Rest, item.Rest);
        if (hasBones)
            glUniform1i(shader.FirstBone, static_cast<GLint>(item.FirstBone));
        if (hasBakedPoses) {
            Bind(*item.Poses);
            glUniform1i(shader.BoneCount, static_cast<GLint>(item.Poses->BoneCount()));
            glBindBuffer(GL_ARRAY_BUFFER, instances.Moments.Copy);
            SetPerInstance(Attribute::Moment, 0, 3, sizeof(Vector3), batch.FirstMoment * sizeof(Vector3));
        }
        if (_leavesOutScenery && !item.IsFigure() && !item.Owner->GetInParents<CarryingHand>())
            glEnable(GL_CLIP_DISTANCE0);
        else
            glDisable(GL_CLIP_DISTANCE0);
        glFrontFace(item.IsMirrored ? GL_CCW : GL_CW);
        glBindBuffer(GL_ARRAY_BUFFER, instances.Placements.Copy);
        SetPlacements(batch.FirstInstance);
        glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(first * sizeof(std::uint32_t)), static_cast<GLsizei>(batch.Count));
        CountDrawCall(count, batch.Count);
    }
    glDisable(GL_CLIP_DISTANCE0);
}

const CompiledShader& Painter::UseMaterial(
    const Material& material, const Variant& variant, const Renderer* owner, const Shader* substitute) {
    const Shader& own = *material.Shader();
    const Shader& shader = substitute && own.Kind() != substitute->Kind() ? *substitute : own;
    const CompiledShader& compiled = _programs.For(shader, variant);
    if (std::exchange(_boundShader, &compiled) != &compiled)
        glUseProgram(compiled.Program());
    const std::array<const ShaderValues*, 4> sources{
        owner ? &owner->PropertyBlock() : nullptr, &material, &Part<ShaderGlobals>(), &shader.Defaults()};
    compiled.SetProperties(sources, _textures);
    return compiled;
}

void Painter::SetBlending(Blending blending) {
    if (blending == Blending::Opaque) {
        glDisable(GL_BLEND);
        glDepthMask(GL_TRUE);
        return;
    }
    glEnable(GL_BLEND);
    glDepthMask(GL_FALSE);
    const bool isAdditive = blending == Blending::Additive;
    glBlendFuncSeparate(GL_SRC_ALPHA, isAdditive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA,
        isAdditive ? GL_ZERO : GL_ONE, isAdditive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA);
}

void Painter::DrawShadows(const Picture& shadows, const Matrix4& toShadow, PerCamera& camera) {
    std::vector<const Picture::MeshItem*> items;
    for (const Picture::MeshItem& item : shadows.Meshes) {
        if (item.Material->Blending() == Blending::Opaque)
            items.push_back(&item);
    }
    const std::vector<Batch> batches = MakeBatches(items, {}, camera.Shadows, true);
    UploadBones(shadows, camera.Shadows.Bones);
    // Clip space goes from -1 to 1, a texture from 0 to 1.
    SetFrame(PlacementMatrix(Vector3(-1), Quaternion(1, 0, 0, 0), Vector3(2)) * toShadow, Vector3(), nullptr,
        Matrix4(1));
    glBindFramebuffer(GL_FRAMEBUFFER, _shadowTarget);
    glViewport(0, 0, ShadowSide, ShadowSide);
    glDisable(GL_SCISSOR_TEST);
    SetBlending(Blending::Opaque);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(0.5f, 4);
    DrawMeshes(batches, camera.Shadows, false, Pass::Depths);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Painter::DrawSky(const Camera& camera) {
    const Ref<Material>& chosen = Part<Environment>().SkyMaterial();
    SetBlending(Blending::Opaque);
    glDepthMask(GL_FALSE);
    FillView(camera, chosen ? *chosen : *_plainSky);
    glDepthMask(GL_TRUE);
}

void Painter::DrawWall(const ClearView& view, const Camera& camera) {
    // The far sides of the rooms leave only the least depth, so that the wall is drawn just beside them. It
    // also covers what the cut leaves out of these sides.
    SetBlending(Blending::Opaque);
    glClear(GL_DEPTH_BUFFER_BIT);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    glEnable(GL_CULL_FACE);
    glCullFace(GL_FRONT);
    glFrontFace(GL_CW);
    glEnable(GL_CLIP_DISTANCE0);
    glDepthRange(0, 0);
    const Meshes::Copy& box = _meshes.Bind(*Part<Primitives>().Box());
    glUniform1f(UseMaterial(*_plainSurface, {.IsDepthOnly = true}, nullptr).Rest, 1);
    std::vector<Rows> rooms;
    for (const Matrix4& room : view._rooms)
        rooms.push_back(RowsOf(room));
    Upload<Rows>(GL_ARRAY_BUFFER, _roomPlacements, rooms);
    SetPlacements(0);
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(box.SubMeshes.back()), GL_UNSIGNED_INT,
        nullptr, static_cast<GLsizei>(rooms.size()));
    CountDrawCall(box.SubMeshes.back(), rooms.size());
    glDisable(GL_CLIP_DISTANCE0);
    glDepthRange(0, 1);
    glCullFace(GL_BACK);
    glDisable(GL_CULL_FACE);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    for (const char* part : {"_TopColor", "_HorizonColor", "_BottomColor"})
        _wall->SetColor(ShaderPropertyId(part), view._wall);
    SetBlending(Blending::Transparent);
    glBlendColor(0, 0, 0, view._wall.A);
    glBlendFuncSeparate(GL_CONSTANT_ALPHA, GL_ONE_MINUS_CONSTANT_ALPHA, GL_ZERO, GL_ONE);
    FillView(camera, *_wall);
}

void Painter::FillView(const Camera& camera, const Material& sky) {
    const CompiledShader& shader = UseMaterial(sky, {}, nullptr, _plainSky->Shader().Get());
    const Matrix4 toWorld = glm::inverse(camera.ProjectionMatrix() * camera.ViewMatrix());
    glUniformMatrix4fv(shader.Placement, 1, GL_FALSE, &toWorld[0][0]);
    glBindVertexArray(_noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);
    CountDrawCall(3);
}

void Painter::Draw(
    const Picture& picture, const Picture* shadows, const Light* sun, const Matrix4& toShadow) {
    const Camera& camera = picture.Camera();
    PerCamera& uploaded = _cameras[camera.Id()];
    uploaded.Owner = &camera;
    if (shadows)
        DrawShadows(*shadows, toShadow, uploaded);
    UploadBones(picture, uploaded.Seen.Bones);
    SetFrame(camera.ProjectionMatrix() * camera.ViewMatrix(), picture.Eye(), sun, toShadow, &camera);

    Target& target = TargetOf(camera.TargetTexture().Get());
    target.Bind(camera.PixelRectangle());
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_SCISSOR_TEST);
    SetBlending(Blending::Opaque);
    const Color& background = camera.BackgroundColor();
    glClearColor(background.R, background.G, background.B, background.A);
    if (camera.ClearMode() == ClearMode::Color)
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    else if (camera.ClearMode() != ClearMode::Nothing)
        glClear(GL_DEPTH_BUFFER_BIT);
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(Unit::Shadows));
    glBindTexture(GL_TEXTURE_2D, _shadowMap);

    std::vector<const Picture::MeshItem*> opaque;
    std::vector<const Picture::MeshItem*> transparent;
    for (const Picture::MeshItem& item : picture.Meshes)
        (item.Material->Blending() == Blending::Opaque ? opaque : transparent).push_back(&item);
    Instances& instances = uploaded.Seen;
    const std::vector<Batch> batches = MakeBatches(opaque, transparent, instances, false);
    const std::span all = std::span(batches).first(batches.size() - transparent.size());
    const std::span alone = std::span(batches).last(transparent.size());

    glEnable(GL_CULL_FACE);
    const auto shining =
        std::ranges::find_if(all, [&](const Batch& batch) { return ShinesThrough(*batch.First); });
    const auto figures =
        std::find_if(all.begin(), shining, [](const Batch& batch) { return batch.First->IsFigure(); });
    DrawMeshes({all.begin(), figures}, instances, shadows != nullptr);
    if (!picture.Decals.empty() || shining != all.end()) {
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(Unit::Depth));
        target.BindDepth();
    }
    if (!picture.Decals.empty())
        DrawDecals(picture);
    DrawMeshes({figures, shining}, instances, shadows != nullptr);
    DrawMeshes({shining, all.end()}, instances, shadows != nullptr);
    // It comes last, since antialiased edges of the scenery hide only a part of a pixel: the body shines
    // through itself there, which nobody sees. What he holds doesn't shine through without him, as when he
    // hides.
    if (shining != all.end() && all.back().First->IsFigure())
        DrawHidden({shining, all.end()}, instances, shadows != nullptr);
    glDisable(GL_CULL_FACE);
    if (camera.ClearMode() == ClearMode::Sky)
        DrawSky(camera);
    DrawTransparent(picture, alone, instances, shadows != nullptr);
    if (const Handle<ClearView> view = camera.Get<ClearView>(); view && !view->_rooms.empty()) {
        DrawWall(*view, camera);
        // In a doorway, he stands before that wall.
        SetBlending(Blending::Opaque);
        glEnable(GL_CULL_FACE);
        DrawMeshes({shining, all.end()}, instances, shadows != nullptr);
        glDisable(GL_CULL_FACE);
    }
    SetBlending(Blending::Opaque);
    // The screen is complete only once all cameras have drawn.
    if (camera.TargetTexture())
        target.Resolve();
}

void Painter::DrawHidden(std::span<const Batch> body, const Instances& instances, bool hasShadows) {
    // The depths come first, so that the body doesn't shine through itself.
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    DrawMeshes(body, instances, hasShadows, Pass::Hidden);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    SetBlending(Blending::Transparent);
    DrawMeshes(body, instances, hasShadows, Pass::Hidden);
    SetBlending(Blending::Opaque);
}

void Painter::DrawDecals(const Picture& picture) {
    const Camera& camera = picture.Camera();
    const Matrix4 toClip = camera.ProjectionMatrix() * camera.ViewMatrix();
    // From pixels and depths, which go from 0 to 1, to clip space.
    const Rect part = camera.PixelRectangle();
    const Vector3 scale(2 / part.Width, 2 / part.Height, 2);
    const Matrix4 fromPixels = PlacementMatrix(
        -Vector3(part.X * scale.x + 1, part.Y * scale.y + 1, 1), Quaternion(1, 0, 0, 0), scale);
    SetBlending(Blending::Transparent);
    glDisable(GL_DEPTH_TEST);
    // The back faces of the boxes are drawn, since they are visible even if the camera is inside one.
    glCullFace(GL_FRONT);
    glFrontFace(GL_CW);
    const Meshes::Copy& box = _meshes.Bind(*Part<Primitives>().Box());
    for (const Picture::DecalItem& item : picture.Decals) {
        const Ref<Material> own = item.Owner->SharedMaterial();
        const CompiledShader& shader = UseMaterial(own ? *own : *_plainSpot,
            {.HasFog = Part<Environment>().FogColor().has_value()}, item.Owner, _plainSpot->Shader().Get());
        glUniformMatrix4fv(shader.Placement, 1, GL_FALSE, &item.Placement[0][0]);
        const Matrix4 toBox = glm::inverse(toClip * item.Placement) * fromPixels;
        glUniformMatrix4fv(shader.ToBox, 1, GL_FALSE, &toBox[0][0]);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(box.SubMeshes.back()), GL_UNSIGNED_INT, nullptr);
        CountDrawCall(box.SubMeshes.back());
    }
    glCullFace(GL_BACK);
    glEnable(GL_DEPTH_TEST);
    SetBlending(Blending::Opaque);
}

void Painter::DrawTransparent(
    const Picture& picture, std::span<const Batch> meshes, const Instances& instances, bool hasShadows) {
    // A mesh or a list.
    struct Layer {
        int Order;
        float Distance;
        const Batch* Mesh;
        const Picture::ListItem* List;
    };

    std::vector<Layer> layers;
    for (const Batch& mesh : meshes)
        layers.push_back({mesh.First->Owner->SortOrder(), mesh.First->Distance, &mesh, nullptr});
    for (const Picture::ListItem& item : picture.Lists)
        layers.push_back({item.Owner->SortOrder(), item.Distance, nullptr, &item});
    std::ranges::stable_sort(
        layers, {}, [](const Layer& layer) { return std::pair(layer.Order, -layer.Distance); });
    for (const Layer& layer : layers) {
        if (layer.List) {
            DrawWorldList(*layer.List, picture.Camera());
            continue;
        }
        SetBlending(layer.Mesh->First->Material->Blending());
        DrawMeshes({layer.Mesh, 1}, instances, hasShadows);
    }
}

void Painter::DrawWorldList(const Picture::ListItem& item, const Camera& camera) {
    // Glyphs are rasterized for about the size at which they are seen, in steps, so that they seldom change.
    const float height = camera.PixelRectangle().Height;
    const float seen = camera.IsOrthographic() ? camera.OrthographicSize()
                                               : std::max(item.Distance, camera.NearClip()) *
                                                     std::tan(camera.FieldOfView() / 2 * DegreesToRadians);
    const float pixels = height / 2 / std::max(seen, 0.001f) * Length(Vector3(item.Placement[1]));
    const float steps = std::exp2(std::ceil(std::log2(std::max(pixels, 0.001f)) * 2) / 2);
    DrawBatches(*item.List, item.Placement, steps, item.Owner);
}

void Painter::DrawOver(Target& target, const DrawList& list, float pixelsPerUnit) {
    const Vector2 size = target.Size();
    target.Bind({0, 0, size.x, size.y});
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    // From pixels, counted from the lower left, to clip space, without a depth.
    Matrix4 toClip(1);
    toClip[0][0] = 2 / size.x;
    toClip[1][1] = 2 / size.y;
    toClip[2][2] = 0;
    toClip[3] = {-1, -1, 0, 1};
    SetFrame(toClip, Vector3(), nullptr, Matrix4(1));
    DrawBatches(list, PlacementMatrix(Vector3(), Quaternion(1, 0, 0, 0), Vector3(pixelsPerUnit)),
        pixelsPerUnit, nullptr);
    SetBlending(Blending::Opaque);
}

void Painter::DrawBatches(
    const DrawList& list, const Matrix4& placement, float pixelsPerUnit, const Renderer* owner) {
    // Binding a list may add glyphs to the atlas, which binds the texture of the atlas to the active unit.
    glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(Unit::Glyphs));
    const std::vector<Lists::Batch>& batches = _lists.Bind(list, pixelsPerUnit);
    _lists.Glyphs().Bind();
    const Ref<Material> own = owner ? owner->SharedMaterial() : nullptr;
    for (const Lists::Batch& batch : batches) {
        if (batch.IndexCount == 0)
            continue;
        const Material& material = batch.Material ? *batch.Material : own ? *own : *_plainScreen;
        const Variant variant{
            .HasFog = owner && Part<Environment>().FogColor(), .HasClip = batch.Clip.has_value()};
        const CompiledShader& shader = UseMaterial(material, variant, owner, _plainScreen->Shader().Get());
        // A texture in the owner's property block overrides that of the list.
        if (batch.Texture && !(owner && owner->PropertyBlock().HasValue(shader.MainTextureId)))
            _textures.Bind(shader.MainTextureUnit, batch.Texture.Get());
        SetBlending(material.Blending() == Blending::Additive ? Blending::Additive : Blending::Transparent);
        glUniformMatrix4fv(shader.Placement, 1, GL_FALSE, &placement[0][0]);
        SetClip(shader, batch.Clip);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.IndexCount), GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(batch.FirstIndex * sizeof(std::uint32_t)));
        CountDrawCall(batch.IndexCount);
        SetClip(shader, std::nullopt);
    }
}

void Painter::RemoveStaleCopies() {
    // The copies of lists come first, since they hold textures.
    _lists.RemoveStaleCopies();
    _textures.RemoveStaleCopies();
    _meshes.RemoveStaleCopies();
    std::erase_if(_cameras, [](const auto& entry) { return !entry.second.Owner; });
    std::erase_if(_poses, [](const auto& entry) { return !entry.second.Original; });
}

}
