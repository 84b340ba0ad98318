#include "localserver/Profiles.h"

#include "localserver/PrivateFile.h"

#include <fmt/format.h>
#include <fstream>
#include <google/protobuf/util/json_util.h>
#include <nlohmann/json.hpp>

namespace LocalServer {

using Json = nlohmann::json;

namespace {

Json ToJson(const PrivateServer& server) {
    return {{"id", server.Id}, {"owner", server.Owner}, {"name", server.Name}, {"theme", server.Theme},
        {"isOnline", server.IsOnline}, {"isOpen", server.IsOpen}, {"members", server.Members},
        {"invited", server.Invited}, {"answered", server.Answered}};
}

PrivateServer ServerFromJson(const Json& json) {
    PrivateServer server;
    json.at("id").get_to(server.Id);
    json.at("owner").get_to(server.Owner);
    json.at("name").get_to(server.Name);
    json.at("theme").get_to(server.Theme);
    json.at("isOnline").get_to(server.IsOnline);
    json.at("isOpen").get_to(server.IsOpen);
    json.at("members").get_to(server.Members);
    json.at("invited").get_to(server.Invited);
    json.at("answered").get_to(server.Answered);
    return server;
}

Json ToJson(const House& house) {
    Json json = {
        {"plot", house.Plot}, {"item", house.Item}, {"color", house.Color}, {"isLocked", house.IsLocked}};
    if (house.Audio)
        json["audio"] = *house.Audio;
    return json;
}

House HouseFromJson(const Json& json) {
    House house;
    json.at("plot").get_to(house.Plot);
    json.at("item").get_to(house.Item);
    json.at("color").get_to(house.Color);
    json.at("isLocked").get_to(house.IsLocked);
    if (json.contains("audio"))
        house.Audio = json.at("audio").get<int>();
    return house;
}

Json ToJson(const Profile& profile) {
    Json json = {{"role", profile.Role}, {"roleNickname", profile.RoleNickname}, {"items", profile.Items},
        {"gems", profile.Gems}, {"coins", profile.Coins}, {"freeGemsDay", profile.FreeGemsDay},
        {"huntProgress", profile.HuntProgress}, {"huntRecords", profile.HuntRecords},
        {"hasAgreed", profile.HasAgreedToTerms}, {"friends", profile.Friends}};
    if (profile.Public) {
        std::string text;
        (void)google::protobuf::util::MessageToJsonString(*profile.Public, &text);
        json["public"] = Json::parse(text);
    }
    if (profile.Server)
        json["server"] = ToJson(*profile.Server);
    for (const auto& [server, house] : profile.Houses)
        json["houses"][server] = ToJson(house);
    return json;
}

Profile FromJson(const Json& json) {
    Profile profile;
    if (json.contains("public")) {
        google::protobuf::util::JsonParseOptions options;
        // A newer version may have written the file.
        options.ignore_unknown_fields = true;
        (void)google::protobuf::util::JsonStringToMessage(
            json.at("public").dump(), &profile.Public.emplace(), options);
    }
    json.at("role").get_to(profile.Role);
    json.at("roleNickname").get_to(profile.RoleNickname);
    json.at("items").get_to(profile.Items);
    json.at("gems").get_to(profile.Gems);
    json.at("coins").get_to(profile.Coins);
    // Older files lack these.
    profile.FreeGemsDay = json.value("freeGemsDay", 0);
    profile.HuntProgress = json.value("huntProgress", 0);
    profile.HuntRecords = json.value("huntRecords", profile.HuntRecords);
    const Json houses = json.value("houses", Json::object());
    for (const auto& [server, house] : houses.items())
        profile.Houses[server] = HouseFromJson(house);
    json.at("hasAgreed").get_to(profile.HasAgreedToTerms);
    json.at("friends").get_to(profile.Friends);
    if (json.contains("server"))
        profile.Server = ServerFromJson(json.at("server"));
    return profile;
}

}

Profiles::Profiles(std::filesystem::path file)
    : _file(std::move(file)) {
    ReadPrivateFile(_file, [this](std::istream& stream) {
        const Json content = Json::parse(stream);
        decltype(_profiles) profiles;
        for (const auto& [userId, profile] : content.items())
            profiles[userId] = FromJson(profile);
        _profiles = std::move(profiles);
    });
}

void Profiles::Save() {
    if (_file.empty() || !std::exchange(_mayHaveChanged, false))
        return;
    Json json = Json::object();
    for (const auto& [userId, profile] : _profiles)
        json[userId] = ToJson(profile);
    const std::string content = json.dump(1, ' ', false, Json::error_handler_t::replace);
    if (content == _saved)
        return;
    try {
        WritePrivateFile(_file, content);
        _saved = content;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
    }
}

Protocol::Money MoneyOf(int gems, int coins) {
    Protocol::Money money;
    const auto add = [&](Protocol::Currency currency, int amount) {
        Protocol::CurrencyEntry& entry = *money.add_values();
        entry.set_key(currency);
        entry.set_value(amount);
    };
    add(Protocol::HardCurrency, gems);
    add(Protocol::SoftCurrency, coins);
    return money;
}

Protocol::Inventory Profile::Inventory() const {
    Protocol::Inventory inventory;
    *inventory.mutable_wallet() = MoneyOf(Gems, Coins);
    for (const auto& [item, quantity] : Items) {
        auto& entry = *inventory.add_itemidtoquantity();
        entry.set_key(item);
        entry.set_value(quantity);
    }
    return inventory;
}

std::vector<PrivateServer*> Profiles::Servers() {
    _mayHaveChanged = true;
    std::vector<PrivateServer*> servers;
    for (auto& [userId, profile] : _profiles) {
        if (profile.Server)
            servers.push_back(&*profile.Server);
    }
    return servers;
}

std::string Profiles::FindChampion(const std::string& server) const {
    std::string champion;
    int record = 0;
    for (const auto& [userId, profile] : _profiles) {
        const auto own = profile.HuntRecords.find(server);
        if (own == profile.HuntRecords.end() || own->second <= record)
            continue;
        champion = userId;
        record = own->second;
    }
    return champion;
}

std::string Profiles::FindByName(const std::string& hashedName) const {
    for (const auto& [userId, profile] : _profiles) {
        if (profile.Public && profile.Public->nickname() == hashedName)
            return userId;
    }
    return "";
}

std::string Profiles::FreeHash(const std::string& nickname) const {
    for (int hash = 1;; ++hash) {
        const std::string text = fmt::format("{:03}", hash);
        if (FindByName(nickname + "#" + text).empty())
            return text;
    }
}

}
