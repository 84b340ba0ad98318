#include "content/things/Wishes.h"

#include "activities/customers/WishBalloonDisplayController.h"
#include "activities/customers/WishDismissController.h"
#include "content/avatar/OverHead.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"
#include "engine/ui/Tween.h"
#include "foundation/scene/FaceToCamera.h"
#include "physics/BoxCollider.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace ActivitySystem::Customer;

namespace {

// Height of the balloon's tip if neither a name nor a role stands below it.
constexpr float Height = -0.15f;
constexpr float Size = 0.5f;

// The sprite of a round balloon with a tip.
struct Shape {
    static Ref<Sprite> Make() {
        std::vector<RoundedRectangle> shapes;
        constexpr int Rows = 12;
        for (int i = 0; i < Rows; ++i) {
            const float share = static_cast<float>(i) / Rows;
            shapes.push_back({{0, -0.96f + 0.36f * share}, {0.02f + 0.2f * share, 0.03f}, 0.01f, Paper});
        }
        shapes.push_back({{0, 0.12f}, Vector2(0.84f), 0.44f, Paper});
        return ToSprite(DrawIcon(shapes));
    }

    const Ref<Engine::Sprite> Sprite = Make();
};

// Enables the balloon's collider only while the balloon is visible.
class Touchable final : public Component {
public:
    Handle<Collider> _collider;

    void OnEnabled() override { _collider->SetEnabled(true); }

    void OnDisabled() override {
        if (_collider)
            _collider->SetEnabled(false);
    }
};

SpriteRenderer& AddPicture(SceneNode& parent, std::string name, const Vector3& place, float size) {
    SceneNode& node = parent.AddChild(std::move(name));
    node.Transform().SetLocalPosition(place);
    auto& renderer = node.Add<SpriteRenderer>();
    renderer.SetSize(Vector2(size));
    return renderer;
}

}

SceneNode& AddWish(SceneNode& texts) {
    SceneNode& wish = texts.AddChild("Wish");
    // The layer of the player's body ignores taps. The balloon needs them.
    wish.SetLayer(0);
    wish.Transform().SetLocalPosition({0, Height, 0});
    auto& touched = wish.Add<BoxCollider>();
    touched.SetTrigger(true);
    touched.SetCenter({0, Size / 2, 0});
    touched.SetSize(Vector3(Size));
    touched.SetEnabled(false);
    wish.Add<WishDismissController>()._dismissCommand = Ref(&AssetOf(BuildDismissCommand));

    SceneNode& balloon = wish.AddChild("Balloon");
    balloon.SetActive(false);
    balloon.Add<Touchable>()._collider = touched;
    // Neither the café's beam nor its awning hides what a guest wants from whoever works inside.
    auto& shift = balloon.AddChild("Shown").Add<Avatar::BeforeWalls>();
    shift._reach = 1.6f;
    shift._rise = 0.2f;
    SpriteRenderer& shape = AddPicture(shift.Node(), "Shape", {0, Size / 2, 0}, Size);
    shape.SetSprite(Part<Shape>().Sprite);
    SceneNode& face = shape.Node();
    face.Add<Utils::Behaviours::FaceToCamera>();
    SpriteRenderer& picture = AddPicture(face, "Picture", {0, Size * 0.06f, -0.02f}, Size * 0.7f);
    auto& thumbnail = picture.Node().Add<UI::Thumbnails::SpriteThumbnailController>();
    thumbnail._spriteRenderer = picture;
    auto& growing = face.Add<ScaleTween>();
    growing._from = Vector3(0.2f);
    growing._to = Vector3(1);
    growing._duration = 0.25f;
    growing._easing = Easing::OutBack;
    growing._playsWhenEnabled = true;

    auto& view = balloon.Add<WishBalloon>();
    view._thumbnail = thumbnail;
    view._showAnimation = face;
    wish.Add<WishBalloonDisplayController>()._wishBalloon = view;
    return wish;
}

}
