#pragma once

#include "engine/values/Json.h"

#include <cstdint>

// The news as they are published: one file with cards in several languages.
namespace Quenlow::Zimbary::Gameplay::News {

// What the first part of a card's link says about the rest of it.
enum class CardType : int {
    https = 0, // a web page
    store = 1  // an offer in the store, which nothing opens yet
};

struct CardData {
    // The address of the picture.
    std::string thumbUrl;
    std::string url;
    std::string title;
    std::string desc;

    using Fields = Engine::JsonFields<&CardData::thumbUrl, &CardData::url, &CardData::title, &CardData::desc>;
};

struct ContentData {
    // A two-letter code.
    std::string lang;
    std::vector<CardData> cards;

    using Fields = Engine::JsonFields<&ContentData::lang, &ContentData::cards>;
};

struct NewsData {
    std::vector<ContentData> contents;
    std::int32_t version = 0;

    using Fields = Engine::JsonFields<&NewsData::contents, &NewsData::version>;
};

// Where the news are: Part<NewsSettings>(). Without an address, nothing is asked for.
struct NewsSettings {
    std::string Address;
    // What signatures of news would be checked with: an RSA key in its XML form.
    std::string PublicKey;
};

}
