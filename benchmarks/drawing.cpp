/*
 * Compares the engine's renderer and scene with hand-written loops over the same content. Boxes
 * and AddWidgets supply that content to both sides: DrawFrame puts it in a scene and turns the
 * runtime, while DrawBareTriangles flattens it into two vertex buffers with BareBoxes and
 * BareWidgets and draws each with one call. MovingThings and BareMotion share PlaceOf in the same
 * way. A change to a shared helper reaches both sides; a change to one side alone shifts the ratio
 * that the limits check.
 */
#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/gl/Context.h"
#include "engine/graphics/gl/Target.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Primitives.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Widgets.h"
#include "engine/values/Random.h"
#include "Limit.h"

#include <glm/ext/matrix_clip_space.hpp>

using namespace Engine;

namespace {

// Drawing a thousand boxes in twenty materials and a screen of 200 widgets is compared with two bare draw
// calls for the same triangles. The screen is tiny, because a software renderer would otherwise spend nearly
// all of the time on filling pixels.
const Limit DrawingOverhead("Frame", 1.4, "BareTriangles");

// Moving two thousand objects and finding the visible ones, without drawing them, is compared with a bare
// loop that places as many boxes and tests them against the view.
const Limit MotionOverhead("MovingThings", 4, "BareMotion");

// Has the same 16:9 shape as CanvasSize, so one pixel covers 40 by 40 canvas units.
constexpr Vector2Int ScreenSize(32, 18);
// The resolution for which the canvas is laid out.
constexpr Vector2Int CanvasSize(1280, 720);
constexpr int BoxCount = 1000;
constexpr int MaterialCount = 20;
constexpr int WidgetCount = 200;
constexpr float FieldOfView = 60;
constexpr float FarClip = 200;

// Makes the software renderer single-threaded: its threads would otherwise spend processor time on waiting
// for each other.
const bool IsSingleThreaded = setenv("LP_NUM_THREADS", "0", 1) == 0;

struct Box {
    Vector3 Position;
    Quaternion Rotation;
    Color32 Color;
};

std::vector<Box> Boxes() {
    Random random(1);
    std::vector<Color32> colors;
    for (int i = 0; i < MaterialCount; ++i)
        colors.emplace_back(Color(random.Value(), random.Value(), random.Value()));
    std::vector<Box> boxes;
    for (int i = 0; i < BoxCount; ++i) {
        // Forty columns and 25 rows at a depth of 30. The centres reach 29.25 to the sides and
        // 14.4 up and down. A view of 60 degrees shows about 30.8 and 17.3 there, so each centre
        // is in sight.
        const auto column = static_cast<float>(i % 40);
        const auto row = static_cast<float>(i / 40);
        boxes.push_back({{(column - 19.5f) * 1.5f, (row - 12) * 1.2f, 30}, random.Rotation(),
            colors[static_cast<std::size_t>(i % MaterialCount)]});
    }
    return boxes;
}

// Each widget is a panel with a frame in nine parts, a picture and twelve letters: 22 rectangles.
Canvas& AddWidgets() {
    Canvas& canvas = MakeCanvas("Screen", CanvasSize);
    const Image pixels(8, 8, Color32(200, 210, 230, 200));
    const auto frame = Make<Sprite>(
        Make<Texture>(pixels), Rect{0, 0, 8, 8}, Sprite::Center, 100.0f, SpriteBorder{2, 2, 2, 2});
    // Ten columns and twenty rows of panels, 126 by 35 units apart and 116 by 30 in size, so they
    // don't touch. The last one ends at 1146 + 116 = 1262 and 675 + 30 = 705, inside the canvas of
    // 1280 by 720.
    for (int i = 0; i < WidgetCount; ++i) {
        auto& panel = AddWidget<UiImage>(canvas, "Panel");
        panel.SetSprite(frame);
        panel.Rectangle().SetPivot({0, 0});
        panel.Rectangle().Place(
            {0, 0}, {116, 30}, {static_cast<float>(i % 10) * 126 + 12, static_cast<float>(i / 10) * 35 + 10});
        auto& icon = AddWidget<UiImage>(panel, "Icon");
        icon.SetColor({0.9f, 0.6f, 0.35f});
        icon.Rectangle().Place({0, 0.5f}, {22, 22}, {15, 0});
        MakeText(panel.Node(), "Label", "TwelveGlyphs", 10).Rectangle().Fill(30, 0, 0, 0);
    }
    return canvas;
}

void DrawFrame(benchmark::State& state) {
    Runtime runtime;
    Part<DeviceInfo>().SetScreenSize(ScreenSize.x, ScreenSize.y);
    auto& graphics = Part<Graphics>();
    graphics.OpenOffscreen();
    graphics.SetSmoothEdges(false);
    auto& camera = NewNode("Camera").Add<Camera>();
    camera.SetClearMode(ClearMode::Color);
    camera.SetFarClip(FarClip);
    NewNode("Sun").Add<Light>().SetCastsShadows(false);
    std::map<std::uint32_t, Ref<Material>> materials;
    for (const Box& box : Boxes()) {
        SceneNode& node = NewNode("Box");
        node.Transform().SetPlacement(box.Position, box.Rotation);
        auto& renderer = node.Add<MeshRenderer>();
        renderer.SetMesh(Part<Primitives>().Box());
        // The key packs the colour into 24 bits: red 1, green 2 and blue 3 give 66051. A new entry
        // starts as a null reference and gets its material below. Later boxes of that colour reuse
        // it, so there are as many materials as colours.
        Ref<Material>& material =
            materials[static_cast<std::uint32_t>(box.Color.R << 16 | box.Color.G << 8 | box.Color.B)];
        if (!material)
            material = Make<Material>(box.Color);
        renderer.SetSharedMaterial(material);
    }
    AddWidgets();
    const auto draw = [&] {
        runtime.Turn(1.0 / 60);
        // Waits until the picture is done. Without it the loop would time little more than the
        // handing over of commands.
        glFinish();
    };
    // The first frames upload everything.
    draw();
    draw();
    for (auto _ : state)
        draw();
}

// Counts the processor time of all threads in the process, so work that the driver does on threads
// of its own is included.
BENCHMARK(DrawFrame)->Name("Frame")->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

struct BareVertex {
    Vector3 Position;
    Vector3 Normal;
    Vector2 Coordinates;
    Color32 Color;
};

constexpr const char* BareVertexCode = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 coordinates;
layout(location = 3) in vec4 color;
uniform mat4 toClip;
out vec3 atNormal;
out vec2 atCoordinates;
out vec4 atColor;
void main() {
    atNormal = normal;
    atCoordinates = coordinates;
    atColor = color;
    gl_Position = toClip * vec4(position, 1);
})";

