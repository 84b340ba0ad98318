#include "content/Players.h"

#include "activities/jobs/ShiftClock.h"
#include "activities/jobs/WorkOutfit.h"
#include "content/Avatar.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/OverHead.h"
#include "content/avatar/View.h"
#include "content/Colors.h"
#include "content/hud/HealthBars.h"
#include "content/items/EmojiSounds.h"
#include "content/items/Splashes.h"
#include "content/Roles.h"
#include "content/sounds/Sounds.h"
#include "content/things/Wishes.h"
#include "content/toolkit/Commands.h"
#include "content/toolkit/Look.h"
#include "content/toolkit/Pictures.h"
#include "engine/core/Runtime.h"
#include "engine/graphics/ClearView.h"
#include "engine/ui/Tween.h"
#include "engine/ui/WorldText.h"
#include "foundation/scene/FaceToCamera.h"
#include "hud/nameplates/Nameplate.h"
#include "physics/CapsuleCollider.h"
#include "player/character/GroundProbe.h"
#include "player/chat/ChatBalloon.h"
#include "player/movement/RemoteInterpolator.h"
#include "player/players/LocalPlayable.h"
#include "player/players/RemotePlayable.h"
#include "player/spawning/CharacterMovementSoundTrigger.h"
#include "things/items/AudioSourceController.h"
#include "things/slots/SimpleSlot.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

// Height of the node that holds the texts above a player's head, until a custom walk sets another one.
constexpr float TextHeight = 3;
// Height of the name relative to that node. The role stands above the name, and the chat balloon or a wish
// above both. RowHeight is the room that the name and the role take.
constexpr float NameHeight = -1;
constexpr float RowHeight = 0.4f;
// Height of the balloon's lower edge if there is neither a name nor a role.
constexpr float BalloonHeight = -0.18f;

void BuildHand(SceneNode& hand) {
    hand.Add<SlotSystem::SimpleSlot>();
    hand.Add<CarryingHand>();
}

void BuildOwnHand(SceneNode& hand) {
    BuildHand(hand);
    hand.SetLayer(OwnBodyLayer);
}

// Resizes the plate behind a text to the text's size.
class TextPlate final : public Component {
public:
    Handle<WorldText> _text;
    // Whether the plate grows upwards from a fixed lower edge as the text gets longer.
    bool _growsUp = false;

    static constexpr float Margin = 0.08f;

    void OnWillRender(Camera&) override {
        Vector2 size = _text->PreferredSize(_text->Size().x);
        // A text with an ellipsis is cut off at its own size, so the plate is not larger than that.
        if (_text->Style().Overflow == TextOverflow::Ellipsis)
            size = glm::min(size, _text->Size());
        size *= _text->Transform().LocalScale().x;
        Get<SpriteRenderer>()->SetSize(size + 2 * Margin);
        if (_growsUp)
            Transform().SetLocalPosition({0, size.y / 2 + Margin, 0});
    }
};

// Shows the plate behind its text while the text is active, and makes room for both.
class PlatedText final : public Component {
public:
    Handle<SpriteRenderer> _plate;
    // What stands above the text. It moves down while the text is inactive.
    std::vector<Handle<Engine::Transform>> _above;

    void OnEnabled() override { Show(true); }

    void OnDisabled() override { Show(false); }

private:
    void Show(bool isShown) const {
        if (_plate)
            _plate->SetEnabled(isShown);
        for (const Handle<Engine::Transform>& thing : _above) {
            if (thing)
                thing->SetLocalPosition(
                    thing->LocalPosition() + Axis::Up * (isShown ? RowHeight : -RowHeight));
        }
    }
};

struct Plates {
    static constexpr int Edge = 48;
    static constexpr float PixelsPerUnit = 400;

    static Ref<Sprite> Make() {
        const RoundedRectangle disc{{0, 0}, Vector2(1), 1, {255, 255, 255}};
        const auto texture = Engine::Make<Texture>(DrawIcon({&disc, 1}));
        return Engine::Make<Engine::Sprite>(texture, Rect(0, 0, 2 * Edge, 2 * Edge), Sprite::Center,
            PixelsPerUnit, SpriteBorder{Edge, Edge, Edge, Edge});
    }

    const Ref<Engine::Sprite> Sprite = Make();
    const Ref<Engine::Sprite> Arrow = ToSprite(DrawArrow({255, 255, 255}, Ink));
};

// World units per text unit. With them, font sizes are the same as on a screen.
constexpr float TextScale = 0.0055f;
constexpr float BalloonTextScale = 0.0042f;

