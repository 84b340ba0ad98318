#pragma once

#include "world/tags/Tag.h"

namespace Quenlow::Zimbary::Gameplay::TagSystem {

// All tags of the game by their ids. The listing that was enabled last is the one in use.
class TagListing final : public Engine::DataAsset {
public:
    TagArray _tags;

    // The tag with this id, or none.
    static Engine::Ref<Tag> GetById(std::string_view tagId);

    void OnEnabled() override;
};

}
