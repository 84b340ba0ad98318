#pragma once

#include "animation/AnimatorController.h"
#include "animation/Skeleton.h"

#include <memory>
#include <vector>

namespace Engine {

class AnimatorPlayback;
class Renderer;

// Whether figures that no camera sees are posed. Their states, behaviours and events go on in any case.
enum class AnimatorCulling { AlwaysPose, SkipUnseen };

// Moves the bones, or other named objects, below its own by the states of a controller. Clip events reach the
// components beside it as messages; in a blend only those of the heaviest clip.
class Animator final : public Component {
public:
    using Needs = Skeleton;

    Animator();
    ~Animator() override;

    // The id of a parameter name: the same in all controllers and all runs.
    static constexpr int Hash(std::string_view name) {
        std::uint32_t hash = 2166136261u;
        for (const char letter : name)
            hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        return static_cast<int>(hash);
    }

    const Ref<AnimatorController>& Controller() const { return _controller; }

    // States, parameters and behaviours go on if both have the same base, else they begin anew.
    void SetController(AnimatorController& controller);

    // --- Parameters, by id: setting one that the controller has not got does nothing, reading it gives 0 ---

    void SetFloat(int id, float value);
    void SetInt(int id, int value);
    void SetBool(int id, bool value);
    // Stays set until a transition uses it up.
    void SetTrigger(int id);
    void ResetTrigger(int id);
    float GetFloat(int id) const;
    int GetInt(int id) const;
    bool GetBool(int id) const;

    // --- States ---

    // The state that plays; during a blend still the former one. None if there is no such layer.
    std::optional<AnimatorStateInfo> CurrentState(int layer = 0) const;
    // The state that is being blended in, or none.
    std::optional<AnimatorStateInfo> NextState(int layer = 0) const;

    bool IsInTransition(int layer = 0) const { return NextState(layer).has_value(); }

    // The behaviours of this class, or base class, in all states.
    template <class T>
    std::vector<Ref<T>> Behaviours() const {
        std::vector<Ref<T>> found;
        for (const Ref<StateBehaviour>& behaviour : AllBehaviours()) {
            if (T* const wanted = dynamic_cast<T*>(behaviour.Get()))
                found.emplace_back(wanted);
        }
        return found;
    }

    // --- Layers ---

    // -1 if there is none of this name.
    int LayerIndex(std::string_view name) const;
    // The lowest layer always counts in full. Does nothing for a layer that does not exist.
    void SetLayerWeight(int layer, float weight);
    float LayerWeight(int layer) const;

    AnimatorCulling Culling() const { return _culling; }

    void SetCulling(AnimatorCulling culling) { _culling = culling; }

    // Goes on by so many seconds. The engine does this in each frame.
    void Advance(float seconds, Skeleton& skeleton);

    void OnCreated() override;

private:
    std::vector<Ref<StateBehaviour>> AllBehaviours() const;
    void Set(int id, AnimatorParameterType type, double value);
    bool IsSeen();

    Ref<AnimatorController> _controller;
    // Shared with a frame that is under way: its callbacks may give the animator another controller.
    std::shared_ptr<AnimatorPlayback> _playback;
    AnimatorCulling _culling = AnimatorCulling::AlwaysPose;
    std::vector<Handle<Renderer>> _renderers;
    unsigned _tree = 0;
};

}
