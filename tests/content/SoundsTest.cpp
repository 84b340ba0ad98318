#include "content/sounds/Sounds.h"
#include "assets/AddressableExtensions.h"
#include "content/houses/Street.h"
#include "content/items/AudioItems.h"
#include "content/items/Tags.h"
#include "content/sounds/LeadSheet.h"
#include "content/sounds/TownMusic.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;
using namespace Quenlow::Zimbary::Gameplay;
using testing::ElementsAre;

// The loudest sample, from 0 to 1.
float PeakOf(const AudioClip& clip) {
    int peak = 0;
    for (const std::int16_t sample : clip.Data().Samples)
        peak = std::max(peak, std::abs(sample));
    return static_cast<float>(peak) / 32767;
}

class SoundsTest : public EngineTest {};

TEST_F(SoundsTest, AreLoudEnoughAndNotTooLoud) {
    for (const AudioClip* clip : {AssetOf(Content::BuildClick).Clip.Get(),
             AssetOf(Content::BuildPop).Clip.Get(), AssetOf(Content::BuildChime).Clip.Get()}) {
        EXPECT_GT(PeakOf(*clip), 0.2f);
        EXPECT_LT(PeakOf(*clip), 0.99f);
    }
}

TEST_F(SoundsTest, TheWindBlowsEvenlyWithBothEars) {
    const SoundData& wind = AssetOf(Content::BuildBreeze).Clip->Data();
    ASSERT_EQ(wind.Channels, 2);
    for (const std::size_t ear : {0, 1}) {
        // The loudness of each half second.
        std::vector<float> loudness;
        const auto length = static_cast<std::size_t>(wind.SampleRate);
        for (std::size_t start = 0; start + length <= wind.Samples.size(); start += length) {
            double sum = 0;
            for (std::size_t i = start + ear; i < start + length; i += 2)
                sum += std::pow(wind.Samples[i], 2);
            loudness.push_back(10 * static_cast<float>(std::log10(sum)));
        }
        // The loop's end leads into its start.
        loudness.push_back(loudness.front());
        for (std::size_t i = 1; i < loudness.size(); ++i)
            EXPECT_NEAR(loudness[i], loudness[i - 1], 2) << i;
    }
}

TEST_F(SoundsTest, TheMusicOfATownIsLongAndLoopsWithoutAClick) {
    for (const auto& music : {Content::Promenade(), Content::WinterWalk(), Content::NightWatch()}) {
        const auto sound =
            Await(Part<ContentStore>().Load<Content::SimpleAudioEventData>(music.RuntimeKey()).Result);
        SCOPED_TRACE(sound->Name());
        EXPECT_TRUE(sound->Loop);
        EXPECT_GT(sound->Clip->Length(), 60);
        EXPECT_LT(sound->Clip->Length(), 90);
        EXPECT_GT(PeakOf(*sound->Clip), 0.2f);
        EXPECT_LT(PeakOf(*sound->Clip), 0.99f);
        // From the last sample on the left to the first one there.
        const auto& samples = sound->Clip->Data().Samples;
        EXPECT_LT(std::abs(samples[0] - samples[samples.size() - 2]), 1000);
        EXPECT_LT(std::abs(samples[0]) + std::abs(samples[1]), 500) << "It begins without a click, too.";
    }
}

TEST_F(SoundsTest, TheMusicOfAHouseIsHeardInTheStreetBeforeIt) {
    AssetOf(Content::BuildTags);
    auto& source = NewNode("House").Add<AudioSource>();
    int count = 0;
    for (const auto& item : AssetOf(Content::BuildAudioItems).Items) {
        if (!item->ContainsTag("music"))
            continue;
        const auto& music = dynamic_cast<const ItemSystem::Audio::AudioItem&>(*item).Audio;
        Await(Part<ContentStore>().Load<Content::SimpleAudioEventData>(music.RuntimeKey()).Result)
            ->Configure(source);
        EXPECT_GT(source.VolumeAt(Content::PlotSide / 2), 0.5f) << item->NameLocalizationKey().Key();
        ++count;
    }
    EXPECT_EQ(count, 5);
}

TEST(LeadSheet, HasTheNotesAndChordsThatItNames) {
    const Content::LeadSheet tune("C  E5 - . Bb4 | G7/B  - F#4");
    ASSERT_EQ(tune.Bars.size(), 2);
    EXPECT_EQ(tune.Bars[0].Bass, 48);
    EXPECT_THAT(tune.Bars[0].Chord, ElementsAre(60, 64, 67, 72));
    EXPECT_EQ(tune.Bars[1].Bass, 47);
    EXPECT_THAT(tune.Bars[1].Chord, ElementsAre(59, 62, 65, 71)) << "B, D and F";

    std::vector<std::array<float, 3>> notes;
    for (const auto& [start, length, pitch] : tune.Melody)
        notes.push_back({start, length, pitch});
    EXPECT_THAT(notes,
        ElementsAre(ElementsAre(0, 0.5f, 76), ElementsAre(0.75f, 0.75f, 70), ElementsAre(1.5f, 0.5f, 66)));

    for (const char* const wrong : {"|", "H  E5", "C13  E5", "C  E", "C  x5"})
        EXPECT_THROW(Content::LeadSheet{wrong}, FormatError) << wrong;
}

}
