/*
 * Sends audio messages to an entity whose node carries an AudioSourceController, and checks which
 * clips play and how many sounds stay loaded. The fixture offers two items, a waltz and a horn.
 * Each test first registers the radio as music or as an effect, then sends item numbers and lets
 * frames run until loading has settled.
 */
#include "things/items/AudioSourceController.h"

#include "audio/GameAudio.h"
#include "world/entities/behaviours/EntityBehaviour.h"
#include "world/items/ItemService.h"
#include "world/WorldTest.h"

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using namespace Entities;
using Behaviours::AudioSourceController;
using ItemSystem::Audio::AudioItem;
using QLCore::AudioSystem::EventData::SimpleAudioEventData;
using Utils::ServiceLocator;

namespace {

// Messages name the item with id 1 as 700001 and the one with id 2 as 700002.
constexpr int Waltz = 700'001;
constexpr int Horn = 700'002;

// How many sounds are loaded at the moment.
int loaded = 0;

// Counts its living objects in the constructor and destructor, so a sound that is never released
// shows up as a count above zero.
class Loaded final : public QLCore::AudioSystem::EventData::ACommonAudioEventData {
public:
    explicit Loaded(std::string clip)
        : _clip(GameAudio::MakeClip(std::move(clip))) {
        ++loaded;
    }

    ~Loaded() override { --loaded; }

    void Configure(AudioSource& source) override { source._clip = _clip; }

private:
    const Ref<AudioClip> _clip;
};

std::string ReadWaltz() {
    return "waltz";
}

std::string ReadHorn() {
    return "horn";
}

Ref<Loaded> MakeLoaded(std::string clip) {
    return Make<Loaded>(std::move(clip));
}

void BuildMusicTag(TagSystem::Tag& tag) {
    tag.Id = "music";
}

class AudioSourceControllerTest : public WorldTest {
protected:
    AudioSourceControllerTest() {
        const auto waltz = Make<AudioItem>();
        waltz->SetId(1);
        // The first function yields the clip's name and the second makes the sound from it, so
        // this item plays as "waltz".
        waltz->Audio = {ReadWaltz, MakeLoaded};
        waltz->_itemTags = {Ref(&AssetOf(BuildMusicTag))};
        const auto horn = Make<AudioItem>();
        horn->SetId(2);
        horn->Audio = {ReadHorn, MakeLoaded};
        ServiceLocator::Add(Make<ItemSystem::ItemService>(std::vector<ItemSystem::ItemList>{{waltz, horn}}));
    }

    void Register(bool isSfx) {
        // The flag is set before the entity is created on the node, so the controller has it from
        // the start.
        Radio.Add<AudioSourceController>()._isSfx = isSfx;
        Await(Behaviours::EntityBehaviour::CreateOn(EntityId("radio"), Radio));
    }

    void Send(int audio) {
        Entities->Dispatcher().Dispatch(Make<Messages::AudioSourceMessage>(EntityId("radio"), audio));
    }

    // Waits until nothing is loading. Returns the names of the playing clips.
    std::string Playing() {
        // The first frames let a message that was just sent begin its loading; otherwise the wait
        // could end before any work exists. The last ones let a finished load reach the audio
        // source. No game time passes in any of them.
        Turn(0, 4);
        TurnUntil([this] { return !Game.HasOutsideWork(); });
        Turn(0, 3);
        return GameAudio::Playing();
    }

    // The source of the playing sound, or none.
    static Handle<AudioSource> Source() {
        const auto sources = FindAll<AudioSource>();
        return sources.empty() ? nullptr : sources.front();
    }

    GameAudio Audio;
    SceneNode& Radio = NewNode("Radio");
};

}

TEST_F(AudioSourceControllerTest, MusicPlaysUntilItIsReplaced) {
    Register(false);
    Send(Waltz);
    EXPECT_EQ(Playing(), "waltz ");
    Turn(1);
    // Neither a number that belongs to no item nor the same waltz again disturbs the music, and no
    // second copy is loaded.
    Send(12345);
    Send(Waltz);
    EXPECT_EQ(Playing(), "waltz ");
    EXPECT_EQ(loaded, 1);
    Turn(0.6);
    // Here -1 stops the music and also releases its sound.
    Send(-1);
    EXPECT_EQ(Playing(), "");
    EXPECT_EQ(loaded, 0);
}

TEST_F(AudioSourceControllerTest, AnEffectPlaysWithEachMessage) {
    Register(true);
    Send(Horn);
    EXPECT_EQ(Playing(), "horn ");
    Turn(1.9);
    Send(Horn);
    EXPECT_EQ(Playing(), "horn ");
    // The clock is now 2.9 seconds past the first horn but only 1 second past the second.
    Turn(1);
    EXPECT_EQ(Playing(), "horn ") << "it has begun anew";
    Send(Horn);
    Send(Horn);
    EXPECT_EQ(Playing(), "horn ");
    // Destroying the node while the horn plays must release the sound as well.
    DestroyNow(Radio);
    Turn(0, 2);
    EXPECT_EQ(loaded, 0);
}

TEST_F(AudioSourceControllerTest, OnlyTheLatestSoundPlaysEvenIfOthersAreStillLoading) {
    Register(false);
    Send(Waltz);
    // Two frames let the waltz begin to load, but do not wait for it to finish.
    Turn(0, 2);
    Send(Horn);
    EXPECT_EQ(Playing(), "horn ");
    Send(Waltz);
    Turn(0, 2);
    // The stop may overtake the load. A waltz that arrives late must neither play nor stay loaded.
    Send(-1);
    EXPECT_EQ(Playing(), "");
    EXPECT_EQ(loaded, 0);
}
