#include "boot/TextFaults.h"

#include "engine/core/Runtime.h"
#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/WorldText.h"
#include "engine/values/Text.h"
#include "ui/buttons/TweenButton.h"

#include <fmt/format.h>
#include <regex>

using namespace Engine;

namespace {

// How far texts may reach beyond the edges of their places, in pixels: glyphs rarely fill their lines.
constexpr float Tolerance = 3;

// The part of the screen that an area of a rectangle covers, in pixels.
Rect OnScreen(const Rectangle& rectangle, const Rect& area) {
    return Rect::Between(
        Vector2(rectangle.ToWorld({area.Min(), 0})), Vector2(rectangle.ToWorld({area.Max(), 0})));
}

Rect OnScreen(const Rectangle& rectangle) {
    return OnScreen(rectangle, rectangle.Area());
}

bool Contains(const Rect& outer, const Rect& inner) {
    return outer.Contains(inner.Min()) && outer.Contains(inner.Max());
}

bool IsOpaque(const Graphic& graphic) {
    float alpha = graphic.IsOn() ? graphic.Color().A * graphic.Tint().A : 0;
    for (const SceneNode* node = &graphic.Node(); node; node = node->Parent()) {
        if (const auto group = node->Get<CanvasGroup>())
            alpha *= group->Alpha();
    }
    return alpha > 0.1f;
}

// The area of a text's lines, which is below its upper left corner.
Rect LinesOf(const UiText& text) {
    const Rect& room = text.Rectangle().Area();
    const Rect& lines = text.Lines().Area();
    return {room.X + lines.X, room.Max().y + lines.Y, lines.Width, lines.Height};
}

// The part of an area that the masks above its object let through, which may be empty.
Rect Masked(const SceneNode& node, const Rect& area) {
    Vector2 low = area.Min();
    Vector2 high = area.Max();
    for (const SceneNode* parent = node.Parent(); parent; parent = parent->Parent()) {
        if (const auto mask = parent->Get<Mask>()) {
            low = glm::max(low, OnScreen(mask->Rectangle()).Min());
            high = glm::min(high, OnScreen(mask->Rectangle()).Max());
        }
    }
    return Rect::Between(low, glm::max(low, high));
}

// Whether an edge of a list that scrolls sideways cuts a text.
bool IsHalfScrolledAway(const UiText& text, const Rect& area) {
    const auto list = text.GetInParents<ScrollArea>();
    return list && list->IsHorizontal() && !Contains(OnScreen(list->Rectangle()), area);
}

}

std::vector<Visible> FindVisible(const SceneNode& screen) {
    std::vector<Visible> found;
    for (const auto& graphic : screen.GetAllInChildren<Graphic>()) {
        const auto text = graphic.As<UiText>();
        if (!IsOpaque(*graphic) || (text && text->Text().empty()))
            continue;
        const Rect area = OnScreen(graphic->Rectangle(), text ? LinesOf(*text) : graphic->Rectangle().Area());
        if (text && IsHalfScrolledAway(*text, area))
            continue;
        const Rect seen = Masked(graphic->Node(), area);
        // Texts that are half scrolled up or down count with their whole area.
        if (seen.Width > Tolerance && seen.Height > Tolerance && (!text || seen.Contains(area.Center())))
            found.push_back({graphic, text ? area : seen});
    }
    return found;
}

namespace {

// The characters without the tags.
std::u32string CharactersOf(const TextBlock& text) {
    std::string plain = text.Text();
    if (text.Style().HasTags) {
        plain = std::regex_replace(plain, std::regex("<br>"), "\n");
        plain = std::regex_replace(plain, std::regex("<sprite[^>]*>"), "*");
        plain = std::regex_replace(plain, std::regex("</?(b|color)\\b[^>]*>"), "");
    }
    return ToUtf32(plain);
}

bool IsBrokenWithinWord(const TextLayout& layout, const std::u32string& characters) {
    const std::vector<TextLayout::Line>& lines = layout.Lines();
    return std::any_of(lines.begin(), lines.end() - 1, [&](const TextLayout::Line& line) {
        return std::u32string_view(U" \n-\u200B").find(characters.at(line.End - 1)) == std::u32string::npos;
    });
}

// The plate that a text stands on, or null.
const SceneNode* PlateBelow(const Visible& text) {
    for (const SceneNode* node = text.Graphic->Node().Parent(); node; node = node->Parent()) {
        const auto plate = node->Get<UiImage>();
        if (plate && IsOpaque(*plate) && OnScreen(plate->Rectangle()).Contains(text.Area.Center()))
            return node;
    }
    return nullptr;
}

// How far a text runs out of its plate, or else of the screen. Texts may be scrolled up and down in a plate.
float DistanceBeyond(const Visible& text, const SceneNode* plate) {
    const auto& device = Part<DeviceInfo>();
    const Rect place = plate ? OnScreen(plate->Require<Rectangle>())
                             : Rect(0, 0, static_cast<float>(device.ScreenWidth()),
                                   static_cast<float>(device.ScreenHeight()));
    const Vector2 beyond = glm::max(place.Min() - text.Area.Min(), text.Area.Max() - place.Max());
    const auto mask = text.Graphic->GetInParents<Mask>();
    const bool isScrolled = plate && mask && mask->Node().IsBelow(*plate);
    return isScrolled ? beyond.x : std::max(beyond.x, beyond.y);
}

// The part of a text's area that its letters fill.
Rect LettersOf(const Visible& text) {
    const Vector2 margin(Tolerance, text.Area.Height * 0.2f);
    return Rect::Between(text.Area.Min() + margin, text.Area.Max() - margin);
}

bool IsOnButton(const Visible& image) {
    return static_cast<bool>(image.Graphic->GetInParents<Quenlow::Zimbary::Tools::TweenButton>());
}

}

