#include "content/Players.h"

#include "content/Avatar.h"
#include "content/avatar/View.h"
#include "content/toolkit/Look.h"
#include "engine/core/Runtime.h"
#include "engine/ui/Tween.h"
#include "engine/ui/WorldText.h"
#include "foundation/scene/FaceToCamera.h"
#include "player/character/GroundProbe.h"
#include "player/chat/ChatBalloon.h"
#include "player/movement/RemoteInterpolator.h"
#include "player/players/LocalPlayable.h"
#include "player/players/RemotePlayable.h"
#include "things/slots/SimpleSlot.h"

namespace Content {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;

namespace {

constexpr float HeadHeight = 2.1f;

void BuildHand(SceneNode& hand) {
    hand.Add<SlotSystem::SimpleSlot>();
}

// What he says stands there.
Transform& AddTextAboveHead(SceneNode& player) {
    SceneNode& holder = player.AddChild("AboveHead");
    holder.Transform().SetLocalPosition({0, HeadHeight, 0});
    SceneNode& node = holder.AddChild("Balloon");
    auto& text = node.AddChild("Text").Add<WorldText>();
    text.SetSize({4, 1});
    text.SetFontSize(0.22f);
    text.SetColor(Ink);
    text.SetAlignment(Alignment::LowerCenter);
    text.Node().Add<Utils::Behaviours::FaceToCamera>();
    auto& growing = node.Add<ScaleTween>();
    growing._from = Vector3(0.2f);
    growing._to = Vector3(1);
    growing._duration = 0.2f;
    auto& balloon = node.Add<ChatSystem::ChatBalloon>();
    balloon._content = text;
    balloon._showUpAnimation = growing;
    return holder.Transform();
}

}

void BuildLocalPlayer(SceneNode& player) {
    player.SetName("Avatar");
    player.SetLayer(OwnBodyLayer);
    BuildAvatar(player);
    player.GetInChildren<Quenlow::Zimbary::Gameplay::Avatar::CharacterView>(Inactive::Included)
        ->_holdableSlotTemplate = TemplateOf<SlotSystem::BaseSlot>(BuildHand);
    player.Add<Character::LocalPlayable>()._textAboveHeadTransform = AddTextAboveHead(player);
}

void BuildRemotePlayer(SceneNode& player) {
    player.Add<MovementController::RemoteInterpolator>();
    player.Add<Quenlow::Zimbary::GroundProbe>();
    SceneNode& view = player.AddChild("View");
    Content::Avatar::BuildView(view, player, player)._holdableSlotTemplate =
        TemplateOf<SlotSystem::BaseSlot>(BuildHand);
    player.Add<Character::RemotePlayable>()._textAboveHeadTransform = AddTextAboveHead(player);
}

}
