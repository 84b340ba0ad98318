/*
 * Checks four building blocks of the audio system one at a time: a generic object pool, the pool
 * of audio sources, soft parenting and the component event listener. The last three are tested on
 * real scene nodes, where Turn lets frames pass and DestroyNow removes a node at once. Each test
 * makes the objects it needs, so none depends on another.
 */
#include "audio/following/ComponentEventListener.h"
#include "audio/following/SoftParenting.h"
#include "audio/pool/AudioPoolController.h"
#include "audio/RangedFloat.h"
#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace QLCore::AudioSystem::SubSystems;
using ObjectPool::AudioPoolController;
using SoftParenting::SoftParentingController;
using testing::ElementsAre;
using testing::IsEmpty;

class AudioPartsTest : public EngineTest {};

TEST_F(AudioPartsTest, ThePoolReusesTheLatestElementAndLimitsItsSize) {
    int made = 0;
    std::vector<int> destroyed;
    // Two elements are made in advance, 1 and then 2, and at most two idle ones are kept. The pool
    // works as a stack, so Get returns 2, then 1, and makes 3 when nothing is left.
    ObjectPool::ObjectPool<int> pool([&] { return ++made; }, nullptr, nullptr,
        [&](int element) { destroyed.push_back(element); }, true, 0, 2, 2);
    EXPECT_EQ(pool.CountInactive(), 2);
    EXPECT_EQ(pool.Get(), 2);
    EXPECT_EQ(pool.Get(), 1);
    EXPECT_EQ(pool.Get(), 3);
    EXPECT_EQ(pool.CountAll(), 3);
    // The second release of 3 is refused with a warning. With 3 and 1 back the pool is full, so 2
    // is destroyed instead of kept.
    for (const int element : {3, 3, 1, 2})
        pool.Release(element);
    EXPECT_THAT(Logged(LogLevel::Warning),
        ElementsAre("Trying to release an object that has already been released to the pool."));
    EXPECT_THAT(destroyed, ElementsAre(2));
    EXPECT_EQ(pool.CountInactive(), 2);
    pool.Clear();
    // Clear destroys the idle elements in the order of their release: 3 and then 1.
    EXPECT_THAT(destroyed, ElementsAre(2, 3, 1));
    EXPECT_EQ(pool.CountAll(), 0);

    EXPECT_THROW(
        (ObjectPool::ObjectPool<int>(nullptr, nullptr, nullptr, nullptr, true, 0, 0, 1)), ArgumentNullError);
    EXPECT_THROW((ObjectPool::ObjectPool<int>([] { return 1; }, nullptr, nullptr, nullptr, true, 0, 0, 0)),
        ArgumentError);
}

TEST_F(AudioPartsTest, PooledSourcesSurviveSceneChangesAndLoseTheirClips) {
    const auto controller = Make<AudioPoolController>(3, 4, true);
    EXPECT_EQ(controller->Pool().CountInactive(), 3);
    // The sources must not go with the unloaded scenes, or Get would hand out a destroyed one.
    Part<Scenes>().UnloadAll();
    const Handle<AudioSource> source = controller->Pool().Get();
    EXPECT_EQ(source->Name(), "AudioSource");
    EXPECT_TRUE(source->IsOn());
    source->_clip = Make<AudioClip>(SoundData());
    controller->Pool().Release(source);
    EXPECT_FALSE(source->IsOn());
    EXPECT_FALSE(source->_clip);

    const Handle<AudioSource> lent = controller->Pool().Get();
    // Disposing also destroys a source that is still lent out, so its handle becomes empty.
    controller->Dispose();
    Turn();
    EXPECT_FALSE(lent);
    EXPECT_FALSE(FindNode("[AudioSystem] AudioSourcePool"));
}

TEST_F(AudioPartsTest, ASoftChildFollowsItsLatestParentUntilThatIsDestroyed) {
    const auto controller = Make<SoftParentingController>();
    SceneNode& child = NewNode("Sound");
    SceneNode& first = NewNode("First");
    SceneNode& second = NewNode("Second");
    first.Transform().SetPosition({1, 0, 0});
    controller->SoftParent()->Register(child.Transform(), first.Transform());
    // The second registration replaces the first. If both were kept, the child could end at x = 1.
    controller->SoftParent()->Register(child.Transform(), second.Transform());
    second.Transform().SetPosition({2, 0, 0});
    Turn();
    EXPECT_EQ(child.Transform().Position(), Vector3(2, 0, 0));
    DestroyNow(second);
    Turn();
    EXPECT_EQ(child.Transform().Position(), Vector3(2, 0, 0));

    controller->SoftParent()->Register(child.Transform(), first.Transform());
    // Both calls come before the next frame. A registration that outlasted them would move the
    // child to First at x = 1.
    controller->SoftParent()->Unregister(child.Transform());
    Turn();
    EXPECT_EQ(child.Transform().Position(), Vector3(2, 0, 0));
}

TEST_F(AudioPartsTest, TheEventListenerReportsChangesOfItsObjectUntilItIsDisposed) {
    std::string events;
    SceneNode& node = NewNode("Drum");
    auto& listener = node.Add<ComponentEventListener>();
    // The subscriptions come after the component was added, so its first enabling is not in the
    // text. Destroying an active node reports "off" before "gone".
    listener.OnBehaviourEnable().Subscribe([&] { events += "on "; });
    listener.OnBehaviourDisable().Subscribe([&] { events += "off "; });
    listener.OnBehaviourDestroy().Subscribe([&] { events += "gone "; });
    node.SetActive(false);
    node.SetActive(true);
    DestroyNow(node);
    EXPECT_EQ(events, "off on off gone ");

    SceneNode& other = NewNode("Flute");
    auto& disposed = other.Add<ComponentEventListener>();
    disposed.OnBehaviourDisable().Subscribe([&] { events += "!"; });
    disposed.Dispose();
    other.SetActive(false);
    EXPECT_EQ(events, "off on off gone ");
}

}
