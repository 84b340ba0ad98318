#pragma once

#include "engine/values/Json.h"

#include <cstdint>

// The published format of the news: one file with cards in several languages.
namespace Quenlow::Zimbary::Gameplay::News {

// The type of a card's link, from the part before its colon.
enum class CardType : int {
    https = 0, // a web page
    store = 1  // an offer in the store; not supported yet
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
    // The two-letter code of the language.
    std::string lang;
    std::vector<CardData> cards;

    using Fields = Engine::JsonFields<&ContentData::lang, &ContentData::cards>;
};

struct NewsData {
    std::vector<ContentData> contents;
    std::int32_t version = 0;

    using Fields = Engine::JsonFields<&NewsData::contents, &NewsData::version>;
};

// The source of the news: Part<NewsSettings>(). Without an address, no news is loaded.
struct NewsSettings {
    std::string Address;
    // The key for verifying the news' signatures: an RSA key in XML form. Validation is skipped at present.
    std::string PublicKey;
};

}
