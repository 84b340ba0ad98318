#include "boot/GameTest.h"
#include "content/items/VehicleItems.h"
#include "player/players/PlayerService.h"
#include "session/features/VehicleFeature.h"
#include "things/colorpicker/ColorSelectionScreenView.h"
#include "things/music/MusicCells.h"
#include "things/vehicles/VehicleService.h"
#include "world/entities/components/AudioSourceComponent.h"
#include "world/entities/components/EntityColorComponent.h"
#include "world/entities/components/LockableComponent.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities::Components;

// A player with a car, and its menu.
class PropertyMenusTest : public GameTest {
protected:
    PropertyMenusTest() {
        UseBackend();
        Begin();
        Enter("Robin");
        Call();
    }

    static Vehicle::VehicleService& Vehicles() { return *ServiceLocator::Get<Vehicle::VehicleService>(); }

    static bool HasCar() { return !Vehicles().VehicleByPlayer().Values().empty(); }

    template <class T>
    static Ref<T> Car() {
        const auto entities = ServiceLocator::Get<Entities::EntitySystem>();
        return entities->Get(Vehicles().GetLocalVehicle())->template GetComponent<T>();
    }

    void Call() {
        const auto car = AssetOf(Content::BuildVehicleItems).Items.front();
        Controller().Connection()->Vehicle->SendSpawnVehicle(Color::White, car->Id(), {40, 1, 0}, {});
        TurnUntil(HasCar, SecondsPerFrame);
        Rest();
    }

    // Lets menus fold and screens come to rest.
    void Rest() { Turn(0.1, 8); }
};

TEST_F(PropertyMenusTest, ThePlayerSeesAColorOnTheThingAndKeepsItOrNot) {
    const auto colors = Car<EntityColorComponent>();
    Press("Choose color");
    ComeTo("Colors");
    EXPECT_EQ(FindAny<UI::ColorPicker::ColorSelectionScreenView>()->_title->Text(), "Color of Vehicle");

    // Far to the right is the strongest colour, and a quarter round the ring it lies between yellow and
    // green.
    const auto& ring = Find("Ring")->Require<Rectangle>();
    const auto& shades = Find("Shades")->Require<Rectangle>();
    const auto at = [](const Rectangle& area, const Vector2& place) {
        return Vector2(area.ToWorld({area.Area().Min() + place * area.Area().Size(), 0}));
    };
    Click(at(ring, {0.945f, 0.5f}));
    Click(at(shades, {0.9f, 0.8f}));
    const Color seen = *colors->Color();
    EXPECT_NEAR(seen.R, 0.5f, 0.02f);
    EXPECT_NEAR(seen.G, 1, 0.01f);
    EXPECT_NEAR(seen.B, 0, 0.01f);
    Press("Close");
    ComeTo("HUD");
    EXPECT_EQ(*colors->Color(), Color::White);

    Press("Choose color");
    ComeTo("Colors");
    Click(at(Find("Shades")->Require<Rectangle>(), {0.9f, 0.8f}));
    Press("Confirm");
    ComeTo("HUD");
    TurnUntil([&] { return colors->Color() == Color(Color32(255, 0, 0)); }, SecondsPerFrame);
}

TEST_F(PropertyMenusTest, FromOnePickerToTheOtherMusicIsChosenAndStopped) {
    const auto sound = Car<AudioSourceComponent>();
    Press("Choose color");
    ComeTo("Colors");
    Press("Choose music");
    ComeTo("Music");
    const auto list = FindAny<UI::Music::MusicDynamicScrollView>();
    TurnUntil([&] { return !list->Listing().empty(); }, SecondsPerFrame);
    EXPECT_FALSE(Find("Playing"));
    Click(*list->Listing().front());
    EXPECT_TRUE(Find("Playing"));
    TurnUntil([&] { return sound->AudioId() > 700000; }, SecondsPerFrame);
    Press("Playing");
    TurnUntil([&] { return sound->AudioId() == -1; }, SecondsPerFrame);
    EXPECT_FALSE(Find("Playing"));

    // After the back key, a menu's button still leads to its screen.
    Type({"escape"});
    ComeTo("HUD");
    Press("Choose music");
    ComeTo("Music");
    Press("Close");
    ComeTo("HUD");
}

TEST_F(PropertyMenusTest, TheMenuIsThereWhileThePlayerHasTheThing) {
    const auto isLocked = [] { return Find("Lock")->Get<TweenButton>()->Selected(); };
    EXPECT_FALSE(isLocked());
    Press("Lock");
    TurnUntil([&] { return Car<LockableComponent>()->Lock(); }, SecondsPerFrame);
    EXPECT_TRUE(isLocked());

    // Folded in and out again.
    const auto width = [] { return Find("Row")->Transform().LocalScale().x; };
    EXPECT_EQ(width(), 1);
    Press("Button");
    Rest();
    EXPECT_LT(width(), 0.01f);
    Press("Button");
    Rest();

    Press("Remove");
    TurnUntil([] { return !HasCar(); }, SecondsPerFrame);
    Rest();
    EXPECT_FALSE(Find("Row"));

    Call();
    EXPECT_EQ(width(), 1);
    EXPECT_FALSE(isLocked());
}

}
