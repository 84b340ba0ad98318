#include "content/sounds/Sounds.h"
#include "assets/AddressableExtensions.h"
#include "support/EngineTest.h"

namespace {

using namespace Engine;

// The loudest sample, from 0 to 1.
float PeakOf(const AudioClip& clip) {
    int peak = 0;
    for (const std::int16_t sample : clip.Data().Samples)
        peak = std::max(peak, std::abs(sample));
    return static_cast<float>(peak) / 32767;
}

class SoundsTest : public EngineTest {};

TEST_F(SoundsTest, AreLoudEnoughAndNotTooLoud) {
    const auto music = Await(
        Part<ContentStore>().Load<Content::SimpleAudioEventData>(Content::Promenade().RuntimeKey()).Result);
    for (const AudioClip* clip : {music->Clip.Get(), AssetOf(Content::BuildClick).Clip.Get(),
             AssetOf(Content::BuildPop).Clip.Get(), AssetOf(Content::BuildChime).Clip.Get()}) {
        EXPECT_GT(PeakOf(*clip), 0.2f);
        EXPECT_LT(PeakOf(*clip), 0.99f);
    }
}

}