// One program serves both batches: lit is 1 for the boxes and 0 for the widgets. A surface that
// faces the viewer gets 0.6 + 0.4 = 1 and one turned away keeps 0.4. With lit at 0 the mix gives 1
// whatever the normal.
constexpr const char* BareFragmentCode = R"(#version 330 core
in vec3 atNormal;
in vec2 atCoordinates;
in vec4 atColor;
uniform sampler2D picture;
uniform float lit;
out vec4 result;
void main() {
    float light = max(dot(normalize(atNormal), vec3(0, 0, -1)), 0.0) * 0.6 + 0.4;
    result = atColor * texture(picture, atCoordinates) * vec4(vec3(mix(1.0, light, lit)), 1);
})";

// A buffer of triangles that one call draws.
class BareBatch {
public:
    explicit BareBatch(const std::vector<BareVertex>& vertices)
        : _count(static_cast<GLsizei>(vertices.size())) {
        // Needs a current context. The vertex array is bound first because it records the
        // attributes. Each attribute call also records the buffer bound at that time, so the
        // upload has to come before them.
        glBindVertexArray(_array);
        Gl::Upload<BareVertex>(GL_ARRAY_BUFFER, _buffer, vertices);
        const auto set = [](GLuint index, int size, GLenum type, std::size_t offset) {
            glEnableVertexAttribArray(index);
            // Bytes are normalized, so a colour channel of 255 reaches the shader as 1.0.
            glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, sizeof(BareVertex),
                reinterpret_cast<const void*>(offset));
        };
        set(0, 3, GL_FLOAT, offsetof(BareVertex, Position));
        set(1, 3, GL_FLOAT, offsetof(BareVertex, Normal));
        set(2, 2, GL_FLOAT, offsetof(BareVertex, Coordinates));
        set(3, 4, GL_UNSIGNED_BYTE, offsetof(BareVertex, Color));
    }

    void Draw() const {
        glBindVertexArray(_array);
        glDrawArrays(GL_TRIANGLES, 0, _count);
    }

