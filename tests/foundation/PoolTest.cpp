/*
 * Exercises pooling of scene copies made from a blueprint and of plain objects found by their
 * class. Instantiate() and Construct() hand out a free instance or make one; Destroy() and
 * Dispose() give it back for reuse. Instances that implement IPoolable are told of each step, and
 * the recorder turns these calls into a string that the tests compare.
 */
#include "foundation/pools/Pool.h"

#include "engine/scene/Scene.h"
#include "support/EngineTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay::Utils::Poolable;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Records the calls of the pool: made, handed out, recycled.
class PoolRecorder : public IPoolable {
public:
    void OnConstruct() override { Events += 'm'; }

    void OnCreate() override { Events += 'h'; }

    void OnRecycle() override { Events += 'r'; }

    std::string Events;
};

class Spark : public Component, public PoolRecorder {};

class Letter : public Counted, public PoolRecorder {};

// Without a default constructor the pool has no way to make one, so its instances must be supplied
// from outside.
class Numbered : public Counted {
public:
    explicit Numbered(int number)
        : Number(number) {}

    int Number;
};

void BuildSpark(SceneNode& root) {
    root.SetName("Spark");
    root.Add<Spark>();
    // The child has a recorder too, which shows whether the pool also notifies components below
    // the root.
    root.AddChild("Glow").Add<Spark>();
}

}

class PoolTest : public EngineTest {
protected:
    const Handle<Spark> Blueprint = TemplateOf<Spark>(BuildSpark);
};

TEST_F(PoolTest, ACopyIsReusedUnchanged) {
    const Handle<Spark> spark = Pool::Instantiate(Blueprint);
    EXPECT_EQ(spark->Name(), "Spark # 0");
    spark->Transform().SetLocalScale(Vector3(3));
    Pool::Destroy(spark);
    // Giving a copy back only switches its node off; the handle stays valid.
    EXPECT_FALSE(spark->Node().IsActive());

    EXPECT_EQ(Pool::Instantiate(Blueprint), spark);
    EXPECT_TRUE(spark->Node().IsActive());
    // The pool does not undo changes: a scale of 3 survives the round trip, so users must reset
    // such state themselves.
    EXPECT_EQ(spark->Transform().LocalScale(), Vector3(3));
    EXPECT_EQ(spark->Events, "mhrh");
    // Only the component at the root is notified.
    EXPECT_EQ(spark->Node().Child(0).Get<Spark>()->Events, "");
    // The first copy is still in use, so a second one is made and gets the next number.
    EXPECT_EQ(Pool::Instantiate(Blueprint)->Name(), "Spark # 1");
}

TEST_F(PoolTest, TheCopyThatHasBeenFreeLongestIsReusedFirst) {
    const Handle<Spark> a = Pool::Instantiate(Blueprint);
    const Handle<Spark> b = Pool::Instantiate(Blueprint);
    Pool::Destroy(b);
    Pool::Destroy(a);
    // The free copies form a queue: b was returned first and therefore leaves first.
    EXPECT_EQ(Pool::Instantiate(Blueprint), b);
    EXPECT_EQ(Pool::Instantiate(Blueprint), a);
}

TEST_F(PoolTest, ACopyIsPutUnderItsParentAndThenToItsPlace) {
    SceneNode& parent = NewNode("Parent");
    parent.Transform().SetLocalPosition({10, 0, 0});
    const Handle<Spark> under = Pool::Instantiate(Blueprint, {parent});
    EXPECT_EQ(under->Node().Parent(), &parent);
    // Without a position the copy sits at its parent's origin.
    EXPECT_EQ(under->Transform().LocalPosition(), Vector3(0));

    const Handle<Spark> placed =
        Pool::Instantiate(Blueprint, {parent, Vector3(12, 0, 0), Quaternion(1, 0, 0, 0)});
    // The given position is in world space: 12 less the parent's 10 leaves 2.
    EXPECT_EQ(placed->Transform().LocalPosition(), Vector3(2, 0, 0));
    Pool::Destroy(placed);
    EXPECT_EQ(placed->Node().Parent(), nullptr);
    // Detaching keeps the local position, so the copy now stands at 2 in the world and no longer
    // at 12.
    EXPECT_EQ(placed->Transform().LocalPosition(), Vector3(2, 0, 0));
}

