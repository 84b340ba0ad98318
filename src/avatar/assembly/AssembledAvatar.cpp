#include "avatar/assembly/AssembledAvatar.h"

#include "avatar/assembly/FigureMesh.h"
#include "engine/core/Clock.h"

#include <set>

namespace AvatarAssembly {

using namespace Engine;

void AssembledAvatar::ChangeRace(std::string_view name) {
    if (name == _race)
        return;
    if (!_wardrobe->HasRace(name)) {
        Log::Error(fmt::format("There is no race '{}'.", name), this);
        return;
    }
    _race = name;
    BuildCharacter();
}

void AssembledAvatar::SetSlot(std::string_view slot, std::string_view recipe) {
    if (!_wardrobe->HasRecipe(recipe)) {
        Log::Error(fmt::format("There is no recipe '{}' for the slot '{}'.", recipe, slot), this);
        ClearSlot(slot);
        return;
    }
    _worn[slot] = recipe;
}

void AssembledAvatar::ClearSlot(std::string_view slot) {
    _worn.Remove(slot);
}

void AssembledAvatar::BuildCharacter() {
    _lastRequestFrame = Clock::FrameNumber();
    if (!_firstRequestFrame)
        _firstRequestFrame = _lastRequestFrame;
}

void AssembledAvatar::OnFrame() {
    const long now = Clock::FrameNumber();
    if (!_firstRequestFrame || *_firstRequestFrame == now || _race.empty())
        return;
    const AvatarAssembly::Race* race = nullptr;
    std::vector<const Recipe*> recipes;
    if (!TryFindParts(race, recipes))
        return;
    // A request from this very frame gets a build of its own in a later one.
    _firstRequestFrame = _lastRequestFrame == now ? std::optional(now) : std::nullopt;
    Build(*race, recipes);
    if (std::exchange(_isCreated, true))
        _characterUpdated.Raise(*this);
    else
        _characterCreated.Raise(*this);
}

bool AssembledAvatar::TryFindParts(
    const AvatarAssembly::Race*& race, std::vector<const Recipe*>& recipes) const {
    // All are requested before any is tested, so that they are made in parallel.
    race = _wardrobe->FindRace(_race);
    for (const auto& [slot, name] : _worn)
        recipes.push_back(_wardrobe->FindRecipe(name));
    return race && std::ranges::find(recipes, nullptr) == recipes.end();
}

void AssembledAvatar::Build(const AvatarAssembly::Race& race, const std::vector<const Recipe*>& recipes) {
    _recipeUpdated.Raise(*this);
    PlaceBones(race);
    std::set<std::string_view> hidden;
    for (const Recipe* recipe : recipes) {
        hidden.insert(recipe->Hides.begin(), recipe->Hides.end());
        for (const Recipe::Bone& bone : recipe->Bones)
            AddBone(bone);
    }
    FigureMesh mesh;
    const auto add = [&](const std::vector<Piece>& pieces) {
        for (const Piece& piece : pieces) {
            if (!hidden.contains(piece.Region))
                mesh.Add(piece);
        }
    };
    add(race.Body);
    for (const Recipe* recipe : recipes)
        add(recipe->Pieces);
    mesh.Show(*_renderer, Node());
}

void AssembledAvatar::PlaceBones(const AvatarAssembly::Race& race) {
    Skeleton& skeleton = Node().Require<Skeleton>();
    for (const auto& [name, rest] : race.Bones)
        skeleton.SetRest(skeleton.IndexOf(name), rest);
    // Other components may read the bones' positions before the next pose.
    skeleton.Apply();
}

void AssembledAvatar::AddBone(const Recipe::Bone& bone) {
    if (Node().FindDescendant(bone.Name))
        return;
    const Handle<SceneNode> parent = Node().FindDescendant(bone.Parent);
    if (!parent) {
        Log::Error(fmt::format("The figure has no bone '{}' for '{}'.", bone.Parent, bone.Name), this);
        return;
    }
    parent->AddChild(bone.Name).Transform().SetLocalPlace(
        bone.Rest.Position, bone.Rest.Rotation, bone.Rest.Scale);
}

}
