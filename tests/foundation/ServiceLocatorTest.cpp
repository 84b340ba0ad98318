/*
 * Checks how a registry keyed by type adds, finds and removes services. Till counts its disposals
 * and notes whether the registry could still find it at that moment; Shelf has nothing to dispose.
 * The tests keep their own reference to a Till, so its counters can still be read after removal.
 */
#include "foundation/services/ServiceLocator.h"

#include "support/EngineTest.h"

using namespace Quenlow::Zimbary::Gameplay::Utils;
using namespace Engine;

namespace Shop {

class ITill {
public:
    virtual ~ITill() = default;
};

class Till : public Counted, public ITill, public IDisposable {
public:
    void Dispose() override {
        ++Disposals;
        // Looks up Till itself, so this turns true only for a service added as Till, not as ITill.
        WasFoundWhileDisposed = static_cast<bool>(ServiceLocator::TryGet<Till>());
    }

    int Disposals = 0;
    bool WasFoundWhileDisposed = false;
};

class Shelf : public Counted {};

}

using namespace Shop;

class ServiceLocatorTest : public EngineTest {};

TEST_F(ServiceLocatorTest, AServiceIsFoundOnlyUnderTheTypeItWasAddedAs) {
    const Ref<Till> till = Make<Till>();
    ServiceLocator::Add<ITill>(till);

    EXPECT_EQ(ServiceLocator::Get<ITill>().Get(), till.Get());
    EXPECT_FALSE(ServiceLocator::TryGet<Till>());
    try {
        ServiceLocator::Get<Till>();
        FAIL();
    } catch (const MissingServiceError& error) {
        EXPECT_STREQ(error.what(), "Service Shop.Till is not registered");
    }
}

TEST_F(ServiceLocatorTest, ASecondServiceOfATypeIsRefused) {
    const Ref<Till> first = Make<Till>();
    ServiceLocator::Add<ITill>(first);
    try {
        ServiceLocator::Add<ITill>(Make<Till>());
        FAIL();
    } catch (const InvalidOperationError& error) {
        EXPECT_STREQ(error.what(), "Service Shop.ITill is already provided by Shop.Till");
    }
    EXPECT_EQ(ServiceLocator::Get<ITill>().Get(), first.Get());

    // A null service throws and leaves no entry behind, so the lookup after it finds nothing.
    EXPECT_THROW(ServiceLocator::Add<Shelf>(nullptr), ArgumentNullError);
    EXPECT_FALSE(ServiceLocator::TryGet<Shelf>());
}

TEST_F(ServiceLocatorTest, RemovingDisposesOnRequestWhileTheServiceCanStillBeFound) {
    const Ref<Till> till = Make<Till>();
    ServiceLocator::Add<Till>(till);
    ServiceLocator::Remove<Till>(AutoDispose::Yes);
    EXPECT_EQ(till->Disposals, 1);
    EXPECT_TRUE(till->WasFoundWhileDisposed);
    EXPECT_FALSE(ServiceLocator::TryGet<Till>());

    // Nothing is registered now, so this removal does nothing and the count stays at 1.
    ServiceLocator::Remove<Till>(AutoDispose::Yes);
    ServiceLocator::Add<Till>(till);
    ServiceLocator::Remove<Till>(AutoDispose::No);
    EXPECT_EQ(till->Disposals, 1);
    EXPECT_FALSE(ServiceLocator::TryGet<Till>());

    // Shelf is not IDisposable, so even AutoDispose::Yes just removes it.
    ServiceLocator::Add<Shelf>(Make<Shelf>());
    ServiceLocator::Remove<Shelf>(AutoDispose::Yes);
    EXPECT_FALSE(ServiceLocator::TryGet<Shelf>());
}