private:
    Gl::VertexArray _array;
    Gl::Buffer _buffer;
    GLsizei _count;
};

std::vector<BareVertex> BareBoxes() {
    std::vector<BareVertex> vertices;
    const Mesh& mesh = *Part<Primitives>().Box();
    for (const Box& box : Boxes()) {
        // One vertex is written for each index, since glDrawArrays uses no indices. Rotation and
        // position are applied here, so that one matrix and one call serve all boxes.
        for (const std::uint32_t index : mesh.SubMesh(0))
            vertices.push_back({box.Position + box.Rotation * mesh.Positions()[index],
                box.Rotation * mesh.Normals()[index], {}, box.Color});
    }
    return vertices;
}

// Turns the drawing commands of the real canvas into plain triangles. It keeps their order, since
// the widgets are drawn without a depth test and later ones must cover earlier ones.
std::vector<BareVertex> BareWidgets() {
    const DrawList& list = *AddWidgets().Picture();
    std::vector<BareVertex> vertices;
    const auto addTriangles = [&](const DrawList& from, const DrawList::Triangles& triangles) {
        for (std::uint32_t i = 0; i < triangles.IndexCount; ++i) {
            // Indices count from the command's first vertex: with FirstVertex 40, an index of 2
            // means vertex 42.
            const auto& vertex =
                from.Vertices()[triangles.FirstVertex + from.Indices()[triangles.FirstIndex + i]];
            vertices.push_back({vertex.Position, Axis::Up, vertex.Coordinates, vertex.Color});
        }
    };
    for (const DrawList::Command& command : list.Commands()) {
        if (const auto* const triangles = std::get_if<DrawList::Triangles>(&command.What)) {
            addTriangles(list, *triangles);
            continue;
        }
        // A rectangle of about the same size stands for each letter.
        const auto& run = std::get<DrawList::GlyphRun>(command.What);
        // A separate list applies the placement of the run to its rectangles. At size 10, each
        // letter becomes 6 by 7.5 units.
        const auto letters = Make<DrawList>();
        letters->SetPlacement(run.Placement);
        for (std::uint32_t i = 0; i < run.Count; ++i) {
            const Vector2& pen = list.Glyphs()[run.First + i].Position;
            letters->AddRectangle({pen.x, pen.y, run.Size * 0.6f, run.Size * 0.75f}, run.Color);
        }
        // Reads a single command, so the rectangles of a run must all end up in the first one, and
        // a run must not be empty.
        addTriangles(*letters, std::get<DrawList::Triangles>(letters->Commands().front().What));
    }
    return vertices;
}

