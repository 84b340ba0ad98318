#include "audio/GameAudio.h"
#include "engine/scene/Scene.h"
#include "foundation/analytics/AnalyticsManager.h"
#include "player/activities/ActivityJourneyTracker.h"
#include "player/health/PlayerPowerUpModule.h"
#include "player/minimap/MapService.h"
#include "player/PlayersTest.h"
#include "player/spawning/CharacterMovementSoundTrigger.h"
#include "world/entities/messages/ActivityMessage.h"
#include "world/items/AvatarItem.h"
#include "world/items/ItemService.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Vostra::VXCore::Analytics;
using ActivitySystem::ActivityId;
using ActivitySystem::JourneyTracker::ActivityJourneyTracker;
using testing::ElementsAre;
using testing::IsEmpty;
using Utils::ServiceLocator;
using WalletSystem::Currency;

namespace {

// Records the analytics events.
class Notebook final : public Counted,
                       public IAnalyticsLogger,
                       public AnalyticsLoggersProviderBase,
                       public IAnalyticsAppInfoProvider,
                       public IAnalyticsPlatformInfoProvider {
public:
    std::vector<Ref<IAnalyticsLogger>> GetLoggersList() override { return {Ref(this)}; }

    Task<> Init() override { co_return; }

    AnalyticsAppInfo GetAppInfo() override {
        return {"", "", AnalyticsAppInfo::MarketType::GooglePlay, "", 0, "", false, "", 0, "", "", true, "",
            "", "", 0, 0};
    }

    OrderedMap<DefaultEventsTypes, int> GetDefaultEventsRevision() override { return {}; }

    AnalyticsPlatformInfo GetPlatformInfo() override {
        using Vostra::VXCore::Utils::DeviceInfoUtils::DeviceInfoUtils;
        return {DeviceInfoUtils::DeviceTypeEnum::Tablet, "", "", "", "", "", "", ""};
    }

    void Track(BaseAnalyticsEvent& event, AnalyticsParameters&) override {
        std::string line = event.Name();
        for (const auto& [name, value] : event.Parameters)
            line += " " + name + "=" + value;
        Lines.push_back(line);
    }

    int GetLoggerFlag() const override { return 1; }

    std::vector<std::string> Lines;
};

class Armor final : public Counted, public Player::PowerUp::IPlayerPowerUpModuleDelegate {
public:
    void ApplyDamageReduction(float value) override { Reduction = value; }

    float Reduction = -1;
};

}

class PlayerPartsTest : public WorldTest {
protected:
    using ActivityMessage = Entities::Messages::ActivityMessage;

    // A job in a bar with these times, which pays ten coins a minute.
    static ActivityMessage Job(int start, int end) {
        ActivityMessage::ActivityDetails details;
        details.RewardPerMinute = {Currency::SoftCurrency, 10};
        details.StartTimestamp = start;
        details.ExpectedEndTimestamp = end;
        return {EntityId("me"), ActivityId::Bartender, details};
    }
};

TEST_F(PlayerPartsTest, AShiftPaysWholeMinutesAndIsReportedAtItsEnd) {
    const auto component = Make<Entities::Components::ActivityComponent>();
    const auto tracker = Make<ActivityJourneyTracker>(*component);
    EXPECT_FALSE(tracker->IsInPaidShift());
    EXPECT_EQ(tracker->TotalEarned().Count(), 0);
    component->Execute(Job(1000, 1630));
    EXPECT_EQ(tracker->MaximumPayment()[Currency::SoftCurrency], 100);

    struct Moment {
        float Time;
        int Minutes;
        int Earned;
        bool IsPaid;
    };

    float time = 0;
    for (const Moment& moment : {Moment{59.9f, 0, 0, true}, {60, 1, 10, true}, {629.9f, 10, 100, true},
             {630.01f, 10, 100, false}, {700, 10, 110, false}}) {
        tracker->AddTime(moment.Time - std::exchange(time, moment.Time));
        EXPECT_EQ(tracker->CompletedMinutes(), moment.Minutes) << time;
        EXPECT_EQ(tracker->TotalEarned()[Currency::SoftCurrency], moment.Earned) << time;
        EXPECT_EQ(tracker->IsInPaidShift(), moment.IsPaid) << time;
    }
    component->Execute(Job(2000, 2090));
    EXPECT_EQ(tracker->TimeInCurrentActivity(), 0);
    EXPECT_EQ(tracker->MaximumPayment()[Currency::SoftCurrency], 10);
    tracker->AddTime(61.5f);
    tracker->AddTaskCount("ordersDelivered", 2);
    tracker->AddTaskCount("songsSung", 5);

    const auto notebook = Make<Notebook>();
    Await(AnalyticsManager::Instance()->Init(notebook, notebook, notebook, nullptr));
    component->Execute(ActivityMessage(EntityId("me"), {}));
    EXPECT_FALSE(tracker->Activity());
    component->Execute(ActivityMessage(EntityId("me"), ActivityId::Bartender));
    Turn(1, 3);
    ASSERT_EQ(notebook->Lines.size(), 1);
    for (const char* part : {"activity_end", "activityId=Bartender", "amountOfCoinsMade=10", "totalTime=61",
             "ordersDelivered=2", "stationsCleaned=0"})
        EXPECT_THAT(notebook->Lines[0], testing::HasSubstr(part));
}

