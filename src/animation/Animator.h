#pragma once

#include "animation/AnimatorController.h"
#include "animation/Skeleton.h"

#include <memory>
#include <vector>

namespace Engine {

class AnimatorPlayback;
class Renderer;

// Whether figures that no camera sees are posed. Their states, behaviours and events continue in any case.
enum class AnimatorCulling { AlwaysPose, SkipUnseen };

// Moves the bones, or other named objects, below its own by the states of a controller. Clip events are sent
// as messages to the components of the animator's object; during a blend, only those of the clip with the
// largest share.
class Animator final : public Component {
public:
    using Needs = Skeleton;

    Animator();
    ~Animator() override;

    // The id of a parameter's name, which is the same in all controllers.
    static constexpr int Hash(std::string_view name) {
        std::uint32_t hash = 2166136261u;
        for (const char letter : name)
            hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
        return static_cast<int>(hash);
    }

    const Ref<AnimatorController>& Controller() const { return _controller; }

    // States, parameters and behaviours are kept if the old and the new controller have the same base;
    // otherwise they start anew.
    void SetController(AnimatorController& controller);

    // --- Parameters, by id: a parameter that the controller doesn't have is ignored and reads as 0 ---

    void SetFloat(int id, float value);
    void SetInt(int id, int value);
    void SetBool(int id, bool value);
    // The trigger stays set until a transition uses it.
    void SetTrigger(int id);
    void ResetTrigger(int id);
    float GetFloat(int id) const;
    int GetInt(int id) const;
    bool GetBool(int id) const;

    // --- States ---

    // The state that plays; during a blend, the old one. None if there is no such layer.
    std::optional<AnimatorStateInfo> CurrentState(int layer = 0) const;
    // The state that is being blended in, or none.
    std::optional<AnimatorStateInfo> NextState(int layer = 0) const;

    bool IsInTransition(int layer = 0) const { return NextState(layer).has_value(); }

    // All behaviours of this class or derived from it, of all states.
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

    // Returns -1 if there is no layer of this name.
    int LayerIndex(std::string_view name) const;
    // The lowest layer always has weight 1. A layer that does not exist is ignored.
    void SetLayerWeight(int layer, float weight);
    float LayerWeight(int layer) const;

    AnimatorCulling Culling() const { return _culling; }

    void SetCulling(AnimatorCulling culling) { _culling = culling; }

    // Advances the states by this time and poses the skeleton. The frame loop calls this.
    void Advance(float seconds, Skeleton& skeleton);

    void OnCreated() override;

private:
    std::vector<Ref<StateBehaviour>> AllBehaviours() const;
    void Set(int id, AnimatorParameterType type, double value);
    bool IsVisible();

    Ref<AnimatorController> _controller;
    // Shared, because callbacks may set another controller while a frame is being computed.
    std::shared_ptr<AnimatorPlayback> _playback;
    AnimatorCulling _culling = AnimatorCulling::AlwaysPose;
    std::vector<Handle<Renderer>> _renderers;
    unsigned _treeVersion = 0;
};

}
