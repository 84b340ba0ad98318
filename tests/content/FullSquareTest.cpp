#include "avatar/assembly/AssembledAvatar.h"
#include "content/avatar/Anatomy.h"
#include "content/avatar/Figure.h"
#include "content/houses/Houses.h"
#include "content/houses/Street.h"
#include "content/items/AvatarItems.h"
#include "content/items/HoldableItems.h"
#include "content/items/Tags.h"
#include "content/parcels/Parcels.h"
#include "content/Square.h"
#include "content/things/Things.h"
#include "content/vehicles/CarBody.h"
#include "content/vehicles/Cars.h"
#include "content/vehicles/Road.h"
#include "engine/device/DeviceInfo.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "foundation/services/ServiceLocator.h"
#include "player/cameras/CameraService.h"
#include "support/EngineTest.h"
#include "world/items/AvatarItem.h"
#include "world/items/HoldableItem.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using AvatarAssembly::AssembledAvatar;

namespace {

// Copies what can be seen of an object and its children, without their behaviour.
void CopyLooks(const SceneNode& from, SceneNode& to) {
    const Transform& place = from.Transform();
    to.Transform().SetLocalPlace(place.LocalPosition(), place.LocalRotation(), place.LocalScale());
    to.SetActive(from.IsActiveSelf());
    if (const auto original = from.Get<MeshRenderer>()) {
        auto& renderer = to.Add<MeshRenderer>();
        renderer.SetMesh(original->Mesh());
        renderer.SetSharedMaterials(original->SharedMaterials());
        renderer.SetCastsShadows(original->CastsShadows());
    }
    for (const Handle<SceneNode>& child : from.Children())
        CopyLooks(*child, to.AddChild(child->Name()));
}

void BuildThings(SceneNode& root) {
    // The things include the fountain's sound, which belongs to this object.
    root.AddChild("Fountain");
    Content::AddThings(root);
}

void BuildFullTown(Scene& scene) {
    Content::BuildTown(scene);
    for (const BuildFunction build : {BuildThings, Content::BuildStreet, Content::Parcels::BuildParcels})
        CopyLooks(TemplateOf(build), scene.Add("Part"));
    constexpr std::array<BuildFunction, 6> Houses{Content::BuildTownHouse, Content::BuildTownHouse,
        Content::BuildVilla, Content::BuildCottage, Content::BuildBeachHouse, Content::BuildBeachHouse};
    for (std::size_t i = 0; i < Houses.size(); ++i) {
        SceneNode& house = scene.Add("House");
        CopyLooks(TemplateOf(Houses[i]), house);
        house.Transform().SetLocalPosition(Content::Plots[i].Middle);
        house.Transform().SetLocalEuler({0, Content::Plots[i].Degrees, 0});
    }
}

}

class FullSquareTest : public EngineTest {
protected:
    static constexpr int Players = 100;

    FullSquareTest() {
        Part<DeviceInfo>().SetScreenSize(320, 180);
        Utils::ServiceLocator::Add(Make<CameraSystem::CameraService>());
        AssetOf(Content::BuildTags);
        Part<Scenes>().LoadNow("Town", BuildFullTown);
        Camera::Main()->Transform().SetPlacement({0, 4, -17}, FromEuler(10, 0, 0));
        AddCars();
        AddHoldables();
        for (int i = 0; i < Players; ++i)
            AddPlayer(i);
        // On a busy machine, one wait for all of them would count as a hang.
        for (int count = 1; count <= Players; ++count)
            TurnUntil([&] { return _dressed >= count; });
        TurnUntil([this] { return !Game.HasOutsideWork(); });
        Part<Graphics>().OpenOffscreen();
    }

    // The players stand in rows, each in other clothes than his neighbours.
    void AddPlayer(int number) {
        SceneNode& figure = NewNode("Player");
        figure.Transform().SetLocalScale(Vector3(Content::Avatar::FigureScale));
        figure.Transform().SetPosition(
            {static_cast<float>(number % 10) * 2 - 9, 0, static_cast<float>(number / 10) * 2 - 9});
        Content::Avatar::BuildFigure(figure);
        auto& avatar = *figure.Get<AssembledAvatar>();
        avatar.ChangeRace(number % 3 == 0 ? "Pip" : "Adam");
        std::map<std::string, std::vector<Ref<ItemSystem::Avatar::AvatarItem>>> clothes;
        for (const auto& item : AssetOf(Content::BuildAvatarItems).Items) {
            const Ref<ItemSystem::Avatar::AvatarItem> piece(
                dynamic_cast<ItemSystem::Avatar::AvatarItem*>(item.Get()));
            clothes[piece->WardrobeRecipeReference.SlotType].push_back(piece);
        }
        // The default clothes, and now and then something more.
        auto choice = static_cast<std::size_t>(number);
        for (const auto& [slot, pieces] : clothes) {
            if (pieces.front()->DefaultItem || ++choice % 3 == 0)
                avatar.SetSlot(
                    slot, pieces[choice % pieces.size()]->WardrobeRecipeReference.WardrobeRecipeName);
        }
        avatar.CharacterCreated().Subscribe([this](AssembledAvatar&) { ++_dressed; });
    }

private:
    // Adds cars, which stand along the whole road.
    void AddCars() {
        constexpr std::array<BuildFunction, 4> Kinds{Content::Vehicles::BuildCityCar,
            Content::Vehicles::BuildVan, Content::Vehicles::BuildRoadster, Content::Vehicles::BuildOffRoader};
        for (const BuildFunction build : Kinds)
            Await(TemplateOf(build).Get<Content::Vehicles::CarBodyView>()->Show());
        constexpr int Cars = 20;
        for (int i = 0; i < Cars; ++i) {
            SceneNode& car = NewNode("Car");
            CopyLooks(TemplateOf(Kinds[i % Kinds.size()]), car);
            const auto road = Content::Vehicles::RoadAt(Content::Vehicles::RoadLength() / Cars * i);
            car.Transform().SetPlacement(road.Position, LookRotation(road.Ahead));
        }
    }

    // Adds things that players have put down, in a spiral round the fountain.
    void AddHoldables() {
        const auto& items = AssetOf(Content::BuildHoldableItems).Items;
        constexpr int Things = 400;
        for (int i = 0; i < Things; ++i) {
            const auto& item =
                dynamic_cast<const ItemSystem::Holdables::HoldableItem&>(*items[i % items.size()]);
            SceneNode& thing = NewNode("Thing");
            CopyLooks(
                *Await(Part<ContentStore>().Load<SceneNode>(item.ObjectTemplate.RuntimeKey()).Result), thing);
            const auto number = static_cast<float>(i);
            thing.Transform().SetPosition(
                FromEuler(0, number * 137.5f, 0) * Axis::Forward * std::sqrt(number + 20));
        }
    }

    int _dressed = 0;
};

// More triangles would be too slow on a laptop.
TEST_F(FullSquareTest, AFullSquareIsDrawnWithFewTriangles) {
    Turn(0.02, 2);
    const std::size_t triangles = Part<Graphics>().LastFrame().Triangles;
    EXPECT_LT(triangles, 1'000'000);
    EXPECT_GT(triangles, 100'000) << "there is something to see";
}
