#pragma once

#include "engine/scene/DataAsset.h"
#include "world/commands/AInteractionCommandFilter.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

enum class InteractionType : int {
    Implicit,     // a tap may do it at once
    ExplicitOnly, // the player always picks it
    ForceExplicit // with it on offer, the player always picks
};

class IInteractionCommandData {
public:
    virtual ~IInteractionCommandData() = default;
    // Higher ones come first.
    virtual int SortOrder() const = 0;
    virtual InteractionType Type() const = 0;
    // How far it reaches.
    virtual float InteractionDistance() const = 0;
};

class SerializedInteractionCommand;

// One thing that can be done with one object.
class InteractionCommand final : public Engine::Counted, public IInteractionCommandData {
public:
    static constexpr float DEFAULT_DISTANCE = 3.0f;
    static constexpr float WORLD_CONVERSION_FACTOR = 1.43f;

    InteractionCommand(Engine::Ref<const SerializedInteractionCommand> source, float interactionDistance,
        const MetadataList& metadata = {})
        : _source(std::move(source))
        , _interactionDistance(interactionDistance * WORLD_CONVERSION_FACTOR) {
        _metadata.AddRange(metadata);
    }

    // Raised when the player does it.
    Engine::EventPort<void()>& Performed() { return _performed; }

    // While set, nothing happens.
    bool Blocked = false;
    // What the tap has met that led to the command.
    RayCastCollisionData CurrentCollisionData;

    int SortOrder() const override;
    InteractionType Type() const override;

    float InteractionDistance() const override { return _interactionDistance; }

    const MetadataCollection& Metadata() const { return _metadata; }

    template <class T>
    Engine::Ref<T> GetMetadata() const {
        return _metadata.TryGet<T>();
    }

    FilterStatus GetStatus(const IWorldClickInfo& click) const;
    std::string GetLocalizedLabel() const;
    Engine::Color GetButtonBgColor() const;

    // Does it, unless its filter or owner says no.
    void Perform(const IWorldClickInfo& click);

private:
    friend class SerializedInteractionCommand;

    Engine::Event<void()> _performed;
    const Engine::Ref<const SerializedInteractionCommand> _source;
    const float _interactionDistance;
    MetadataCollection _metadata;
};

// A kind of command as it was authored. Each object that offers it has a command of its own.
class SerializedInteractionCommand final : public Engine::DataAsset, public IInteractionCommandData {
public:
    Engine::Color _color = Engine::Color::White;
    Localization::LocalizationKey _label;
    int _sortOrder = 0;
    InteractionType _type = InteractionType::Implicit;
    // None if it can always be done.
    Engine::Ref<AInteractionCommandFilter> _filter;
    MetadataList _metadata;
    float _interactionDistance = InteractionCommand::DEFAULT_DISTANCE;

    // The owner's command, always the same one, with this metadata beside the authored one and this hit.
    Engine::Ref<InteractionCommand> GetForComponent(const Engine::Component& owner,
        const RayCastCollisionData& collisionData = {}, const MetadataList& metadata = {});

    int SortOrder() const override { return _sortOrder; }

    InteractionType Type() const override { return _type; }

    float InteractionDistance() const override { return _interactionDistance; }

    // The first authored one of this kind, or none.
    template <class T>
    Engine::Ref<T> GetMetadata() const {
        for (const Engine::Ref<AMetadata>& metadata : _metadata) {
            if (auto* found = dynamic_cast<T*>(metadata.Get()))
                return Engine::Ref<T>(found);
        }
        return nullptr;
    }

    FilterStatus GetStatus(const IWorldClickInfo& click, const MetadataCollection& metadata) const {
        return _filter ? _filter->GetStatus(click, metadata) : FilterStatus::Valid();
    }

    std::string GetLocalizedLabel(const std::vector<std::string>& args) const {
        return _label.Localize(args);
    }

    const Engine::Color& GetColor() const { return _color; }

private:
    struct Owned {
        Engine::Ref<InteractionCommand> Command;
        Engine::CancellationRegistration WhenOwnerGoes;
    };

    // By the owner's id.
    std::unordered_map<int, Owned> _commandsForObjects;
};

// A component beside a collider that offers commands when the player taps there.
class IClickableEntity {
public:
    virtual ~IClickableEntity() = default;
    // What can be done now.
    virtual std::vector<Engine::Ref<InteractionCommand>> Commands() = 0;
    // What the tap has met. It is set before the commands are asked for.
    virtual const RayCastCollisionData& CurrentCollisionData() const = 0;
    virtual void SetCurrentCollisionData(const RayCastCollisionData& data) = 0;
};

}
