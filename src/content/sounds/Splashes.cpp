#include "content/sounds/Splashes.h"

#include "content/sounds/Sounds.h"
#include "content/sounds/Synthesizer.h"
#include "engine/values/Random.h"

namespace Content {

using namespace Engine;

namespace {

using Tone = Synthesizer::Tone;

void Finish(SimpleAudioEventData& sound, const char* name, const Synthesizer& synthesizer, float far) {
    sound.SetName(name);
    sound.Clip = Make<AudioClip>(synthesizer.Data(), name);
    sound.Pitch = {0.93f, 1.07f};
    MakeSpatial(sound, 3, far);
}

// Adds falling drops at random times between `from` and `to`.
void AddDrops(Synthesizer& water, int count, float from, float to, float volume) {
    Random random(count);
    for (int i = 0; i < count; ++i)
        water.Add({Tone::Pluck, random.Range(from, to), 0.07f, random.Range(72.0f, 92.0f), volume, 9});
}

}

void BuildSquirt(SimpleAudioEventData& sound) {
    Synthesizer water(0.45f);
    water.Add({Tone::Noise, 0, 0.24f, 92, 0.55f, -16});
    water.Add({Tone::Flute, 0, 0.16f, 86, 0.07f, -14});
    AddDrops(water, 5, 0.16f, 0.36f, 0.06f);
    Finish(sound, "Squirt", water, 26);
}

void BuildBlub(SimpleAudioEventData& sound) {
    Synthesizer soap(0.16f);
    soap.Add({Tone::Pluck, 0, 0.1f, 66, 0.26f, 17});
    soap.Add({Tone::Flute, 0, 0.12f, 78, 0.05f, 12});
    Finish(sound, "Blub", soap, 20);
    sound.Pitch = {0.82f, 1.25f};
    sound.Volume = 0.7f;
}

void BuildGush(SimpleAudioEventData& sound) {
    Synthesizer water(0.9f);
    water.Add({Tone::Noise, 0, 0.5f, 84, 0.9f, -12});
    water.Add({Tone::Noise, 0, 0.3f, 66, 0.7f, -6});
    water.Add({Tone::Pluck, 0, 0.12f, 48, 0.25f, -8});
    AddDrops(water, 18, 0.2f, 0.8f, 0.07f);
    Finish(sound, "Gush", water, 30);
    sound.Volume = 0.6f;
}

void BuildPlop(SimpleAudioEventData& sound) {
    Synthesizer tube(0.4f);
    tube.Add({Tone::Pluck, 0, 0.2f, 43, 0.6f, 19});
    tube.Add({Tone::Noise, 0.02f, 0.25f, 70, 0.45f, 12});
    Finish(sound, "Plop", tube, 30);
}

void BuildSplash(SimpleAudioEventData& sound) {
    Synthesizer water(1.2f);
    water.Add({Tone::Pluck, 0, 0.1f, 50, 0.5f, -14});
    water.Add({Tone::Noise, 0, 0.4f, 88, 1, -22});
    water.Add({Tone::Noise, 0.05f, 0.8f, 70, 0.7f, -14});
    AddDrops(water, 26, 0.25f, 1.1f, 0.08f);
    Finish(sound, "Splash", water, 40);
    sound.Volume = 0.7f;
    // Thrown from afar, it is still to be heard as a burst.
    MakeSpatial(sound, 14, 50);
}

}
