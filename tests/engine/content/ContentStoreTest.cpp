#include "engine/content/ContentStore.h"
#include "engine/content/ContentMakers.h"
#include "engine/device/Image.h"
#include "engine/graphics/Texture.h"
#include "support/EngineTest.h"

#include <atomic>

namespace {

using namespace Engine;

class Wheel : public Component {};

class Wing : public Component {};

void BuildCart(SceneNode& cart) {
    cart.SetName("Cart");
    cart.Add<Wheel>();
}

class Recipe : public DataAsset {
public:
    int Eggs = 0;
};

void BuildOmelette(Recipe& recipe) {
    recipe.Eggs = 3;
}

std::atomic<std::thread::id> painter;

Image Paint() {
    painter = std::this_thread::get_id();
    return Image(4, 2);
}

Image PaintNothing() {
    throw IoError("There is no paint.");
}

Ref<Texture> ToTexture(Image image) {
    return Make<Texture>(std::move(image));
}

class ContentStoreTest : public EngineTest {
protected:
    template <class T>
    Ref<T> Load(const ContentKey& key) {
        return Await(_store.Load<T>(key).Result);
    }

    ContentStore& _store = Part<ContentStore>();
};

TEST_F(ContentStoreTest, KeysAreEqualWhenTheyNameTheSame) {
    EXPECT_FALSE(ContentKey().IsValid());
    EXPECT_FALSE(ContentKey("").IsValid());
    EXPECT_TRUE(ContentKey(BuildCart).IsValid());
    EXPECT_EQ(ContentKey(BuildCart), ContentKey(BuildCart));
    EXPECT_EQ(ContentKey("Cart"), ContentKey(std::string("Cart")));
    EXPECT_NE(ContentKey(BuildCart), ContentKey(BuildOmelette));
    EXPECT_NE(ContentKey(Paint, ToTexture), ContentKey(PaintNothing, ToTexture));
}

TEST_F(ContentStoreTest, LoadsTemplatesTheirComponentsAndDataAssets) {
    _store.Register("Carts/Small", BuildCart);
    EXPECT_EQ(Load<SceneNode>("Carts/Small").Get(), &TemplateOf(BuildCart));
    EXPECT_EQ(Load<Wheel>(BuildCart).Get(), &TemplateOf<Wheel>(BuildCart));
    EXPECT_FALSE(Load<Wing>(BuildCart));
    EXPECT_EQ(Load<Recipe>(BuildOmelette)->Eggs, 3);
    EXPECT_THROW(Load<Recipe>("Carts/Large"), KeyNotFoundError);
    EXPECT_THROW(Load<Recipe>(BuildCart), KeyNotFoundError);
    EXPECT_THROW(Load<SceneNode>({}), KeyNotFoundError);
}

TEST_F(ContentStoreTest, ReadsOnAWorkerAndSharesTheAssetUntilAllHandlesAreReleased) {
    const ContentKey key(Paint, ToTexture);
    const auto first = _store.Load<Texture>(key);
    const auto second = _store.Load<Texture>(key);
    EXPECT_FALSE(first.Result.IsCompleted());
    const Handle<Texture> texture = Await(first.Result);
    EXPECT_EQ(texture->Width(), 4);
    EXPECT_NE(painter.load(), std::this_thread::get_id());
    EXPECT_EQ(texture, Handle<Texture>(Await(second.Result)));

    const ContentHandle copy = first.Handle;
    first.Handle.Release();
    copy.Release();
    EXPECT_EQ(Load<Texture>(key).Get(), texture.Get());
    second.Handle.Release();
    EXPECT_TRUE(texture) << "the load of the last line holds it still";
}

TEST_F(ContentStoreTest, AReleasedAssetIsDestroyedEvenIfItWasStillLoading) {
    Handle<Texture> texture;
    {
        const auto loading = _store.Load<Texture>({Paint, ToTexture});
        texture = Await(loading.Result);
        loading.Handle.Release();
    }
    EXPECT_FALSE(texture);

    auto loading = _store.Load<Texture>({Paint, ToTexture});
    loading.Handle.Release();
    texture = Await(loading.Result);
    EXPECT_TRUE(texture);
    loading = {};
    EXPECT_FALSE(texture);
}

TEST_F(ContentStoreTest, ARegisteredMakerMakesAnAssetForEachKey) {
    Part<ContentMakers>().Add("paper", [](std::string width) {
        return CompletedTask(Ref<Object>(Make<Texture>(Image(std::stoi(width), 1))));
    });
    EXPECT_EQ(Load<Texture>("paper:3")->Width(), 3);
    EXPECT_EQ(Load<Texture>("paper:5")->Width(), 5);
    EXPECT_THROW(Load<Recipe>("paper:3"), KeyNotFoundError);
    EXPECT_THROW(Load<Texture>("paper"), KeyNotFoundError);
    EXPECT_THROW(Load<Texture>("glass:3"), KeyNotFoundError);
}

TEST_F(ContentStoreTest, AFailedLoadIsTriedAgain) {
    const ContentKey key(PaintNothing, ToTexture);
    EXPECT_THROW(Load<Texture>(key), IoError);
    EXPECT_FALSE(_store.Load<Texture>(key).Result.IsCompleted());
}

TEST_F(ContentStoreTest, PutsCopiesIntoTheWorld) {
    SceneNode& yard = NewNode("Yard");
    yard.Transform().SetPosition({5, 0, 0});
    const auto loading = _store.Instantiate(BuildCart, {yard, Vector3(1, 2, 3), Quaternion(1, 0, 0, 0)});
    const Handle<SceneNode> cart = Await(loading.Result);
    EXPECT_EQ(cart->Parent(), &yard);
    EXPECT_EQ(cart->Transform().Position(), Vector3(1, 2, 3));
    loading.Handle.Release();
    Turn();
    EXPECT_FALSE(cart);
}

TEST_F(ContentStoreTest, LoadsScenesUnlessTheyAreReleasedFirst) {
    Part<Scenes>().Register("Port", [](Scene& scene) { scene.Add("Ship"); });
    const auto dropped = _store.LoadScene("Port");
    dropped.Handle.Release();
    Turn();
    EXPECT_TRUE(dropped.Result.IsCancelled());
    EXPECT_FALSE(FindNode("Ship"));

    const auto loading = _store.LoadScene("Port", SceneMode::Additive);
    EXPECT_EQ(Await(loading.Result)->Name(), "Port");
    EXPECT_TRUE(FindNode("Ship"));
    loading.Handle.Release();
    Turn();
    EXPECT_FALSE(FindNode("Ship"));
}

TEST_F(ContentStoreTest, ResourcesAreDestroyedWithTheirLastReference) {
    _store.Register("Pictures/Blank", {Paint, ToTexture});
    Ref<Texture> now = _store.LoadResourceNow<Texture>("Pictures/Blank");
    EXPECT_EQ(now->Width(), 4);
    const Handle<Texture> observed = now;
    now = nullptr;
    EXPECT_FALSE(observed);
    EXPECT_EQ(Await(ContentStore::LoadResource<Texture>("Pictures/Blank"))->Width(), 4);
    EXPECT_FALSE(Await(ContentStore::LoadResource<Texture>("Pictures/Missing")));
    EXPECT_FALSE(_store.LoadResourceNow<Recipe>("Pictures/Blank"));
}

}