TEST_F(PoolTest, ACopyThatIsReturnedTwiceIsFreeOnce) {
    const Handle<Spark> spark = Pool::Instantiate(Blueprint);
    Pool::Destroy(spark);
    Pool::Destroy(spark);
    EXPECT_THAT(Logged(LogLevel::Warning),
        ElementsAre("[PoolObject:Recycle()] -> ActiveInstance does not contains the instance."));
    // The second return still calls OnRecycle(), hence the double "r", but the copy is listed as
    // free only once. Otherwise two callers could be given the same copy.
    EXPECT_EQ(spark->Events, "mhrr");
    EXPECT_EQ(Pool::GetPool(spark->Node())->InactiveInstances().size(), 1u);

    SceneNode& stranger = NewNode("Stranger");
    // A node that did not come from a pool is left alone and stays active.
    Pool::Destroy(Handle(stranger));
    EXPECT_TRUE(stranger.IsActive());
}

TEST_F(PoolTest, ThePoolForgetsDestroyedCopies) {
    const Handle<Spark> spark = Pool::Instantiate(Blueprint);
    const Handle<Spark> freed = Pool::Instantiate(Blueprint);
    Pool::Destroy(freed);
    // Fetched now, because the lookup goes through the node of a copy and both nodes are about to
    // be destroyed.
    const Ref<PoolSceneNode> pool = Pool::GetPool(spark->Node());
    DestroyNow(spark->Node());
    DestroyNow(freed->Node());
    // One copy was in use and one was free; both are forgotten, so the numbering is back at 0.
    EXPECT_EQ(Pool::Instantiate(Blueprint)->Name(), "Spark # 0");
    EXPECT_EQ(pool->AllInstances().size(), 1u);
}

TEST_F(PoolTest, ClearingDestroysAllCopiesAndTheNextOneStartsANewPool) {
    const Handle<Spark> a = Pool::Instantiate(Blueprint);
    const Handle<Spark> b = Pool::Instantiate(Blueprint);
    // Any copy identifies its pool, so passing a clears b as well. The handles turn false once
    // their objects are destroyed.
    Pool::ClearPool(a);
    Turn();
    EXPECT_FALSE(a || b);

    const Handle<Spark> next = Pool::Instantiate(Blueprint);
    EXPECT_EQ(next->Name(), "Spark # 0");
    Pool::ClearAll();
    Turn();
    EXPECT_FALSE(next);
    EXPECT_THAT(PoolObject<>::AllPools(), IsEmpty());
}

TEST_F(PoolTest, NullArgumentsAreLoggedAsErrors) {
    const Handle<Spark> none;
    // A null argument does not throw: it is logged, and Instantiate() returns an empty handle.
    EXPECT_FALSE(Pool::Instantiate(none));
    Pool::Destroy(none);
    Pool::AddInstance(none);
    Pool::ClearPool(none);
    EXPECT_THAT(Logged(LogLevel::Error),
        ElementsAre("[Pool:Instantiate()] -> Blueprint cant be null.",
            "[Pool:Destroy()] -> Instance cant be null.", "[Pool:AddInstance()] -> Instance cant be null.",
            "[Pool:ClearPool()] -> Instance cant be null."));
}

TEST_F(PoolTest, PlainObjectsArePooledByTheirClass) {
    const Ref<Letter> letter = Pool::Construct<Letter>();
    Pool::Dispose(letter);
    EXPECT_EQ(Pool::Construct<Letter>(), letter);
    EXPECT_EQ(letter->Events, "mhrh");
    // The first letter is in use again, so another one has to be made.
    EXPECT_NE(Pool::Construct<Letter>(), letter);
    Pool::ClearPool(letter);
    EXPECT_FALSE(PoolObject<Letter>::Instance());

    // The pool cannot make these itself.
    EXPECT_FALSE(Pool::Construct<Numbered>());
    Pool::FillInstances(std::vector{Make<Numbered>(1), Make<Numbered>(2)});
    EXPECT_EQ(Pool::Construct<Numbered>()->Number, 1);
    EXPECT_EQ(Pool::Construct<Numbered>()->Number, 2);
    // Dropping a reference does not return an object. Both were handed out and neither was
    // disposed, so nothing is left.
    EXPECT_FALSE(Pool::Construct<Numbered>());
}

TEST_F(PoolTest, ACopyReturnedWhileItsParentIsDestroyedIsNotReused) {
    class Owner : public Component {
    public:
        // The item is a child of the owner and goes down with it, so it is returned to the pool in
        // the middle of its own destruction. If the pool listed it as free, the next Instantiate()
        // would hand out a dead copy.
        void OnDestroyed() override { Pool::Destroy(Item); }

        Handle<Spark> Item;
    };

    auto& owner = NewNode("Owner").Add<Owner>();
    owner.Item = Pool::Instantiate(Blueprint, {owner.Node()});
    DestroyNow(owner.Node());
    Turn();
    const Handle<Spark> next = Pool::Instantiate(Blueprint);
    ASSERT_TRUE(next);
    EXPECT_TRUE(next->Node().IsActive());
}
