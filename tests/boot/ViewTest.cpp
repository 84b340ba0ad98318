#include "boot/InWorldTest.h"
#include "content/items/HouseItems.h"
#include "content/Players.h"
#include "engine/graphics/ClearView.h"
#include "engine/graphics/ParticleSystem.h"
#include "hud/minimap/MinimapView.h"
#include "physics/BoxCollider.h"
#include "physics/Physics.h"
#include "player/click/IWorldClick.h"
#include "session/features/EntityFeature.h"
#include "session/features/HouseFeature.h"
#include "things/houses/HouseService.h"
#include "things/houses/LandPlot.h"
#include "things/slots/SlotController.h"
#include "things/switches/CommandBasedToggle.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using House::HouseService;

namespace {

// A player who stands where something is between him and the usual place of his camera.
class ViewTest : public InWorldTest {
protected:
    // Builds a house in place of the last one, and returns the object that it stands on.
    const SceneNode& Build(const ItemSystem::AItem& item, std::size_t number) {
        const auto houses = ServiceLocator::Get<HouseService>();
        const Handle<House::LandPlot> plot = houses->Terrains().at(number);
        Controller().Connection()->Housing->SendSpawnHouse(Color32(255, 255, 255), item.Id(), plot->SlotId());
        const SceneNode& slot = plot->_slot->Node();
        TurnUntil([&] { return static_cast<bool>(slot.FindDescendant("KeyBox")); }, SecondsPerFrame);
        // Time for the house to grow.
        Turn(0.1, 30);
        return slot;
    }

    // Moves the player to a place and a heading relative to an object, with the camera behind him.
    void Stand(const SceneNode& frame, const Vector3& place, float degrees) {
        const Transform& origin = frame.Transform();
        Player().TeleportTo(origin.ToWorld(place), origin.Rotation() * AngleAxis(degrees, Axis::Up)).Forget();
        Turn(SecondsPerFrame, 3);
        ServiceLocator::Get<CameraSystem::CameraService>()->ForceRecenter();
        Turn(0.1, 12);
    }

    // Whether a tap on the middle of a thing reaches it.
    static bool TakesTap(const SceneNode& thing) {
        const Vector3 middle = thing.Require<BoxCollider>().Bounds().Center;
        const Handle<Camera> camera = Camera::Main();
        const auto press = ServiceLocator::Get<InputSystem::WorldClick::Data::IWorldClick>()->Begin(
            camera, camera->ScreenToRay(Vector2(camera->WorldToScreen(middle))), {});
        return press && std::ranges::any_of(press->Candidates(),
                            [&](const auto& command) { return &command->Thing->Node() == &thing; });
    }

    struct Shares {
        // The part of his body in the picture that nothing covers.
        float Uncovered = 0;
        // The part that can be seen at all, also through something else.
        float Seen = 0;
    };

    static std::vector<Color32> TakePicture() {
        Camera& camera = *Camera::Main();
        const auto texture = Make<RenderTexture>(640, 360);
        camera.SetTargetTexture(texture);
        Part<Graphics>().Draw(camera);
        camera.SetTargetTexture(nullptr);
        return Part<Graphics>().ReadPixels(*texture).Pixels();
    }

    static std::ptrdiff_t CountDifferences(
        const std::vector<Color32>& picture, const std::vector<Color32>& other) {
        return std::ranges::count_if(std::views::iota(std::size_t(0), picture.size()),
            [&](std::size_t i) { return picture[i] != other[i]; });
    }

    static Shares SharesOfBody() {
        Camera& camera = *Camera::Main();
        const LayerMask all = camera.Layers();
        const auto texture = Make<RenderTexture>(128, 72);
        camera.Node().Ensure<RenderSettings>().SetRendersShadows(false);
        camera.SetTargetTexture(texture);
        const auto draw = [&](LayerMask layers) {
            camera.SetLayers(layers);
            Part<Graphics>().Draw(camera);
            return Part<Graphics>().ReadPixels(*texture).Pixels();
        };
        const std::vector<Color32> sky = draw({});
        const std::vector<Color32> body = draw(LayerMask::Of(Content::OwnBodyLayer));
        const std::vector<Color32> scenery = draw({all.Bits & ~LayerMask::Of(Content::OwnBodyLayer).Bits});
        const std::vector<Color32> everything = draw(all);
        camera.SetTargetTexture(nullptr);
        float size = 0;
        Shares shares;
        for (std::size_t i = 0; i < body.size(); ++i) {
            if (body[i] == sky[i])
                continue;
            ++size;
            shares.Uncovered += body[i] == everything[i];
            shares.Seen += scenery[i] != everything[i];
        }
        return {shares.Uncovered / size, shares.Seen / size};
    }
};

}

