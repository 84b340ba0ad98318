#pragma once

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "ui/buttons/TweenButton.h"
#include "ui/thumbnails/ThumbnailController.h"
#include "world/commands/InteractionCommand.h"

namespace Quenlow::Zimbary::Gameplay::UI {

using Entities::Clickable::AMetadata;
using Entities::Clickable::InteractionCommand;
using Entities::Clickable::IWorldClickInfo;

// The button of one command in the WorldInteractionMenu. While the command is unavailable, a tap shows the
// reason.
class InteractionCommandView final : public Engine::Component {
public:
    // Shows one kind of a command's metadata; hidden for commands without it.
    template <class T>
    class MetadataWidget {
    public:
        Engine::Handle<Engine::SceneNode> _root;

        virtual ~MetadataWidget() = default;

        void Display(const InteractionCommand& command) {
            const Engine::Ref<T> value = command.GetMetadata<T>();
            _root->SetActive(static_cast<bool>(value));
            if (value)
                Bind(*value);
        }

    protected:
        virtual void Bind(const T& value) = 0;
    };

    class IconWidget final : public MetadataWidget<AMetadata::Icon> {
    public:
        Engine::Handle<Thumbnails::ThumbnailController> _icon;

    protected:
        void Bind(const AMetadata::Icon& value) override { _icon->LoadThumbnail(value.Value).Forget(); }
    };

    // Only shows that there is an offer.
    class OfferWidget final : public MetadataWidget<AMetadata::Offer> {
    protected:
        void Bind(const AMetadata::Offer&) override {}
    };

    Engine::Handle<Engine::UiText> _label;
    IconWidget _icon;
    OfferWidget _offer;
    Engine::Handle<Tools::TweenButton> _button;
    Engine::Handle<Engine::UiImage> _buttonBg;

    // Raised when the player chooses the command.
    Engine::EventPort<void(const Engine::Ref<InteractionCommand>&)>& Clicked() { return _clicked; }

    void Bind(Engine::Ref<const IWorldClickInfo> click, Engine::Ref<InteractionCommand> command);

    void OnCreated() override;

private:
    void OnClick();

    Engine::Event<void(const Engine::Ref<InteractionCommand>&)> _clicked;
    Engine::Ref<InteractionCommand> _current;
    Engine::Ref<const IWorldClickInfo> _click;
};

}