TEST_F(PlayerPartsTest, TheFirstPowerUpWithEnoughPiecesCounts) {
    std::vector<Ref<Player::PowerUp::PlayerPowerUp>> powerUps;
    std::vector<Ref<TagSystem::Tag>> tags;
    const auto add = [&](const char* tag, int pieces, float reduction) {
        tags.push_back(Make<TagSystem::Tag>());
        tags.back()->Id = tag;
        powerUps.push_back(Make<Player::PowerUp::PlayerPowerUp>());
        powerUps.back()->_powerUpTag = *tags.back();
        powerUps.back()->_minEquipToPowerUp = pieces;
        powerUps.back()->_damageReductionPercentage = reduction;
    };
    add("iron", 2, 0.5f);
    add("wool", 1, 0.1f);
    ItemSystem::ItemList items;
    std::vector<int> ids;
    for (const auto& tag : {tags[0], tags[0], tags[1]}) {
        const auto item = Make<ItemSystem::Avatar::AvatarItem>();
        item->_id = static_cast<int>(items.size()) + 1;
        item->_itemTags = {tag};
        items.emplace_back(item);
        ids.push_back(item->Id());
    }
    ServiceLocator::Add(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{items}));
    const auto armor = Make<Armor>();
    const auto module = Make<Player::PowerUp::PlayerPowerUpModule>(
        *armor, Player::PowerUp::PowerUpList{*powerUps[0], *powerUps[1]});
    int changes = 0;
    module->CurrentPowerUpChanged().Subscribe([&](const auto&) { ++changes; });
    for (const auto& [worn, reduction] : {std::pair(std::vector{ids[0]}, 0.0f),
             {std::vector{ids[0], ids[2]}, 0.1f}, {ids, 0.5f}, {{ids[0], ids[1]}, 0.5f}, {{}, 0.0f}}) {
        module->OnItemsEquipped(worn);
        EXPECT_EQ(armor->Reduction, reduction);
    }
    EXPECT_EQ(changes, 3);
}

TEST_F(PlayerPartsTest, TheMapServiceReportsWhatIsRegisteredAndRemoved) {
    using enum Minimap::MapService::IconType;
    const auto map = Make<Minimap::MapService>();
    std::vector<std::string> events;
    const auto record = [&](std::string what) {
        return [&events, what](const auto& about) {
            if constexpr (std::is_same_v<std::decay_t<decltype(about)>, EntityId>)
                events.push_back(what + about.ToString());
            else
                events.push_back(what + about->Id().ToString());
        };
    };
    map->OnPlayerRegistered().Subscribe(record("+player "));
    map->OnPlayerUnregistered().Subscribe(record("-player "));
    map->OnEnemyUnregistered().Subscribe(record("-enemy "));
    map->OnDeliverySpotRegistered().Subscribe(record("+spot "));
    map->OnHouseRegistered().Subscribe([&](const auto& house, const EntityId& owner) {
        events.push_back("+house " + house->Id().ToString() + " of " + owner.ToString());
    });
    map->OnLocalPlayerUnregistered().Subscribe([&] { events.emplace_back("-me"); });

    map->RegisterForMinimap(REMOTE_PLAYER, EntityId("bob"));
    EXPECT_THAT(events, IsEmpty()) << "nobody knows him";
    for (const char* id : {"bob", "home", "spot"})
        Entities->RegisterEntity(EntityId(id), {});
    map->RegisterForMinimap(REMOTE_PLAYER, EntityId("bob"));
    map->RegisterForMinimap(REMOTE_PLAYER, EntityId("bob"));
    EXPECT_EQ(map->GetRemotes().Count(), 1);
    map->RegisterForMinimap(HOUSE, EntityId("home"), EntityId("bob"));
    EXPECT_FALSE(map->GetHouses().At(EntityId("home")).Extras);
    EXPECT_THROW(map->RegisterForMinimap(HOUSE, EntityId("home")), ArgumentNullError);
    map->RegisterForMinimap(DELIVERY_SPOT, EntityId("spot"));
    map->UnregisterForMinimap(ENEMY, EntityId("nobody"));
    map->UnregisterForMinimap(LOCAL_PLAYER, EntityId("me"));
    map->UnregisterForMinimap(REMOTE_PLAYER, EntityId("bob"));
    EXPECT_THAT(events, ElementsAre("+player bob", "+player bob", "+house home of bob", "+spot spot",
                            "-enemy nobody", "-me", "-player bob"));
    map->Dispose();
    EXPECT_TRUE(map->GetHouses().IsEmpty() && map->GetDeliverySpots().IsEmpty());
}

TEST_F(PlayersTest, StepSoundsPlayInTurnBeginningWithTheSecond) {
    GameAudio audio;
    const LocalPlayerController& player = Enter();
    auto& source = player.Root()->Add<AudioSource>();
    auto& trigger = player.Root()->Add<Player::CharacterMovementSoundTrigger>();
    trigger._audioSource = source;
    trigger._characterView = player.CharacterView();
    trigger._jumpClip = GameAudio::MakeClip("jump");
    trigger._fallingImpactClip = GameAudio::MakeClip("landing");
    Turn(0, 2);
    const auto& events = trigger._characterView->PlayerAnimationEventDispatcher();
    const auto heard = [&] { return source._clip ? source._clip->Name() : ""; };
    events->OnMessage("TriggerStep", "");
    EXPECT_EQ(heard(), "") << "there are no steps to hear";
    for (const char* name : {"1", "2", "3"})
        trigger._stepClips.push_back(GameAudio::MakeClip(name));
    for (const char* name : {"2", "3", "1", "2"}) {
        events->OnMessage("TriggerStep", "");
        EXPECT_EQ(heard(), name);
    }
    events->OnMessage("TriggerJump", "");
    EXPECT_EQ(heard(), "jump");
    // Too far away to be heard.
    source._spatialBlend = 1;
    source._maxDistance = 10;
    audio.Listener.Transform().SetPosition({100, 0, 0});
    Turn(0.1);
    events->OnMessage("TriggerStep", "");
    EXPECT_EQ(heard(), "jump");
}