TEST_F(ViewTest, TreesRoofsAndStairsNeverHideThePlayer) {
    const auto expectVisible = [this](
                                   const char* what, const SceneNode& frame, Vector3 place, float degrees) {
        Stand(frame, place, degrees);
        EXPECT_GT(SharesOfBody().Uncovered, 0.5f) << what;
    };
    const SceneNode& square = Thing("Square");
    expectVisible("the tree that he stands under", square, {4.1f, 0.05f, 14.6f}, 325);
    expectVisible("a tree of the street", square, {6.95f, 0.05f, 45.5f}, 0);
    expectVisible("the parasol", Thing("Cafe"), {-1, 3.25f, 0.3f}, 270);
    expectVisible("the cafe's side", Thing("Cafe"), {1.45f, 0.1f, 0.8f}, 270);
    expectVisible("the cafe's wall, from inside", Thing("Cafe"), {3.3f, 0.1f, -0.9f}, 90);
    expectVisible("the keeper's roof", Thing("Lighthouse"), {2.5f, 0.95f, 1.25f}, 235);
    expectVisible("the lighthouse's door", Thing("Lighthouse"), {0, 0.95f, -3.8f}, 190);
    expectVisible("the eaves", Build(AssetOf(Content::BuildBeachHouseItem), 4), {0.7f, 1.25f, -4.6f}, 100);
    expectVisible("the stairs", Build(AssetOf(Content::BuildTownHouseItem), 0), {-1.1f, 0.4f, 2.4f}, 280);

    // He looks down from the steepest slope.
    Stand(square, {106, 12.4f, 25}, 270);
    const Vector3 camera = Camera::Main()->Transform().Position();
    EXPECT_TRUE(Physics::Raycast({camera, -Axis::Up}, 3)) << "The camera is above the ground.";
}

TEST_F(ViewTest, AtHomeThePlayerIsSeenFromAllSides) {
    const SceneNode& cottage = Build(AssetOf(Content::BuildCottageItem), 2);
    const auto camera = Player().CharacterController()->PlayerCamera();
    // The shortest sight, on slow machines.
    camera->_lens.FarClip = 200;
    for (const auto& [where, place] : {std::pair("at the door", Vector3(-0.8f, 0.4f, -1.9f)),
             {"on the porch", {-3.3f, 0.4f, -2.3f}}, {"in the corner", {-4, 0.4f, 3.5f}}}) {
        Stand(cottage, place, 0);
        for (int heading = 0; heading < 360; heading += 45) {
            camera->SetHeading(static_cast<float>(heading));
            Turn(0.05, 16);
            EXPECT_GT(SharesOfBody().Seen, 0.9f) << where << ", " << heading;
        }
    }
}

TEST_F(ViewTest, InADoorwayNoWallIsCut) {
    const SceneNode& cottage = Build(AssetOf(Content::BuildCottageItem), 2);
    cottage.FindDescendant("Door")->GetInChildren<WorldInteractions::CommandBasedToggle>()->SetToggleState(1);
    Turn(0.1, 20);
    Stand(cottage, {-0.7f, 0.4f, -1.45f}, 0);
    for (int heading = 0; heading < 360; heading += 15) {
        Player().CharacterController()->PlayerCamera()->SetHeading(static_cast<float>(heading));
        Turn(0.05, 20);
        EXPECT_TRUE(Camera::Main()->Get<ClearView>()->_cut == ClearView::NoCut) << heading;
    }
}

TEST_F(ViewTest, WhoeverWalksAlongTheWallToHisClosedFrontDoorSeesIt) {
    std::size_t plot = 0;
    for (const auto item : {Content::BuildCottageItem, Content::BuildBeachHouseItem,
             Content::BuildTownHouseItem, Content::BuildVillaItem}) {
        SCOPED_TRACE(AssetOf(item).Name());
        const auto door = Build(AssetOf(item), plot++).GetInChildren<WorldInteractions::CommandBasedToggle>();
        for (const float heading : {90.0f, 270.0f}) {
            Stand(*door->Node().Parent(), {0.6f, 0.05f, 0.5f}, heading);
            EXPECT_EQ(Camera::Main()->Get<ClearView>()->RestOf(*door), 1) << heading;
        }
    }
}

