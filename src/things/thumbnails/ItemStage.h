#pragma once

#include "avatar/view/CharacterView.h"
#include "things/thumbnails/ThumbnailGeneratorConfig.h"
#include "world/items/GestureItem.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Tech::ThumbnailGenerator {

// Shows one item of the catalogue to a camera: clothes, walks and gestures on a character, and houses,
// vehicles and holdable items by themselves.
class ItemStage final : public Engine::Component {
public:
    using AItem = Gameplay::ItemSystem::AItem;

    // The layer that the camera draws.
    static constexpr std::string_view LayerName = "AvatarRenderTexture";

    Engine::Handle<Gameplay::Avatar::CharacterView> _character;
    // What the character wears at first.
    Gameplay::ItemSystem::ItemList _outfit;
    // Whether the character keeps the clothes that were shown before. Otherwise it wears only _outfit and the
    // current item.
    bool _keepsClothes = false;
    Engine::Handle<ThumbnailGeneratorConfig> _config;
    // The transform of the camera.
    Engine::Handle<Engine::Transform> _renderCam;
    ThumbnailCameraPositionConfig _vehicleCameraConfig;
    ThumbnailCameraPositionConfig _houseCameraConfig;
    // Used for walks, too.
    ThumbnailCameraPositionConfig _gesturesCameraConfig;
    ThumbnailCameraPositionConfig _holdablesCameraConfig;

    // Ends once the item is visible, or at once for a kind of item that can't be shown. Cancelled if another
    // item is requested meanwhile.
    Engine::Task<> Show(Engine::Ref<AItem> item);

    // Moves the camera to the position for this kind of item.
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
    // Advances the character's animator until the character stands, walks, or is halfway through the gesture.
    void Pose(Gesture* gesture, float speed);
    void ReleaseCurrentInstance();
    void Frame(const ThumbnailCameraPositionConfig& framing, const Engine::Transform& anchor);

    Engine::OrderedMap<std::string, Engine::Handle<Engine::Transform>> _boneTransforms;
    Engine::OrderedMap<std::string, ThumbnailCameraPositionConfig> _cameraConfigs;
    // The house, vehicle or holdable item that is shown, or none.
    Engine::Handle<Engine::SceneNode> _currentInstance;
    Engine::CancellationSource _cancellation;
    int _updates = 0;
};

// Sets the layer of the object and of all its descendants, including inactive ones.
void SetLayerAllChildren(Engine::SceneNode& root, int layer);

}
