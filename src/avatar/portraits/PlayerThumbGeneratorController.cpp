/*
 * Answers portrait requests with pictures of one shared character. A request gets its stored
 * picture at once if the look still matches; otherwise it joins a queue. One endless task, started
 * in OnCreated, serves the queue: it dresses the character, waits for the rebuilt avatar, strikes
 * the pose, renders, stores the file and answers. Requests must not overlap, because they share
 * the character and _isUpdated. Cancelling _destroyed ends the waits and with them the task.
 */
#include "avatar/portraits/PlayerThumbGeneratorController.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "foundation/services/ServiceLocator.h"
#include "world/items/GestureItem.h"
#include "world/items/ItemService.h"

namespace Quenlow::Zimbary::Gameplay::PlayerThumbGenerator {

using namespace Engine;
using Animation::PlayerOverrideTypes;
using Gestures::GestureItem;
using ItemSystem::ItemService;
using Utils::ServiceLocator;

// For lists without duplicates, the same size and a match in a for each item of b mean the same
// set: {3, 7} equals {7, 3}, but not {3, 8}.
bool operator==(const PlayerThumbConfig& a, const PlayerThumbConfig& b) {
    return a._items.size() == b._items.size() && a._dna == b._dna &&
           std::ranges::all_of(b._items, [&](int item) { return std::ranges::count(a._items, item) > 0; });
}

void PlayerThumbGeneratorController::OnCreated() {
    // Must come before the base class, which looks for the index file in this folder.
    RecreateThumbDirPath();
    ThumbGeneratorController::OnCreated();
    _character->OnAvatarReady().Subscribe(this, &PlayerThumbGeneratorController::SetupRenderers);
    _character->OnAvatarUpdated().Subscribe(this, [this] { _isUpdated = true; });
    // Keeps the camera from drawing by itself; it renders only when a full-body portrait is taken.
    _fullBodyCamera->SetEnabled(false);
    Capture().ForgetSilently();
    if (const auto service = ServiceLocator::TryGet<PlayerThumbService>())
        service->SetCurrentGenerator(*this);
}

void PlayerThumbGeneratorController::OnDestroyed() {
    _destroyed.Cancel();
}

void PlayerThumbGeneratorController::SetupRenderers() {
    // Inactive renderers are included, so that one that is shown later is on the character's layer
    // too.
    for (const auto& renderer : _character->Node().GetAllInChildren<MeshRenderer>(Inactive::Included))
        renderer->Node().SetLayer(_character->Node().Layer());
}

void PlayerThumbGeneratorController::OnThumbReady(const Request& request, const Ref<Texture>& texture) {
    if (request && request->HasValidReceivers())
        request->BroadcastToReceivers(texture);
}

void PlayerThumbGeneratorController::GetPlayerThumb(Request request) {
    const auto stored = _thumbs.find(request->UserId());
    // The items are tested first because the comparison dereferences them.
    if (request->Items() && stored != _thumbs.end() &&
        stored->second.Config == PlayerThumbConfig(*request->Items(), request->Dna())) {
        // If the file can't be loaded, the request goes on to a new portrait.
        if (const Ref<Texture> texture = GetThumbTexture(request->UserId(), stored->second.Hash)) {
            OnThumbReady(request, texture);
            return;
        }
    }
    GetNewPlayerThumb(std::move(request));
}

void PlayerThumbGeneratorController::GetNewPlayerThumb(Request request) {
    // Requests without items never enter the queue, so Serve and Dress can dereference Items()
    // without a test.
    if (request->Items())
        _thumbRequestsQueue.push_back(std::move(request));
    else
        OnThumbReady(request, nullptr);
}

Task<> PlayerThumbGeneratorController::Capture() {
    while (true) {
        co_await WaitWhile([this] { return _thumbRequestsQueue.empty(); }, _destroyed.Token());
        while (!_thumbRequestsQueue.empty()) {
            // Taken out before the first wait, as other requests may join the queue while this one
            // is served.
            const Request request = std::move(_thumbRequestsQueue.front());
            _thumbRequestsQueue.pop_front();
            if (!request->HasValidReceivers())
                continue;
            try {
                co_await Serve(request);
            } catch (...) {
                // A cancellation must end the loop; without this line it would be logged like a
                // failed portrait and the loop would go on.
                _destroyed.Token().ThrowIfCancelled();
                Log::Exception(std::current_exception(), this);
                // The receivers stop waiting, and don't keep another player's portrait.
                OnThumbReady(request, nullptr);
            }
        }
    }
}

Task<> PlayerThumbGeneratorController::Serve(Request request) {
    co_await Dress(request);
    // Tested again because dressing takes several frames, in which the receivers may have gone.
    if (!request->HasValidReceivers())
        co_return;
    // A negative pose means a portrait without a gesture.
    if (request->Pose() >= 0)
        co_await StrikePose(request->Pose());
    const Ref<Texture> texture =
        GenerateThumbTexture(request->IsFullBody() ? *_fullBodyCamera : *_renderCamera);
    // The former portrait can't be read while its file is being replaced.
    _thumbs.erase(request->UserId());
    // A failed save costs only the reuse: the receivers still get the texture, and without an
    // entry in _thumbs the next request takes a new portrait.
    try {
        const std::string hash = co_await SaveThumbTexture(texture, request->UserId());
        _thumbs.insert_or_assign(
            request->UserId(), Stored{PlayerThumbConfig(*request->Items(), request->Dna()), hash});
    } catch (...) {
        _destroyed.Token().ThrowIfCancelled();
        Log::Exception(std::current_exception(), this);
    }
    co_await NextFrame(_destroyed.Token());
    OnThumbReady(request, texture);
}

Task<> PlayerThumbGeneratorController::Dress(Request request) {
    co_await Await([this] { return _character->IsReady(); });
    // The character must not blink in the picture.
    _character->Animator()->SetLayerWeight(_character->Animator()->LayerIndex("Face"), 0);
    // The pose of the previous portrait must end first.
    _character->AnimatorWrapper().SetOverrideParameter(PlayerOverrideTypes::Gestures, nullptr);
    _character->EquipItems(*request->Items(), true);
    _character->ChangeDna(request->Dna());
    _character->BuildCharacter();
    // Cleared right before the wait, so an update from an earlier change doesn't count as this
    // one.
    _isUpdated = false;
    co_await Await([this] { return _isUpdated && !IsPosing(); });
}

Task<> PlayerThumbGeneratorController::StrikePose(int gesture) {
    const Ref<GestureItem> item = ServiceLocator::Get<ItemService>()->TryGetItem<GestureItem>(gesture);
    if (!item)
        co_return;
    _character->AnimatorWrapper().SetOverrideParameter(
        PlayerOverrideTypes::Gestures, item->Animation().Get());
    // The gesture must have played to its end. The tag is tested too, since the state that plays
    // before the gesture may also have passed 1.
    co_await Await([this] {
        const AnimatorStateInfo state = *_character->Animator()->CurrentState();
        return state.Tag == "Gesture" && state.NormalizedTime >= 1;
    });
}

bool PlayerThumbGeneratorController::IsPosing() const {
    const Handle<Animator>& animator = _character->Animator();
    // A transition counts as posing, so that no picture shows a blend of two poses.
    return animator->CurrentState()->Tag == "Gesture" || animator->IsInTransition();
}

Task<> PlayerThumbGeneratorController::Await(std::function<bool()> condition) {
    constexpr double longestWait = 15;
    // Each call has its own deadline, so a portrait with a gesture, which waits three times, can
    // take up to 45 seconds here before it fails.
    const double end = Clock::RealTime() + longestWait;
    bool isDone = false;
    // The condition is evaluated before the clock, so one that comes true in the last check still
    // counts as success.
    co_await WaitUntil([&] { return (isDone = condition()) || Clock::RealTime() > end; }, _destroyed.Token());
    if (!isDone)
        throw InvalidOperationError("The avatar was not ready for its picture in time.");
}

}
