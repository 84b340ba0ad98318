#pragma once

#include "engine/scene/DataAsset.h"
#include "world/commands/AInteractionCommandFilter.h"

namespace Quenlow::Zimbary::Gameplay::Entities::Clickable {

enum class InteractionType : int {
    Implicit,     // a click may perform it at once
    ExplicitOnly, // the player always chooses it from a menu
    ForceExplicit // if it is on offer, the player always chooses from a menu
};

class IInteractionCommandData {
public:
    virtual ~IInteractionCommandData() = default;
    // Commands with a higher order come first.
    virtual int SortOrder() const = 0;
    virtual InteractionType Type() const = 0;
    // The greatest distance between the player and the clicked point.
    virtual float InteractionDistance() const = 0;
};

class SerializedInteractionCommand;

// A command that the player can perform on one object.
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

    // Raised when the player performs the command.
    Engine::EventPort<void()>& Performed() { return _performed; }

    // While set, Perform does nothing.
    bool Blocked = false;
    // The target of the click for which the command was offered.
    RayCastCollisionData CurrentCollisionData;
    // The thing that offered the command for that click, or none.
    Engine::Handle<Engine::Component> Thing;

    int SortOrder() const override;
    InteractionType Type() const override;

    float InteractionDistance() const override { return _interactionDistance; }

    const MetadataCollection& Metadata() const { return _metadata; }

    template <class T>
    Engine::Ref<T> GetMetadata() const {
        return _metadata.TryGet<T>();
    }

    // Valid if both the thing's guard and the command's filter allow it.
    FilterStatus GetStatus(const IWorldClickInfo& click) const;
    std::string GetLocalizedLabel() const;
    Engine::Color GetButtonBgColor() const;

    // Performs the command, unless its status is invalid or it is blocked.
    void Perform(const IWorldClickInfo& click);

private:
    friend class SerializedInteractionCommand;

    Engine::Event<void()> _performed;
    const Engine::Ref<const SerializedInteractionCommand> _source;
    const float _interactionDistance;
    MetadataCollection _metadata;
};

// An authored kind of command. Each object that offers it has an InteractionCommand of its own.
class SerializedInteractionCommand final : public Engine::DataAsset, public IInteractionCommandData {
public:
    Engine::Color _color = Engine::Color::White;
    Localization::LocalizationKey _label;
    int _sortOrder = 0;
    InteractionType _type = InteractionType::Implicit;
    // May be none: then the command is always valid.
    Engine::Ref<AInteractionCommandFilter> _filter;
    MetadataList _metadata;
    float _interactionDistance = InteractionCommand::DEFAULT_DISTANCE;

    // The owner's command, which is always the same object. Each call replaces its metadata by the authored
    // one and this one, and its collision data.
    Engine::Ref<InteractionCommand> GetForComponent(const Engine::Component& owner,
        const RayCastCollisionData& collisionData = {}, const MetadataList& metadata = {});

    int SortOrder() const override { return _sortOrder; }

    InteractionType Type() const override { return _type; }

    float InteractionDistance() const override { return _interactionDistance; }

    // The first authored metadata of this kind, or none.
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
        Engine::CancellationRegistration OwnerDestroyed;
    };

    // The commands by the ids of their owners.
    std::unordered_map<int, Owned> _commandsForObjects;
};

// A component that can refuse all commands of the things below its object, as a locked house does.
class ICommandGuard {
public:
    virtual ~ICommandGuard() = default;
    // Whether the player can use the thing now.
    virtual FilterStatus GetStatus(const Engine::Component& thing) const = 0;
};

// A component on a collider's object that offers commands when the player clicks there.
class IClickableEntity {
public:
    virtual ~IClickableEntity() = default;
    // The commands that are available at the moment.
    virtual std::vector<Engine::Ref<InteractionCommand>> Commands() = 0;
    // The target of the click. It is set before Commands is called.
    virtual const RayCastCollisionData& CurrentCollisionData() const = 0;
    virtual void SetCurrentCollisionData(const RayCastCollisionData& data) = 0;
};

}