std::vector<std::string> FindTextFaults(const SceneNode& screen) {
    std::vector<std::string> faults;
    const std::vector<Visible> all = FindVisible(screen);
    std::vector<Rect> before;
    for (std::size_t i = 0; i < all.size(); ++i) {
        const auto text = all[i].Graphic.As<UiText>();
        // Single characters are symbols.
        if (!text || ToUtf32(text->Text()).size() == 1)
            continue;
        const SceneNode& node = text->Node();
        const Rect letters = LettersOf(all[i]);
        const auto isOther = [&](const Visible& image) {
            return !image.Graphic.As<UiText>() && !node.IsBelow(image.Graphic->Node());
        };
        // An overlay may hide texts, but a button may not.
        const bool isHidden =
            std::any_of(all.begin() + static_cast<std::ptrdiff_t>(i), all.end(), [&](const Visible& later) {
                return isOther(later) && Contains(later.Area, letters) && !IsOnButton(later);
            });
        if (isHidden)
            continue;
        const auto report = [&](const std::string& fault) {
            faults.push_back(fmt::format("{}/{}: \"{}\" at size {} {}", node.Parent()->Name(), node.Name(),
                text->Text(), text->Style().Size, fault));
        };
        const std::u32string characters = CharactersOf(*text);
        if (text->Lines().CharacterCount() < characters.size())
            report("is cut off");
        else if (IsBrokenWithinWord(text->Lines(), characters))
            report("breaks within a word");

        const SceneNode* const plate = PlateBelow(all[i]);
        const float beyond = DistanceBeyond(all[i], plate);
        if (beyond > Tolerance)
            report(fmt::format("runs {:.0f} pixels out of its place", beyond));

        // Pictures behind its plate don't matter.
        const auto first =
            std::ranges::find_if(all, [&](const Visible& image) { return &image.Graphic->Node() == plate; });
        for (auto other = first == all.end() ? all.begin() : first; other != all.end(); ++other) {
            const bool isAbove = other - all.begin() > static_cast<std::ptrdiff_t>(i);
            if (isOther(*other) && other->Area.Overlaps(letters) &&
                (!Contains(other->Area, letters) || (isAbove && IsOnButton(*other))))
                report("meets " + other->Graphic->Node().Parent()->Name() + "/" + other->Graphic->Name());
        }
        if (std::ranges::any_of(before, [&](const Rect& other) { return other.Overlaps(letters); }))
            report("lies on another text");
        before.push_back(letters);
    }
    return faults;
}

std::string VisibleTexts(const SceneNode& screen) {
    std::string texts;
    for (const Visible& visible : FindVisible(screen)) {
        if (const auto text = visible.Graphic.As<UiText>())
            texts += text->Text() + "\n";
    }
    return texts;
}

std::vector<std::string> FindFaultsOfSigns() {
    std::vector<std::string> faults;
    for (const auto& text : FindAll<WorldText>()) {
        const TextLayout layout(text->Text(), text->Style(), text->Size());
        const bool isBroken = IsBrokenWithinWord(layout, CharactersOf(*text));
        const Vector2 beyond = layout.Size() / text->Size();
        if (isBroken || std::max(beyond.x, beyond.y) > 1.02f)
            faults.push_back(
                fmt::format("{}: \"{}\" at size {} {}", text->Node().Parent()->Name(), text->Text(),
                    text->Style().Size, isBroken ? "breaks within a word" : "is larger than its sign"));
    }
    return faults;
}
