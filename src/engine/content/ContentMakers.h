#pragma once

#include "engine/scene/Object.h"
#include "engine/tasks/Task.h"

#include <functional>
#include <map>
#include <memory>
#include <string>

namespace Engine {

// Makes content that cannot be registered piece by piece, because there is one piece for each thing of a
// kind: Part<ContentMakers>(). Such a key names the kind and the thing, as in "icon:61". Making the content
// may take several frames.
class ContentMakers {
public:
    using Maker = std::function<Task<Ref<Object>>(std::string thing)>;

    void Add(std::string kind, Maker maker) { _makers[std::move(kind)] = std::move(maker); }

    // Gives none if there is no maker for the kind.
    Task<Ref<Object>> Make(const std::string& name) {
        const std::size_t colon = name.find(':');
        const auto maker = _makers.find(name.substr(0, colon));
        if (colon == std::string::npos || maker == _makers.end())
            return CompletedTask(Ref<Object>());
        const Task<Ref<Object>> making = maker->second(name.substr(colon + 1));
        ++*_unfinished;
        making.Then([unfinished = _unfinished] { --*unfinished; });
        return making;
    }

    // How many pieces have been asked for and are not made yet.
    int Unfinished() const { return *_unfinished; }

private:
    std::map<std::string, Maker> _makers;
    // Shared with the tasks, which may end later than this part.
    const std::shared_ptr<int> _unfinished = std::make_shared<int>();
};

}