void DrawBareTriangles(benchmark::State& state) {
    Runtime runtime;
    // Declared before the OpenGL objects, so it outlives them when the function ends.
    const auto context = Gl::OpenOffscreen();
    const Gl::Target target(ScreenSize, false);
    const Gl::Program program;
    for (const auto& [stage, code] :
        {std::pair(GL_VERTEX_SHADER, BareVertexCode), {GL_FRAGMENT_SHADER, BareFragmentCode}}) {
        const GLuint shader = glCreateShader(static_cast<GLenum>(stage));
        glShaderSource(shader, 1, &code, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(program);
    glUseProgram(program);
    // The shader multiplies by this white pixel: the colour stays as it is, but the cost of a
    // texture lookup is paid.
    const Gl::Texture white;
    glBindTexture(GL_TEXTURE_2D, white);
    constexpr Color32 White(255, 255, 255);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, &White);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);

    const BareBatch boxes(BareBoxes());
    const BareBatch widgets(BareWidgets());
    const Vector2 size(ScreenSize);
    const Matrix4 toWorldClip =
        glm::perspectiveLH_NO(FieldOfView * DegreesToRadians, size.x / size.y, 0.3f, FarClip);
    const Vector2 canvas(CanvasSize);
    // Maps canvas units to the screen with the origin at the lower left: x 0 goes to -1, 640 to 0
    // and 1280 to 1.
    const Matrix4 toScreenClip = glm::orthoLH_NO(0.0f, canvas.x, 0.0f, canvas.y, -1.0f, 1.0f);
    const GLint toClip = glGetUniformLocation(program, "toClip");
    const GLint lit = glGetUniformLocation(program, "lit");
    glFrontFace(GL_CW);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    // Draws the opaque boxes with depth test and culling, then blends the widgets over them. The
    // second half leaves the state changed, so each frame has to set all of it again.
    const auto draw = [&] {
        target.Bind({0, 0, size.x, size.y});
        glEnable(GL_DEPTH_TEST);
        glEnable(GL_CULL_FACE);
        glDisable(GL_BLEND);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        glUniformMatrix4fv(toClip, 1, GL_FALSE, &toWorldClip[0][0]);
        glUniform1f(lit, 1);
        boxes.Draw();
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        glEnable(GL_BLEND);
        glUniformMatrix4fv(toClip, 1, GL_FALSE, &toScreenClip[0][0]);
        glUniform1f(lit, 0);
        widgets.Draw();
        target.Resolve();
        glFinish();
    };
    draw();
    draw();
    for (auto _ : state)
        draw();
}

BENCHMARK(DrawBareTriangles)->Name("BareTriangles")->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

constexpr int ThingCount = 2000;

// The position of a moving object in a frame.
Vector3 PlaceOf(int thing, int frame) {
    // The angle grows by 0.01 a frame from 0 to 6.27 and then starts again. Thing 60 in frame 3
    // has (420 + 3) / 100 = 4.23, so it stands at x = 10 - 25 + 4.23 = -10.77, y = 1 - 20 = -19
    // and z = 50 - 4.23 = 45.77.
    const auto angle = static_cast<float>((thing * 7 + frame) % 628) / 100;
    return {static_cast<float>(thing % 50) - 25 + angle, static_cast<float>(thing / 50) - 20, 50 - angle};
}

void MovingThings(benchmark::State& state) {
    Runtime runtime;
    NewNode("Camera").Add<Camera>();
    const auto material = Make<Material>();
    std::vector<Transform*> things;
    for (int i = 0; i < ThingCount; ++i) {
        SceneNode& node = NewNode("Thing");
        auto& renderer = node.Add<MeshRenderer>();
        renderer.SetMesh(Part<Primitives>().Box());
        renderer.SetSharedMaterial(material);
        things.push_back(&node.Transform());
    }
    runtime.Turn();
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // Each object gets a new position in each frame, so no placement can be reused from the
        // frame before.
        for (int i = 0; i < ThingCount; ++i)
            things[static_cast<std::size_t>(i)]->SetLocalPosition(PlaceOf(i, frame));
        runtime.Turn();
    }
}

BENCHMARK(MovingThings)->Unit(benchmark::kMicrosecond);

void BareMotion(benchmark::State& state) {
    Runtime runtime;
    Camera& camera = NewNode("Camera").Add<Camera>();

    struct Thing {
        Vector3 Position{0};
        Quaternion Rotation{1, 0, 0, 0};
        Vector3 Scale{1};
        Bounds Shape{Vector3(0), Vector3(0.5f)};
    };

    std::vector<Thing> things(ThingCount);
    std::vector<Matrix4> seen;
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < ThingCount; ++i)
            things[static_cast<std::size_t>(i)].Position = PlaceOf(i, frame);
        const Frustum frustum(camera.ProjectionMatrix() * camera.ViewMatrix());
        // Clearing keeps the capacity, so the vector stops allocating once it has held the largest
        // number of visible boxes.
        seen.clear();
        for (const Thing& thing : things) {
            const Matrix4 placement = PlacementMatrix(thing.Position, thing.Rotation, thing.Scale);
            if (frustum.Overlaps(thing.Shape.Transformed(placement)))
                seen.push_back(placement);
        }
        benchmark::DoNotOptimize(seen.data());
    }
}

BENCHMARK(BareMotion)->Unit(benchmark::kMicrosecond);

}
