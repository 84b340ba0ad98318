#pragma once

#include "avatar/assembly/Wardrobe.h"
#include "engine/core/Event.h"
#include "engine/graphics/Renderer.h"

namespace AvatarAssembly {

// Builds a figure from a race and its clothes, and shows it as one mesh. The bones are authored below this
// object, so the bones, the objects attached to them and the animator survive every build.
//
// A build runs in a later frame than its request, as soon as all needed recipes have been made. Requests that
// come before that share one build. The first build is requested automatically.
class AssembledAvatar final : public Engine::Component {
public:
    using Needs = Engine::Skeleton;
    using Port = Engine::EventPort<void(AssembledAvatar&)>;

    Engine::Handle<Wardrobe> _wardrobe;
    // On a child object that stands before the bones.
    Engine::Handle<Engine::SkinnedMeshRenderer> _renderer;
    // Nothing is built while this is empty.
    std::string _race;

    // --- Race and clothes: changes show after the next build ---

    const std::string& Race() const { return _race; }

    // Requests a build if the race changes. An unknown race is ignored and logged as an error.
    void ChangeRace(std::string_view name);

    // Puts a recipe into a slot, replacing the one there. An unknown recipe clears the slot and is logged as
    // an error.
    void SetSlot(std::string_view slot, std::string_view recipe);
    void ClearSlot(std::string_view slot);

    // The recipe worn in the slot, or an empty name.
    std::string WornRecipe(std::string_view slot) const { return _worn.ValueOr(slot, ""); }

    // Whether there is a recipe in any slot.
    bool IsDressed() const { return !_worn.IsEmpty(); }

    void BuildCharacter();

    // --- Events ---

    // The first build is done.
    Port& CharacterCreated() { return _characterCreated; }

    // A later build is done.
    Port& CharacterUpdated() { return _characterUpdated; }

    // A build begins. Bones of removed recipes still exist, those of new recipes don't yet.
    Port& RecipeUpdated() { return _recipeUpdated; }

    void OnCreated() override { BuildCharacter(); }

    void OnFrame() override;

private:
    // Finds the race and all worn recipes. Returns false while some of them are still being made.
    bool TryFindParts(const AvatarAssembly::Race*& race, std::vector<const Recipe*>& recipes) const;
    void Build(const AvatarAssembly::Race& race, const std::vector<const Recipe*>& recipes);
    void PlaceBones(const AvatarAssembly::Race& race);
    void AddBone(const Recipe::Bone& bone);

    // Recipes by slot, in the order in which the slots were first used.
    Engine::OrderedMap<std::string, std::string> _worn;
    // The frame of the oldest request that no build has served yet, or none.
    std::optional<long> _firstRequestFrame;
    // The frame of the latest request.
    long _lastRequestFrame = 0;
    bool _isCreated = false;
    Engine::Event<void(AssembledAvatar&)> _characterCreated;
    Engine::Event<void(AssembledAvatar&)> _characterUpdated;
    Engine::Event<void(AssembledAvatar&)> _recipeUpdated;
};

}
