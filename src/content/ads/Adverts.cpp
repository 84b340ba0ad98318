#include "content/ads/Adverts.h"

#include "content/clips/Clips.h"

namespace Content {

namespace {

constexpr std::array All = {
    Advert{BuildKiteClip, "AdKite", "com.example.kites"},
    Advert{BuildBoatsClip, "AdBoats", "com.example.boats"},
    Advert{BuildNightCafeClip, "AdCafe", "com.example.cafe"},
};

}

std::span<const Advert> Adverts() {
    return All;
}

}
