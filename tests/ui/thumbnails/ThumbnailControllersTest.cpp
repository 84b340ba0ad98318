/*
 * Exercises the components that load a picture through a shared queue and show it on an image, a
 * sprite renderer or a raw image, and a view that reacts to the device's network state. The
 * fixture registers the queue, starts its pump and then builds the screen, so the controller finds
 * the queue when it is created. Pictures are told apart by width alone, so one number shows
 * whether the right picture, the error picture or nothing is on screen. Several tests leave loads
 * unfinished on purpose, so that a newer request, a blank picture or a destroyed controller meets
 * them half way.
 */
#include "assets/AssetQueuePump.h"
#include "engine/device/DeviceInfo.h"
#include "engine/scene/Scene.h"
#include "support/UiTest.h"
#include "ui/thumbnails/NetworkConnectionView.h"
#include "ui/thumbnails/RawImageThumbnailController.h"
#include "ui/thumbnails/SpriteThumbnailController.h"
#include "ui/thumbnails/ThumbnailController.h"

using namespace Engine;
using namespace Quenlow::AddressableExtras;
using namespace Quenlow::Zimbary::Gameplay::UI::Thumbnails;
using Quenlow::Zimbary::Gameplay::Utils::MissingServiceError;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// With a limit of three, the overlapping loads of one test fit into the queue together and don't
// wait for each other's slot.
struct ThreeAtATime : ILoadLimitRule {
    int MaxConcurrentOperations() const override { return 3; }
};

// Each picture has a different width.
template <int Width>
Image Draw() {
    return {Width, 1};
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

// The sun has width 1, the moon width 2 and the error picture width 9, and 0 means no picture, so
// no two outcomes look the same. The broken asset throws as soon as it is drawn.
const AddressableAsset<Sprite> Sun{Draw<1>, ToSprite};
const AddressableAsset<Sprite> Moon{Draw<2>, ToSprite};
const AddressableAsset<Sprite> Broken{DrawNothing, ToSprite};
constexpr int ErrorWidth = 9;

class ThumbnailControllersTest : public UiTest {
protected:
    ThumbnailControllersTest() {
        Controller._thumbnailImage = Shown;
        Controller._errorImage = ToSprite(Draw<ErrorWidth>());
    }

    // The width of the shown picture, or 0 if there is none.
    int ShownWidth() const {
        return Shown.Sprite() ? static_cast<int>(Shown.Sprite()->Rectangle().Width) : 0;
    }

    // Whether the asset is still loaded.
    bool IsStillLoaded(const AddressableAsset<Sprite>& asset) {
        // The handle doesn't keep the sprite alive. The probe loads the asset itself and then
        // disposes its own load, so the handle stays set only if something else still holds the
        // asset. The inner block ends the probe's result before the handle is read.
        Handle<Sprite> sprite;
        {
            const auto loaded = Await(AddressableExtensions::Load<Sprite>(*_queue, _pump, asset));
            sprite = loaded.Value();
            loaded.Dispose();
        }
        return static_cast<bool>(sprite);
    }

    static Ref<AddressableLoadQueue> AddQueue() {
        const auto queue = Make<AddressableLoadQueue>(Make<ThreeAtATime>());
        ServiceLocator::Add(queue);
        return queue;
    }

    // The order of these members matters, because they are initialised from top to bottom. The
    // pump needs the queue, and the controller must be added after the queue is registered, or it
    // logs an exception as in the last but one test.
    const Ref<AddressableLoadQueue> _queue = AddQueue();
    const Ref<AssetQueuePump> _pump = [this] {
        const auto pump = Make<AssetQueuePump>(_queue);
        pump->Start();
        return pump;
    }();
    Canvas& Screen = MakeCanvas("Screen");
    UiImage& Shown = AddWidget<UiImage>(Screen, "Image");
    ThumbnailController& Controller = Shown.Node().Add<ThumbnailController>();
};

}

TEST_F(ThumbnailControllersTest, IsTransparentUntilThePictureIsThere) {
    // Red differs from both clear and white, so the final check proves that this field sets the
    // tint.
    Controller._loadedColor = Color(1, 0, 0);
    const Task<> load = Controller.LoadThumbnail(Sun);
    EXPECT_EQ(Shown.Color(), Color::Clear);
    Await(load);
    EXPECT_EQ(ShownWidth(), 1);
    EXPECT_EQ(Shown.Color(), Color(1, 0, 0));
    EXPECT_TRUE(Controller.LoadThumbnail(Sun).IsCompleted()) << "It is there already.";
    // An empty reference also ends at once and leaves the sun on display.
    EXPECT_TRUE(Controller.LoadThumbnail({}).IsCompleted());
    EXPECT_EQ(ShownWidth(), 1);

    // The handle shows that dismissing releases the sprite itself and doesn't just take it off the
    // image. A later load has to bring it back.
    const Handle<Sprite> sun = Shown.Sprite();
    Controller.Dismiss();
    EXPECT_FALSE(sun);
    EXPECT_EQ(ShownWidth(), 0);
    Await(Controller.LoadThumbnail(Sun));
    EXPECT_EQ(ShownWidth(), 1);
}

TEST_F(ThumbnailControllersTest, AFailureShowsTheErrorPicture) {
    // The failure reaches the caller as the original error, and the image still gets the error
    // picture with a white tint.
    EXPECT_THROW(Await(Controller.LoadThumbnail(Broken)), IoError);
    EXPECT_EQ(ShownWidth(), ErrorWidth);
    EXPECT_EQ(Shown.Color(), Color::White);
}