WorldText& AddPlatedText(SceneNode& parent, const Color& plateColor, const Color& color, float size) {
    SceneNode& plate = parent.AddChild("Plate");
    auto& renderer = plate.Add<SpriteRenderer>();
    renderer.SetSprite(Part<Plates>().Sprite);
    renderer.SetColor(plateColor);
    renderer.SetEnabled(false);
    plate.Add<Utils::Behaviours::FaceToCamera>();
    SceneNode& node = plate.AddChild("Text");
    // Slightly in front of the plate.
    node.Transform().SetLocalPosition({0, 0, -0.02f});
    node.Transform().SetLocalScale(Vector3(TextScale));
    auto& text = node.Add<WorldText>();
    text.SetSize({600, 60});
    text.SetFontSize(size);
    text.SetColor(color);
    text.SetAlignment(Alignment::MiddleCenter);
    plate.Add<TextPlate>()._text = text;
    node.Add<PlatedText>()._plate = renderer;
    return text;
}

// Adds the name and the role. The chat balloon and the wish stand above them, and move down while they are
// hidden.
void AddNameplate(SceneNode& holder, const Handle<Transform>& balloon, const Handle<Transform>& wish) {
    SceneNode& node = holder.AddChild("Nameplate");
    auto& nameplate = node.Add<Player::Nameplate>();
    nameplate._friendColor = PaletteColor("Friend");
    nameplate._localColor = PaletteColor("LocalName");
    nameplate._remoteColor = PaletteColor("Other");
    nameplate._listOfRoles = AssetOf(BuildRoles);
    const Color plateColor = Color(Ink).WithAlpha(0.72f);
    // The role is shown only together with the name.
    SceneNode& lines = node.AddChild("Lines");
    nameplate._positionAdjustments = lines;
    nameplate._text = AddPlatedText(lines, plateColor, Paper, 36);
    nameplate._text->Get<PlatedText>()->_above = {balloon, wish};

    SceneNode& role = lines.AddChild("Role");
    role.Transform().SetLocalPosition({0, RowHeight, 0});
    nameplate._roleName = AddPlatedText(role, plateColor, Paper, 30);
    // The suitcase before the role's name is a sprite tag in the text.
    nameplate._roleName->SetHasTags(true);
    nameplate._roleName->Get<PlatedText>()->_above = {balloon, wish};
    nameplate._roleName->Node().SetActive(false);

    SceneNode& arrow = node.AddChild("Arrow");
    arrow.Transform().SetLocalPosition({0, -0.2f, 0});
    arrow.Transform().SetLocalScale({0.14f, -0.12f, 0.14f});
    nameplate._arrow = arrow.Add<SpriteRenderer>();
    nameplate._arrow->SetSprite(Part<Plates>().Arrow);
    arrow.Add<Utils::Behaviours::FaceToCamera>();
}

// Moves the name with the head of a player who sits, and with his figure while that glides to the seat. A
// mere nod does not move it.
class HeadFollower final : public Component {
public:
    Handle<SceneNode> _player;

    void OnLate() override {
        // Distance from the usual height of the texts down to the head of a standing player.
        constexpr float AboveHead = 1.86f;
        constexpr float Nod = 0.12f;
        if (!_head) {
            _head = _player->FindDescendant(std::string(Avatar::NameOf(Avatar::Bone::Head)));
            _figure = _player->FindDescendant("Figure");
        }
        if (!_head || !_figure)
            return;
        const float usual = Transform().Parent()->LocalPosition().y - AboveHead;
        const float head = _head->Transform().Position().y - _player->Transform().Position().y;
        const Vector3 figure = _figure->Transform().LocalPosition() * Avatar::FigureScale;
        const Vector3 place(figure.x, NameHeight - std::max(usual - head - Nod, 0.0f), figure.z);
        if (place != Transform().LocalPosition())
            Transform().SetLocalPosition(place);
    }

private:
    Handle<SceneNode> _head;
    Handle<SceneNode> _figure;
};