TEST_F(ViewTest, TapsPassWhatIsInAWallThatTheCameraLooksThrough) {
    const SceneNode& house = Build(AssetOf(Content::BuildTownHouseItem), 2);
    const SceneNode& keys = *house.FindDescendant("KeyBox");
    const SceneNode& lift = *house.FindDescendant("Lift");
    const auto door = house.GetInChildren<WorldInteractions::CommandBasedToggle>();
    door->SetToggleState(1);
    Turn(0.1, 20);
    Stand(house, {-1.2f, 0.4f, -1.8f}, 180);
    EXPECT_TRUE(TakesTap(keys));
    EXPECT_TRUE(TakesTap(door->Node()));
    Stand(house, {-1.6f, 0.4f, -3.6f}, 315);
    EXPECT_FALSE(TakesTap(keys));
    EXPECT_FALSE(TakesTap(door->Node()));

    Stand(house, {-1.9f, 0.4f, 2.6f}, 0);
    EXPECT_TRUE(TakesTap(lift));
    Stand(house, {-2.8f, 0.4f, 3.5f}, 135);
    EXPECT_FALSE(TakesTap(lift));
}

TEST_F(ViewTest, ABenchInAGardenTakesTapsWhileTheCameraLeavesOutTheHouse) {
    const SceneNode& slot = Build(AssetOf(Content::BuildTownHouseItem), 2);
    // He has just come out of the house, and his camera is still in it.
    Stand(slot, {2.6f, 0.05f, -4.7f}, 205);
    const Shell& house = *slot.GetInChildren<Shell>();
    EXPECT_EQ(Camera::Main()->Get<ClearView>()->RestOf(house.Place()), 0);
    const auto seats = slot.GetAllInChildren<SlotSystem::SlotController>();
    EXPECT_TRUE(TakesTap(seats.back()->Node())) << "on the bench";
    EXPECT_FALSE(TakesTap(*slot.FindDescendant("Bell")));
}

TEST_F(ViewTest, TheCafesWallStaysAwayWhereThePlayerIsSeenThroughItsDoorway) {
    const SceneNode& cafe = Thing("Cafe");
    const Handle<Renderer> wall = cafe.FindDescendant("DoorSide")->Get<Renderer>();
    for (float heading = 240; heading <= 300; heading += 10) {
        Stand(cafe, {1.5f, 0.1f, 0.3f}, heading);
        EXPECT_EQ(Camera::Main()->Get<ClearView>()->RestOf(*wall), 0) << heading;
    }
    Stand(cafe, {2.8f, 0.1f, 0.3f}, 315);
    EXPECT_EQ(Camera::Main()->Get<ClearView>()->RestOf(*wall), 1) << "He is in the garden before it.";
    Stand(cafe, {2.2f, 0.1f, 0.15f}, 90);
    EXPECT_EQ(Camera::Main()->Get<ClearView>()->RestOf(*wall), 1) << "He is in its doorway.";
}

TEST_F(ViewTest, InWinterItDoesNotSnowIntoTheRoomThatTheCameraLooksInto) {
    constexpr int Winter = 800'003;
    const SceneNode& house = Build(AssetOf(Content::BuildTownHouseItem), 2);
    ServiceLocator::Get<GameController>()->ThemeChanged(Winter);
    TurnUntil([] { return static_cast<bool>(FindNode("Snowfall")); }, SecondsPerFrame);
    const Handle<ParticleSystem> flakes = Thing("Snowfall").Get<ParticleSystem>();
    Stand(house, {-1.9f, 0.1f, -7}, 0);
    Turn(0.1, 40);
    EXPECT_TRUE(flakes->IsEnabled());
    const int count = flakes->ParticleCount();
    Stand(house, {-1.9f, 0.4f, -2.5f}, 0);
    EXPECT_TRUE(Camera::Main()->Get<ClearView>()->_openHouse);
    EXPECT_FALSE(flakes->IsEnabled());
    // He has just come out of the house, and his camera is still in it.
    Stand(house, {-1.9f, 0.1f, -7}, 180);
    EXPECT_TRUE(flakes->IsEnabled());
    EXPECT_GE(flakes->ParticleCount(), count) << "The sky is full of them at once.";
}

TEST_F(ViewTest, SnowFallsAroundAPlayerHoweverFastHeTravels) {
    constexpr int Winter = 800'003;
    ServiceLocator::Get<GameController>()->ThemeChanged(Winter);
    TurnUntil([] { return static_cast<bool>(FindNode("Snowfall")); }, SecondsPerFrame);
    const Handle<ParticleSystem> flakes = Thing("Snowfall").Get<ParticleSystem>();
    // Flakes that have come down as far as his eyes.
    const auto count = [&] {
        const Vector3 eye = Camera::Main()->Transform().Position();
        return std::ranges::count_if(flakes->Particles(), [&](const Particle& flake) {
            return flake.Position.y < eye.y && Distance(flake.Position, eye) < 12;
        });
    };
    Stand(Thing("Cafe"), {0, 0.1f, -7}, 0);
    Turn(0.1, 90);
    const auto before = count();
    EXPECT_GT(before, 50);
    Stand(Thing("Cafe"), {0, 0.1f, -50}, 0);
    EXPECT_GT(count(), before / 2);
}