TEST_F(ThumbnailControllersTest, TheLatestLoadIsShown) {
    // The sun is loaded already, so its loads end at once, before the older load of the moon.
    Await(AddressableExtensions::Load<Sprite>(*_queue, _pump, Sun));
    // Three requests overlap here. The third ends first and the moon arrives later, so the moon
    // must be dropped and not drawn over the sun.
    const Task<> first = Controller.LoadThumbnail(Sun);
    const Task<> second = Controller.LoadThumbnail(Moon);
    const Task<> third = Controller.LoadThumbnail(Sun);
    TurnUntil([&] { return first.IsCompleted() && second.IsCompleted() && third.IsCompleted(); });
    EXPECT_TRUE(third.HasSucceeded());
    EXPECT_EQ(ShownWidth(), 1);
    // The first request wanted the same picture as the third, yet it ends as cancelled because a
    // newer one took its place.
    EXPECT_THROW(first.Get(), CancelledError);
    EXPECT_FALSE(IsStillLoaded(Moon));

    // The same is true if the latest picture is the one that was shown before.
    const Task<> other = Controller.LoadThumbnail(Moon);
    Await(Controller.LoadThumbnail(Sun));
    // Waiting for the outdated moon gives it the chance to replace the sun, so the width is
    // checked after that.
    TurnUntil([&] { return other.IsCompleted(); });
    EXPECT_EQ(ShownWidth(), 1);
}

TEST_F(ThumbnailControllersTest, ALoadStillEndsAfterABlankPictureButNotAfterItsControllerIsDestroyed) {
    const Task<> load = Controller.LoadThumbnail(Sun);
    // The blank picture is applied while the sun is still loading and doesn't cancel it. The
    // second argument makes the image keep its aspect.
    Await(Controller.LoadBlankThumbnail(Color::Clear, true));
    EXPECT_TRUE(Shown.PreservesAspect());
    Await(load);
    EXPECT_EQ(ShownWidth(), 1);

    const Task<> late = Controller.LoadThumbnail(Moon);
    // The sun is shown and the moon is on its way at this point. Destroying the controller must
    // clear the image, let the pending task end and release both assets.
    Destroy(Controller);
    TurnUntil([&] { return late.IsCompleted(); });
    EXPECT_EQ(ShownWidth(), 0);
    EXPECT_FALSE(IsStillLoaded(Sun));
    EXPECT_FALSE(IsStillLoaded(Moon));
}

TEST_F(ThumbnailControllersTest, WorldSpritesAndTexturesHaveTheirOwnControllers) {
    auto& renderer = NewNode("Sign").Add<SpriteRenderer>();
    auto& sign = renderer.Node().Add<SpriteThumbnailController>();
    sign._spriteRenderer = renderer;
    Await(sign.LoadThumbnail(Moon));
    EXPECT_EQ(renderer.Sprite()->Rectangle().Width, 2);

    auto& image = AddWidget<RawImage>(Screen, "Raw");
    auto& raw = image.Node().Add<RawImageThumbnailController>();
    raw._thumbnailImage = image;
    const AddressableAsset<Texture> texture{Draw<3>, ToTexture};
    Await(raw.LoadThumbnail(texture));
    // The raw image controller replaces its texture even for the same asset, so the handle to the
    // first one becomes empty. The sprite controller above finishes at once in that case.
    const Handle<Texture> first = raw.Icon();
    Await(raw.LoadThumbnail(texture));
    EXPECT_FALSE(first) << "It loads the same texture again.";
    EXPECT_EQ(raw.Icon()->Width(), 3);
    // An empty reference is an error here, while the sprite controller accepts it.
    EXPECT_THROW(Await(raw.LoadThumbnail({})), KeyNotFoundError);
}

TEST_F(ThumbnailControllersTest, WithoutAQueueEveryLoadFails) {
    // The queue is taken out of the locator without being disposed, since the fixture and its pump
    // still hold it.
    ServiceLocator::Remove<AddressableLoadQueue>(Quenlow::Zimbary::Gameplay::Utils::AutoDispose::No);
    // A new controller is needed because the fixture's one was created while the queue was
    // registered.
    auto& lonely = Shown.Node().Add<ThumbnailController>();
    lonely._thumbnailImage = Shown;
    lonely._errorImage = Controller._errorImage;
    EXPECT_THAT(Logged(LogLevel::Exception), ElementsAre(HasSubstr("is not registered")));
    EXPECT_THROW(Await(lonely.LoadThumbnail(Sun)), MissingReferenceError);
    EXPECT_EQ(ShownWidth(), ErrorWidth);
}

TEST_F(ThumbnailControllersTest, TheNetworkIsCheckedEverySecond) {
    auto& device = Part<DeviceInfo>();
    device.SetInternetReachability(Reachability::NotReachable);
    SceneNode& available = NewNode("Available");
    auto& view = NewNode("Network").Add<NetworkConnectionView>();
    view._networkAvailableView = available;
    // After 0.5 seconds the view has not looked yet, so the node is still active. After 0.5 + 0.6
    // = 1.1 seconds the check has happened. The view for the missing network is unset until later,
    // so the first check must work without it.
    Turn();
    Turn(0.5);
    EXPECT_TRUE(available.IsActiveSelf());
    Turn(0.6);
    EXPECT_FALSE(available.IsActiveSelf());
    SceneNode& unavailable = NewNode("Unavailable");
    view._networkUnavailableView = unavailable;
    // A local network counts as available, so the two nodes end up in opposite states.
    device.SetInternetReachability(Reachability::LocalNetwork);
    Turn(1.1);
    EXPECT_TRUE(available.IsActiveSelf());
    EXPECT_FALSE(unavailable.IsActiveSelf());
}
