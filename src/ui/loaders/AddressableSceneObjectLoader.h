/*
 * Places a copy of a loaded template under the loader's own transform. Its Enqueue replaces the
 * base's plain asset load, so the value that the base reports is the new copy.
 */
#pragma once

#include "ui/loaders/AAddressableLoader.h"

namespace Quenlow::AddressableExtras::Loaders {

// Creates a copy of a template as a child of its own object.
class AddressableSceneObjectLoader final : public AAddressableLoader<Engine::SceneNode> {
public:
    // Used for the next copy; the setter does not move an existing one.
    Engine::Vector3 _localPosition{0};
    Engine::Quaternion _localRotation{1, 0, 0, 0};

    const Engine::Vector3& LocalPosition() const { return _localPosition; }

    void SetLocalPosition(const Engine::Vector3& position) { _localPosition = position; }

    const Engine::Quaternion& Rotation() const { return _localRotation; }

    void SetRotation(const Engine::Quaternion& rotation) { _localRotation = rotation; }

protected:
    Engine::Task<LoadedValue> Enqueue(Engine::Ref<AddressableLoadQueue> queue,
        AddressableAsset<Engine::SceneNode> asset, Engine::CancellationToken cancellationToken) override;

    // Nothing to assign: the copy already became a child when it was created.
    void SetValue(Engine::Ref<Engine::SceneNode>) override {}
};

}
