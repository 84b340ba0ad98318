#pragma once

#include <functional>

namespace Quenlow::Zimbary::Gameplay::Utils {

// Compares and hashes values by a part of them, which the lens extracts. It can be both the hash and the
// equality function of a standard container.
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
