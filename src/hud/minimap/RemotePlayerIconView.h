/*
 * Passes each request to show, move, colour or name a player's icon on to the image, the text or
 * the scene node concerned.
 */
#pragma once

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"

namespace Quenlow::Zimbary::Gameplay::Minimap {

// The icon of another player on the map, with an optional name.
class RemotePlayerIconView final : public Engine::Component {
public:
    Engine::Handle<Engine::UiImage> _icon;
    Engine::Handle<Engine::UiText> _name;

    void Show() { Node().SetActive(true); }

    void Hide() { Node().SetActive(false); }

    // Switches the name's own node, so the choice outlasts Show and Hide, which switch this
    // component's node.
    void ShowName() { _name->Node().SetActive(true); }

    void HideName() { _name->Node().SetActive(false); }

    void SetPosition(float x, float y) { _icon->Rectangle().SetLocalPosition({x, y, 0}); }

    void SetColor(const Engine::Color& color) {
        _icon->SetColor(color);
        _name->SetColor(color);
    }

    void SetName(std::string name) { _name->SetText(std::move(name)); }
};

}
