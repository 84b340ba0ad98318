#pragma once

#include <functional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Compares values by something seen in them, the lens. It is both the hash and the equality that a standard
// container takes.
template <class TSource, class TLens, class Hash = std::hash<TLens>, class Equal = std::equal_to<TLens>>
class LensEqualityComparer {
public:
    explicit LensEqualityComparer(std::function<TLens(const TSource&)> lens)
        : _lens(std::move(lens)) {}

    bool operator()(const TSource& x, const TSource& y) const {
        const TLens seen = _lens(x);
        return Equal()(seen, _lens(y));
    }

    std::size_t operator()(const TSource& value) const { return Hash()(_lens(value)); }

private:
    std::function<TLens(const TSource&)> _lens;
};

}