TEST_F(ViewTest, ThePlayerShinesThroughACounter) {
    Stand(Thing("Cafe"), {0, 0.1f, -2.7f}, 180);
    const Shares shares = SharesOfBody();
    EXPECT_LT(shares.Uncovered, 0.6f);
    EXPECT_GT(shares.Seen, 0.95f);
}

TEST_F(ViewTest, ThePlayerDoesNotShineThroughHisGuitar) {
    const SceneNode& stage = Thing("Stage");
    StandBefore(stage, {0, 0, -2.6f});
    Tap(stage.FindDescendant("Seat")->Transform().Position());
    TurnUntil([&] { return Held() == "Guitar"; }, SecondsPerFrame);
    Turn(SecondsPerFrame, 60);
    const std::vector<Color32> with = TakePicture();
    Camera::Main()->Get<ClearView>()->_showsHiddenBody = false;
    EXPECT_LT(CountDifferences(with, TakePicture()), 100) << "Nothing else is before him.";
}

TEST_F(ViewTest, OnlyTheLampVanishesThatHangsBeforeTheCamera) {
    // It hangs in the middle of the house.
    const SceneNode& villa = Build(AssetOf(Content::BuildVillaItem), 3);
    Stand(villa, {0, 0.5f, 2.4f}, 0);
    const std::vector<Color32> without = TakePicture();
    auto& gaps = Camera::Main()->Get<ClearView>()->_gaps;
    EXPECT_FALSE(gaps.empty());
    gaps.clear();
    const std::vector<Color32> with = TakePicture();
    const auto lamp = CountDifferences(with, without);
    EXPECT_GT(lamp, 0);
    EXPECT_LT(lamp, std::ssize(with) / 2);
}

TEST_F(ViewTest, APlayerOnASofaIsInTheMiddleOfThePicture) {
    const SceneNode& villa = Build(AssetOf(Content::BuildVillaItem), 3);
    const SlotSystem::SlotController& seat = *villa.GetInChildren<SlotSystem::SlotController>();
    const auto heightOfEyes = [] {
        const Vector3 eyes = Player().Root()->FindDescendant("Eyes")->Transform().Position();
        return Camera::Main()->WorldToScreen(eyes).y / 1080;
    };
    Stand(seat.SafeRespawn()->Node(), {}, 180);
    const float standing = heightOfEyes();
    // Also on the way to the seat and back.
    const auto expectInMiddle = [&] {
        float farthest = 0;
        for (int i = 0; i < 120; ++i) {
            Turn(SecondsPerFrame);
            farthest = std::max(farthest, std::abs(heightOfEyes() - standing));
        }
        EXPECT_LT(farthest, 0.13f);
    };
    Controller().Connection()->Entity->SendSlotUpdate(seat.Id(), Player().Entity()->Id(), true, "");
    TurnUntil([] { return static_cast<bool>(Player().Root()->Parent()); }, SecondsPerFrame);
    expectInMiddle();

    Type({"space"});
    TurnUntil([] { return !Player().Root()->Parent(); }, SecondsPerFrame);
    expectInMiddle();
}

TEST_F(ViewTest, ThePlayerIsAimedPastOnHisSideOfAWall) {
    const Transform& cafe = Thing("Cafe").Transform();
    // How far the point past which he aims is beside him, at this distance from the wall to his right.
    const auto widthAt = [&](float distance) {
        Player().TeleportTo(cafe.ToWorld({0, 0.1f, 1.7f + distance}), cafe.Rotation() * Axis::Right).Forget();
        Turn(SecondsPerFrame, 40);
        return Player().Root()->FindDescendant("Shoulder")->Transform().LocalPosition().x;
    };
    EXPECT_LT(widthAt(0.4f), 0.3f);
    EXPECT_GT(widthAt(1.2f), 0.6f);
}

TEST_F(ViewTest, TheMapShowsWherePlayersAreAlsoInTheHills) {
    const auto placeOnMap = [this](const Vector3& place) {
        Player().TeleportTo(place, Axis::Forward).Forget();
        Turn(SecondsPerFrame);
        return FindAny<Minimap::MinimapView>()->_localPlayerIcon->Transform().LocalPosition();
    };
    const Vector3 unit = placeOnMap({1, 20, 1}) - placeOnMap({0, 20, 0});
    const Vector3 way = placeOnMap({150, 20, -150}) - placeOnMap({0, 20, 0});
    EXPECT_LT(Distance(way, unit * Vector3(150, -150, 0)), 1);
}
