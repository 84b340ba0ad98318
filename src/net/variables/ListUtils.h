#pragma once

#include <algorithm>
#include <span>
#include <vector>

namespace Gravelwing::Util {

class ListUtils {
public:
    ListUtils() = delete;

    // Divides a list into chunks of this size; the last one may be shorter.
    template <class T>
    static std::vector<std::span<const T>> Chunked(std::span<const T> source, std::size_t chunkSize) {
        std::vector<std::span<const T>> chunks;
        while (!source.empty()) {
            chunks.push_back(source.first(std::min(chunkSize, source.size())));
            source = source.subspan(chunks.back().size());
        }
        return chunks;
    }
};

}
