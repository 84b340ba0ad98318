/*
 * Covers references to addressable content and the calls that load, instantiate and unload it. The
 * fixture joins a queue with a limit of 100 to a pump, which it starts in its constructor. The
 * calls put their work into that queue, and Await lets it finish, which depends on the running
 * pump. Templates are built by functions, and such a function also serves as the key of its
 * content.
 */
#include "assets/AddressableExtensions.h"
#include "assets/AssetQueuePump.h"
#include "engine/graphics/Sprite.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace Quenlow::AddressableExtras;

class Door : public Component {};

class Chimney : public Component {};

void BuildHouse(SceneNode& house) {
    house.SetName("House");
    house.Add<Door>();
}

void BuildHut(SceneNode&) {}

Image DrawIcon() {
    return Image(2, 2);
}

Ref<Sprite> ToSprite(Image image) {
    return Make<Sprite>(Make<Texture>(std::move(image)));
}

struct NoLimit : ILoadLimitRule {
    int MaxConcurrentOperations() const override { return 100; }
};

class AddressableExtensionsTest : public EngineTest {
protected:
    AddressableExtensionsTest() { _pump->Start(); }

    const Ref<AddressableLoadQueue> _queue = Make<AddressableLoadQueue>(Make<NoLimit>());
    const Ref<AssetQueuePump> _pump = Make<AssetQueuePump>(_queue);
};

TEST(AddressableAsset, OnlyTheAuthoredReferenceIsValidAndItTakesPrecedence) {
    AddressableAsset<Door> asset;
    EXPECT_FALSE(asset.RuntimeKey().IsValid());
    asset._runtimeOverrideKey = "Houses/Late";
    // The override supplies a key but does not make the asset valid; that takes the authored
    // reference, which then also supplies the key.
    EXPECT_FALSE(asset.IsRuntimeKeyValid());
    EXPECT_EQ(asset.RuntimeKey(), ContentKey("Houses/Late"));
    asset._reference = BuildHouse;
    EXPECT_TRUE(asset.IsRuntimeKeyValid());
    EXPECT_EQ(asset.RuntimeKey(), ContentKey(BuildHouse));
}

TEST_F(AddressableExtensionsTest, AReferenceToAComponentTakesTemplatesThatCarryIt) {
    const ComponentOrAssetReference<Door> reference;
    EXPECT_TRUE(reference.ValidateAsset(TemplateOf(BuildHouse)));
    EXPECT_FALSE(reference.ValidateAsset(TemplateOf(BuildHut)));
    // SceneNode accepts even a template without added components, whereas an asset type such as
    // Sprite refuses it.
    EXPECT_TRUE(ComponentOrAssetReference<SceneNode>().ValidateAsset(TemplateOf(BuildHut)));
    EXPECT_FALSE(ComponentOrAssetReference<Sprite>().ValidateAsset(TemplateOf(BuildHut)));
}

TEST_F(AddressableExtensionsTest, LoadsAssetsUntilOneCopyIsDisposed) {
    const auto load = [this] {
        return Await(AddressableExtensions::Load<Sprite>(*_queue, this->_pump, {DrawIcon, ToSprite}));
    };
    Handle<Sprite> sprite;
    {
        const LoadedAsset<Sprite> loaded = load();
        sprite = loaded.Value();
    }
    EXPECT_TRUE(sprite) << "going out of scope releases nothing";
    {
        // Two loads hold the sprite now. The copies share one hold, so disposing of both gives
        // back just one and leaves that of the first load, which was never disposed.
        const LoadedAsset<Sprite> again = load();
        const LoadedAsset<Sprite> copy = again;
        EXPECT_EQ(sprite, Handle<Sprite>(again.Value()));
        again.Dispose();
        copy.Dispose();
    }
    EXPECT_TRUE(sprite) << "the first load holds it still";
}

TEST_F(AddressableExtensionsTest, LoadsTheComponentOfTheTemplateItself) {
    const auto load = [this]<class T>(const AddressableAsset<T>& asset) {
        return Await(AddressableExtensions::Load(*_queue, _pump, asset)).Value();
    };
    EXPECT_EQ(load(AddressableAsset<Door>(BuildHouse)).Get(), &TemplateOf<Door>(BuildHouse));
    // A missing component gives an empty value, while an asset without a key fails with an error.
    EXPECT_FALSE(load(AddressableAsset<Chimney>(BuildHouse)));
    EXPECT_THROW(load(AddressableAsset<Door>()), KeyNotFoundError);
}

TEST_F(AddressableExtensionsTest, InstantiatesAtTheOriginUnlessGivenAPlace) {
    SceneNode& street = NewNode("Street");
    street.Transform().SetPosition({3, 0, 0});
    const Handle<SceneNode> house = Await(AddressableExtensions::Instantiate(*_queue, _pump, BuildHouse));
    EXPECT_EQ(house->Transform().Position(), Vector3(0));
    EXPECT_EQ(house->Parent(), nullptr);
    const Handle<SceneNode> second = Await(AddressableExtensions::Instantiate(
        *_queue, _pump, BuildHouse, Vector3(1, 0, 0), Quaternion(1, 0, 0, 0), street.Transform()));
    // The place is meant in the world: relative to the street at x = 3 it would have been 4.
    EXPECT_EQ(second->Transform().Position(), Vector3(1, 0, 0));
    EXPECT_EQ(second->Parent(), &street);
}

TEST_F(AddressableExtensionsTest, ACancelledInstantiationLeavesNoObject) {
    const CancellationSource source;
    const Task<Handle<SceneNode>> house = AddressableExtensions::Instantiate(
        *_queue, _pump, BuildHouse, Vector3(0), Quaternion(1, 0, 0, 0), nullptr, source.Token());
    // After one turn the object exists but the task has not settled. Cancelling in that gap has to
    // destroy the object, as the caller never receives a handle to it.
    Turn();
    EXPECT_TRUE(FindNode("House"));
    source.Cancel();
    Turn();
    EXPECT_TRUE(house.IsCancelled());
    EXPECT_FALSE(FindNode("House"));
}

TEST_F(AddressableExtensionsTest, LoadsAndUnloadsScenes) {
    Part<Scenes>().Register("Harbour", [](Scene& scene) { scene.Add("Crane"); });
    NewNode("Old");
    const LoadedScene scene = Await(AddressableExtensions::LoadScene(*_queue, _pump, {"Harbour"}));
    EXPECT_FALSE(FindNode("Old")) << "a scene takes the place of all others";
    EXPECT_EQ(scene.Scene()->Name(), "Harbour");
    Await(AddressableExtensions::UnloadScene(*_queue, _pump, scene));
    EXPECT_FALSE(FindNode("Crane"));
    // The same LoadedScene that gave the name above is empty once its scene is unloaded.
    EXPECT_FALSE(scene.Scene());
}

}
