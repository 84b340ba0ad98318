#include "content/ads/Adverts.h"

namespace Content {

using namespace Engine;

namespace {

constexpr float Seconds = 8;

// Two slopes, and a round thing that drifts over them.
void DrawDrift(DrawList& list, const Vector2& size, float moment, const Color32& sky, const Color32& ground,
    const Color32& thing) {
    list.AddRectangle({0, 0, size.x, size.y}, sky);
    for (const float shift : {0.0f, 0.4f}) {
        const float top = size.y * (0.45f - shift * 0.4f);
        const Color32 color = shift > 0 ? ground : Color32(Lerp(Color(ground), Color(sky), 0.4f));
        const std::array<DrawList::Vertex, 4> slope = {{{{0, 0, 0}, {}, color}, {{size.x, 0, 0}, {}, color},
            {{size.x, top * (0.6f + shift), 0}, {}, color}, {{0, top, 0}, {}, color}}};
        constexpr std::array<std::uint32_t, 6> Corners = {0, 1, 2, 0, 2, 3};
        list.AddTriangles(slope, Corners);
    }
    const Vector2 place(size.x * (0.15f + 0.7f * moment), size.y * (0.62f + 0.08f * std::sin(moment * 20)));
    list.AddRectangle({place.x - 30, place.y - 30, 60, 60}, thing);
}

template <int Red, int Green, int Blue>
void BuildDrift(VideoClip& clip) {
    clip.FrameRate = 24;
    clip.FrameCount = static_cast<int>(Seconds * clip.FrameRate);
    clip.DrawFrame = [size = Vector2(clip.Size), count = clip.FrameCount](DrawList& list, int frame) {
        DrawDrift(list, size, static_cast<float>(frame) / static_cast<float>(count), {178, 212, 226},
            {116, 158, 118}, {Red, Green, Blue});
    };
}

constexpr std::array All = {
    Advert{BuildDrift<214, 106, 74>, "AdKite", "com.example.kites"},
    Advert{BuildDrift<250, 246, 238>, "AdBoats", "com.example.boats"},
    Advert{BuildDrift<236, 190, 96>, "AdCafe", "com.example.cafe"},
};

}

std::span<const Advert> Adverts() {
    return All;
}

}
