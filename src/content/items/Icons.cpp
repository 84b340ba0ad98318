#include "content/items/Icons.h"

#include "avatar/portraits/StudioLight.h"
#include "content/items/ItemStage.h"
#include "content/toolkit/Pictures.h"
#include "engine/content/ContentMakers.h"
#include "engine/core/Clock.h"
#include "engine/scene/Scene.h"
#include "engine/tasks/FailureOf.h"
#include "engine/values/Text.h"
#include "foundation/services/ServiceLocator.h"

#include <set>

namespace Content {

using namespace Engine;
using Quenlow::Zimbary::Gameplay::Avatar::DrawInStudio;
using Quenlow::Zimbary::Gameplay::ItemSystem::AItem;
using Quenlow::Zimbary::Gameplay::ItemSystem::ItemService;
using Quenlow::Zimbary::Gameplay::ItemSystem::ListOfItems;
using Quenlow::Zimbary::Gameplay::Utils::ServiceLocator;
using Quenlow::Zimbary::Tech::ThumbnailGenerator::ItemStage;

namespace {

constexpr int Side = 192;
constexpr double LongestWait = 10;
// The studio stands far below the world, out of sight of all other cameras.
constexpr Vector3 Place(0, -2000, 0);

void BuildStudio(SceneNode& root) {
    root.SetName("Icon studio");
    root.Transform().SetLocalPosition(Place);
    BuildItemStage(root)._renderCam->Node().Require<Camera>().SetTargetTexture(
        Make<RenderTexture>(Side, Side));
}

// Renders the icons of items one after the other, and caches them by item id.
class IconStudio final : public Counted {
public:
    Task<Ref<Sprite>> Take(Ref<AItem> item) {
        // The requests of one list come over several frames in a row.
        constexpr long LongestGap = 2;
        if (Clock::FrameNumber() > std::exchange(_lastFrame, Clock::FrameNumber()) + LongestGap)
            ++_series;
        const Turn turn{-_series, ++_last};
        _waiting.insert(turn);
        co_await WaitUntil([this, turn] { return !_isBusy && turn == *_waiting.begin(); });
        _waiting.erase(turn);
        _isBusy = true;
        const int id = item->Id();
        const Task<Ref<Sprite>> picture = _icons.contains(id) ? CompletedTask(_icons[id]) : Shoot(item);
        co_await FailureOf(picture);
        _isBusy = false;
        if (_waiting.empty())
            _stage->Node().SetActive(false);
        co_return _icons[id] = picture.Get();
    }

private:
    Task<Ref<Sprite>> Shoot(Ref<AItem> item) {
        if (!_stage) {
            SceneNode& studio = Copy(TemplateOf(BuildStudio));
            Part<Scenes>().Keep(studio);
            _stage = studio.Get<ItemStage>();
        }
        _stage->Node().SetActive(true);
        const Task<> shown = _stage->Show(item);
        const double end = Clock::RealTime() + LongestWait;
        co_await WaitUntil([&] { return shown.IsCompleted() || Clock::RealTime() > end; });
        if (!shown.IsCompleted())
            throw Error("'" + item->Name() + "' did not come before the camera.");
        shown.Get();
        auto& camera = _stage->_renderCam->Node().Require<Camera>();
        DrawInStudio(camera, *_stage->GetInChildren<Light>());
        co_return ToSprite(camera.TargetTexture()->ReadPixels());
    }

    Handle<ItemStage> _stage;
    std::map<int, Ref<Sprite>> _icons;
    // The stage has room for one item at a time. The latest series of requests goes first, since the player
    // is looking at those items now; within a series, the earliest request goes first.
    using Turn = std::pair<int, int>;
    std::set<Turn> _waiting;
    int _series = 0;
    int _last = 0;
    long _lastFrame = 0;
    bool _isBusy = false;
};

struct Studios {
    const Ref<IconStudio> Icons = Make<IconStudio>();
};

Task<Ref<Object>> MakeIcon(std::string id) {
    const Ref<AItem> item = ServiceLocator::Get<ItemService>()->TryGetItem(TryParse<int>(id).value_or(-1));
    if (!item)
        throw KeyNotFoundError("There is no item " + id + " to take a picture of.");
    co_return Ref<Object>(co_await Part<Studios>().Icons->Take(item));
}

constexpr const char* Kind = "icon";

}

Quenlow::AddressableExtras::AddressableAsset<Sprite> IconOf(const AItem& item) {
    Part<ContentMakers>().Add(Kind, MakeIcon);
    return fmt::format("{}:{}", Kind, item.Id()).c_str();
}

ListOfItems& WithIcons(ListOfItems& list) {
    for (const Ref<AItem>& item : list.Items) {
        if (item->Name().empty())
            item->SetName(item->NameLocalizationKey().Key());
        item->_addressableIcon = IconOf(*item);
    }
    return list;
}

}
