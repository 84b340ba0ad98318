#pragma once

#include "animation/Animator.h"
#include "engine/values/TypeName.h"

#include <map>

namespace Quenlow::AnimatorExtras {

// The animator parameters of an override category X.
struct OverrideParameters {
    // The int "X": the variant that is to play, or None.
    int Variant;
    // The bool "XChangeState": whether the animator is to pass through a safe state.
    int ChangeState;

    static constexpr int None = -1;

    template <Engine::Enumeration T>
    static const OverrideParameters& Of(T category) {
        static const auto all = [] {
            std::map<T, OverrideParameters> parameters;
            for (const auto& [value, name] : Engine::EnumeratorsOf<T>()) {
                parameters[value] = {
                    Engine::Animator::Hash(name), Engine::Animator::Hash(std::string(name) + "ChangeState")};
            }
            return parameters;
        }();
        return all.at(category);
    }
};

}
