#pragma once

#include "avatar/view/CharacterView.h"
#include "things/thumbnails/ThumbnailGeneratorConfig.h"
#include "world/items/GestureItem.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

// Puts one item of the catalogue before a camera: clothes, walks and gestures on a figure, and houses,
// vehicles and things to hold by themselves.
class ItemStage final : public Engine::Component {
public:
    using AItem = Gameplay::ItemSystem::AItem;

    // What the camera sees is on this layer.
    static constexpr std::string_view LayerName = "AvatarRenderTexture";

    Engine::Handle<Gameplay::Avatar::CharacterView> _character;
    // What the figure wears at first.
    Gameplay::ItemSystem::ItemList _outfit;
    // Whether it keeps on what it has shown, or wears only the outfit with the next item.
    bool _keepsClothes = false;
    Engine::Handle<ThumbnailGeneratorConfig> _config;
    // The camera's.
    Engine::Handle<Engine::Transform> _renderCam;
    ThumbnailCameraPositionConfig _vehicleCameraConfig;
    ThumbnailCameraPositionConfig _houseCameraConfig;
    // For walks, too.
    ThumbnailCameraPositionConfig _gesturesCameraConfig;
    ThumbnailCameraPositionConfig _holdablesCameraConfig;

    // Ends once the item is there to be seen, or at once for a kind that can't be.
    // Cancelled if another item has been asked for meanwhile.
    Engine::Task<> Show(Engine::Ref<AItem> item);

    // Puts the camera where it belongs for the item.
    void UpdateCamera(const AItem& item);

    void OnCreated() override;
    void OnDestroyed() override;

private:
    using Gesture = Gameplay::Animation::PlayerGestureAnimationData;
    using Asset = AddressableExtras::AddressableAsset<Gameplay::Entities::Behaviours::EntityBehaviour>;

    Engine::Task<> SetupCharacterItem(Engine::Ref<AItem> item, Engine::CancellationToken cancellationToken);
    void WearOutfit();
    Engine::Task<> SetupThing(
        Asset thing, std::optional<Engine::Color> color, Engine::CancellationToken cancellationToken);
    void ShowCharacter(bool isVisible);
    // Goes on with the figure's movements until it stands, walks, or is in the midst of the gesture.
    void Pose(Gesture* gesture, float speed);
    void ReleaseCurrentInstance();
    void Frame(const ThumbnailCameraPositionConfig& framing, const Engine::Transform& anchor);

    Engine::OrderedMap<std::string, Engine::Handle<Engine::Transform>> _boneTransforms;
    Engine::OrderedMap<std::string, ThumbnailCameraPositionConfig> _cameraConfigs;
    // The house, vehicle or thing to hold that is shown, or none.
    Engine::Handle<Engine::SceneNode> _currentInstance;
    Engine::CancellationSource _cancellation;
    int _updates = 0;
};

// The object and all below it, also what is not active.
void SetLayerAllChildren(Engine::SceneNode& root, int layer);

}