// Adds the node above a player's head: his name, role, chat balloon and wish, and the source of his emojis'
// sounds.
Transform& AddTextAboveHead(SceneNode& player) {
    SceneNode& holder = player.AddChild("AboveHead");
    holder.Transform().SetLocalPosition({0, TextHeight, 0});
    holder.Add<Entities::Behaviours::AudioSourceController>()._isSfx = true;
    SceneNode& texts = holder.AddChild("Texts");
    texts.Transform().SetLocalPosition({0, NameHeight, 0});
    texts.Add<Avatar::NearLimit>();
    texts.Add<HeadFollower>()._player = player;
    SceneNode& shown = texts.AddChild("Shown");
    shown.Add<Avatar::BeforeWalls>();
    SceneNode& node = shown.AddChild("Balloon");
    node.Transform().SetLocalPosition({0, BalloonHeight, 0});
    WorldText& text = AddPlatedText(node, Paper, Ink, 40);
    // The balloon shows up to six lines. The chat box has the whole text.
    text.SetSize({800, 290});
    TextStyle style = text.Style();
    style.Overflow = TextOverflow::Ellipsis;
    text.SetStyle(std::move(style));
    text.Transform().SetLocalScale(Vector3(BalloonTextScale));
    text.Node().Parent()->Get<TextPlate>()->_growsUp = true;
    auto& growing = node.Add<ScaleTween>();
    growing._from = Vector3(0.2f);
    growing._to = Vector3(1);
    growing._duration = 0.2f;
    auto& balloon = node.Add<ChatSystem::ChatBalloon>();
    balloon._content = text;
    balloon._showUpAnimation = growing;
    balloon._emojiSoundData = EmojiSounds();
    AddNameplate(shown, node.Transform(), AddWish(texts).Transform());
    return holder.Transform();
}

// Adds the sounds of the player's steps, jumps and landings, heard only nearby.
void AddSteps(SceneNode& player) {
    SceneNode& node = player.AddChild("Steps");
    auto& source = node.Add<AudioSource>();
    source._output = QLCore::AudioSystem::AudioServiceSettings::Load()->AudioEffectsMixerData.AudioMixerGroup;
    source._volume = 0.6f;
    source._spatialBlend = 1;
    source._rolloffMode = AudioRolloffMode::Linear;
    source._minDistance = 5;
    source._maxDistance = 16;
    source._dopplerLevel = 0;
    auto& trigger = node.Add<Player::CharacterMovementSoundTrigger>();
    const Footfalls& sounds = Part<Footfalls>();
    trigger._audioSource = source;
    trigger._characterView =
        player.GetInChildren<Quenlow::Zimbary::Gameplay::Avatar::CharacterView>(Inactive::Included);
    trigger._jumpClip = sounds.Jump;
    trigger._fallingImpactClip = sounds.Landing;
    trigger._stepClips = sounds.Steps;
}

void AddWorkOutfit(SceneNode& player) {
    player.Add<ActivitySystem::WorkOutfit>()._view =
        player.GetInChildren<Quenlow::Zimbary::Gameplay::Avatar::CharacterView>(Inactive::Included);
}

}

void BuildLocalPlayer(SceneNode& player) {
    player.SetName("Avatar");
    player.SetLayer(OwnBodyLayer);
    BuildAvatar(player);
    player.GetInChildren<Quenlow::Zimbary::Gameplay::Avatar::CharacterView>(Inactive::Included)
        ->_holdableSlotTemplate = TemplateOf<SlotSystem::BaseSlot>(BuildOwnHand);
    AddSteps(player);
    AddWorkOutfit(player);
    player.Add<ActivitySystem::ShiftClock>();
    auto& playable = player.Add<Character::LocalPlayable>();
    playable._textAboveHeadTransform = AddTextAboveHead(player);
    // Walls don't hide the player himself either.
    player.GetInChildren<Avatar::BeforeWalls>()->_reach = std::numeric_limits<float>::infinity();
    playable._armorParent = AddCoatSplash(player);
}

void BuildRemotePlayer(SceneNode& player) {
    player.Add<MovementController::RemoteInterpolator>();
    player.Add<Quenlow::Zimbary::GroundProbe>();
    SceneNode& view = player.AddChild("View");
    Content::Avatar::BuildView(view, player, player)._holdableSlotTemplate =
        TemplateOf<SlotSystem::BaseSlot>(BuildHand);
    AddSteps(player);
    AddWorkOutfit(player);
    // The collider that taps hit. As a trigger, it stops nobody.
    auto& body = player.Add<CapsuleCollider>();
    body.SetTrigger(true);
    body.SetRadius(0.4f);
    body.SetHeight(1.8f);
    body.SetCenter({0, 0.9f, 0});
    auto& playable = player.Add<Character::RemotePlayable>();
    playable._showDetailsCommand = Ref(&AssetOf(BuildMeetCommand));
    playable._textAboveHeadTransform = AddTextAboveHead(player);
    // Between the name and the role. It moves and hides with the name.
    playable._healthBar = AddHealthBar(*player.FindDescendant("Nameplate"), RowHeight / 2);
}

}
