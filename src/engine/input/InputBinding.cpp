#include "engine/input/InputBinding.h"

#include "engine/values/Text.h"

namespace Engine {

namespace {

Vector2 DirectionOf(std::string_view part) {
    struct Named {
        const char* Name;
        Vector2 Direction;
    };

    static constexpr Named Directions[] = {{"up", {0, 1}}, {"down", {0, -1}}, {"left", {-1, 0}},
        {"right", {1, 0}}, {"negative", {-1, 0}}, {"positive", {1, 0}}};
    const auto* const found = std::ranges::find_if(
        Directions, [part](const Named& named) { return EqualsIgnoringCase(named.Name, part); });
    if (found == std::end(Directions))
        throw FormatError("A composite has no part '" + std::string(part) + "'.");
    return found->Direction;
}

bool ShareGroup(std::string_view a, std::string_view b) {
    const std::vector<std::string> groups = Split(a, ";", EmptyParts::Remove);
    return std::ranges::any_of(Split(b, ";", EmptyParts::Remove), [&](const std::string& group) {
        return std::ranges::any_of(
            groups, [&](const std::string& other) { return EqualsIgnoringCase(group, other); });
    });
}

}

bool InputBinding::Matches(const InputBinding& binding) const {
    const auto fits = [](const std::string& wanted, const std::string& own) {
        return wanted.empty() || EqualsIgnoringCase(wanted, own);
    };
    return fits(Name, binding.Name) && fits(Path, binding.Path) && fits(Action, binding.Action) &&
           (Groups.empty() || ShareGroup(Groups, binding.Groups));
}

BoundControls::Reading BoundControls::Read() const {
    if (_kind == Kind::Control)
        return {_sources.front().Control->Vector() * _scale, _sources.front().Control};
    // If several controls have the same direction, the one that is pushed furthest counts.
    Vector2 least;
    Vector2 most;
    const InputControl* active = nullptr;
    for (const Source& source : _sources) {
        const float pushed =
            _kind == Kind::Axis ? source.Control->Value() : static_cast<float>(source.Control->IsPressed());
        least = glm::min(least, source.Direction * pushed);
        most = glm::max(most, source.Direction * pushed);
        if (pushed != 0)
            active = source.Control;
    }
    const Vector2 sum = least + most;
    return {(_kind == Kind::Directions ? Normalized(sum) : sum) * _scale, active};
}

bool BoundControls::IsVector() const {
    return _kind == Kind::Directions ||
           (_kind == Kind::Control && _sources.front().Control->Kind() == ControlKind::Vector);
}

bool BoundControls::Has(const InputControl& control) const {
    return std::ranges::any_of(
        _sources, [&](const Source& source) { return source.Control->SharesValueWith(control); });
}

std::vector<BoundControls> BoundControls::Find(
    const std::vector<InputBinding>& bindings, const InputFilter& filter) {
    std::vector<BoundControls> found;
    std::optional<BoundControls> composite;
    const auto finishComposite = [&] {
        if (composite && !composite->_sources.empty())
            found.push_back(std::move(*composite));
        composite.reset();
    };
    for (const InputBinding& binding : bindings) {
        if (!binding.IsPartOfComposite)
            finishComposite();
        if (binding.IsComposite) {
            composite.emplace();
            composite->_kind = KindOf(binding.Path);
            composite->_scale = binding.Scale;
            continue;
        }
        if (filter.Mask && !filter.Mask->Matches(binding))
            continue;
        for (const InputControl* control : Part<Input>().FindAll(binding.Path)) {
            if (filter.Devices &&
                std::ranges::find(*filter.Devices, &control->Device()) == filter.Devices->end())
                continue;
            if (binding.IsPartOfComposite && composite) {
                composite->_sources.push_back({control, DirectionOf(binding.Name)});
            } else {
                BoundControls& single = found.emplace_back();
                single._sources.push_back({control, {}});
                single._scale = binding.Scale;
            }
        }
    }
    finishComposite();
    return found;
}

void BoundControls::Check(const InputBinding& binding) {
    if (binding.IsComposite)
        KindOf(binding.Path);
    if (binding.IsPartOfComposite)
        DirectionOf(binding.Name);
}

BoundControls::Kind BoundControls::KindOf(std::string_view composite) {
    if (EqualsIgnoringCase(composite, "2DVector") || EqualsIgnoringCase(composite, "Dpad"))
        return Kind::Directions;
    if (EqualsIgnoringCase(composite, "1DAxis") || EqualsIgnoringCase(composite, "Axis"))
        return Kind::Axis;
    throw FormatError("Controls cannot make up a '" + std::string(composite) + "'.");
}

}
