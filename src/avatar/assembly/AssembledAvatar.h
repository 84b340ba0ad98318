#pragma once

#include "avatar/assembly/Wardrobe.h"
#include "engine/core/Event.h"
#include "engine/graphics/Renderer.h"

namespace AvatarAssembly {

// Puts a figure together from a race and what it wears, and shows it as one mesh. Its bones are authored
// below it, so they, what hangs on them and the animator live through every change.
//
// A build takes place in a later frame than it was asked for, as soon as all that is worn then has been made.
// All that were asked for until then are one. The first one comes by itself.
class AssembledAvatar final : public Engine::Component {
public:
    using Needs = Engine::Skeleton;
    using Port = Engine::EventPort<void(AssembledAvatar&)>;

    Engine::Handle<Wardrobe> _wardrobe;
    // On an object of its own, before the bones.
    Engine::Handle<Engine::SkinnedMeshRenderer> _renderer;
    // It is never built without one.
    std::string _race;

    // --- What it is made of; to be seen after the next build ---

    const std::string& Race() const { return _race; }

    // Asks for a build, if it is another one. An unknown one is refused with an error in the log.
    void ChangeRace(std::string_view name);

    // Puts something on in a slot, in place of what is there. An unknown recipe clears the slot, with an
    // error in the log.
    void SetSlot(std::string_view slot, std::string_view recipe);
    void ClearSlot(std::string_view slot);

    // The recipe worn in the slot, or an empty name.
    std::string WornRecipe(std::string_view slot) const { return _worn.ValueOr(slot, ""); }

    void BuildCharacter();

    // --- What has happened ---

    // The figure is there for the first time.
    Port& CharacterCreated() { return _characterCreated; }

    // It has been built anew.
    Port& CharacterUpdated() { return _characterUpdated; }

    // A build begins: recipes that have been taken off still have their bones, new ones have none yet.
    Port& RecipeUpdated() { return _recipeUpdated; }

    void OnCreated() override { BuildCharacter(); }

    void OnFrame() override;

private:
    // The race and all that is worn; false while some of it is still being made.
    bool Find(const AvatarAssembly::Race*& race, std::vector<const Recipe*>& recipes) const;
    void Build(const AvatarAssembly::Race& race, const std::vector<const Recipe*>& recipes);
    void PlaceBones(const AvatarAssembly::Race& race);
    void AddBone(const Recipe::Bone& bone);

    // Recipes by slot, in the order in which the slots were first used.
    Engine::OrderedMap<std::string, std::string> _worn;
    // The frames in which the oldest and the latest build were asked for that have not taken place.
    std::optional<long> _askedFirst;
    long _askedLast = 0;
    bool _isCreated = false;
    Engine::Event<void(AssembledAvatar&)> _characterCreated;
    Engine::Event<void(AssembledAvatar&)> _characterUpdated;
    Engine::Event<void(AssembledAvatar&)> _recipeUpdated;
};

}
