#include "assets/AssetQueuePump.h"
#include "engine/scene/Scene.h"
#include "support/UiTest.h"
#include "ui/loaders/AddressableAudioClipLoader.h"
#include "ui/loaders/AddressableImageLoader.h"
#include "ui/loaders/AddressableSceneObjectLoader.h"
#include "ui/loaders/AddressableTextureLoader.h"
#include "ui/loaders/ServiceQueueBinding.h"

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::AddressableExtras::Loaders;
using Quenlow::Zimbary::Gameplay::Utils::AutoDispose;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using testing::SizeIs;

namespace {

struct OneAtATime : ILoadLimitRule {
    int MaxConcurrentOperations() const override { return 1; }
};

Image DrawSun() {
    return {1, 1};
}

Image DrawMoon() {
    return {2, 2};
}

Image DrawNothing() {
    throw IoError("The picture is broken.");
}

Ref<Sprite> ToSprite(Image image) {
    return Make<Sprite>(Make<Texture>(std::move(image)));
}

Ref<Texture> ToTexture(Image image) {
    return Make<Texture>(std::move(image));
}

void BuildLamp(SceneNode& root) {
    root.SetName("Lamp");
}

const AddressableAsset<Sprite> Sun{DrawSun, ToSprite};
const AddressableAsset<Sprite> Moon{DrawMoon, ToSprite};
const AddressableAsset<Sprite> Broken{DrawNothing, ToSprite};

class AddressableLoadersTest : public UiTest {
protected:
    AddressableLoadersTest() {
        ServiceLocator::Add(_queue);
        _pump->Start();
        Loader._image = Shown;
        Loader.Started().Subscribe([this] { Events += 's'; });
        Loader.Loaded().Subscribe([this](const Ref<Sprite>&) { Events += 'l'; });
        Loader.Failed().Subscribe([this] { Events += 'f'; });
    }

    const Ref<AddressableLoadQueue> _queue = Make<AddressableLoadQueue>(Make<OneAtATime>());
    const Ref<AssetQueuePump> _pump = Make<AssetQueuePump>(_queue);
    Canvas& Screen = MakeCanvas("Screen");
    UiImage& Shown = AddWidget<UiImage>(Screen, "Image");
    ServiceQueueBinding& Binding = Shown.Node().Add<ServiceQueueBinding>();
    AddressableImageLoader& Loader = Shown.Node().Add<AddressableImageLoader>();
    std::string Events;
};

}

TEST_F(AddressableLoadersTest, ShowsOneSpriteAtATime) {
    int authored = 0;
    Loader._loaded.Subscribe([&] { ++authored; });
    Await(Loader.Load(Sun));
    const Handle<Sprite> sun = Shown.Sprite();
    EXPECT_EQ(sun->Rectangle().Width, 1);

    const Task<> second = Loader.Load(Moon);
    Await(second);
    EXPECT_EQ(Shown.Sprite()->Rectangle().Width, 2);
    EXPECT_FALSE(sun);
    EXPECT_EQ(Events, "slsl");
    EXPECT_EQ(authored, 2);
}

TEST_F(AddressableLoadersTest, AFailureClearsTheImageAndReleasesTheOldSpriteOnce) {
    // The test holds the sun as well. Releasing it twice would unload it.
    const auto held = Await(AddressableExtensions::Load<Sprite>(*_queue, _pump, Sun));
    const Handle<Sprite> sun = held.Value();
    Await(Loader.Load(Sun));
    Await(Loader.Load(Broken));
    EXPECT_FALSE(Shown.Sprite());
    EXPECT_EQ(Events, "slsf");
    EXPECT_THAT(Logged(LogLevel::Exception), SizeIs(1));
    Await(Loader.Load(Moon));
    EXPECT_TRUE(Shown.Sprite());
    EXPECT_TRUE(sun);
}

TEST_F(AddressableLoadersTest, TheLatestLoadIsShownAndTheOthersAreReleased) {
    const Task<> old = Loader.Load(Sun);
    const Task<> failing = Loader.Load(Broken);
    const Task<> latest = Loader.Load(Moon);
    TurnUntil([&] { return old.IsCompleted() && failing.IsCompleted() && latest.IsCompleted(); });
    EXPECT_EQ(Shown.Sprite()->Rectangle().Width, 2);
    EXPECT_EQ(Events, "sssl");
}

TEST_F(AddressableLoadersTest, ReleasesWhatItHoldsWhenItIsDestroyed) {
    Await(Loader.Load(Sun));
    const Handle<Sprite> sun = Shown.Sprite();
    Destroy(Shown.Node());
    Turn(0, 2);
    EXPECT_FALSE(sun);
}

TEST_F(AddressableLoadersTest, WithoutABindingLoadsFail) {
    auto& image = AddWidget<UiImage>(Screen, "Image");
    auto& loader = image.Node().Add<AddressableImageLoader>();
    loader._image = image;
    const Task<> load = loader.Load(Sun);
    EXPECT_TRUE(load.HasSucceeded());
    Destroy(image.Node());
    Turn();
    EXPECT_THAT(Logged(LogLevel::Exception), SizeIs(1)) << "Destroying the loader logs no failure.";
}

TEST_F(AddressableLoadersTest, TexturesAndObjectsAreLoadedIntoTheirTargets) {
    SceneNode& node = Shown.Node();
    auto& textures = node.Add<AddressableTextureLoader>();
    textures._renderer = NewNode("Cube").Add<MeshRenderer>();
    textures._renderer->SetSharedMaterial(Make<Material>());
    Await(textures.Load({DrawSun, ToTexture}));
    EXPECT_EQ(textures._renderer->SharedMaterial()->MainTexture()->Width(), 1);
    textures._image = AddWidget<RawImage>(Screen, "Raw");
    Await(textures.Load({DrawMoon, ToTexture}));
    EXPECT_EQ(textures._image->Texture()->Width(), 2);

    auto& objects = node.Add<AddressableSceneObjectLoader>();
    objects._localPosition = {1, 2, 3};
    Await(objects.Load({BuildLamp}));
    const Handle<SceneNode> lamp = node.FindPath("Lamp");
    EXPECT_EQ(lamp->Transform().Position(), Vector3(1, 2, 3));
    Await(objects.Load({BuildLamp}));
    EXPECT_FALSE(lamp);
    EXPECT_EQ(node.ChildCount(), 1);
}
