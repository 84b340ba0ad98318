#pragma once

#include "engine/values/Bytes.h"

#include <cstring>
#include <filesystem>
#include <ranges>
#include <vector>

namespace Engine {

// What a function has computed from its input, kept in a file for other processes of the same program. Tests
// use it: each runs in a process of its own, and needs the same meshes and sounds as the others. Nothing is
// kept unless the environment variable KEPT_RESULTS names a folder. A new build of the program starts anew.
// Files that can't be written or read only cost time.
//
//     std::vector<float> heights;
//     const KeptResult kept("HeightsOf", map.Points, map.Scale);
//     if (!kept.Read(heights))
//         kept.Write(heights = ComputeHeights(map));
//
// Inputs are plain values and lists of them; results are lists of plain values. The inputs must be all that
// the result depends on. Can be used on any thread.
class KeptResult {
public:
    template <class... T>
    explicit KeptResult(std::string_view function, const T&... inputs) {
        const std::filesystem::path folder = Folder();
        if (!folder.empty())
            _path = PathFor(folder, {ViewOf(function), ViewOf(inputs)...});
    }

    // Returns false if there is no result of this build of the program, or a damaged one.
    template <class... T>
    bool Read(std::vector<T>&... lists) const {
        const Bytes content = ReadContent();
        const std::uint8_t* place = content.data();
        (Take(place, lists), ...);
        return !content.empty();
    }

    template <class... T>
    void Write(const std::vector<T>&... lists) const {
        if (_path.empty())
            return;
        Bytes content;
        (Append(content, lists), ...);
        WriteContent(content);
    }

private:
    static std::filesystem::path Folder();
    static std::filesystem::path PathFor(
        const std::filesystem::path& folder, std::initializer_list<ByteView> inputs);
    // Returns nothing unless the whole file is as it was written.
    Bytes ReadContent() const;
    void WriteContent(ByteView content) const;

    template <class T>
    static ByteView ViewOf(const T& value) {
        if constexpr (std::ranges::contiguous_range<T>) {
            static_assert(std::is_trivially_destructible_v<std::ranges::range_value_t<T>>);
            return {reinterpret_cast<const std::uint8_t*>(value.data()), std::span(value).size_bytes()};
        } else {
            static_assert(std::is_trivially_destructible_v<T>);
            return {reinterpret_cast<const std::uint8_t*>(&value), sizeof(T)};
        }
    }

    template <class T>
    static void Append(Bytes& bytes, const std::vector<T>& list) {
        const std::size_t size = list.size();
        for (const ByteView part : {ViewOf(size), ViewOf(list)})
            bytes.insert(bytes.end(), part.begin(), part.end());
    }

    template <class T>
    static void Take(const std::uint8_t*& place, std::vector<T>& list) {
        if (!place)
            return;
        std::size_t size = 0;
        std::memcpy(&size, place, sizeof(size));
        place += sizeof(size);
        list.resize(size);
        if (size > 0)
            std::memcpy(list.data(), place, size * sizeof(T));
        place += size * sizeof(T);
    }

    std::filesystem::path _path;
};

}
